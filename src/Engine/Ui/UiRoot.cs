namespace Engine;

/// <summary>
/// The root of a UI. It scales its units so that a page is 750 units high on every screen and only its width varies. On a screen narrower
/// than 4:3 the units shrink instead, and the page gets higher. One world unit is half the height.
/// </summary>
public sealed class UiRoot : Component
{
    public const float UsualLeastAspect = 4 / 3f;

    private const int UsualHeight = 750;

    private static readonly List<UiRoot> Active = [];
    private int height = UsualHeight;
    private float leastAspect = UsualLeastAspect;

    public static IReadOnlyList<UiRoot> All => Active;

    /// <summary>Units per pixel of a root that keeps the usual values.</summary>
    public static float UsualPixelSize => PixelSizeFor(UsualHeight, UsualLeastAspect);

    /// <summary>The screen's height in UI units, if it is wide enough.</summary>
    [Authored]
    public int Height
    {
        get => height;
        set
        {
            height = Math.Max(value, 1);
            Fit();
        }
    }

    /// <summary>How wide a page is at least, in heights. At 0 the height alone counts.</summary>
    [Authored]
    public float LeastAspect
    {
        get => leastAspect;
        set
        {
            leastAspect = value;
            Fit();
        }
    }

    /// <summary>Units per pixel of the screen.</summary>
    public float PixelSize => PixelSizeFor(height, leastAspect);

    public Vector2 ScreenSize => new Vector2(Screen.Width, Screen.Height) * PixelSize;

    /// <summary>The screen in the root's space, whose origin is its middle.</summary>
    public Rect ScreenRect => new(-ScreenSize.X / 2, -ScreenSize.Y / 2, ScreenSize.X, ScreenSize.Y);

    /// <summary>Units per pixel where an object is: its root's, or that of the first root.</summary>
    public static float PixelSizeAt(SceneObject o) =>
        (o.GetInParents<UiRoot>() ?? (Active.Count > 0 ? Active[0] : null))?.PixelSize ?? UsualPixelSize;

    private static float PixelSizeFor(int height, float leastAspect) =>
        height * Math.Max(1f / Math.Max(Screen.Height, 1), leastAspect / Math.Max(Screen.Width, 1));

    internal void Fit()
    {
        if (Object != null)
            Object.LocalScale = new(2 / ScreenSize.Y);
    }

    protected internal override void WhenCreated()
    {
        Fit();
        // Widgets directly below the root need a panel too.
        if (Object.Get<Panel>() == null)
            Object.Add<Panel>();
    }

    protected internal override void WhenEnabled()
    {
        Active.Add(this);
        Fit();
    }

    protected internal override void WhenDisabled() => Active.Remove(this);

    /// <summary>Creates a root with its own camera and event dispatcher.</summary>
    public static UiRoot Create(string name = "UI Root", int layer = 0, float cameraDepth = 1)
    {
        var top = new SceneObject(name) { Layer = layer };
        var root = top.Add<UiRoot>();
        var eye = new SceneObject("Camera", top);
        var camera = eye.Add<Camera>();
        camera.IsOrthographic = true;
        camera.HalfHeight = 1;
        camera.Near = -10;
        camera.Far = 10;
        camera.Clear = ClearMode.DepthOnly;
        camera.Depth = cameraDepth;
        camera.CullingMask = 1 << layer;
        eye.Add<UiCamera>();
        return root;
    }
}
