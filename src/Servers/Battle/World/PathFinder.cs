namespace Vyr.Servers.Battle;

/// <summary>A* over the arena's grid, with the corners then cut by line tests. It reuses its buffers, so each room has its own.</summary>
internal sealed class PathFinder(Battlefield field)
{
    /// <summary>Overestimating the rest visits far fewer cells, for paths that are barely longer once their corners are cut.</summary>
    private const float HeuristicWeight = 1.4f;

    private static readonly (int X, int Y)[] Steps = [(1, 0), (-1, 0), (0, 1), (0, -1), (1, 1), (1, -1), (-1, 1), (-1, -1)];

    private readonly Arena arena = field.Arena;
    private readonly Node[] nodes = new Node[field.Arena.CellCount];
    private readonly PriorityQueue<int, float> open = new();
    private readonly List<Vector2> cells = [];
    private int search;

    /// <summary>Fills in the corners to walk to, the last one first. An unreachable goal gives the way to the nearest place.</summary>
    public void Find(Vector2 from, Vector2 to, float radius, List<Vector2> corners)
    {
        corners.Clear();
        to = field.NearestFree(to, radius);
        if (field.CanWalkStraight(from, to, radius))
        {
            corners.Add(to);
            return;
        }

        var goal = arena.CellAt(to);
        var reached = Search(arena.CellAt(field.NearestFree(from, radius)), goal, radius);
        cells.Clear();
        for (var cell = reached; cell >= 0; cell = nodes[cell].Parent)
            cells.Add(cell == goal ? to : arena.CenterOf(cell));

        corners.Add(cells[0]);
        for (var i = 2; i < cells.Count; i++)
            if (!field.CanWalkStraight(corners[^1], cells[i], radius))
                corners.Add(cells[i - 1]);
        if (!field.CanWalkStraight(from, corners[^1], radius))
            corners.Add(cells[^1]);
    }

    private int Search(int start, int goal, float radius)
    {
        search++;
        open.Clear();
        nodes[start] = new() { Search = search, Parent = -1 };
        open.Enqueue(start, 0);
        var target = arena.CenterOf(goal);
        var nearest = start;
        var nearestDistance = arena.CenterOf(start).DistanceTo(target);
        while (nearest != goal && open.TryDequeue(out var cell, out _))
        {
            if (nodes[cell].IsClosed)
                continue;
            nodes[cell].IsClosed = true;
            var center = arena.CenterOf(cell);
            foreach (var (x, y) in Steps)
            {
                var next = cell + x + y * arena.Columns;
                if ((uint)next >= nodes.Length || !field.IsFree(next, radius))
                    continue;
                var cost = nodes[cell].Cost + (x != 0 && y != 0 ? 1.414f : 1) * Arena.CellSize;
                if (nodes[next].Search == search && (nodes[next].IsClosed || nodes[next].Cost <= cost))
                    continue;

                nodes[next] = new() { Search = search, Parent = cell, Cost = cost };
                var distance = (center + new Vector2(x, y) * Arena.CellSize).DistanceTo(target);
                open.Enqueue(next, cost + HeuristicWeight * distance);
                if (distance >= nearestDistance)
                    continue;
                nearest = next;
                nearestDistance = distance;
            }
        }
        return nearest;
    }

    private struct Node
    {
        /// <summary>The search that wrote it, which saves clearing the grid.</summary>
        public int Search;
        public int Parent;
        public float Cost;
        public bool IsClosed;
    }
}
