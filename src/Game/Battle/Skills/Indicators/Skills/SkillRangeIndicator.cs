// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Battle.Weapons;
using Vyr.Rendering;

namespace Vyr.Battle.Skills;

/// <summary>A range ring around its object, and an area ring at the landing point, which moves up to the first obstacle.</summary>
public sealed class SkillRangeIndicator : SkillIndicator
{
    private const int QuarterSections = 4;

    /// <summary>Degrees above the aim at which the obstacle search throws.</summary>
    private const float ThrowAngle = 15;

    private const float HandHeight = 1.2f;

    private static readonly RaycastHits hits = RaycastHits.Shared();

    /// <summary>Of the two rings.</summary>
    public Material? material0;

    /// <summary>Of the centre disc.</summary>
    public Material? material1;

    // Metres: the widths of the range ring and of the area ring.
    public float torusWidth0;
    public float torusWidth1;

    /// <summary>The centre disc's share of the area's radius.</summary>
    public float circlesWidth;

    /// <summary>Seconds of flight.</summary>
    public float sampleInterval = 0.1f;

    private Mesh? mesh0;
    private Mesh mesh1 = null!;
    private Mesh mesh2 = null!;
    private SceneObject outter = null!;
    private SceneObject inner = null!;

    public override void Init(IndicatorSetting aim)
    {
        base.Init(aim);
        if (mesh0 == null)
        {
            outter = Object.FindDeep("Outter")!;
            inner = Object.FindDeep("Inner")!;
            FXRendererUtil.CreateUnlitMesh(Object, material0, out mesh0);
            FXRendererUtil.CreateUnlitMesh(outter, material0, out mesh1);
            FXRendererUtil.CreateUnlitMesh(inner, material1, out mesh2);
        }
        FXRendererUtil.BuildTorus(QuarterSections, aim.targetRange, aim.targetRange - torusWidth0, mesh0);
        FXRendererUtil.BuildTorus(QuarterSections, aim.targetArea, aim.targetArea - torusWidth1, mesh1);
        FXRendererUtil.BuildRotateCircle(QuarterSections, aim.targetArea * circlesWidth, mesh2);
    }

    public override void Detect()
    {
        var offset = (LandingPoint() - Object.Position) with { Y = 0 };
        outter.LocalPosition = offset;
        inner.LocalPosition = offset;
        Show(true);
    }

    /// <summary>Follows a flat arc from the hand to the aimed point.</summary>
    private Vector3 LandingPoint()
    {
        var way = setting.direction * setting.targetRange;
        var start = setting.agent.Position + Mathx.Up * HandHeight;
        var flightTime = MathF.Sqrt(2 * (way.Length() * MathF.Tan(ThrowAngle * Mathx.Deg2Rad) + HandHeight) / MathLib.Gravity_Magnitude);
        var velocity = ProjectileSettings.Elevate(way, ThrowAngle) * way.Length() / (flightTime * MathF.Cos(ThrowAngle * Mathx.Deg2Rad));
        var last = start;
        for (var t = sampleInterval; sampleInterval > 0 && t < flightTime; t += sampleInterval)
        {
            var next = MathLib.ComputeParabolaEnd(start, velocity, MathLib.Gravity, t);
            hits.Clear();
            if (ThrowPath.IsTested(start, next))
                hits.Raycast(last, next - last, Vector3.Distance(last, next), rayCastMask);
            for (var i = 0; i < hits.Count; i++)
                if (!ThrowPath.PassesThrough(hits[i], setting.agent))
                    return hits[i].Point;
            last = next;
        }
        return setting.agent.Position + way;
    }
}
