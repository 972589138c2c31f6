// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Battle.Weapons;
using Vyr.Rendering;

namespace Vyr.Battle.Skills;

/// <summary>The flight of a thrown weapon as a ribbon. Where it first hits, an arrowhead points out of the surface.</summary>
public abstract class ThrowIndicator : Indicator
{
    public Material? material;
    public Color startColor = Color.White;
    public Color endColor = Color.White;
    public float halfWidth = 0.2f;

    /// <summary>Seconds of flight.</summary>
    public float sampleInterval = 0.1f;

    /// <summary>Copies of the texture for each metre of path.</summary>
    public float uScale = 0.5f;

    /// <summary>The end of the path first.</summary>
    private readonly List<PathSection> sections = [];

    private readonly RibbonBuilder ribbon = new();

    /// <summary>A root of its own: the ribbon's vertices are world positions.</summary>
    private SceneObject? meshObject;

    private Mesh? mesh;
    private Vector3 meshEdge;

    public override void Init(WeaponBase weapon)
    {
        base.Init(weapon);
        if (meshObject.IsAlive())
            return;
        meshObject = new(GetType().Name);
        FXRendererUtil.CreateUnlitMesh(meshObject, material, out mesh);
    }

    public override void Show(bool show)
    {
        base.Show(show);
        meshObject.OrNull()?.SetActive(show);
    }

    protected override void WhenDestroyed() => SceneObject.Destroy(meshObject);

    public void InsertSection(Vector3 point, float length) => sections.Insert(0, new(point, length));

    public void BuildMesh(float flyDistance)
    {
        if (mesh == null)
            return;
        if (sections.Count > 1)
        {
            // The arrow's tip, its wings, then the body.
            BuildSection(0, 0, flyDistance);
            BuildSection(1, halfWidth * 2, flyDistance);
            for (var i = 2; i < sections.Count; i++)
                BuildSection(i, halfWidth, flyDistance);
        }
        ribbon.Flush(mesh);
    }

    /// <summary>Draws the throw and shows the indicator.</summary>
    protected void Draw(Vector3 start, Vector3 throwDir, float speed)
    {
        meshEdge = ThrowPath.RightOf(throwDir);
        sections.Clear();
        InsertSection(start, 0);
        for (var t = sampleInterval; t <= ThrowPath.MaxFlightTime; t += sampleInterval)
        {
            var last = sections[0];
            var next = MathLib.ComputeParabolaEnd(start, throwDir * speed, MathLib.Gravity, t);
            if (ThrowPath.IsTested(start, last.point) && EndsAtHit(last, next))
                break;
            InsertSection(next, last.length + Vector3.Distance(last.point, next));
        }
        BuildMesh(sections[0].length);
        Object.SetActive(true);
        meshObject.OrNull()?.SetActive(true);
    }

    private bool EndsAtHit(PathSection from, Vector3 to)
    {
        var hits = CastRay(from.point, to - from.point, Vector3.Distance(from.point, to));
        for (var i = 0; i < hits.Count; i++)
        {
            var hit = hits[i];
            if (ThrowPath.PassesThrough(hit, parent?.Owner))
                continue;
            InsertSection(hit.Point, from.length + hit.Distance);
            ThrowPath.InsertArrow(sections, sections[0], hit.Normal);
            return true;
        }
        return false;
    }

    private void BuildSection(int index, float sectionHalfWidth, float flyDistance)
    {
        var (point, length) = sections[index];
        ribbon.AddPair(point, meshEdge * sectionHalfWidth, length * uScale, Color.Lerp(startColor, endColor, length / flyDistance));
    }
}

/// <summary>Throws along the aim at the weapon's own speed, from where the indicator stands.</summary>
public sealed class IndicatorGrenade2 : ThrowIndicator
{
    public override void Detect(Vector3 direction)
    {
        if (parent != null)
            Draw(Object.Position, ThrowPath.Raise(direction, MathLib.Throw_Angle).Rotate(Mathx.Forward), parent.FireSpeed);
    }
}

/// <summary>Throws from the muzzle, just hard enough to land as far away as the stick is pulled.</summary>
public sealed class IndicatorParabola : ThrowIndicator
{
    public override void Detect(Vector3 direction)
    {
        if (parent is not { projectileSettings: { } settings, Owner.logicalData: { AnimDistance: > 0 } fighter })
            return;
        if (fighter.FireDir == Vector3.Zero)
            return;
        var speed = settings.speed;
        if (Physics.RayCast(parent.ShootPos, -Mathx.Up, out var ground, ThrowPath.GroundProbeLength, CollisionUtil.Default))
        {
            var reach = settings.attackRange * fighter.AnimDistance;
            speed = ThrowPath.LaunchSpeed(reach, ThrowPath.FlightTime(reach, ground.Distance));
        }
        Draw(parent.ShootPos, ProjectileSettings.Elevate(fighter.FireDir, MathLib.Throw_Angle), speed);
    }
}
