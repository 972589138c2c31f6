namespace Vyr.Rendering;

/// <summary>
/// Rings, discs, fans and arcs in the ground plane; angle 0 is +z and angles grow towards +x. Unless a mesh is simple, each quarter
/// has its own vertices and shows the same quarter of the texture, whose corner is the circle's centre.
/// </summary>
public static partial class FXRendererUtil
{
    /// <summary>A disc whose rim vertices hold (angle, 0, radius), for a shader that spins it.</summary>
    public static void BuildRotateCircle(int quarterSections, float radius, Mesh mesh)
    {
        var steps = QuarterSteps(quarterSections);
        Fill(mesh,
            [.. steps.Select(step => new Vector3(step.Angle, 0, radius)), Vector3.Zero],
            [.. steps.Select(step => step.Uv), Vector2.Zero],
            DiscTriangles(quarterSections));
        KeepFromCulling(mesh);
    }

    public static void BuildTorus(int quarterSections, float outter, float inner, Mesh mesh) =>
        BuildRing(quarterSections, outter, inner, 1, inner / outter, mesh);

    /// <summary>A ring of outer radius 1.</summary>
    /// <param name="ratio0">The outer edge's radius in the texture.</param>
    /// <param name="ratio1">The inner edge's.</param>
    /// <param name="simpleMode">Vertices are shared all round, and the texture shows the whole circle.</param>
    public static MeshRenderer CreateUnlitTorusMesh(
        SceneObject go, Material? material, int quarterSections, float ratio0, float ratio1, out Mesh mesh, bool simpleMode)
    {
        var renderer = CreateUnlitMesh(go, material, out mesh);
        KeepFromCulling(mesh);
        if (!simpleMode)
        {
            BuildRing(quarterSections, 1, ratio1 / ratio0, ratio0, ratio1, mesh);
            return renderer;
        }
        var angles = CircleSteps(quarterSections);
        Fill(mesh,
            [.. angles.SelectMany(angle => new[] { Direction(angle), Direction(angle) * (ratio1 / ratio0) })],
            [.. angles.SelectMany(angle => new[] { CircleUv(angle, ratio0), CircleUv(angle, ratio1) })],
            [.. Enumerable.Range(0, angles.Length).SelectMany(i => BandQuad(2 * i, 2 * ((i + 1) % angles.Length)))]);
        return renderer;
    }

    /// <summary>A disc of radius 1.</summary>
    public static MeshRenderer CreateUnlitDiscMesh(
        SceneObject go, Material? material, int quarterSections, float ratio, out Mesh mesh, bool simpleMode)
    {
        var renderer = CreateUnlitMesh(go, material, out mesh);
        KeepFromCulling(mesh);
        if (simpleMode)
        {
            var angles = CircleSteps(quarterSections);
            Fill(mesh,
                [.. angles.Select(Direction), Vector3.Zero],
                [.. angles.Select(angle => CircleUv(angle, 2 * ratio - 1)), new(0.5f)],
                [.. Enumerable.Range(0, angles.Length).SelectMany(i => new[] { i, (i + 1) % angles.Length, angles.Length })]);
            return renderer;
        }
        var steps = QuarterSteps(quarterSections);
        Fill(mesh,
            [.. steps.Select(step => Direction(step.Angle)), Vector3.Zero],
            [.. steps.Select(step => step.Uv * ratio), Vector2.Zero],
            DiscTriangles(quarterSections));
        return renderer;
    }

    /// <summary>A fan whose rim vertices hold (section, 1, ratio); its shader spreads the sections by "_Rotation".</summary>
    public static MeshRenderer CreateUnlitFanMesh(SceneObject go, Material? material, int halfSections, float ratio,
        out Mesh mesh, bool wide)
    {
        var renderer = CreateUnlitMesh(go, material, out mesh);
        var spokes = Spokes(halfSections, wide);
        Fill(mesh,
            [.. spokes.Select(spoke => new Vector3(spoke.Section, 1, ratio)), Vector3.Zero],
            [.. spokes.Select(spoke => spoke.Uv), Vector2.Zero],
            [.. SectionStarts(halfSections, 2).SelectMany(i => new[] { i, i + 1, spokes.Length })]);
        KeepFromCulling(mesh);
        return renderer;
    }

