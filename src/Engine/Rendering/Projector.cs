namespace Engine;

/// <summary>
/// Throws a picture along its forward axis onto whatever it meets, as a slide projector does: shadows, marks on the ground.
/// Its material reads where a point lies in the picture from the matrix "_Projector".
/// </summary>
public sealed class Projector : Renderer
{
    private static readonly int ProjectorId = Shader.PropertyId("_Projector");
    private static readonly List<Renderer> Hit = [];

    private bool _isOrthographic = true;
    private float _halfHeight = 1, _aspect = 1, _fieldOfView = 60, _near = 0.1f, _far = 10;

    public Projector() => CastsShadow = false;

    [Authored] public bool IsOrthographic { get => _isOrthographic; set => Set(ref _isOrthographic, value); }

    /// <summary>Half the height of the picture when it does not widen with distance.</summary>
    [Authored] public float HalfHeight { get => _halfHeight; set => Set(ref _halfHeight, value); }
    [Authored] public float Aspect { get => _aspect; set => Set(ref _aspect, value); }
    [Authored] public float FieldOfView { get => _fieldOfView; set => Set(ref _fieldOfView, value); }
    [Authored] public float Near { get => _near; set => Set(ref _near, value); }
    [Authored] public float Far { get => _far; set => Set(ref _far, value); }

    /// <summary>One bit for each layer that takes the picture.</summary>
    [Authored] public int Receivers { get; set; } = -1;

    private void Set<T>(ref T field, T value)
    {
        field = value;
        ForgetBounds();
    }

    protected override Material Fallback => Assets.Find<Material>("Materials/Effects/Projected")!;

    public override Bounds LocalBounds
    {
        get
        {
            var high = _isOrthographic ? _halfHeight : MathF.Tan(_fieldOfView / 2 * Mathx.Deg2Rad) * _far;
            return Bounds.FromMinMax(new(-high * _aspect, -high, 0), new(high * _aspect, high, _far));
        }
    }

    private Matrix4x4 ToPicture
    {
        get
        {
            // From the object's own space, which looks along +z.
            var view = Matrix4x4.CreateTranslation(-Object.Position) * Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(Object.Rotation)) * Matrix4x4.CreateScale(1, 1, -1);
            return view * (_isOrthographic ? Camera.Orthographic(_halfHeight * _aspect, _halfHeight, _near, _far) : Camera.Perspective(_fieldOfView, _aspect, _near, _far));
        }
    }

    protected internal override void AddTo(DrawQueue queue)
    {
        var matrix = ToPicture;
        (Overrides ??= new()).Set(ProjectorId, matrix);
        Hit.Clear();
        RenderWorld.Cull(new ViewFrustum(matrix), Receivers, Hit);
        foreach (var other in Hit)
        {
            if (other is MeshRenderer or SkinnedRenderer or BatchRenderer && other.MaterialOf(0).RenderQueue <= RenderQueues.LastOpaque)
                queue.AddAgain(other, MaterialOf(0));
        }
    }
}
