using Vyr.Servers.Battle;

namespace Showcase.Benchmarks;

/// <summary>Watches a battle among bots: where and how fast they fall, and for how long they do nothing.</summary>
internal sealed class FightFigures
{
    /// <summary>Whoever wasn't hit for this long has left the fight, and the next hit begins another.</summary>
    private const int SameFightMs = 3000;

    /// <summary>A pause between two shots isn't idleness yet.</summary>
    private const int IdleMs = 500;

    /// <summary>A heap is a strip of the map as wide as this share of its depth.</summary>
    private const float HeapWidth = 0.25f;

    private readonly Dictionary<Fighter, Fight> fights = [];
    private readonly List<float> deathDepths = [];
    private readonly List<int> killTimesMs = [];
    private int fightTicks;
    private int livingTicks;
    private int idleTicks;

    public static string Describe(IReadOnlyCollection<FightFigures> battles)
    {
        var depths = battles.SelectMany(battle => battle.deathDepths).Order().ToArray();
        var killTimes = battles.SelectMany(battle => battle.killTimesMs).Order().ToArray();
        var minutes = battles.Sum(battle => battle.fightTicks) * RoomHost.TickMs / 60_000.0;
        var heap = depths.Max(from => depths.Count(depth => depth >= from && depth < from + HeapWidth));
        var quarters = Enumerable.Range(0, 4).Select(quarter => Percent(depths.Count(depth => (int)(depth * 3.999f) == quarter), depths.Length));
        return $"deaths across the map {string.Join(" ", quarters)} %, {Percent(heap, depths.Length)} % in the fullest quarter; "
            + $"{depths.Length / minutes:0} a minute, {killTimes[killTimes.Length / 2] / 1000.0:0.0} s after the first hit; "
            + $"bots idle {Percent(battles.Sum(battle => battle.idleTicks), battles.Sum(battle => battle.livingTicks))} %";
    }

    public void Watch(Room room)
    {
        if (!room.IsFighting)
            return;
        fightTicks++;
        foreach (var fighter in room.Players)
        {
            if (!fights.TryGetValue(fighter, out var fight))
                fights[fighter] = fight = new();
            if (fighter.LastHurtMs - fight.LastHitMs > SameFightMs)
                fight.SinceMs = fighter.LastHurtMs;
            fight.LastHitMs = fighter.LastHurtMs;
            if (fighter.Result.Deaths > fight.Deaths)
            {
                var arena = room.Field.Arena;
                deathDepths.Add((fighter.Position.Y - arena.Min.Y) / (arena.Max.Y - arena.Min.Y));
                killTimesMs.Add(room.NowMs - fight.SinceMs);
                fights[fighter] = new() { Deaths = fighter.Result.Deaths, LastHitMs = fighter.LastHurtMs };
            }
            if (!fighter.IsAlive)
                continue;
            livingTicks++;
            var isBusy = fighter.MoveDegrees != 0 || fighter.Cast != null || fighter.ReloadDoneAtMs != null;
            if (!isBusy && room.NowMs - fighter.LastShotMs > IdleMs)
                idleTicks++;
        }
    }

    private static string Percent(int part, int whole) => $"{100.0 * part / whole:0}";

    private sealed class Fight
    {
        public int SinceMs { get; set; }
        public int LastHitMs { get; set; } = Fighter.LongAgoMs;
        public int Deaths { get; init; }
    }
}