    /// <summary>The band of a fan between two radii.</summary>
    public static MeshRenderer CreateUnlitArcMesh(
        SceneObject go, Material? material, int halfSections, float outter, float inner, out Mesh mesh, bool wide)
    {
        var renderer = CreateUnlitMesh(go, material, out mesh);
        var spokes = Spokes(halfSections, wide);
        Fill(mesh,
            [.. spokes.SelectMany(spoke => new Vector3[] { new(spoke.Section, 1, outter), new(spoke.Section, inner / outter, inner) })],
            [.. spokes.SelectMany(spoke => new[] { spoke.Uv, spoke.Uv })],
            [.. SectionStarts(halfSections, 2).SelectMany(i => BandQuad(2 * i, 2 * i + 2))]);
        KeepFromCulling(mesh);
        return renderer;
    }

    private static void BuildRing(int quarterSections, float outer, float inner, float outerUv, float innerUv, Mesh mesh)
    {
        var steps = QuarterSteps(quarterSections);
        Fill(mesh,
            [.. steps.SelectMany(step => new[] { Direction(step.Angle) * outer, Direction(step.Angle) * inner })],
            [.. steps.SelectMany(step => new[] { step.Uv * outerUv, step.Uv * innerUv })],
            [.. SectionStarts(quarterSections, 4).SelectMany(i => BandQuad(2 * i, 2 * i + 2))]);
    }

    private static Vector3 Direction(float radians) => new(MathF.Sin(radians), 0, MathF.Cos(radians));

    private static Vector2 CircleUv(float radians, float ratio) =>
        new Vector2(1 + MathF.Cos(radians) * ratio, 1 - MathF.Sin(radians) * ratio) / 2;

    private static float[] CircleSteps(int quarterSections) =>
        [.. Enumerable.Range(0, 4 * quarterSections).Select(i => i * MathLib.Half_PI / quarterSections)];

    /// <summary>The steps round a circle; the last of each quarter lies on the first of the next.</summary>
    private static (float Angle, Vector2 Uv)[] QuarterSteps(int quarterSections) =>
    [
        .. from quarter in Enumerable.Range(0, 4)
           from step in Enumerable.Range(0, quarterSections + 1)
           let local = step * MathLib.Half_PI / quarterSections
           select (quarter * MathLib.Half_PI + local, new Vector2(MathF.Cos(local), MathF.Sin(local))),
    ];

    /// <summary>The left half of a fan, then the right; both have a spoke on the axis.</summary>
    private static (int Section, Vector2 Uv)[] Spokes(int halfSections, bool wide)
    {
        var half = Enumerable.Range(0, halfSections + 1);
        return
        [
            .. half.Select(i => (i - halfSections, new Vector2(FromEdge(i), 0))),
            .. half.Select(i => (i, new Vector2(-FromEdge(halfSections - i), MathLib.Half_PI))),
        ];

        // A wide fan repeats the texture's second section to and fro instead of running through it.
        int FromEdge(int sections) => wide && sections > 0 ? 2 - sections % 2 : sections;
    }

    /// <summary>The first vertex of each section, where every group of sections ends with a vertex of its own.</summary>
    private static IEnumerable<int> SectionStarts(int sections, int groups) =>
        Enumerable.Range(0, sections * groups).Select(i => i + i / sections);

    private static List<int> DiscTriangles(int quarterSections) =>
        [.. SectionStarts(quarterSections, 4).SelectMany(i => new[] { 4 * (quarterSections + 1), i, i + 1 })];

    /// <summary>Two triangles between two pairs of outer and inner vertices.</summary>
    private static int[] BandQuad(int here, int next) => [next, here + 1, here, next, next + 1, here + 1];
}
