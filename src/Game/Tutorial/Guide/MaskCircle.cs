using Vyr.Ui;

namespace Vyr.Tutorial;

/// <summary>Darkens the screen around a round hole, through the material of the texture widget on its object.</summary>
public sealed class MaskCircle : Component
{
    private const int WideRadius = 200;
    private const float Darkness = 0.5f;
    private const float Tolerance = 0.0001f;

    private TextureWidget? mMaskTexture;
    private bool mNeedUpdate;

    /// <summary>In interface units from the widget's middle.</summary>
    public int mCenterX { get; private set; }

    public int mCenterY { get; private set; }
    public int mRadius { get; private set; }
    public Color mMaskColor { get; private set; }

    /// <summary>Stretches the hole around a rectangle of this size, in interface units, to fit a button. Zero is a circle.</summary>
    public Vector2 Stretch { get; set; }

    protected override void WhenCreated()
    {
        mMaskTexture = Get<TextureWidget>();
        if (mMaskTexture?.Material is { } shared)
            mMaskTexture.Material = new(shared);
        SetMaskColor(0, 0, 0, 0);
    }

    // Written here and not in the setters, since the widget follows the window's size.
    protected override void AfterFrame()
    {
        if (mMaskTexture is not { Material: { } material, Width: > 0, Height: > 0 } widget)
            return;
        material.Set("_Center", new Vector4(0.5f + (float)mCenterX / widget.Width, 0.5f + (float)mCenterY / widget.Height, 0, 0));
        material.Set("_Radius", (float)mRadius / widget.Height);
        material.Set("_Stretch", new Vector4(Stretch / 2 / widget.Height, 0, 0));
        material.Set("_MaskColor", mMaskColor);
        if (mNeedUpdate)
            widget.Rebuild();
        mNeedUpdate = false;
    }

    public void SetCenter(int x, int y)
    {
        if (!BeginChange())
            return;
        mCenterX = x;
        mCenterY = y;
    }

    public void SetRadius(int radius)
    {
        if (BeginChange())
            mRadius = radius;
    }

    public void SetMaskColor(float r, float g, float b, float a)
    {
        if (BeginChange())
            mMaskColor = new(r, g, b, a);
    }

    /// <summary>Darkens, while the hole closes in on a point.</summary>
    public void AttentionCenter(int x, int y, int radius, float time)
    {
        SetCenter(x, y);
        FadeTo(Darkness, time);
        GliskUtils.ValueTo(Object, WideRadius, radius, time, nameof(UpdateRadius));
    }

    public void UnattentionCenter(float time)
    {
        FadeTo(0, time);
        GliskUtils.ValueTo(Object, mRadius, WideRadius, time, nameof(UpdateRadius));
    }

    /// <summary>Darkens without a hole. False when it is dark already.</summary>
    public bool FadeIn(float time)
    {
        SetRadius(0);
        if (mMaskColor.A >= Darkness - Tolerance)
            return false;
        FadeTo(Darkness, time);
        return true;
    }

    /// <summary>False when it is clear already.</summary>
    public bool FadeOut(float time)
    {
        if (mMaskColor.A < Tolerance)
            return false;
        FadeTo(0, time);
        return true;
    }

    public void UpdateRadius(float radius) => SetRadius((int)radius);

    public void UpdateAlpha(float alpha) => SetMaskColor(mMaskColor.R, mMaskColor.G, mMaskColor.B, alpha);

    private void FadeTo(float alpha, float time)
    {
        GliskUtils.Stop(Object);
        GliskUtils.ValueTo(Object, mMaskColor.A, alpha, time, nameof(UpdateAlpha));
    }

    private bool BeginChange()
    {
        mMaskTexture ??= Get<TextureWidget>();
        if (mMaskTexture == null)
            Log.Write(LogLevel.ERROR, "MaskCircle无法找到UITexture");
        return mNeedUpdate = mMaskTexture != null;
    }
}
