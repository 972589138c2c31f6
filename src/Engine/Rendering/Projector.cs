/*
 * Draws nothing of its own: when queued, it finds the renderers inside its frustum and submits
 * them again with its own material. The settings feed both LocalBounds, which describes the
 * projector's own extent, and WorldToClip, which selects the receivers. AddTo ties these together,
 * using RenderWorld.Cull for the search and a static list, shared by all projectors, as scratch
 * space.
 */
namespace Engine;

/// <summary>
/// Projects a material along its forward axis onto opaque geometry, for shadows and decals. The shader gets the projection as the matrix
/// "_Projector".
/// </summary>
public sealed class Projector : Renderer
{
    private static readonly int ProjectorId = Shader.PropertyId("_Projector");
    private static readonly List<Renderer> Hit = [];

    private bool isOrthographic = true;
    private float halfHeight = 1, aspect = 1, fieldOfView = 60, near = 0.1f, far = 10;

    public Projector() => CastsShadow = false;

    [Authored] public bool IsOrthographic { get => isOrthographic; set => Set(ref isOrthographic, value); }

    /// <summary>Half the height of an orthographic projection.</summary>
    [Authored] public float HalfHeight { get => halfHeight; set => Set(ref halfHeight, value); }
    [Authored] public float Aspect { get => aspect; set => Set(ref aspect, value); }
    [Authored] public float FieldOfView { get => fieldOfView; set => Set(ref fieldOfView, value); }
    [Authored] public float Near { get => near; set => Set(ref near, value); }
    [Authored] public float Far { get => far; set => Set(ref far, value); }

    /// <summary>The mask of the layers that receive the projection.</summary>
    [Authored] public int Receivers { get; set; } = -1;

    /// <summary>
    /// The cached world bounds are refreshed only when the transform version changes, so a new
    /// setting must drop them explicitly.
    /// </summary>
    private void Set<T>(ref T field, T value)
    {
        field = value;
        InvalidateBounds();
    }

    protected override Material Fallback => Assets.Find<Material>("Materials/Effects/Projected")!;

    public override Bounds LocalBounds
    {
        get
        {
            // A perspective projection is widest at the far plane, so the box takes its height
            // there: a field of view of 60 and a far of 10 give tan(30°) × 10 ≈ 5.77.
            var high = isOrthographic ? halfHeight : MathF.Tan(fieldOfView / 2 * Mathx.Deg2Rad) * far;
            return Bounds.FromMinMax(new(-high * aspect, -high, 0), new(high * aspect, high, far));
        }
    }

    private Matrix4x4 WorldToClip
    {
        get
        {
            // Local space looks along +z, view space along −z.
            var toLocal = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Object.Rotation));
            // Vectors are rows, so the steps apply from left to right: move, undo the rotation,
            // flip z. The object's scale plays no part.
            var view = Matrix4x4.CreateTranslation(-Object.Position) * toLocal * Matrix4x4.CreateScale(1, 1, -1);
            var projection = isOrthographic
                ? Camera.Orthographic(halfHeight * aspect, halfHeight, near, far)
                : Camera.Perspective(fieldOfView, aspect, near, far);
            return view * projection;
        }
    }

    protected internal override void AddTo(DrawQueue queue)
    {
        var matrix = WorldToClip;
        (Overrides ??= new()).Set(ProjectorId, matrix);
        // Cull appends, so the previous results must go first.
        Hit.Clear();
        RenderWorld.Cull(new ViewFrustum(matrix), Receivers, Hit);
        foreach (var other in Hit)
        {
            // The queue limit applies to all three types, which form a single pattern, and it
            // looks at the first material alone.
            if (other is MeshRenderer or SkinnedRenderer or BatchRenderer && other.MaterialOf(0).RenderQueue <= RenderQueues.LastOpaque)
                queue.AddWithMaterial(other, MaterialOf(0));
        }
    }
}
