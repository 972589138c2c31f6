namespace Engine;

/// <summary>An edge that a path crosses between two walkable cells, with its ends as the walker sees them.</summary>
public readonly record struct Portal(Vector3 Left, Vector3 Right);

/// <summary>Smooths an agent's paths with the funnel algorithm: the shortest line on the ground through a corridor of portals.</summary>
public sealed class FunnelModifier : Component
{
    /// <returns>The start, each corner that the path bends round, and the end.</returns>
    public List<Vector3> Apply(Vector3 start, IReadOnlyList<Portal> corridor, Vector3 end)
    {
        List<Vector3> path = [start];
        Portal[] portals = [.. corridor, new(end, end)];
        for (var next = 0; NextCorner(path[^1], portals, next) is var (corner, portal); next = portal + 1)
            path.Add(corner);
        if (path[^1] != end)
            path.Add(end);
        return path;
    }

    /// <summary>Narrows the funnel from its apex, portal by portal, until one side crosses the other.</summary>
    private static (Vector3 Corner, int Portal)? NextCorner(Vector3 apex, Portal[] portals, int first)
    {
        var left = (Point: apex, Portal: first);
        var right = left;
        for (var i = first; i < portals.Length; i++)
        {
            if (Side(apex, right.Point, portals[i].Right) <= 0)
            {
                if (Side(apex, left.Point, portals[i].Right) < 0)
                    return left;
                right = (portals[i].Right, i);
            }
            if (Side(apex, left.Point, portals[i].Left) >= 0)
            {
                if (Side(apex, right.Point, portals[i].Left) > 0)
                    return right;
                left = (portals[i].Left, i);
            }
        }
        return null;
    }

    /// <summary>Positive if a point lies to the right of a line, seen from above.</summary>
    private static float Side(Vector3 from, Vector3 to, Vector3 point) => Vector3.Cross(to - from, point - from).Y;
}
