namespace Engine;

/// <summary>
/// Throws a picture along its forward axis onto whatever it meets, as a slide projector does: shadows, marks on the ground.
/// Its material reads where a point lies in the picture from the matrix "_Projector".
/// </summary>
public sealed class Projector : Renderer
{
    private static readonly int ProjectorId = Shader.PropertyId("_Projector");
    private static readonly List<Renderer> Hit = [];

    private bool isOrthographic = true;
    private float halfHeight = 1, aspect = 1, fieldOfView = 60, near = 0.1f, far = 10;

    public Projector() => CastsShadow = false;

    [Authored] public bool IsOrthographic { get => isOrthographic; set => Set(ref isOrthographic, value); }

    /// <summary>Half the height of the picture when it does not widen with distance.</summary>
    [Authored] public float HalfHeight { get => halfHeight; set => Set(ref halfHeight, value); }
    [Authored] public float Aspect { get => aspect; set => Set(ref aspect, value); }
    [Authored] public float FieldOfView { get => fieldOfView; set => Set(ref fieldOfView, value); }
    [Authored] public float Near { get => near; set => Set(ref near, value); }
    [Authored] public float Far { get => far; set => Set(ref far, value); }

    /// <summary>One bit for each layer that takes the picture.</summary>
    [Authored] public int Receivers { get; set; } = -1;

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
            var high = isOrthographic ? halfHeight : MathF.Tan(fieldOfView / 2 * Mathx.Deg2Rad) * far;
            return Bounds.FromMinMax(new(-high * aspect, -high, 0), new(high * aspect, high, far));
        }
    }

    private Matrix4x4 WorldToClip
    {
        get
        {
            // From the object's own space, which looks along +z.
            var view = Matrix4x4.CreateTranslation(-Object.Position) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Object.Rotation)) * Matrix4x4.CreateScale(1, 1, -1);
            return view * (isOrthographic ? Camera.Orthographic(halfHeight * aspect, halfHeight, near, far) : Camera.Perspective(fieldOfView, aspect, near, far));
        }
    }

    protected internal override void AddTo(DrawQueue queue)
    {
        var matrix = WorldToClip;
        (Overrides ??= new()).Set(ProjectorId, matrix);
        Hit.Clear();
        RenderWorld.Cull(new ViewFrustum(matrix), Receivers, Hit);
        foreach (var other in Hit)
        {
            if (other is MeshRenderer or SkinnedRenderer or BatchRenderer && other.MaterialOf(0).RenderQueue <= RenderQueues.LastOpaque)
                queue.AddWithMaterial(other, MaterialOf(0));
        }
    }
}
