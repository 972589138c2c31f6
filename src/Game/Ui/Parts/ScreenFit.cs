namespace Vyr.Ui;

/// <summary>Moves and scales a frame on screens that are narrower than 16:9; those narrower than 4:3 shrink the whole interface.</summary>
public sealed class FrameResolutionCtr : Component
{
    private const float DesignAspect = 1.78f;

    public Vector3 sizeCoe = Vector3.One, posCoe = Vector3.One;

    private float missing;

    protected override void WhenCreated() => Fit();
    protected override void EachFrame() => Fit();

    private void Fit()
    {
        var nowMissing = 1 - Math.Clamp(Screen.Aspect, UiRoot.UsualLeastAspect, DesignAspect) / DesignAspect;
        if (nowMissing == missing)
            return;
        Object.LocalPosition += (nowMissing - missing) * posCoe;
        Object.LocalScale += (nowMissing - missing) * sizeCoe;
        missing = nowMissing;
    }
}

/// <summary>Controls in the lower right corner. They shrink on a narrow screen, or they would stand in the middle of the field.</summary>
internal sealed class CornerControls : Component
{
    // The buttons must stay large enough for a finger.
    private const float FullSizeAspect = 1.77f, SmallestScale = 0.8f;

    private float size = 1, scale = 1;

    /// <summary>The player's choice.</summary>
    public float Size
    {
        get => size;
        set
        {
            size = value;
            Fit();
        }
    }

    protected override void WhenCreated() => Fit();
    protected override void EachFrame() => Fit();

    private void Fit()
    {
        var newScale = size * Math.Clamp(Screen.Aspect / FullSizeAspect, SmallestScale, 1);
        if (newScale == scale)
            return;
        Object.LocalScale *= newScale / scale;
        var place = Object.Get<UiRect>()!;
        place.AnchorRight = place.AnchorRight with { Offset = place.AnchorRight.Offset * newScale / scale };
        scale = newScale;
    }
}

/// <summary>Keeps a widget clear of a notch in the screen. No desktop screen has one.</summary>
public sealed class ResolutionFixed : Component
{
    public Vector3 fixPos, fixScale;
    public UiRect rect = null!;
    public int fixAnchor;

    public static bool IsIPhoneX() => false;

    public void SetAnchor()
    {
        var left = rect.AnchorLeft;
        var right = rect.AnchorRight;
        if (left.Relative is 0 or 0.5f)
        {
            rect.AnchorLeft = new(left.Relative, left.Offset + fixAnchor);
            rect.AnchorRight = new(right.Relative, right.Offset + (right.Relative is 0 or 0.5f ? fixAnchor : -fixAnchor));
        }
        else
        {
            rect.AnchorLeft = new(left.Relative, left.Offset - fixAnchor);
            rect.AnchorRight = new(right.Relative, right.Offset + (right.Relative == 1 ? -fixAnchor : fixAnchor));
        }
        rect.UpdateAnchors();
    }
}
