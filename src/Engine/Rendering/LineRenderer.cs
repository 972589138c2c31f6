namespace Engine;

/// <summary>Base of renderers that draw a camera-facing ribbon.</summary>
public abstract class RibbonRenderer : Renderer
{
    private float scroll;

    protected RibbonRenderer() => CastsShadow = false;

    [Authored] public float StartWidth { get; set; } = 0.1f;
    [Authored] public float EndWidth { get; set; } = 0.1f;
    [Authored] public Color StartColor { get; set; } = Color.White;
    [Authored] public Color EndColor { get; set; } = Color.White;

    /// <summary>World units per texture repeat; 0 stretches the texture over the whole length.</summary>
    [Authored] public float TextureLength { get; set; }

    /// <summary>Texture repeats scrolled per second.</summary>
    [Authored] public float TextureScroll { get; set; }

    protected internal override void BeforeCulling() => scroll = (scroll + TextureScroll * Clock.FrameTime) % 1;

    protected override Material Fallback => EffectMaterials.Alpha;

    /// <summary>Builds the ribbon through world-space points.</summary>
    protected void Build(DrawQueue queue, ReadOnlySpan<Vector3> points)
    {
        if (points.Length < 2 || queue.Camera is not { } camera)
            return;
        var total = 0f;
        for (var i = 1; i < points.Length; i++)
            total += Vector3.Distance(points[i - 1], points[i]);
        if (total <= 0)
            return;

        var eye = camera.Object.Position;
        var forward = camera.Object.Forward;
        var length = TextureLength > 0 ? TextureLength : total;
        var travelled = 0f;
        Vector3 low = default, high = default;
        var color = 0u;
        var side = Vector3.UnitX;
        for (var i = 0; i < points.Length; i++)
        {
            // At a bend, the tangent is that of the chord between both neighbours.
            var tangent = Mathx.Normalize(points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)]);
            var across = Mathx.Normalize(Vector3.Cross(tangent, camera.IsOrthographic ? forward : points[i] - eye));
            side = across == Vector3.Zero ? side : across;
            var fraction = travelled / total;
            var half = side * (Mathx.Lerp(StartWidth, EndWidth, fraction) / 2);
            var nextLow = points[i] - half;
            var nextHigh = points[i] + half;
            var nextColor = Color.Lerp(StartColor, EndColor, fraction).ToRgba8();
            var step = i > 0 ? Vector3.Distance(points[i - 1], points[i]) : 0;
            if (i > 0)
                queue.Quads.AddPiece(
                    low, high, nextHigh, nextLow, (travelled - step) / length - scroll, travelled / length - scroll, color, nextColor);
            low = nextLow;
            high = nextHigh;
            color = nextColor;
            if (i + 1 < points.Length)
                travelled += Vector3.Distance(points[i], points[i + 1]);
        }
        queue.AddQuads(MaterialOf(0));
    }
}

/// <summary>A camera-facing ribbon through a list of points.</summary>
public sealed class LineRenderer : RibbonRenderer
{
    private static Vector3[] scratch = new Vector3[64];
    private Vector3[] points = [];
    private Bounds bounds;

    /// <summary>Whether the points are in world space rather than local space.</summary>
    [Authored] public bool IsInWorld { get; set; } = true;

    [Authored]
    public Vector3[] Points
    {
        get => points;
        set => SetPoints(value);
    }

    public int PointCount
    {
        get => points.Length;
        set
        {
            if (value != points.Length)
                Array.Resize(ref points, value);
            Changed();
        }
    }

    public void SetPoint(int index, Vector3 point)
    {
        points[index] = point;
        Changed();
    }

    public void SetPoints(ReadOnlySpan<Vector3> points)
    {
        if (this.points.Length != points.Length)
            this.points = new Vector3[points.Length];
        points.CopyTo(this.points);
        Changed();
    }

    private void Changed()
    {
        bounds = Bounds.Of(points);
        bounds.Extents += new Vector3(Math.Max(StartWidth, EndWidth) / 2);
        InvalidateBounds();
    }

    public override Bounds LocalBounds => bounds;

    protected override Bounds ComputeWorldBounds() => IsInWorld ? bounds : base.ComputeWorldBounds();

    protected internal override void AddTo(DrawQueue queue)
    {
        if (IsInWorld)
        {
            Build(queue, points);
            return;
        }
        if (scratch.Length < points.Length)
            scratch = new Vector3[points.Length * 2];
        var toWorld = Object.LocalToWorld;
        for (var i = 0; i < points.Length; i++)
            scratch[i] = Vector3.Transform(points[i], toWorld);
        Build(queue, scratch.AsSpan(0, points.Length));
    }
}

/// <summary>A ribbon that trails behind its object.</summary>
public sealed class TrailRenderer : RibbonRenderer
{
    private Vector3[] points = new Vector3[32];
    private float[] times = new float[32];
    private int count;

    /// <summary>The lifetime of a segment, in seconds.</summary>
    [Authored] public float LifeTime { get; set; } = 0.5f;

    /// <summary>The minimum distance between two points.</summary>
    [Authored] public float Step { get; set; } = 0.1f;
    [Authored] public bool Emits { get; set; } = true;

    public int PointCount => count;

    /// <summary>Removes the trail. Call it when a pooled object is moved to a new position.</summary>
    public void Clear() => count = 0;

    // Point 0 tracks the object; older points follow it.
    protected internal override void BeforeCulling()
    {
        base.BeforeCulling();
        var now = Clock.GameTime;
        while (count > 0 && now - times[count - 1] > LifeTime)
            count--;
        var here = Object.Position;
        if (Emits)
        {
            if (count < 2 || Vector3.DistanceSquared(points[1], here) >= Step * Step)
                Insert();
            points[0] = here;
            times[0] = now;
        }
        InvalidateBounds();
    }

    private void Insert()
    {
        if (count == points.Length)
        {
            Array.Resize(ref points, count * 2);
            Array.Resize(ref times, count * 2);
        }
        Array.Copy(points, 0, points, 1, count);
        Array.Copy(times, 0, times, 1, count);
        count++;
    }

    protected internal override void WhenDisabled()
    {
        base.WhenDisabled();
        Clear();
    }

    public override Bounds LocalBounds => default;

    protected override Bounds ComputeWorldBounds()
    {
        var bounds = Bounds.Of(points.AsSpan(0, count));
        bounds.Extents += new Vector3(Math.Max(StartWidth, EndWidth) / 2);
        return bounds;
    }

    protected internal override void AddTo(DrawQueue queue) => Build(queue, points.AsSpan(0, count));
}
