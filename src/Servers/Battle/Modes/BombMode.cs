using Vyr.Battle;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>
/// One camp plants a bomb, the other defends. An explosion, a defusal or a wiped-out camp ends the round; a planted bomb outlives its
/// planters and the clock.
/// </summary>
internal sealed partial class BombMode : RoomMode
{
    private const float PickUpDistance = 1.4f;
    private const float DefuseDistance = 2;

    /// <summary>The client may be this much nearer to a site than the server believes.</summary>
    private const float SiteSlack = 0.5f;

    /// <summary>A thrower doesn't pick the bomb straight up again.</summary>
    private const int RegrabDelayMs = 1500;

    /// <summary>Whoever has done nothing for this long is away, and the others need the bomb.</summary>
    private const int AbsenceMs = 15_000;

    private readonly uint bombId;
    private readonly Vector2 home;
    private readonly Vector2[][] sites;
    private readonly SkillVo plantSkill;
    private readonly SkillVo defuseSkill;

    private E_RoomBombStatus state = E_RoomBombStatus.Idle;
    private Vector2 place;
    private Fighter? carrier;
    private Fighter? thrower;
    private int sinceMs;

    public BombMode(Room room) : base(room)
    {
        bombId = room.NewId();
        var area = BattleTables.Numbers(room.Map.BombArea);
        home = new(area[0], area[2]);
        place = home;
        sites = Array.ConvertAll(room.Map.BombLinkPos.Split(':'), PolygonOf);
        plantSkill = SkillFor(E_MapModeSkillType.PutCFourBomb);
        defuseSkill = SkillFor(E_MapModeSkillType.DigCFourBomb);

        static Vector2[] PolygonOf(string corners) => [.. BattleTables.Numbers(corners).Chunk(3).Select(n => new Vector2(n[0], n[2]))];

        SkillVo SkillFor(E_MapModeSkillType type)
        {
            var entry = room.Tables.ModeSkills.First(row => row.ModeType == room.Map.ModeType && row.SkillType == (int)type);
            return room.Tables.Skill(entry.Skill, 1);
        }
    }

    /// <summary>The roles swap after half the rounds.</summary>
    private int Attackers => Room.Round <= Room.Map.MatchRound / 2 ? Room.Map.BombCamp : OtherCamp(Room.Map.BombCamp);
    private int Defenders => OtherCamp(Attackers);

    public override void PrepareRound()
    {
        state = E_RoomBombStatus.Idle;
        place = home;
        carrier = null;
        thrower = null;
        targetSite = Room.Random.Next(sites.Length);
        Room.Send(new OutChangeBombCampId { bombCampId = (byte)Attackers });
        Room.Send(DescribeBomb());
    }

    /// <summary>Clients reset the bomb when the fight begins, so it is handed out only now; to a person, if there is one.</summary>
    public override void BeginFight()
    {
        var attackers = Room.Players.Where(player => player.Camp == Attackers).ToList();
        var people = attackers.FindAll(player => player.Client != null);
        if (attackers.Count > 0)
            PickUp(Room.Random.Pick(people.Count > 0 ? people : attackers));
    }

    public override void Step()
    {
        if (state == E_RoomBombStatus.Idle)
            OfferBomb();
        // A key that is held sends nothing.
        if (carrier is not { Client.Stage: ClientStage.Playing, Cast: null, MoveDegrees: 0, IsAiming: false })
            carrier?.LastActMs = Room.NowMs;
        else if (Survivors(Attackers) > 1 && Room.NowMs - Math.Max(sinceMs, carrier.LastActMs) >= AbsenceMs)
            Throw(carrier, home);
        if (state == E_RoomBombStatus.Put && Room.NowMs - sinceMs >= Room.Tables.Settings.BombFuseMs)
        {
            state = E_RoomBombStatus.Exploded;
            Room.Send(new OutRoomBombExplode());
            Room.Decide(Attackers);
        }
        if (Survivors(Attackers) == 0 && state != E_RoomBombStatus.Put)
            Room.Decide(Survivors(Defenders) == 0 ? 0 : Defenders);
        if (Survivors(Defenders) == 0)
            Room.Decide(Attackers);
    }

    public override void OnTimeUp()
    {
        if (state != E_RoomBombStatus.Put)
            Room.Decide(Defenders);
    }

    public override void OnFall(Fighter fighter)
    {
        if (fighter != carrier)
            return;
        LetGo(fighter.Position);
        Room.Send(new OutDropRoomBomb { locX = place.X, locY = place.Y });
    }

