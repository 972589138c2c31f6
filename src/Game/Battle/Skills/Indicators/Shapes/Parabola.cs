using Vyr.Battle.Actors;
using Vyr.Battle.Map;
using Vyr.Battle.Weapons;
using Vyr.Rendering;

namespace Vyr.Battle.Skills;

/// <summary>
/// Draws the flight of a thrown skill as a ribbon with an arrowhead, up to the first thing that it would hit. The vertices are
/// world positions, so its object must stay at the origin.
/// </summary>
public sealed class Parabola : Component
{
    // Metres of path: the arrowhead's length, and the least that must lie between its tip and the first section of the body.
    private const float ArrowLength = 0.6f;
    private const float ArrowRoom = 0.5f;

    private static readonly RaycastHits hits = RaycastHits.Shared();

    public Material? material;
    public Color startColor = Color.White;
    public Color endColor = Color.White;
    public float halfWidth = 0.2f;

    /// <summary>Copies of the texture for each metre of path.</summary>
    public float uScale = 0.5f;

    /// <summary>Seconds of flight.</summary>
    public float sampleInterval = 0.1f;

    /// <summary>The end of the path first.</summary>
    private readonly List<PathSection> sections = [];

    private readonly RibbonBuilder ribbon = new();
    private IndicatorSetting setting = new();
    private Mesh? mesh;
    private Vector3 meshEdge;

    private Vector3 Start => setting.agent.hookTransformDic.GetValueOrDefault(setting.hook).OrNull()?.Position ?? setting.agent.Position;

    /// <summary>Whether a projectile of the owner would be stopped along a segment.</summary>
    /// <param name="distance">The segment's length; afterwards the way to the hit.</param>
    public static bool Raycast(Agent owner, Vector3 from, Vector3 dir, out Vector3 hitPoint, ref float distance)
    {
        hitPoint = from + dir * distance;
        hits.Raycast(from, dir, distance, CollisionUtil.RaycastProjectile);
        for (var i = 0; i < hits.Count; i++)
        {
            var hit = hits[i];
            if (hit.IsTrigger || ThrowPath.PassesThrough(hit, owner)
                || hit.Object.GetInParents<MapEntityCtrl>() is { BlocksBullets: false })
                continue;
            hitPoint = hit.Point;
            distance = hit.Distance;
            return true;
        }
        return false;
    }

    protected override void WhenCreated() => FXRendererUtil.CreateUnlitMesh(Object, material, out mesh);

    public void Spawn(IndicatorSetting aim) => setting = aim;

    /// <summary>Draws the throw that lands where the setting aims.</summary>
    /// <returns>Where it ends; zero for a setting without a direction.</returns>
    public Vector3 Detect()
    {
        var reach = setting.direction.Length() * setting.targetRange;
        if (reach <= 0)
            return Vector3.Zero;
        var height = ThrowPath.GroundProbeLength;
        var standsOnGround = Raycast(setting.agent, Start, -Mathx.Up, out _, ref height);
        var flyTime = standsOnGround ? ThrowPath.FlightTime(reach, height) : Math.Min(reach / setting.speed, ThrowPath.MaxFlightTime);
        var velocity = BeginPath(setting.direction) * (standsOnGround ? ThrowPath.LaunchSpeed(reach, flyTime) : setting.speed);

        // One sample beyond the flight time, so that the path reaches the ground.
        for (var t = sampleInterval; t < flyTime + sampleInterval; t += sampleInterval)
            if (!ExtendPath(velocity, t, stopsAtHits: true))
                break;
        BuildMesh(sections[0].length);
        return sections[0].point;
    }

    /// <summary>Draws a given throw, through whatever stands in its way.</summary>
    /// <returns>Its last point.</returns>
    public Vector3 Detect(Vector3 direction, float speed, float flyTime)
    {
        var velocity = BeginPath(direction) * speed;
        for (var t = sampleInterval; t < flyTime; t += sampleInterval)
            ExtendPath(velocity, t, stopsAtHits: false);
        BuildMesh(sections[0].length);
        return sections[0].point;
    }

    public void InsertSection(Vector3 point, float length) => sections.Insert(0, new(point, length));

    /// <summary>Continues the path with a straight arrow from a hit point. Detect needs none: the mesh draws its own head.</summary>
    /// <param name="distance">Metres of path up to the hit; afterwards up to the arrow's tip.</param>
    public void InsertArrow(Vector3 direction, Vector3 hitPoint, ref float distance) =>
        distance = ThrowPath.InsertArrow(sections, new(hitPoint, distance), direction);

    /// <summary>A path too short for an arrowhead leaves the mesh as it was.</summary>
    public void BuildMesh(float flyDistance)
    {
        var body = 1;
        while (body < sections.Count && flyDistance - sections[body].length < ArrowRoom)
            body++;
        if (body >= sections.Count || mesh == null)
            return;

        var wings = Mathx.Lerp(sections[0].point, sections[body].point, ArrowLength / (flyDistance - sections[body].length));
        var arrowEnd = new PathSection(wings, flyDistance - ArrowLength);
        BuildSection(sections[0], 0, flyDistance, isBody: false);
        BuildSection(arrowEnd, halfWidth * 2, flyDistance, isBody: false);
        BuildSection(arrowEnd, halfWidth, flyDistance, isBody: true);
        for (var i = body; i < sections.Count; i++)
            BuildSection(sections[i], halfWidth, flyDistance, isBody: true);
        ribbon.Flush(mesh);
    }

    /// <returns>The direction of the throw.</returns>
    private Vector3 BeginPath(Vector3 direction)
    {
        var throwDir = ProjectileSettings.Elevate(direction, MathLib.Throw_Angle);
        meshEdge = ThrowPath.RightOf(throwDir);
        sections.Clear();
        InsertSection(Start, 0);
        return throwDir;
    }

    /// <returns>False when the path has hit something.</returns>
    private bool ExtendPath(Vector3 velocity, float time, bool stopsAtHits)
    {
        var start = sections[^1].point;
        var last = sections[0];
        var next = MathLib.ComputeParabolaEnd(start, velocity, MathLib.Gravity, time);
        var distance = Vector3.Distance(last.point, next);
        var isHit = stopsAtHits && ThrowPath.IsTested(start, last.point)
            && Raycast(setting.agent, last.point, Mathx.Normalize(next - last.point), out next, ref distance);
        InsertSection(next, last.length + distance);
        return !isHit;
    }

    private void BuildSection(PathSection section, float sectionHalfWidth, float flyDistance, bool isBody)
    {
        var share = section.length / flyDistance;
        var u = (isBody ? section.length : Math.Max(0, 1 - share)) * uScale;
        ribbon.AddPair(section.point, meshEdge * sectionHalfWidth, u, Color.Lerp(startColor, endColor, share), isBody ? 1 : 0);
    }
}
