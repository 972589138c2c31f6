namespace Vyr.Rendering;

/// <summary>A smoke streak that stays at the muzzle and grows forward with the flight.</summary>
public sealed class SmokeContrailFX : ContrailFX
{
    private const float FrameScaleLength = 10;
    private const float MaxInitialOffset = 5;

    /// <summary>Texture repeats per 10 units of length.</summary>
    public float frameScale = 1;

    /// <summary>Texture widths a second.</summary>
    public float UScrollMin, UScrollMax;

    private Vector2 textureScale;
    private float initialOffset, UScroll;

    public override void Spawn(Vector3 position, float maxLength, float initTime, float shootTime)
    {
        base.Spawn(position, maxLength, initTime, shootTime);
        textureScale.Y = PickFrameHeight();
        FitTexture(maxLength);
        initialOffset = Rand.Cosmetic.Range(0, MaxInitialOffset);
        UScroll = Rand.Cosmetic.Range(UScrollMin, UScrollMax);
    }

    public override void UpdatePosition(Vector3 position, float length, bool hitted)
    {
        if (hitted)
            FitTexture(length);
        fading |= hitted || length >= maxLineLength;
        lineRenderer.SetPoint(1, new(0, 0, length));
        base.UpdatePosition(position, length, hitted);
    }

    protected override void AfterFrame()
    {
        base.AfterFrame();
        textureOffset.X = initialOffset + UScroll * Clock.GameTime;
        lineRenderer.Material.SetTextureOffset(MainTexture, textureOffset);
    }

    private void FitTexture(float length)
    {
        textureScale.X = length * frameScale / FrameScaleLength;
        lineRenderer.Material.SetTextureScale(MainTexture, textureScale);
    }
}
