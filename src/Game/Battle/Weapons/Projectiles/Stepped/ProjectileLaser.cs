/*
 * A beam whose hit is settled entirely in Init: PerformLineHit finds the end, notifies what was
 * struck and moves the object there. Advance afterwards only ages the beam and lowers its alpha,
 * until IsFinished sees both durations used up.
 */
using Vyr.Battle.Actors;
using Vyr.Rendering;

namespace Vyr.Battle.Weapons;

/// <summary>A hitscan beam: it stops at the first living enemy or obstacle at launch, then stands and fades.</summary>
public sealed class ProjectileLaser : Projectile
{
    private const float ShortestDrawnLength = 0.5f;

    /// <summary>Seconds.</summary>
    public float beamNoFadeDuration = 1, beamFadeDuration = 2;

    private LineRenderer? lineRender;
    private Color tint;
    private float elapseTime;

    protected override void WhenCreated()
    {
        lineRender = Get<LineRenderer>();
        lineRender?.IsInWorld = false;
        // Read once at creation, because Advance later writes faded colours to the same material;
        // Init restores this one.
        tint = lineRender?.Material.GetColor(ShaderParamIDs._TintColor) ?? Color.White;
    }

    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        elapseTime = 0;
        var length = PerformLineHit(pos, Direction, settings.attackRange);
        // The points are local and PerformLineHit has already moved the object to the beam's end,
        // so the line runs backwards from there: a length of 8 goes from z -8 to 0, while 0.3
        // collapses to a single point.
        lineRender?.SetPoints([new(0, 0, length > ShortestDrawnLength ? -length : 0), Vector3.Zero]);
        lineRender?.Material.Set(ShaderParamIDs._TintColor, tint);
    }

    /// <summary>Moves the object to the beam's end and returns the beam's length.</summary>
    public float PerformLineHit(Vector3 inFrom, Vector3 inDir, float inMaxDistance)
    {
        foreach (var hit in ShotCast.AllAlongRay(inFrom, inDir, inMaxDistance, rayCastMask))
        {
            if (!ShotCast.IsOpponentOrScenery<Agent>(hit.Object, Owner))
                continue;
            Position = hit.Point;
            Notify(hit.Object);
            ShowHit(hit);
            return hit.Distance;
        }
        Position = inFrom + inDir * inMaxDistance;
        return inMaxDistance;
    }

    public override void Advance()
    {
        elapseTime += Clock.FrameTime;
        // The second test also keeps the division below from dividing by zero. With durations 1
        // and 2, the alpha is 0.5 after 2 seconds and 0 after 3.
        if (elapseTime <= beamNoFadeDuration || beamFadeDuration <= 0)
            return;
        lineRender?.Material.Set(ShaderParamIDs._TintColor, tint.WithAlpha(1 - (elapseTime - beamNoFadeDuration) / beamFadeDuration));
    }

    public override bool IsFinished() => elapseTime > beamNoFadeDuration + beamFadeDuration;
}
