namespace Engine;

/// <summary>Shows a mesh that scene objects move as its bones.</summary>
public sealed class SkinnedRenderer : Renderer
{
    public const int MostBones = 64;

    private static Vector4[] _frame = new Vector4[MostBones * 3 * 8];
    private static int _used, _sent, _usedInFrame = -1;
    private static GpuBuffer? _buffer;

    private Mesh? _mesh;
    private SceneObject[] _bones = [];

    // How far the vertices of each bone reach from it: bones and reaches give bounds that are right in every pose.
    private float[] _reach = [];
    private int _place, _placedInFrame = -1;

    [Authored]
    public Mesh? Mesh
    {
        get => _mesh;
        set => (_mesh, _reach) = (value, []);
    }

    [Authored]
    public SceneObject[] Bones
    {
        get => _bones;
        set => (_bones, _reach) = (value, []);
    }

    public override Bounds LocalBounds => _mesh.IsAlive() ? _mesh.Bounds : default;

    protected internal override void BeforeCulling() => ForgetBounds();

    protected override Bounds ComputeWorldBounds()
    {
        if (!_mesh.IsAlive() || _bones.Length == 0)
            return default;
        if (_reach.Length != _bones.Length)
            MeasureReach();
        var min = new Vector3(float.MaxValue);
        var max = new Vector3(float.MinValue);
        for (var i = 0; i < _bones.Length; i++)
        {
            if (_reach[i] <= 0)
                continue;
            var m = _bones[i].LocalToWorld;
            var reach = new Vector3(_reach[i] * new Vector3(m.M11, m.M12, m.M13).Length());
            min = Vector3.Min(min, m.Translation - reach);
            max = Vector3.Max(max, m.Translation + reach);
        }
        return min.X > max.X ? default : Bounds.FromMinMax(min, max);
    }

    private void MeasureReach()
    {
        if (_bones.Length > MostBones)
            EngineLog.Error($"'{_mesh!.Name}' has {_bones.Length} bones; {MostBones} can move a mesh");
        _reach = new float[_bones.Length];
        var positions = _mesh!.Positions;
        var joints = _mesh.Joints;
        var weights = _mesh.Weights;
        for (var v = 0; v < Math.Min(joints.Length, weights.Length); v++)
        {
            for (var i = 0; i < 4; i++)
            {
                var bone = (int)(joints[v] >> i * 8 & 255);
                if (weights[v][i] > 0.05f && bone < _bones.Length && bone < _mesh.RestInverse.Length)
                    _reach[bone] = Math.Max(_reach[bone], Vector3.Transform(positions[v], _mesh.RestInverse[bone]).Length());
            }
        }
    }

    protected internal override void AddTo(DrawQueue queue)
    {
        if (!_mesh.IsAlive())
            return;
        PlaceBones();
        for (var i = 0; i < _mesh.SectionCount; i++)
            queue.Add(_mesh, i, MaterialOf(i), Matrix4x4.Identity, -1, _place);
    }

    // Several cameras and the shadow share what is worked out once a frame.
    private void PlaceBones()
    {
        if (_usedInFrame != Clock.FrameNumber)
            (_used, _sent, _usedInFrame) = (0, 0, Clock.FrameNumber);
        if (_placedInFrame == Clock.FrameNumber)
            return;
        _placedInFrame = Clock.FrameNumber;
        var step = Math.Max(Gpu.UniformAlignment / 16, 1);
        _place = (_used + step - 1) / step * step;
        // The block has its full length, whatever the number of bones.
        if (_frame.Length < _place + MostBones * 3)
            Array.Resize(ref _frame, Math.Max(_frame.Length * 2, _place + MostBones * 3));
        var rest = _mesh!.RestInverse;
        var count = Math.Min(Math.Min(_bones.Length, rest.Length), MostBones);
        for (var i = 0; i < count; i++)
        {
            var m = rest[i] * _bones[i].LocalToWorld;
            _frame[_place + i * 3] = new(m.M11, m.M21, m.M31, m.M41);
            _frame[_place + i * 3 + 1] = new(m.M12, m.M22, m.M32, m.M42);
            _frame[_place + i * 3 + 2] = new(m.M13, m.M23, m.M33, m.M43);
        }
        _used = _place + count * 3;
    }

    internal static void BindBones(int place)
    {
        if (_buffer is not { IsLost: false })
            (_buffer, _sent) = (new(isUniform: true), -1);
        if (_sent != _used)
        {
            _buffer.Fill<Vector4>(_frame);
            _sent = _used;
        }
        _buffer.Bind(1, place * 16, MostBones * 3 * 16);
    }
}
