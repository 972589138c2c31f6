namespace Engine;

public enum ClearMode { Sky, Color, DepthOnly, Nothing }

/// <summary>Looks along its object's forward axis and shows what it sees on the screen or in a texture.</summary>
public sealed partial class Camera : Component
{
    private static readonly List<Camera> Active = [];

    private Matrix4x4? projectionOverride;
    private float? aspectOverride;

    /// <summary>Cameras are drawn from the smallest depth to the largest.</summary>
    [Authored] public float Depth { get; set; }

    /// <summary>Vertical, in degrees.</summary>
    [Authored] public float FieldOfView { get; set; } = 60;

    [Authored] public float Near { get; set; } = 0.3f;
    [Authored] public float Far { get; set; } = 300;
    [Authored] public bool IsOrthographic { get; set; }

    /// <summary>Half the height of what an orthographic camera sees, in world units.</summary>
    [Authored] public float HalfHeight { get; set; } = 5;

    /// <summary>One bit for each layer that it sees.</summary>
    [Authored] public int CullingMask { get; set; } = -1;

    [Authored] public ClearMode Clear { get; set; }
    [Authored] public Color Background { get; set; } = new(0.19f, 0.3f, 0.47f);

    /// <summary>The part of its target that it fills, 0 to 1 from the lower left corner.</summary>
    [Authored] public Rect Area { get; set; } = new(0, 0, 1, 1);

    /// <summary>Null is the screen.</summary>
    [Authored] public RenderTexture? Target { get; set; }

    /// <summary>Whose depth buffer is used in place of the target's own, to draw only what another camera saw.</summary>
    public RenderTexture? DepthTarget { get; set; }

    /// <summary>Lets shaders read how far away things are, from "_CameraDepthTexture". Cameras that show the world always do.</summary>
    public bool NeedsDepth { get; set; }

