using System.Runtime.InteropServices;

namespace Vyr.Battle.Skills;

/// <summary>
/// Refills a mesh with a flat ribbon, one pair of vertices after another. It keeps its lists, so a frame makes no garbage.
/// </summary>
internal sealed class RibbonBuilder
{
    private readonly List<Vector3> positions = [];
    private readonly List<Vector2> uv = [];
    private readonly List<Vector2> uv2 = [];
    private readonly List<uint> colors = [];
    private readonly List<int> triangles = [];

    /// <param name="halfEdge">From the middle of the ribbon to its right edge.</param>
    /// <param name="u2">Goes into the second texture coordinate.</param>
    public void AddPair(Vector3 point, Vector3 halfEdge, float u, Color color, float u2 = 0)
    {
        var first = positions.Count;
        if (first > 0)
            triangles.AddRange((ReadOnlySpan<int>)[first - 2, first - 1, first, first, first - 1, first + 1]);
        for (var side = 0; side < 2; side++)
        {
            positions.Add(side == 0 ? point - halfEdge : point + halfEdge);
            uv.Add(new(u, side));
            uv2.Add(new(u2, 0));
            colors.Add(color.ToRgba8());
        }
    }

    /// <summary>Hands the ribbon to the mesh and begins a new one.</summary>
    public void Flush(Mesh mesh)
    {
        mesh.SetPositions(CollectionsMarshal.AsSpan(positions));
        mesh.SetUv(CollectionsMarshal.AsSpan(uv));
        mesh.SetUv2(CollectionsMarshal.AsSpan(uv2));
        mesh.SetColors(CollectionsMarshal.AsSpan(colors));
        mesh.SetTriangles(CollectionsMarshal.AsSpan(triangles));
        positions.Clear();
        uv.Clear();
        uv2.Clear();
        colors.Clear();
        triangles.Clear();
    }
}
