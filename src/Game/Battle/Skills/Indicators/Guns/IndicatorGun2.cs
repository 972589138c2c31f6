// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Battle.Weapons;

namespace Vyr.Battle.Skills;

/// <summary>An aim line along its own forward axis that stops at the first obstacle or enemy. It belongs at a muzzle.</summary>
public sealed class IndicatorGun2 : LaserIndicator
{
    /// <summary>Nearer hits are the shooter's own gear.</summary>
    private const float NearestHit = 0.5f;

    public override void Init(WeaponBase weapon)
    {
        base.Init(weapon);
        lineRenderer ??= Get<LineRenderer>();
    }

    protected override void EachFrame()
    {
        if (lineRenderer != null)
            Animate(lineRenderer);
    }

    public override void Detect(Vector3 direction)
    {
        if (parent == null || lineRenderer == null)
            return;
        var length = parent.FireRange;
        var hits = CastRay(Object.Position, Object.Forward, length);
        for (var i = 0; i < hits.Count; i++)
        {
            if (hits[i].Distance <= NearestHit || ThrowPath.PassesThrough(hits[i], parent.Owner))
                continue;
            length = hits[i].Distance;
            break;
        }
        lineRenderer.SetPoints([Vector3.Zero, new(0, 0, length)]);
        TileTextures(lineRenderer, length);
    }
}
