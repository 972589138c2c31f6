using Vyr.Battle.Actors;
using Vyr.Rendering;

namespace Vyr.Battle.Weapons;

/// <summary>
/// A thrown bomb: it follows a Bezier arc to a point on the ground in a fixed time, whatever is in the way, and explodes there.
/// </summary>
public class ProjectileBomb : Projectile
{
    private const float GroundProbeDistance = 5;

    /// <summary>From the bomb to the centre of its blast.</summary>
    public Vector3 explosionOffset;

    private float m_LifeTime, m_FlightTime;
    private Vector3 m_PeakPoint, m_DestPoint;
    private MeshRenderer? meshRenderer;

    protected override void WhenCreated() => meshRenderer = Get<MeshRenderer>();

    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        SetMaterialParams();
        m_FlightTime = 0;
        m_LifeTime = flyTime;
        m_PeakPoint = pos + Mathx.Normalize(dir) * (settings.speed * flyTime / 3) + Mathx.Up;
        m_DestPoint = (Owner?.Position ?? pos) + Mathx.Normalize(Utils.NewY(dir, 0)) * settings.launchDistance;
        if (Physics.RayCast(m_DestPoint, -Mathx.Up, out var ground, GroundProbeDistance, CollisionUtil.Default))
            m_DestPoint.Y = ground.Point.Y;
    }

    public override void Advance()
    {
        if (IsFinished())
            return;
        m_FlightTime += Clock.FrameTime;
        var point = MathLib.QuadraticBezierCurves(Math.Min(m_FlightTime / m_LifeTime, 1), [settings.launchPos, m_PeakPoint, m_DestPoint]);
        Direction = point - Position;
        Position = point;
        if (IsFinished())
            Explode();
    }

    public override bool IsFinished() => m_LifeTime <= m_FlightTime;

    public override void Deinit()
    {
        m_LifeTime = m_FlightTime = 0;
        m_PeakPoint = m_DestPoint = Vector3.Zero;
    }

    public virtual void Explode()
    {
        CastAt(settings.effectPerformance, Position);
        DamageManager.Instance?.HandleExplode(this);
    }

    /// <summary>Tints the bomb like its thrower, and draws it with the fighters.</summary>
    public void SetMaterialParams()
    {
        if (Owner is not AgentHuman thrower || meshRenderer?.SharedMaterial?.HasProperty(ShaderParamIDs._RimColor) != true)
            return;
        meshRenderer.Material.Set(ShaderParamIDs._RimColor, thrower.GetRimColor());
        meshRenderer.Material.RenderQueue = ComponentRenderer.RENDER_QUEUE_ACTOR;
    }
}
