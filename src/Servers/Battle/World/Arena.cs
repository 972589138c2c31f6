namespace Vyr.Servers.Battle;

/// <summary>
/// A map's fixed geometry, shared by all its rooms: the solids, and a grid that holds each cell's distance to the nearest of them, so that
/// one grid serves bodies of every size.
/// </summary>
internal sealed class Arena
{
    public const float CellSize = 0.5f;

    /// <summary>A cell lists the solids that the widest body could touch from anywhere in it.</summary>
    private const float NearbyDistance = 1.75f;

    /// <summary>Ground counts as reachable if a body of this radius gets there.</summary>
    private const float WalkerRadius = 0.5f;

    private readonly float[] clearance;
    private readonly Solid[][] nearby;

    /// <param name="text">What the packer exports of a map's solids.</param>
    public Arena(string text)
    {
        var solids = text.Split('\n', StringSplitOptions.RemoveEmptyEntries).Select(line => line.Split(' ', 2))
            .ToLookup(line => line[0], line => Parse(BattleTables.Numbers(line[1].Replace(' ', ','))));
        Walls = [.. solids["tall"]];
        Obstacles = [.. Walls, .. solids["low"]];
        Min = solids["ground"].Select(floor => floor.Center - Extent(floor)).Aggregate(Vector2.Min);
        Max = solids["ground"].Select(floor => floor.Center + Extent(floor)).Aggregate(Vector2.Max);
        Columns = (int)MathF.Ceiling((Max.X - Min.X) / CellSize);
        CellCount = Columns * (int)MathF.Ceiling((Max.Y - Min.Y) / CellSize);

        clearance = new float[CellCount];
        nearby = new Solid[CellCount][];
        for (var cell = 0; cell < CellCount; cell++)
            Measure(cell);
        FreeCells = KeepLargestRegion();
    }

    /// <summary>The solids that stop shots and sight.</summary>
    public Solid[] Walls { get; }

    /// <summary>The solids that stop walking, the walls included.</summary>
    public Solid[] Obstacles { get; }

    public Vector2 Min { get; }
    public Vector2 Max { get; }
    public int Columns { get; }
    public int CellCount { get; }

    /// <summary>The cells that a fighter can walk to.</summary>
    public int[] FreeCells { get; }

    public int CellAt(Vector2 point)
    {
        var inside = (Vector2.Clamp(point, Min, Max - new Vector2(CellSize / 2)) - Min) / CellSize;
        return (int)inside.Y * Columns + (int)inside.X;
    }

    public Vector2 CenterOf(int cell) => Min + new Vector2(cell % Columns + 0.5f, cell / Columns + 0.5f) * CellSize;

    /// <summary>
    /// Metres from the cell's centre to the nearest obstacle or edge. It is below any body's radius in the outermost cells.
    /// </summary>
    public float Clearance(int cell) => clearance[cell];

    public Solid[] ObstaclesNear(Vector2 point) => nearby[CellAt(point)];

    private static Solid Parse(float[] n) => new(new(n[0], n[1]), Vector2.Normalize(new(n[2], n[3])), new(n[4] / 2, n[5] / 2), n[6]);

    private static Vector2 Extent(Solid solid) =>
        Vector2.Abs(solid.Axis) * solid.HalfSize.X + Vector2.Abs(solid.Axis.Left()) * solid.HalfSize.Y;

    private void Measure(int cell)
    {
        var center = CenterOf(cell);
        var toEdge = Vector2.Min(center - Min, Max - center);
        var nearest = Math.Min(toEdge.X, toEdge.Y);
        List<Solid> near = [];
        foreach (var solid in Obstacles)
        {
            var distance = solid.DistanceTo(center);
            nearest = Math.Min(nearest, distance);
            if (distance <= NearbyDistance)
                near.Add(solid);
        }
        clearance[cell] = nearest;
        nearby[cell] = [.. near];
    }

    /// <summary>Closes yards that no fighter can enter, so that nothing is placed or sought there.</summary>
    private int[] KeepLargestRegion()
    {
        var seen = new bool[CellCount];
        List<List<int>> regions = [];
        for (var first = 0; first < CellCount; first++)
        {
            if (seen[first] || clearance[first] < WalkerRadius)
                continue;
            seen[first] = true;
            List<int> region = [first];
            for (var next = 0; next < region.Count; next++)
                foreach (var step in (ReadOnlySpan<int>)[-1, 1, -Columns, Columns])
                {
                    var neighbour = region[next] + step;
                    if (seen[neighbour] || clearance[neighbour] < WalkerRadius)
                        continue;
                    seen[neighbour] = true;
                    region.Add(neighbour);
                }
            regions.Add(region);
        }
        var largest = regions.MaxBy(region => region.Count) ?? throw new InvalidDataException("The map has no free ground");
        foreach (var cell in regions.Where(region => region != largest).SelectMany(region => region))
            clearance[cell] = 0;
        return [.. largest];
    }
}
