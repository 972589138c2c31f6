namespace Vyr.Servers.Battle;

/// <summary>One room's collision world: the arena plus the crates, drums and gates that stand in it at present.</summary>
internal sealed class Battlefield(Arena arena)
{
    /// <summary>Paths keep this far from map objects, whatever the body's size.</summary>
    private const float BlockerMargin = 0.6f;

    /// <summary>Paths keep this much air between a body and a wall.</summary>
    private const float WallMargin = 0.1f;

    private const float ThrowHeight = 1.4f;

    /// <summary>A throw's arc rises this much for each metre of its length.</summary>
    private const float ThrowRise = 0.15f;

    private readonly List<MapObject> blockers = [];
    private readonly byte[] blockedBy = new byte[arena.CellCount];

    public Arena Arena => arena;

    public void Add(MapObject blocker)
    {
        blockers.Add(blocker);
        if (blocker.StopsFighters)
            MarkCells(blocker.Box, +1);
    }

    public void Remove(MapObject blocker)
    {
        if (blockers.Remove(blocker) && blocker.StopsFighters)
            MarkCells(blocker.Box, -1);
    }

    /// <summary>Where a body ends up that tries to stand at a point. Applied to short steps, this slides it along walls.</summary>
    public Vector2 Resolve(Vector2 point, float radius)
    {
        var near = arena.ObstaclesNear(point);
        for (var pass = 0; pass < 3; pass++)
        {
            var before = point;
            foreach (var blocker in blockers)
                if (blocker.StopsFighters && blocker.IsNear(point, radius))
                    point = blocker.Box.PushOut(point, radius);
            foreach (ref readonly var solid in near.AsSpan())
                point = solid.PushOut(point, radius);
            if (point == before)
                break;
        }
        return Vector2.Clamp(point, arena.Min, arena.Max);
    }

    /// <summary>Moves a body any distance, in steps too short to pass through anything.</summary>
    public Vector2 Slide(Vector2 from, Vector2 way, float radius)
    {
        var steps = 1 + (int)(way.Length() / (radius / 2));
        for (var i = 0; i < steps; i++)
            from = Resolve(from + way / steps, radius);
        return from;
    }

    /// <summary>How far a ray runs until an obstacle to walking, at most <paramref name="length"/>.</summary>
    public float ObstacleDistance(Vector2 origin, Vector2 direction, float length)
    {
        foreach (var blocker in blockers)
            if (blocker.StopsFighters)
                length = Math.Min(length, blocker.Box.Raycast(origin, direction));
        return Raycast(arena.Obstacles, origin, direction, length);
    }

    public bool IsUnobstructed(Vector2 from, Vector2 to) =>
        ObstacleDistance(from, from.DirectionTo(to), from.DistanceTo(to)) >= from.DistanceTo(to);

    /// <summary>How far a shot flies until a fixed wall, at most <paramref name="length"/>.</summary>
    public float WallDistance(Vector2 origin, Vector2 direction, float length) => Raycast(arena.Walls, origin, direction, length);

    /// <summary>No fixed wall lies between; enough for a blast.</summary>
    public bool IsExposed(Vector2 from, Vector2 to) => WallDistance(from, from.DirectionTo(to), from.DistanceTo(to)) >= from.DistanceTo(to);

    /// <summary>Neither a wall nor a map object would stop a shot.</summary>
    public bool HasLineOfFire(Vector2 from, Vector2 to)
    {
        var direction = from.DirectionTo(to);
        var length = from.DistanceTo(to);
        foreach (var blocker in blockers)
            if (blocker.StopsShots && blocker.Box.Raycast(from, direction) < length)
                return false;
        return WallDistance(from, direction, length) >= length;
    }

    /// <summary>Where something lands that is thrown in an arc: at the point, or before the first wall that is too high.</summary>
    public Vector2 Lob(Vector2 from, Vector2 to)
    {
        var direction = from.DirectionTo(to);
        var length = from.DistanceTo(to);
        var reach = length;
        foreach (ref readonly var wall in arena.Walls.AsSpan())
        {
            var distance = wall.Raycast(from, direction);
            if (distance >= reach)
                continue;
            var share = distance / length;
            if (wall.Top > ThrowHeight * (1 - share) + 4 * ThrowRise * length * share * (1 - share))
                reach = Math.Max(distance - 0.2f, 0);
        }
        return from + direction * reach;
    }

    public bool IsFree(int cell, float radius) => arena.Clearance(cell) >= radius + WallMargin && blockedBy[cell] == 0;

    public bool IsFree(Vector2 point, float radius) => IsFree(arena.CellAt(point), radius);

    /// <summary>A body can walk the straight line. Its first half metre isn't tested, since the body may be leaning on a wall.</summary>
    public bool CanWalkStraight(Vector2 from, Vector2 to, float radius)
    {
        var direction = from.DirectionTo(to);
        for (var along = from.DistanceTo(to); along > Arena.CellSize; along -= Arena.CellSize / 2)
            if (!IsFree(from + direction * along, radius))
                return false;
        return true;
    }

    /// <summary>The point itself if a body has room there, else the centre of the nearest cell that has.</summary>
    public Vector2 NearestFree(Vector2 point, float radius)
    {
        point = Vector2.Clamp(point, arena.Min, arena.Max);
        if (IsFree(point, radius))
            return point;
        for (var distance = Arena.CellSize; distance < arena.Min.DistanceTo(arena.Max); distance += Arena.CellSize)
            for (var degrees = 0; degrees < 360; degrees += 20)
            {
                var cell = arena.CellAt(point + Ground.Direction(degrees) * distance);
                if (IsFree(cell, radius))
                    return arena.CenterOf(cell);
            }
        return point;
    }

    public Vector2 RandomFree(Random random, float radius) => NearestFree(arena.CenterOf(random.Pick(arena.FreeCells)), radius);

    private static float Raycast(Solid[] solids, Vector2 origin, Vector2 direction, float length)
    {
        foreach (ref readonly var solid in solids.AsSpan())
        {
            // Most solids lie well beside the ray, which is cheap to see.
            var aside = Vector2.Dot(solid.Center - origin, direction.Left());
            if (aside * aside > solid.HalfSize.LengthSquared())
                continue;
            var distance = solid.Raycast(origin, direction);
            if (distance < length)
                length = distance;
        }
        return length;
    }

    private void MarkCells(Solid box, int change)
    {
        var reach = new Vector2(box.HalfSize.Length() + BlockerMargin);
        var first = arena.CellAt(box.Center - reach);
        var last = arena.CellAt(box.Center + reach);
        var width = last % arena.Columns - first % arena.Columns;
        for (var row = first; row <= last; row += arena.Columns)
            for (var cell = row; cell <= row + width; cell++)
                if (box.DistanceTo(arena.CenterOf(cell)) < BlockerMargin)
                    blockedBy[cell] = (byte)(blockedBy[cell] + change);
    }
}
