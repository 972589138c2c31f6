using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>
/// Compares the client's picture of a battle with the room's state after every frame. The two may differ for a moment, while messages are
/// on their way; a difference that lasts while the room's value stands still is a desync, and throws.
/// </summary>
public sealed class RoomAudit : IDisposable
{
    /// <summary>Longer than the two seconds for which a client goes on showing an area that was taken.</summary>
    private const double PatienceSeconds = 3;

    /// <summary>For what the local player predicts: the next cast or step would hide a difference.</summary>
    private const double OwnPatienceSeconds = 1;

    private const int CooldownToleranceMs = 250;
    private const float DriftMetres = 2.5f;

    private readonly WholeGame game;
    private readonly Dictionary<(string Fact, uint Id), Difference> differences = [];

    public RoomAudit(WholeGame game)
    {
        this.game = game;
        game.AfterFrame += Check;
    }

    /// <summary>Takes the description of a desync.</summary>
    public Action<string> Report { get; init; } = text => throw new InvalidOperationException(text);

    public void Dispose() => game.AfterFrame -= Check;

    private void Check()
    {
        if (game.Room is not { IsFighting: true } room || game.Link is { IsOpen: false }
            || BattleDataMgr.instance is not { IsLocalInitSucceeded: true } battle)
        {
            differences.Clear();
            return;
        }
        var others = battle.mapCharacters.Values.Count(shown => shown is not { IsSummoned: true, IsDead: true });
        Compare("fighters", 0, others + 1, room.Fighters.Count);
        foreach (var fighter in room.Fighters)
            if (battle.FindFighter(fighter.Id) is { } shown)
                CheckFighter(shown, fighter, battle);

        if (battle.BattleHero is { } hero && room.Fighters.Find(fighter => fighter.Id == hero.unitId) is { IsAlive: true } own)
            CheckSkills(hero, own, room.NowMs);
        Compare("map objects", 0, battle.mapEntities.Count, room.Triggers.All.Count(thing => !thing.IsGone));
        if (room.Mode is BombMode bomb)
            CheckBomb(battle.roomBombData!, bomb.DescribeBomb());
        if (room.Mode is AreaMode areas)
            CheckAreas(battle.ResourceModeData!, areas.DescribeAreas());
    }

    private void CheckFighter(BattleCharacterBase shown, Fighter fighter, BattleDataMgr battle)
    {
        var id = fighter.Id;
        Compare("body", id, (shown as Npc)?.NpcConfigData?.Id ?? shown.configData!.Id, fighter.Body.RowId);
        Compare("is dead", id, shown.IsDead, !fighter.IsStanding);
        Compare("level", id, shown.BattleLevel, fighter.Result.BattleLevel);
        Compare("experience", id, shown.BattleExp, fighter.Result.Exp);
        Compare("buffs", id, battle.buffCharacterDic.Values.Count(buff => buff.PlayerId == id), fighter.Buffs.Count(buff => buff.IsShown));
        if (fighter.IsPlayer && BattleDataMgr.GetCharacterStats(id) is { } stats)
        {
            Compare("kills", id, (int)stats.killsCount, fighter.Result.Kills);
            Compare("deaths", id, (int)stats.deathsCount, fighter.Result.Deaths);
            Compare("assists", id, (int)stats.assistCount, fighter.Result.Assists);
        }
        if (fighter.IsPlayer && shown.owner is { } owner)
        {
            Compare("grenades", id, Describe(owner.bombs.Select(bomb => (bomb.BombConfigId, bomb.remained))),
                Describe(fighter.Grenades.Select(slot => (slot.ItemId, slot.ItemCount))));
            Compare("grenade in hand", id, owner.CurrentBombEffectId, fighter.GrenadeInHand?.ItemId ?? 0);
        }
        if (!fighter.IsAlive)
            return;

        // The client doesn't know the levels of a bot's talents, and is told its health as a share with the next hit.
        if (fighter.Body.UnlistedHealth == 0)
            Compare("health", id, shown.health, fighter.Body.Health);
        Compare("full health", id, shown.CHp, fighter.Body.MaxHealth - fighter.Body.UnlistedHealth);
        if (shown.agent is AgentHuman human)
            Compare("holds its gun", id, HoldsItsGun(human), true);
        Compare("shield", id, shown.Shield, fighter.Shield);
        var place = shown.agent is { IsDestroyed: false } agent ? Utils.ToVec2(agent.Position) : new(float.NaN);
        var patienceSeconds = shown is BattleHero ? OwnPatienceSeconds : PatienceSeconds;
        Compare("is in its place", id, Vector2.Distance(place, fighter.Position) < DriftMetres, true, patienceSeconds);
    }

