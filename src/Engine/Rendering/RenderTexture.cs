namespace Engine;

/// <summary>A texture that cameras and image filters draw into.</summary>
public sealed class RenderTexture : Texture
{
    private static readonly List<(RenderTexture Texture, int Since)> Pool = [];

    private readonly bool hasDepth;
    private GpuTexture? color, depth;
    private GpuTarget? target, withOtherDepth;
    private GpuTexture? otherDepth;
    private GpuTarget? drawn;
    private TextureFilter appliedFilter;
    private TextureWrap appliedWrap;

    public RenderTexture(int width, int height, TextureFormat format = TextureFormat.Rgba, bool hasDepth = true, int samples = 1)
        : base(width, height, format, hasMipmaps: false, keepsPixels: false)
    {
        this.hasDepth = hasDepth || format == TextureFormat.Depth;
        Samples = samples;
        Wrap = TextureWrap.Clamp;
        Filter = TextureFilter.Bilinear;
        Depth = this.hasDepth ? new DepthView(this) : null;
    }

    /// <summary>The MSAA samples; for a shadow map, whose depths can't be averaged, the comparisons that a receiver averages.</summary>
    public int Samples { get; }

    /// <summary>The depth buffer as a texture, 0 at the near plane and 1 at the far one; null if there is none.</summary>
    public Texture? Depth { get; }

    /// <summary>Enables hardware depth comparison, for shaders that sample it as sampler2DShadow.</summary>
    public bool ComparesDepth { get; init; }

    /// <summary>What a shadow sampler reads where there are no shadows: it may not be given a colour texture.</summary>
    internal static RenderTexture NoShadow { get; } = new(1, 1, TextureFormat.Depth) { ComparesDepth = true, Name = "no shadow" };

    /// <summary>The bound render target; null for the screen.</summary>
    public static RenderTexture? Current { get; private set; }

    /// <summary>Whether the GPU can draw into a format; without a GPU, it can't.</summary>
    public static bool Supports(TextureFormat format)
    {
        if (!Gpu.IsPresent)
            return false;
        var isSupported = GpuTarget.CanDrawInto(format);
        BindAgain();
        return isSupported;
    }

    /// <summary>Takes a temporary texture from the pool, with undefined contents. Hand it back with <see cref="Return"/>.</summary>
    public static RenderTexture Rent(
        int width, int height, TextureFormat format = TextureFormat.Rgba, bool hasDepth = false, int samples = 1)
    {
        width = Math.Max(width, 1);
        height = Math.Max(height, 1);
        for (var i = 0; i < Pool.Count; i++)
        {
            var t = Pool[i].Texture;
            if (t.Width != width || t.Height != height || t.Format != format || t.hasDepth != hasDepth || t.Samples != samples)
                continue;
            Pool.RemoveAt(i);
            return t;
        }
        return new(width, height, format, hasDepth, samples) { Name = "temporary" };
    }

    public static void Return(RenderTexture? texture)
    {
        if (!texture.IsAlive())
            return;
        foreach (var (other, _) in Pool)
        {
            if (other == texture)
                return;
        }
        texture.Filter = TextureFilter.Bilinear;
        texture.Wrap = TextureWrap.Clamp;
        Pool.Add((texture, Clock.FrameNumber));
    }

    /// <summary>Releases pooled textures that have not been used for 60 frames.</summary>
    internal static void TrimPool()
    {
        for (var i = Pool.Count - 1; i >= 0; i--)
        {
            if (Math.Abs(Clock.FrameNumber - Pool[i].Since) <= 60)
                continue;
            Pool[i].Texture.Release();
            Pool.RemoveAt(i);
        }
    }

    /// <param name="depthOf">A texture whose depth buffer replaces the target's own.</param>
    internal static void Bind(RenderTexture? target, RenderTexture? depthOf = null)
    {
        if (Current != target)
            Current.OrNull()?.Resolve();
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
            target.drawn = target.Prepare(depthOf);
            target.drawn.Bind();
            Gpu.SetViewport(0, 0, target.Width, target.Height);
        }
        Gpu.SetScissor(null);
    }

    /// <summary>Making a target binds it, perhaps in the middle of a draw that only reads its texture.</summary>
    private static void BindAgain()
    {
        if (Current?.drawn is { } target)
            target.Bind();
        else
            GpuTarget.BindScreen();
    }

    internal bool IsLost => target is { IsLost: true };

    /// <summary>Copies a rectangle between the depth buffers of two textures of the same size.</summary>
    internal static void CopyDepth(RenderTexture from, RenderTexture to, int x, int y, int width, int height) =>
        GpuTarget.CopyDepth(from.Prepare(), to.Prepare(), x, y, width, height);

    private void Resolve()
    {
        if (Gpu.IsPresent)
            drawn?.Resolve(hasDepth);
        drawn = null;
    }

    private GpuTarget Prepare(RenderTexture? depthOf = null)
    {
        if (target is not { IsLost: false })
        {
            color = Format == TextureFormat.Depth ? null : Make(Format);
            depth = hasDepth ? Make(TextureFormat.Depth) : null;
            if (ComparesDepth)
                depth?.CompareDepth();
            target = new(Width, Height, color, depth, Samples);
            withOtherDepth = null;
            BindAgain();
        }
        if (depthOf is null || depthOf == this)
            return target;
        depthOf.Prepare();
        if (withOtherDepth == null || otherDepth != depthOf.depth)
        {
            withOtherDepth?.Delete();
            otherDepth = depthOf.depth;
            withOtherDepth = new(Width, Height, color, otherDepth, 1);
        }
        return withOtherDepth;
    }

    private GpuTexture Make(TextureFormat format)
    {
        // A software renderer reads a shadow map for every pixel, and that costs less when more of it fits into the processor's caches.
        var texture = new GpuTexture(Width, Height, format) { IsShallow = ComparesDepth && Gpu.IsSoftware };
        texture.Upload([], withMipmaps: false);
        texture.SetSampling(appliedFilter = Filter, appliedWrap = Wrap, false, 0);
        return texture;
    }

    internal override GpuTexture GetGpuResource()
    {
        Prepare();
        if (drawn != null && Current != this)
            Resolve();
        var texture = color ?? depth!;
        if (Filter != appliedFilter || Wrap != appliedWrap)
            texture.SetSampling(appliedFilter = Filter, appliedWrap = Wrap, false, 0);
        return texture;
    }

    public override void Release()
    {
        base.Release();
        target?.Delete();
        withOtherDepth?.Delete();
        color?.Delete();
        depth?.Delete();
        target = withOtherDepth = drawn = null;
        color = depth = otherDepth = null;
    }

    private sealed class DepthView(RenderTexture owner) : Texture(owner.Width, owner.Height, TextureFormat.Depth, false, keepsPixels: false)
    {
        internal override GpuTexture GetGpuResource()
        {
            owner.Prepare();
            return owner.depth!;
        }
    }
}
