namespace Engine;

public enum ClearMode { Sky, Color, DepthOnly, Nothing }

/// <summary>Renders the scene along its object's forward axis, to the screen or into a texture.</summary>
public sealed partial class Camera : Component
{
    private static readonly List<Camera> Active = [];

    private Matrix4x4? projectionOverride;
    private float? aspectOverride;

    /// <summary>Cameras render in ascending order of depth.</summary>
    [Authored] public float Depth { get; set; }

    /// <summary>Vertical, in degrees.</summary>
    [Authored] public float FieldOfView { get; set; } = 60;

    [Authored] public float Near { get; set; } = 0.3f;
    [Authored] public float Far { get; set; } = 300;
    [Authored] public bool IsOrthographic { get; set; }

    /// <summary>Half the height of what an orthographic camera sees, in world units.</summary>
    [Authored] public float HalfHeight { get; set; } = 5;

    /// <summary>The mask of the layers that it renders.</summary>
    [Authored] public int CullingMask { get; set; } = -1;

    [Authored] public ClearMode Clear { get; set; }
    [Authored] public Color Background { get; set; } = new(0.19f, 0.3f, 0.47f);

    /// <summary>The viewport, 0 to 1 from the lower left corner of the target.</summary>
    [Authored] public Rect Area { get; set; } = new(0, 0, 1, 1);

    /// <summary>Null for the screen.</summary>
    [Authored] public RenderTexture? Target { get; set; }

    /// <summary>Borrows this texture's depth buffer, to depth-test against what another camera drew.</summary>
    public RenderTexture? DepthTarget { get; set; }

    /// <summary>Publishes the depth buffer as "_CameraDepthTexture". Perspective cameras on the screen always do.</summary>
    public bool NeedsDepth { get; set; }

    /// <summary>The first enabled camera whose object has the tag "MainCamera".</summary>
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

    /// <summary>All enabled cameras, in rendering order.</summary>
    public static IReadOnlyList<Camera> All => Active;

    public int PixelWidth => (int)((Target?.Width ?? Screen.Width) * Area.Width);
    public int PixelHeight => (int)((Target?.Height ?? Screen.Height) * Area.Height);

    /// <summary>Width / height of the viewport, unless <see cref="SetAspect"/> overrides it.</summary>
    public float Aspect => aspectOverride ?? (float)Math.Max(PixelWidth, 1) / Math.Max(PixelHeight, 1);
    public void SetAspect(float? aspect) => aspectOverride = aspect;

    /// <summary>World space to view space, which looks along −z.</summary>
    public Matrix4x4 View
    {
        get
        {
            // The object's scale is ignored.
            var pose = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Object.Rotation));
            var view = Matrix4x4.CreateTranslation(-Object.Position) * pose;
            view.M13 = -view.M13;
            view.M23 = -view.M23;
            view.M33 = -view.M33;
            view.M43 = -view.M43;
            return view;
        }
    }

    /// <summary>View space to clip space, −1 to 1 on each axis. A value that is set holds until <see cref="ResetProjection"/>.</summary>
    public Matrix4x4 Projection
    {
        get => projectionOverride
            ?? (IsOrthographic ? Orthographic(HalfHeight * Aspect, HalfHeight, Near, Far) : Perspective(FieldOfView, Aspect, Near, Far));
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

    /// <summary>0 to 1 from the viewport's lower left corner; z is the view depth, negative behind the camera.</summary>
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
        // Projecting the depth alone gives the clip z and w of the wanted point.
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

    /// <summary>The ray through a pixel, from the near plane.</summary>
    public (Vector3 Origin, Vector3 Direction) ScreenToRay(Vector2 pixel)
    {
        var near = ScreenToWorld(new(pixel, Near));
        return (near, Mathx.Normalize(ScreenToWorld(new(pixel, Far)) - near));
    }

    private int FullWidth => Target?.Width ?? Screen.Width;
    private int FullHeight => Target?.Height ?? Screen.Height;

    /// <summary>Copies another camera's settings and pose.</summary>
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
        // Insertion sort: the list is short and nearly sorted, and equal depths must keep their order.
        for (var i = 1; i < Active.Count; i++)
        {
            for (var j = i; j > 0 && Active[j - 1].Depth > Active[j].Depth; j--)
                (Active[j - 1], Active[j]) = (Active[j], Active[j - 1]);
        }
    }
}
