namespace Vyr.Battle.Weapons;

/// <summary>A world-space trail from the launch point to the bullet, with an optional second line behind it.</summary>
public abstract class WorldTrail : FadingTrail
{
    /// <summary>Seconds.</summary>
    public float beamNoFadeDuration = 1, beamFadeDuration = 2;

    /// <summary>The trail's own renderer unless the template names another.</summary>
    public LineRenderer? backgroundRenderer;

    public LineRenderer trailRenderer => lineRenderer;
    public int vertexCount => lineRenderer.PointCount;

    protected override float NoFadeDuration => beamNoFadeDuration;
    protected override float FadeDuration => beamFadeDuration;

    protected override void WhenCreated()
    {
        base.WhenCreated();
        backgroundRenderer ??= lineRenderer;
        lineRenderer.IsInWorld = backgroundRenderer.IsInWorld = true;
    }

    public void Init(Vector3 inPos)
    {
        Restart();
        lineRenderer.SetPoints([inPos, inPos]);
        backgroundRenderer?.SetPoints([inPos, inPos]);
    }

    /// <summary>Moves the head.</summary>
    public virtual void UpdatePos(Vector3 inPos) => lineRenderer.SetPoint(0, inPos);

    public void AddPos(Vector3 inPos)
    {
        lineRenderer.SetPoint(vertexCount - 1, inPos);
        lineRenderer.PointCount++;
        lineRenderer.SetPoint(vertexCount - 1, inPos);
    }
}

/// <summary>Its background follows the head.</summary>
public sealed class BeamTrail1 : WorldTrail
{
    public override void UpdatePos(Vector3 inPos)
    {
        base.UpdatePos(inPos);
        backgroundRenderer?.SetPoint(0, inPos);
    }
}

/// <summary>Its background stays at the launch point.</summary>
public sealed class TrailMachinegun : WorldTrail;