    private static bool HoldsItsGun(AgentHuman human) =>
        human.WeaponComponent?.GetCurrentGun() is { IsDropped: false } gun && gun.Owner == human
        && human.hookTransformDic[CHARACTER_HOOK_TRANSFORM.WeaponMuzzle] == gun.Shoot;

    /// <summary>The local player's buttons show what the client works out from its own casts.</summary>
    private void CheckSkills(BattleHero hero, Fighter fighter, int nowMs)
    {
        foreach (var slot in fighter.Body.Skills)
        {
            if (slot.Row.CdTime == 0 || hero.GetSkillBySkillId((uint)slot.SkillId) is not { } skill)
                continue;
            var id = (uint)slot.SkillId;
            Compare("combo", id, skill.IsDuringCombo, slot.IsInCombo(nowMs), OwnPatienceSeconds);
            if (slot.IsInCombo(nowMs) || skill.IsDuringCombo)
                continue;
            var leftMs = skill.IsChargeSkill ? skill.MaxChargedTime - skill.ChargedTime : skill.GetCdLeft(RakNetManager.currentTime);
            var isInStep = Math.Abs(leftMs - Math.Max(slot.FullAtMs - nowMs, 0)) <= CooldownToleranceMs;
            Compare("cooldown", id, isInStep ? slot.FullAtMs : nowMs + leftMs, slot.FullAtMs, OwnPatienceSeconds);
        }
    }

    private void CheckBomb(RoomBombData shown, OutRoomBombInfo bomb)
    {
        Compare("bomb", 0, ((byte)shown.Status, shown.BombCamp), (bomb.status, (int)bomb.bombCampId));
        var isCarried = bomb.playerId != 0;
        Compare("bomb's carrier", 0, isCarried ? shown.Owner?.unitId : 0, bomb.playerId);
        Compare("bomb's place", 0, isCarried || Vector2.Distance(Utils.ToVec2(shown.position), new(bomb.locX, bomb.locY)) < 0.1f, true);
    }

    private void CheckAreas(ResourceModeData shown, OutGetOccupyAreaInfo areas)
    {
        Compare("points", 1, shown.CampScores[CAMP_ENUM.CAMP_ATTACK], areas.points[0]);
        Compare("points", 2, shown.CampScores[CAMP_ENUM.CAMP_DEFENSE], areas.points[1]);
        foreach (var area in areas.fixedAreas)
            Compare("area", area.id, shown.OccupyAreaTriggers[area.id].CurrentProcess, area.process);
        foreach (var area in areas.tempAreas)
            Compare("extra area is open", area.id, shown.OccupyAreaTriggers[area.id].IsActive, area.active != 0);
    }

    private static string Describe(IEnumerable<(int Item, int Count)> grenades) =>
        string.Join(' ', grenades.Where(kind => kind.Count > 0).Order().Select(kind => $"{kind.Count}x{kind.Item}"));

    private void Compare<T>(string fact, uint id, T client, T server, double patienceSeconds = PatienceSeconds)
    {
        var key = (fact, id);
        if (Equals(client, server))
            differences.Remove(key);
        else if (Track(key, server) > patienceSeconds)
            Report($"Map {game.Order.MapId} at {game.Room!.NowMs} ms, {fact} of {id}: the client has {client}, the room {server}");
    }

    /// <summary>
    /// For how many seconds the difference has lasted. A gap restarts it: a dead fighter's place is not compared, and the moments just
    /// before its death and just after its respawn are two differences.
    /// </summary>
    private double Track((string Fact, uint Id) key, object? server)
    {
        var goesOn = differences.TryGetValue(key, out var old) && old.LastFrame == Clock.FrameNumber - 1 && Equals(old.Server, server);
        var since = goesOn ? old.Since : Clock.PreciseRealTime;
        differences[key] = new(server, since, Clock.FrameNumber);
        return Clock.PreciseRealTime - since;
    }

    private readonly record struct Difference(object? Server, double Since, int LastFrame);
}
