using Vyr.Battle;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>What one kind of battle adds to the common rules: where fighters start, what wins, and what its bots should do.</summary>
internal abstract class RoomMode(Room room)
{
    protected const int WestStart = MapEntitiesVo.WestStart, EastStart = MapEntitiesVo.EastStart, FreeStart = MapEntitiesVo.FreeStart;

    private const int KillScore = 100, AssistScore = 40, ObjectiveScore = 100, DamagePerPoint = 20;

    protected Room Room => room;

    /// <summary>0: not before the next round.</summary>
    public int RespawnDelayMs { get; } = 1000 * (room.Brawl is { RebornTime: > 0 } brawl ? brawl.RebornTime : room.Map.ReliveTime);

    public int RoundLengthMs { get; } = BattleTables.Whole(room.Map.ExistSec) is > 0 and var seconds ? seconds * 1000 : int.MaxValue;

    /// <summary>By camp, from camp 1.</summary>
    public virtual IReadOnlyList<int> Scores => room.RoundsWon;

    /// <summary>The camp that is ahead; 0 for none.</summary>
    public int Leader => room.Leader(camp => Scores[camp - 1]);

    public static RoomMode For(Room room) => (BattleMode)room.Map.ModeType switch
    {
        BattleMode.HeadMode => new TeamBattleMode(room),
        BattleMode.RoomBombMode => new BombMode(room),
        BattleMode.ResourcesMode => new AreaMode(room),
        BattleMode.IOMode or BattleMode.NewbieMode or BattleMode.TeamIOMode => new FreeForAllMode(room),
        BattleMode.BossMode => new BossHuntMode(room),
        BattleMode.NewbieGuide => new GuideMode(room),
        var other => throw new NotSupportedException($"Rooms have no rules for {other}"),
    };

    /// <summary>Where a player begins a round. A camp fills its places from the middle outwards.</summary>
    public virtual MapEntitiesVo StartOf(Fighter player)
    {
        var starts = StartsOf(player.Camp);
        var index = room.Players.Where(other => other.Camp == player.Camp).TakeWhile(other => other != player).Count();
        return starts.OrderBy(spot => MathF.Abs(spot.PosZ)).ElementAt(index % starts.Length);
    }

    public virtual MapEntitiesVo RespawnPlaceOf(Fighter player) => room.Random.Pick(StartsOf(player.Camp));

    // Hooks for the modes' own rules; empty where the common rules need nothing.

    /// <summary>Clients hear of the count-down next, and show what the mode has told them by then.</summary>
    public virtual void PrepareRound()
    {
    }

    public virtual void BeginCountDown()
    {
    }

    public virtual void BeginFight()
    {
    }

    public virtual void Step()
    {
    }

    /// <summary>A fighter goes down or leaves; the clients haven't heard of it yet.</summary>
    public virtual void OnFall(Fighter fighter)
    {
    }

    /// <param name="killer">The fighter credited with the kill, if any.</param>
    public virtual void OnDeath(Fighter victim, Fighter? killer)
    {
        // The score is the other camp's deaths, whatever caused them.
        if (room.RoundKills.Length == 2)
            room.RoundKills[OtherCamp(victim.Camp) - 1]++;
    }

    public virtual void OnPickedUp(MapObject thing, Fighter fighter)
    {
    }

    public virtual void OnModeSkillDone(Fighter fighter)
    {
    }

    /// <summary>Runs at every tick after the round's time is over.</summary>
    public virtual void OnTimeUp() => room.Decide(Leader);

    /// <summary>The mode's state, for a client that enters.</summary>
    public virtual void Describe(RoomConnection client)
    {
    }

    /// <returns>False for a request that isn't this mode's.</returns>
    public virtual bool Serve(RoomConnection client, BaseMessage request) => false;

    /// <summary>Where the mode wants a bot; null lets it roam. It also makes the bot's requests that belong to the mode.</summary>
    public virtual BotGoal? Direct(Bot bot) => null;

    /// <summary>How long a bot holds its fire after each burst; the mode's way to handicap it.</summary>
    public virtual int BurstPauseMs(Fighter bot) => 0;

    /// <summary>Ground that a bot should leave.</summary>
    public virtual bool Threatens(Vector2 place, Bot bot) => false;

    /// <summary>Fills in the scores and places at the battle's end.</summary>
    public virtual void Rank(List<PlayerResult> results)
    {
        foreach (var result in results)
            result.Score = result.Kills * KillScore + result.Assists * AssistScore + result.Objectives * ObjectiveScore
                + (result.Damage + result.Healing) / DamagePerPoint;
        foreach (var result in results)
            result.Rank = 1 + results.Count(other => other.Score > result.Score);
    }

    protected static int OtherCamp(int camp) => 3 - camp;

    protected virtual int StartRowOf(int camp) => camp == 1 ? WestStart : EastStart;

    protected MapEntitiesVo[] StartsOf(int camp) => Array.FindAll(room.Spots, spot => spot.EntityId == StartRowOf(camp));

    protected int Survivors(int camp)
    {
        var count = 0;
        foreach (var fighter in room.Fighters)
            if (fighter.IsPlayer && fighter.IsStanding && fighter.Camp == camp)
                count++;
        return count;
    }

    /// <summary>A bot's number within its camp, from 0, by which modes share out tasks.</summary>
    protected int NumberOf(Fighter player)
    {
        var number = 0;
        foreach (var other in room.Fighters)
            if (other.IsPlayer && other.Camp == player.Camp && other.Id < player.Id)
                number++;
        return number;
    }
}