    public override void OnModeSkillDone(Fighter fighter)
    {
        fighter.Result.Objectives++;
        if (fighter == carrier)
        {
            state = E_RoomBombStatus.Put;
            place = fighter.Position;
            carrier = null;
            sinceMs = Room.NowMs;
            return;
        }
        state = E_RoomBombStatus.Failure;
        Room.Decide(Defenders);
    }

    public override void Describe(RoomConnection client) => client.Send(DescribeBomb());

    public override bool Serve(RoomConnection client, BaseMessage request)
    {
        switch (request)
        {
            case InThrowRoomBomb toss:
                Throw(client.Fighter, new(toss.locX, toss.locY));
                return true;
            case InDoMapModeSkill use when use.skillId == plantSkill.SkillId || use.skillId == defuseSkill.SkillId:
                var hasBegun = use.skillId == plantSkill.SkillId ? Plant(client.Fighter) : Defuse(client.Fighter);
                if (!hasBegun)
                    client.Send(new OutCastSkillFail { skillId = use.skillId });
                return true;
            default:
                return false;
        }
    }

    protected override int StartRowOf(int camp) => camp == Attackers ? WestStart : EastStart;

    public OutRoomBombInfo DescribeBomb()
    {
        var info = new OutRoomBombInfo
        {
            bombId = bombId,
            bombCampId = (byte)Attackers,
            status = (byte)state,
            playerId = carrier?.Id ?? 0,
            locX = place.X,
            locY = place.Y,
        };
        if (state == E_RoomBombStatus.Put)
            info.value.Add(Room.NowMs - sinceMs);
        return info;
    }

    private void OfferBomb()
    {
        foreach (var fighter in Room.Fighters)
        {
            if (fighter.Camp != Attackers || !fighter.IsAlive || !fighter.IsPlayer || fighter.Position.DistanceTo(place) > PickUpDistance)
                continue;
            if (fighter == thrower && Room.NowMs - sinceMs < RegrabDelayMs)
                continue;
            PickUp(fighter);
            return;
        }
    }

    private void PickUp(Fighter fighter)
    {
        state = E_RoomBombStatus.Equip;
        carrier = fighter;
        sinceMs = Room.NowMs;
        Room.Send(new OutObtainRoomBomb { bombId = bombId, playerId = fighter.Id });
    }

    private void LetGo(Vector2 at)
    {
        state = E_RoomBombStatus.Idle;
        place = Room.Field.NearestFree(at, radius: 0.5f);
        thrower = carrier;
        carrier = null;
        sinceMs = Room.NowMs;
    }

    private void Throw(Fighter fighter, Vector2 target)
    {
        if (fighter != carrier || !Room.IsFighting)
            return;
        if (fighter.Cast is { IsModeSkill: true })
            Room.Casts.Cancel(fighter);
        var direction = fighter.Position.DirectionTo(target);
        var distance = Math.Min(fighter.Position.DistanceTo(target), Room.Tables.Settings.BombThrowDistance);
        LetGo(fighter.Position + direction * Room.Field.WallDistance(fighter.Position, direction, distance) * 0.95f);
        Room.Send(new OutThrowRoomBomb { playerId = fighter.Id, locX = place.X, locY = place.Y });
    }

    private Vector2[]? SiteAt(Vector2 point, float slack)
    {
        foreach (var site in sites)
            if (site.Contains(point, slack))
                return site;
        return null;
    }

    private bool Plant(Fighter fighter) => fighter == carrier && SiteAt(fighter.Position, SiteSlack) != null && Begin(fighter, plantSkill);

    /// <summary>The client offers its button anywhere on a site, so the bomb's own site is near enough.</summary>
    private bool Defuse(Fighter fighter)
    {
        if (state != E_RoomBombStatus.Put || fighter.Camp != Defenders || Defuser() != null)
            return false;
        var isNear = fighter.Position.DistanceTo(place) <= DefuseDistance
            || SiteAt(place, 1)?.Contains(fighter.Position, SiteSlack) == true;
        return isNear && Begin(fighter, defuseSkill);
    }

    private Fighter? Defuser() => Room.Fighters.Find(fighter => fighter.Cast is { IsModeSkill: true } && fighter.Camp == Defenders);

    private bool Begin(Fighter fighter, SkillVo skill)
    {
        if (!Room.IsFighting || fighter.Body.IsMecha || !fighter.May(E_InterruptActionType.ModelSkill) || !Room.Casts.TryFree(fighter))
            return false;
        Room.Casts.BeginModeSkill(fighter, skill);
        return true;
    }
}
