namespace Vyr.Ui;

/// <summary>Moves and scales a frame on screens that are narrower than 16:9.</summary>
public sealed class FrameResolutionCtr : Component
{
    private const float DesignAspect = 1.78f;

    public Vector3 sizeCoe = Vector3.One, posCoe = Vector3.One;

    protected override void WhenCreated()
    {
        if (Screen.Width / (float)Math.Max(Screen.Height, 1) >= DesignAspect)
            return;
        var size = EngineUtil.GetUIScreenSize();
        var missing = 1 - size.X / size.Y / DesignAspect;
        Object.LocalPosition += missing * posCoe;
        Object.LocalScale += missing * sizeCoe;
    }
}

/// <summary>The controls in the lower right corner shrink on a narrow screen, or they would stand in the middle of the field.</summary>
public static class CornerControls
{
    // The buttons must stay large enough for a finger.
    private const float FullSizeAspect = 1.77f, SmallestScale = 0.8f;

    public static float Scale => Math.Clamp(Screen.Width / (float)Math.Max(Screen.Height, 1) / FullSizeAspect, SmallestScale, 1);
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
