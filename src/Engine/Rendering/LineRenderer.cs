namespace Engine;

/// <summary>What bands that face the camera have in common.</summary>
public abstract class BandRenderer : Renderer
{
    private float _scroll;

    protected BandRenderer() => CastsShadow = false;

    [Authored] public float StartWidth { get; set; } = 0.1f;
    [Authored] public float EndWidth { get; set; } = 0.1f;
    [Authored] public Color StartColor { get; set; } = Color.White;
    [Authored] public Color EndColor { get; set; } = Color.White;

    /// <summary>World units that one copy of the texture covers; 0 stretches it over the whole length.</summary>
    [Authored] public float TextureLength { get; set; }

    /// <summary>How many copies of the texture run along the band each second.</summary>
    [Authored] public float TextureScroll { get; set; }

    protected internal override void BeforeCulling() => _scroll = (_scroll + TextureScroll * Clock.FrameTime) % 1;

    protected override Material Fallback => EffectMaterials.Alpha;

    /// <summary>The band through some points of the world.</summary>
    protected void Build(DrawQueue queue, ReadOnlySpan<Vector3> points)
    {
        if (points.Length < 2 || queue.Camera is not { } camera)
            return;
        var total = 0f;
        for (var i = 1; i < points.Length; i++)
            total += Vector3.Distance(points[i - 1], points[i]);
        if (total <= 0)
            return;

        var (eye, forward) = (camera.Object.Position, camera.Object.Forward);
        var length = TextureLength > 0 ? TextureLength : total;
        var gone = 0f;
        Vector3 low = default, high = default;
        var color = 0u;
        var side = Vector3.UnitX;
        for (var i = 0; i < points.Length; i++)
        {
            // At a bend the band stands across the middle of both ways.
            var way = Mathx.Normalize(points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)]);
            var across = Mathx.Normalize(Vector3.Cross(way, camera.IsOrthographic ? forward : points[i] - eye));
            side = across == Vector3.Zero ? side : across;
            var share = gone / total;
            var half = side * (Mathx.Lerp(StartWidth, EndWidth, share) / 2);
            var (nextLow, nextHigh, nextColor) = (points[i] - half, points[i] + half, Color.Lerp(StartColor, EndColor, share).ToRgba8());
            var step = i > 0 ? Vector3.Distance(points[i - 1], points[i]) : 0;
            if (i > 0)
                queue.Quads.AddPiece(low, high, nextHigh, nextLow, (gone - step) / length - _scroll, gone / length - _scroll, color, nextColor);
            (low, high, color) = (nextLow, nextHigh, nextColor);
            if (i + 1 < points.Length)
                gone += Vector3.Distance(points[i], points[i + 1]);
        }
        queue.AddQuads(MaterialOf(0));
    }
}

/// <summary>A line through points, as a band that faces the camera.</summary>
public sealed class LineRenderer : BandRenderer
{
    private static Vector3[] _scratch = new Vector3[64];
    private Vector3[] _points = [];
    private Bounds _bounds;

    /// <summary>In the world, or in the space of its object.</summary>
    [Authored] public bool IsInWorld { get; set; } = true;

    [Authored]
    public Vector3[] Points
    {
        get => _points;
        set => SetPoints(value);
    }

    public int PointCount
    {
        get => _points.Length;
        set
        {
            if (value != _points.Length)
                Array.Resize(ref _points, value);
            Changed();
        }
    }

    public void SetPoint(int index, Vector3 point)
    {
        _points[index] = point;
        Changed();
    }

    public void SetPoints(ReadOnlySpan<Vector3> points)
    {
        if (_points.Length != points.Length)
            _points = new Vector3[points.Length];
        points.CopyTo(_points);
        Changed();
    }

    private void Changed()
    {
        _bounds = Bounds.Of(_points);
        _bounds.Extents += new Vector3(Math.Max(StartWidth, EndWidth) / 2);
        ForgetBounds();
    }

    public override Bounds LocalBounds => _bounds;

    protected override Bounds ComputeWorldBounds() => IsInWorld ? _bounds : base.ComputeWorldBounds();

    protected internal override void AddTo(DrawQueue queue)
    {
        if (IsInWorld)
        {
            Build(queue, _points);
            return;
        }
        if (_scratch.Length < _points.Length)
            _scratch = new Vector3[_points.Length * 2];
        var place = Object.LocalToWorld;
        for (var i = 0; i < _points.Length; i++)
            _scratch[i] = Vector3.Transform(_points[i], place);
        Build(queue, _scratch.AsSpan(0, _points.Length));
    }
}

/// <summary>A band that its object leaves behind as it moves.</summary>
public sealed class TrailRenderer : BandRenderer
{
    private Vector3[] _points = new Vector3[32];
    private float[] _times = new float[32];
    private int _count;

    /// <summary>Seconds until a piece is gone.</summary>
    [Authored] public float LifeTime { get; set; } = 0.5f;

    /// <summary>How far the object moves before a new piece begins.</summary>
    [Authored] public float Step { get; set; } = 0.1f;
    [Authored] public bool Emits { get; set; } = true;

    public int PointCount => _count;

    /// <summary>Forgets the way so far: for pooled objects that appear somewhere else.</summary>
    public void Clear() => _count = 0;

    // The first point is always the object's own; older ones follow.
    protected internal override void BeforeCulling()
    {
        base.BeforeCulling();
        var now = Clock.GameTime;
        while (_count > 0 && now - _times[_count - 1] > LifeTime)
            _count--;
        var here = Object.Position;
        if (Emits)
        {
            if (_count < 2 || Vector3.DistanceSquared(_points[1], here) >= Step * Step)
                Insert();
            (_points[0], _times[0]) = (here, now);
        }
        ForgetBounds();
    }

    private void Insert()
    {
        if (_count == _points.Length)
        {
            Array.Resize(ref _points, _count * 2);
            Array.Resize(ref _times, _count * 2);
        }
        Array.Copy(_points, 0, _points, 1, _count);
        Array.Copy(_times, 0, _times, 1, _count);
        _count++;
    }

    protected internal override void WhenDisabled()
    {
        base.WhenDisabled();
        Clear();
    }

    public override Bounds LocalBounds => default;

    protected override Bounds ComputeWorldBounds()
    {
        var bounds = Bounds.Of(_points.AsSpan(0, _count));
        bounds.Extents += new Vector3(Math.Max(StartWidth, EndWidth) / 2);
        return bounds;
    }

    protected internal override void AddTo(DrawQueue queue) => Build(queue, _points.AsSpan(0, _count));
}
