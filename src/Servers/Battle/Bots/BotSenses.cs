namespace Vyr.Servers.Battle;

/// <summary>What a bot knows of an enemy: no more than a player in its place would.</summary>
internal sealed class Sighting(Fighter enemy)
{
    private const int MaxExtrapolationMs = 600;

    public Fighter Enemy => enemy;
    public Vector2 Position { get; set; }
    public Vector2 Velocity { get; set; }
    public int FirstSeenMs { get; set; }
    public int LastSeenMs { get; set; } = Fighter.LongAgoMs;
    public int LastHitMs { get; set; } = Fighter.LongAgoMs;
    public bool IsInSight { get; set; }

    public Vector2 ExpectedAt(float timeMs) => Position + Velocity * Math.Min(timeMs - LastSeenMs, MaxExtrapolationMs) / 1000;
}

/// <summary>A bot's list of sightings. It decides from these, never from the room.</summary>
internal sealed class BotSenses(Room room, Fighter self)
{
    /// <summary>How long it looks for an enemy who went out of sight.</summary>
    private const int MemoryMs = 3000;

    /// <summary>An enemy who shows again within this time doesn't surprise it.</summary>
    private const int AlertMs = 1000;

    private const int StandInSightRange = 15;

    /// <summary>The battle camera's view around a player, in metres; it looks towards −z.</summary>
    private static readonly Vector2 ScreenMin = new(-13, -14), ScreenMax = new(13, 7);

    private readonly float sightRange = self.Seat.IsBot
        ? room.Tables.Npc(self.Seat.HeroId, self.Seat.Difficulty).SpyRange
        : StandInSightRange;

    public List<Sighting> Sightings { get; } = [];

    /// <summary>The line-of-sight rule of bots and turrets.</summary>
    public static bool CanSee(Room room, Fighter viewer, Fighter enemy, float range) =>
        enemy.IsAlive && enemy.Camp != viewer.Camp && viewer.Position.DistanceTo(enemy.Position) <= range + enemy.Radius
        && !viewer.Is(Condition.Blind) && !enemy.Is(Condition.Invisible) && !room.Triggers.IsHidden(enemy, viewer.Camp)
        && room.Field.HasLineOfFire(viewer.Position, enemy.Position);

    public void Look()
    {
        foreach (var sighting in Sightings)
            sighting.IsInSight = false;
        var range = Math.Max(sightRange, self.Body.Gun!.Reach);
        foreach (var enemy in room.Fighters)
        {
            if (CanSee(room, self, enemy, range))
                Note(enemy).IsInSight = true;
            else if (self.Is(Condition.Scouting) && enemy.IsAlive && enemy.Camp != self.Camp)
                Note(enemy, isOnMapOnly: true);
        }
        for (var i = Sightings.Count - 1; i >= 0; i--)
            if (!Sightings[i].Enemy.IsAlive || room.NowMs - Sightings[i].LastSeenMs > MemoryMs)
                Sightings.RemoveAt(i);
    }

    public void NoticeHit(Fighter attacker)
    {
        if (attacker.IsAlive && !self.Is(Condition.Blind))
            Note(attacker).LastHitMs = room.NowMs;
    }

    /// <summary>A bot opens fire on a person only from where that person's screen shows it, or to shoot back.</summary>
    public bool IsFairToShoot(Sighting target)
    {
        var offset = self.Position - target.Position;
        return target.Enemy.Client == null || room.NowMs - target.LastHitMs < MemoryMs
            || Vector2.Clamp(offset, ScreenMin, ScreenMax) == offset;
    }

    private Sighting Note(Fighter enemy, bool isOnMapOnly = false)
    {
        var sighting = Find(enemy);
        if (isOnMapOnly || room.NowMs - sighting.LastSeenMs > AlertMs)
            sighting.FirstSeenMs = room.NowMs;
        sighting.LastSeenMs = room.NowMs;
        sighting.Position = enemy.Position;
        sighting.Velocity = enemy.Velocity;
        return sighting;
    }

    private Sighting Find(Fighter enemy)
    {
        foreach (var sighting in Sightings)
            if (sighting.Enemy == enemy)
                return sighting;
        Sightings.Add(new(enemy));
        return Sightings[^1];
    }
}
