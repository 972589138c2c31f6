namespace Vyr.Rendering;

/// <summary>A fire streak that rides with its projectile and shrinks from behind.</summary>
public sealed class FireContrailFX : ContrailFX
{
    /// <summary>Seconds before it starts to shrink.</summary>
    public float stagnation;

    /// <summary>Units a second.</summary>
    public float shrinkSpeed;

    public bool frameFixed;

    private float originLength;

    public override void Spawn(Vector3 position, float maxLength, float initTime, float shootTime)
    {
        base.Spawn(position, maxLength, initTime, shootTime);
        Object.Position = position;
        lineRenderer.Material.SetTextureScale(MainTexture, new(1, PickFrameHeight()));
        lineRenderer.Material.SetTextureOffset(MainTexture, textureOffset);
        originLength = 0;
    }

    public override void UpdatePosition(Vector3 position, float length, bool hitted)
    {
        Object.Position = position;
        originLength = length;
        fading |= hitted || length >= maxLineLength;
        base.UpdatePosition(position, length, hitted);
    }

    public override void OnFrameStep()
    {
        if (frameFixed || animFrames <= 1)
            return;
        base.OnFrameStep();
        lineRenderer.Material.SetTextureOffset(MainTexture, textureOffset);
    }

    protected override void AfterFrame()
    {
        base.AfterFrame();
        var shrunk = Math.Max(elapseTime - stagnation, 0) * shrinkSpeed;
        lineRenderer.SetPoint(0, new(0, 0, -Math.Max(originLength - shrunk, 0)));
    }
}
