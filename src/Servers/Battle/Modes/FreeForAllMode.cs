using Vyr.Battle;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>
/// Free-for-All and Three Crews: orbs and kills give experience, experience gives levels, and the camp with the most wins.
/// </summary>
internal sealed class FreeForAllMode(Room room) : RoomMode(room)
{
    private const int OrbCount = 30, OrbExp = 10;
    private const int DropsPerDeath = 3;
    private const int DropLifetimeMs = 30_000;
    private const float DropDistance = 1.4f;
    private const float OrbClearance = 0.8f;

    /// <summary>Bots go for the orbs close by; for those further away, their ways would cross in the middle of the map.</summary>
    private const float OrbSightDistance = 8;

    private readonly Queue<int> orbsDueAtMs = [];

    /// <summary>What was earned stays, also when its owner has left. A crew adds up; who fights alone has a place of their own.</summary>
    public override IReadOnlyList<int> Scores =>
        [.. Enumerable.Range(1, Room.RoundsWon.Length).Select(camp =>
        {
            var earned = Room.Results.Where(result => result.Seat.Camp == camp).Select(result => result.Exp);
            return HasCrews ? earned.Sum() : earned.DefaultIfEmpty().Max();
        })];

    private bool HasCrews => (BattleMode)Room.Map.ModeType == BattleMode.TeamIOMode;

    /// <summary>Each camp starts as far as possible from the camps before it, and a crew starts together.</summary>
    public override MapEntitiesVo StartOf(Fighter player)
    {
        var earlier = Room.Players.TakeWhile(other => other != player).ToList();
        var mate = earlier.Find(other => other.Camp == player.Camp);
        var starts = StartsOf(player.Camp);
        if (mate == null)
            return earlier.Count == 0 ? Room.Random.Pick(starts) : FurthestFrom(earlier, starts).First();

        var beside = mate.Position + mate.Facing.Left() * (NumberOf(player) % 2 == 0 ? 1.5f : -1.5f);
        return new() { PosX = beside.X, PosZ = beside.Y, RotatingY = mate.Facing.Yaw() };
    }

    /// <summary>One of the three quietest places, so that none can be watched for.</summary>
    public override MapEntitiesVo RespawnPlaceOf(Fighter player)
    {
        var enemies = Room.Players.Where(other => other.Camp != player.Camp && other.IsAlive).ToList();
        return Room.Random.Pick([.. FurthestFrom(enemies, StartsOf(player.Camp)).Take(3)]);
    }

    public override void PrepareRound()
    {
        for (var i = 0; i < OrbCount; i++)
            ScatterOrb();
    }

    public override void Step()
    {
        while (orbsDueAtMs.TryPeek(out var dueMs) && dueMs <= Room.NowMs)
        {
            orbsDueAtMs.Dequeue();
            ScatterOrb();
        }
    }

    public override void OnPickedUp(MapObject thing, Fighter fighter)
    {
        if (thing.Exp == 0)
            return;
        Gain(fighter, thing.Exp);

        // Only what the fallen drop has a time limit, and it isn't replaced.
        if (thing.ExpiresAtMs == int.MaxValue)
            orbsDueAtMs.Enqueue(Room.NowMs + BattleTables.Whole(thing.Row.RefreshTime));
    }

    public override void OnDeath(Fighter victim, Fighter? killer)
    {
        var level = Room.Tables.BattleLevels[victim.Result.BattleLevel];
        var life = victim.ThisLife;
        Room.SendTo(victim, new OutPlayerStatistInfoExt
        {
            playerId = victim.Id,
            dam = (uint)life.Damage,
            bearDam = (uint)life.DamageTaken,
            killTimes = (byte)Math.Min(life.Kills, byte.MaxValue),
            survivalTime = (uint)((Room.NowMs - life.SinceMs) / 1000),
        });
        if (killer is { Life: not LifeState.Gone })
            Gain(killer, level.KillExp);

        var turn = Room.Random.Between(0, 360);
        for (var i = 0; i < DropsPerDeath; i++)
        {
            var rowId = Room.Random.PickWeighted(Room.Tables.KillDrops, drop => drop.Weight).TriggerId;
            var place = Room.Field.Slide(victim.Position, Ground.Direction(turn + 360f * i / DropsPerDeath) * DropDistance, radius: 0.5f);
            Room.Triggers.Drop(rowId, place, rowId == level.KillDropTrigger ? level.KillDropExp : 0, DropLifetimeMs);
        }
    }

    public override BotGoal? Direct(Bot bot)
    {
        var fighter = bot.Fighter;
        if (!fighter.Seat.AdmitsClient && fighter.Result.BattleLevel > 1 && Room.Talents.OpenChoice(fighter) is { } choice)
            Room.Talents.Choose(fighter, choice.Level, Room.Random.Next(1, 3));
        if (bot.Target != null)
            return null;

        MapObject? best = null;
        var bestCost = float.MaxValue;
        foreach (var thing in Room.Triggers.All)
        {
            var distance = thing.Position.DistanceTo(fighter.Position);
            if (thing.Exp == 0 || thing.IsGone || distance > OrbSightDistance)
                continue;
            var cost = distance * OrbExp / thing.Exp * (Room.Field.IsExposed(fighter.Position, thing.Position) ? 1 : 2.5f);
            if (cost >= bestCost)
                continue;
            best = thing;
            bestCost = cost;
        }
        return best == null ? null : new(best.Position, 0);
    }

    public override void Rank(List<PlayerResult> results)
    {
        var scores = HasCrews ? Scores : [.. results.Select(result => result.Exp)];
        foreach (var result in results)
        {
            result.Score = result.Exp;
            var own = HasCrews ? scores[result.Seat.Camp - 1] : result.Exp;
            result.Rank = 1 + scores.Count(score => score > own);
        }
    }

    protected override int StartRowOf(int camp) => FreeStart;

    private static IEnumerable<MapEntitiesVo> FurthestFrom(List<Fighter> others, MapEntitiesVo[] starts) =>
        starts.OrderByDescending(spot => others.Min(other => (float?)other.Position.DistanceTo(spot.Place())));

    private void ScatterOrb() => Room.Triggers.Drop(Room.Map.IoItem, Room.Field.RandomFree(Room.Random, OrbClearance), OrbExp);

    private void Gain(Fighter fighter, int exp)
    {
        var result = fighter.Result;
        var before = result.BattleLevel;
        result.Exp = Math.Min(result.Exp + exp, ushort.MaxValue);
        while (Room.Tables.BattleLevels.TryGetValue(result.BattleLevel + 1, out var next) && result.Exp >= next.Exp)
            result.BattleLevel++;

        // The level first: clients look the buffs' talents up in it.
        Room.Send(new OutPlayerExpChange { playerId = fighter.Id, exp = (ushort)result.Exp, expLv = (ushort)result.BattleLevel });
        if (result.BattleLevel != before)
            Room.Talents.ApplyGrowth(fighter);
    }
}
