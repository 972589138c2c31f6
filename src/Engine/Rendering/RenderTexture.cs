namespace Engine;

/// <summary>A texture that cameras and image filters draw into.</summary>
public sealed class RenderTexture : Texture
{
    private static readonly List<RenderTexture> Pool = [];
    private static readonly List<int> PoolAges = [];

    private readonly bool _hasDepth;
    private GpuTexture? _color, _depth;
    private GpuTarget? _target;
    private bool _isDrawnInto;
    private TextureFilter _shownFilter;
    private TextureWrap _shownWrap;

    public RenderTexture(int width, int height, TextureFormat format = TextureFormat.Rgba, bool hasDepth = true, int samples = 1)
        : base(width, height, format, hasMipmaps: false, keepsPixels: false)
    {
        _hasDepth = hasDepth;
        Samples = samples;
        Wrap = TextureWrap.Clamp;
        Filter = TextureFilter.Bilinear;
    }

    public int Samples { get; }

    /// <summary>Shaders that read it as sampler2DShadow get the comparison with the stored depth.</summary>
    public bool ComparesDepth { get; init; }

    /// <summary>What is drawn into at the moment; null is the screen.</summary>
    public static RenderTexture? Current { get; private set; }

    /// <summary>A texture for the time of one filter. Give it back with <see cref="GiveBack"/>.</summary>
    public static RenderTexture Borrow(int width, int height, TextureFormat format = TextureFormat.Rgba, bool hasDepth = false, int samples = 1)
    {
        width = Math.Max(width, 1);
        height = Math.Max(height, 1);
        for (var i = 0; i < Pool.Count; i++)
        {
            var t = Pool[i];
            if (t.Width != width || t.Height != height || t.Format != format || t._hasDepth != hasDepth || t.Samples != samples)
                continue;
            Pool.RemoveAt(i);
            PoolAges.RemoveAt(i);
            return t;
        }
        return new(width, height, format, hasDepth, samples) { Name = "temporary" };
    }

    public static void GiveBack(RenderTexture texture)
    {
        if (texture.IsDestroyed || Pool.Contains(texture))
            return;
        texture.Filter = TextureFilter.Bilinear;
        texture.Wrap = TextureWrap.Clamp;
        Pool.Add(texture);
        PoolAges.Add(Clock.FrameNumber);
    }

    /// <summary>Lets go of sizes that nobody has asked for lately.</summary>
    internal static void TrimPool()
    {
        for (var i = Pool.Count - 1; i >= 0; i--)
        {
            if (Clock.FrameNumber - PoolAges[i] <= 60)
                continue;
            Pool[i].Release();
            Pool.RemoveAt(i);
            PoolAges.RemoveAt(i);
        }
    }

    internal static void DrawInto(RenderTexture? target)
    {
        if (Current != target && Current is { _isDrawnInto: true } before && !before.IsDestroyed)
            before.Finish();
        Current = target;
        if (!Gpu.IsPresent)
            return;
        if (target == null)
        {
            GpuTarget.BindScreen();
            Gpu.SetViewport(0, 0, Screen.PixelWidth, Screen.PixelHeight);
        }
        else
        {
            target.Prepare();
            target._target!.Bind();
            target._isDrawnInto = true;
            Gpu.SetViewport(0, 0, target.Width, target.Height);
        }
        Gpu.SetScissor(null);
    }

    private void Finish()
    {
        _isDrawnInto = false;
        if (Gpu.IsPresent)
            _target?.Resolve(withDepth: false);
    }

    private void Prepare()
    {
        if (_target is { IsLost: false })
            return;
        if (Format == TextureFormat.Depth)
        {
            _depth = Make(TextureFormat.Depth);
            if (ComparesDepth)
                _depth.CompareDepth();
        }
        else
        {
            _color = Make(Format);
        }
        _target = new(Width, Height, _color, _depth, _hasDepth, Samples);
    }

    private GpuTexture Make(TextureFormat format)
    {
        var made = new GpuTexture(Width, Height, format);
        made.Upload([], withMipmaps: false);
        made.SetSampling(_shownFilter = Filter, _shownWrap = Wrap, false, 0);
        return made;
    }

    internal override GpuTexture OnCard()
    {
        Prepare();
        if (_isDrawnInto && Current != this)
            Finish();
        var texture = _color ?? _depth!;
        if (Filter != _shownFilter || Wrap != _shownWrap)
            texture.SetSampling(_shownFilter = Filter, _shownWrap = Wrap, false, 0);
        return texture;
    }

    public override void Release()
    {
        base.Release();
        _target?.Delete();
        _color?.Delete();
        _depth?.Delete();
        _target = null;
        _color = _depth = null;
    }
}