    /// <summary>The first switched-on camera whose object has the tag "MainCamera".</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in Active)
            {
                if (camera.Object.Tag == "MainCamera")
                    return camera;
            }
            return null;
        }
    }

    /// <summary>All that are switched on, in the order in which they are drawn.</summary>
    public static IReadOnlyList<Camera> All => Active;

    public int PixelWidth => (int)((Target?.Width ?? Screen.Width) * Area.Width);
    public int PixelHeight => (int)((Target?.Height ?? Screen.Height) * Area.Height);

    /// <summary>Width by height: the target's, until it is set. Null goes back.</summary>
    public float Aspect => aspectOverride ?? (float)Math.Max(PixelWidth, 1) / Math.Max(PixelHeight, 1);
    public void SetAspect(float? aspect) => aspectOverride = aspect;

    /// <summary>World space to the camera's own, which looks along −z.</summary>
    public Matrix4x4 View
    {
        get
        {
            // The object's scale is no business of the camera's.
            var pose = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Object.Rotation));
            var view = Matrix4x4.CreateTranslation(-Object.Position) * pose;
            view.M13 = -view.M13;
            view.M23 = -view.M23;
            view.M33 = -view.M33;
            view.M43 = -view.M43;
            return view;
        }
    }

    /// <summary>Camera space to clip space, −1 to 1 on each axis. Setting it holds until <see cref="ResetProjection"/>.</summary>
    public Matrix4x4 Projection
    {
        get => projectionOverride ?? (IsOrthographic ? Orthographic(HalfHeight * Aspect, HalfHeight, Near, Far) : Perspective(FieldOfView, Aspect, Near, Far));
        set => projectionOverride = value;
    }

    public void ResetProjection() => projectionOverride = null;

    public Matrix4x4 ViewProjection => View * Projection;
    public ViewFrustum Frustum => new(ViewProjection);

    public static Matrix4x4 Perspective(float verticalDegrees, float aspect, float near, float far)
    {
        var height = 1 / MathF.Tan(Math.Clamp(verticalDegrees, 0.01f, 179) * Mathx.Deg2Rad / 2);
        return new(
            height / aspect, 0, 0, 0,
            0, height, 0, 0,
            0, 0, -(far + near) / (far - near), -1,
            0, 0, -2 * far * near / (far - near), 0);
    }

    public static Matrix4x4 Orthographic(float halfWidth, float halfHeight, float near, float far) => new(
        1 / halfWidth, 0, 0, 0,
        0, 1 / halfHeight, 0, 0,
        0, 0, -2 / (far - near), 0,
        0, 0, -(far + near) / (far - near), 1);

    /// <summary>
    /// 0 to 1 across its picture from the lower left corner; z is the distance in front of the camera, negative behind it.
    /// </summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var inView = Vector3.Transform(point, View);
        var clip = Vector4.Transform(inView, Projection);
        var w = Math.Abs(clip.W) < 1e-6f ? 1e-6f : clip.W;
        return new(clip.X / w / 2 + 0.5f, clip.Y / w / 2 + 0.5f, -inView.Z);
    }

    public Vector3 ViewportToWorld(Vector3 point)
    {
        var projection = Projection;
        // What the projection does to depth tells where on the line of sight the point lies.
        var atDepth = Vector4.Transform(new Vector3(0, 0, -point.Z), projection);
        var clip = new Vector4((point.X * 2 - 1) * atDepth.W, (point.Y * 2 - 1) * atDepth.W, atDepth.Z, atDepth.W);
        if (!Matrix4x4.Invert(View * projection, out var inverse))
            return Object.Position;
        var world = Vector4.Transform(clip, inverse);
        return new Vector3(world.X, world.Y, world.Z) / world.W;
    }

    /// <summary>Pixels from the lower left corner of its target.</summary>
    public Vector3 WorldToScreen(Vector3 point) => ViewportToScreen(WorldToViewport(point));
    public Vector3 ScreenToWorld(Vector3 pixel) => ViewportToWorld(ScreenToViewport(pixel));

    public Vector3 ViewportToScreen(Vector3 p) => new(Area.X * FullWidth + p.X * PixelWidth, Area.Y * FullHeight + p.Y * PixelHeight, p.Z);
    public Vector3 ScreenToViewport(Vector3 p) =>
        new((p.X - Area.X * FullWidth) / PixelWidth, (p.Y - Area.Y * FullHeight) / PixelHeight, p.Z);

    /// <summary>The line of sight through a pixel.</summary>
    public (Vector3 Origin, Vector3 Direction) ScreenToRay(Vector2 pixel)
    {
        var near = ScreenToWorld(new(pixel, Near));
        return (near, Mathx.Normalize(ScreenToWorld(new(pixel, Far)) - near));
    }

    private int FullWidth => Target?.Width ?? Screen.Width;
    private int FullHeight => Target?.Height ?? Screen.Height;

    /// <summary>Takes over how another camera sees, and where it stands.</summary>
    public void CopyFrom(Camera other)
    {
        Object.SetPose(other.Object.Position, other.Object.Rotation);
        Depth = other.Depth;
        FieldOfView = other.FieldOfView;
        Near = other.Near;
        Far = other.Far;
        IsOrthographic = other.IsOrthographic;
        HalfHeight = other.HalfHeight;
        CullingMask = other.CullingMask;
        Clear = other.Clear;
        Background = other.Background;
        Area = other.Area;
        Target = other.Target;
        DepthTarget = other.DepthTarget;
        projectionOverride = other.projectionOverride;
        aspectOverride = other.aspectOverride;
        replacement = other.replacement;
        replacementTag = other.replacementTag;
    }

    protected internal override void WhenEnabled() => Active.Add(this);
    protected internal override void WhenDisabled() => Active.Remove(this);

    internal static void Reset() => Active.Clear();

    internal static void SortByDepth()
    {
        // Few and nearly always in order; a stable sort keeps equal depths as they were added.
        for (var i = 1; i < Active.Count; i++)
        {
            for (var j = i; j > 0 && Active[j - 1].Depth > Active[j].Depth; j--)
                (Active[j - 1], Active[j]) = (Active[j], Active[j - 1]);
        }
    }
}
