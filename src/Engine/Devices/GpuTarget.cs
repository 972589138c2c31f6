namespace Engine;

/// <summary>A framebuffer of a render texture: the texture itself, or a multisampled picture that is resolved into it.</summary>
internal sealed unsafe class GpuTarget
{
    private readonly int generation = Gpu.Generation;
    private readonly int width, height, samples;
    private readonly int resolved, drawn, colorSamples, depthSamples;

    public GpuTarget(int width, int height, GpuTexture? color, GpuTexture? depth, int samples)
    {
        this.width = width;
        this.height = height;
        this.samples = Math.Min(samples, Gpu.MostSamples);
        resolved = drawn = MakeFramebuffer();
        if (color != null)
            Gl.FramebufferTexture2D(Gl.Framebuffer, Gl.ColorAttachment0, Gl.Texture2D, color.Id, 0);
        else
            UseNoColor();
        if (depth != null)
            Gl.FramebufferTexture2D(Gl.Framebuffer, Gl.DepthAttachment, Gl.Texture2D, depth.Id, 0);
        if (this.samples > 1 && color != null)
        {
            drawn = MakeFramebuffer();
            colorSamples = MakeBuffer(color.InternalFormat, Gl.ColorAttachment0, this.samples);
            depthSamples = MakeBuffer(Gl.DepthComponent24, Gl.DepthAttachment, this.samples);
        }
        var state = Gl.CheckFramebufferStatus(Gl.Framebuffer);
        if (state != Gl.FramebufferComplete)
            EngineLog.Error($"The graphics card refuses a target of {width} x {height} (0x{state:X})");
    }

    ~GpuTarget() => Discard();

    public bool IsLost => generation != Gpu.Generation || !Gpu.IsPresent;

    /// <summary>Tries a format, since OpenGL 3.3 has no query for it. Leaves its own target bound.</summary>
    public static bool CanDrawInto(TextureFormat format)
    {
        var texture = new GpuTexture(1, 1, format);
        texture.Upload([], withMipmaps: false);
        var framebuffer = MakeFramebuffer();
        var attachment = format == TextureFormat.Depth ? Gl.DepthAttachment : Gl.ColorAttachment0;
        Gl.FramebufferTexture2D(Gl.Framebuffer, attachment, Gl.Texture2D, texture.Id, 0);
        if (format == TextureFormat.Depth)
            UseNoColor();
        var isComplete = Gl.CheckFramebufferStatus(Gl.Framebuffer) == Gl.FramebufferComplete;
        Gpu.Discard(GpuKind.Framebuffer, framebuffer, Gpu.Generation);
        texture.Delete();
        return isComplete;
    }

    /// <summary>Drivers older than OpenGL 4.1 refuse a target that names a colour it hasn't got, even if only to read from.</summary>
    private static void UseNoColor()
    {
        Gl.DrawBuffer(Gl.Zero);
        Gl.ReadBuffer(Gl.Zero);
    }

    private static int MakeFramebuffer()
    {
        int id;
        Gl.GenFramebuffers(1, &id);
        Gl.BindFramebuffer(Gl.Framebuffer, id);
        return id;
    }

    private int MakeBuffer(int format, int attachment, int samples)
    {
        int id;
        Gl.GenRenderbuffers(1, &id);
        Gl.BindRenderbuffer(Gl.Renderbuffer, id);
        Gl.RenderbufferStorageMultisample(Gl.Renderbuffer, samples, format, width, height);
        Gl.FramebufferRenderbuffer(Gl.Framebuffer, attachment, Gl.Renderbuffer, id);
        return id;
    }

    public void Bind() => Gl.BindFramebuffer(Gl.Framebuffer, drawn);

    public static void BindScreen() => Gl.BindFramebuffer(Gl.Framebuffer, 0);

    /// <summary>Resolves the multisampled buffer into the texture.</summary>
    public void Resolve(bool withDepth)
    {
        if (drawn == resolved)
            return;
        Gl.BindFramebuffer(Gl.ReadFramebuffer, drawn);
        Gl.BindFramebuffer(Gl.DrawFramebuffer, resolved);
        Gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, Gl.ColorBufferBit | (withDepth ? Gl.DepthBufferBit : 0), Gl.Nearest);
    }

    /// <summary>Leaves the second one bound.</summary>
    public static void CopyDepth(GpuTarget from, GpuTarget to, int x, int y, int width, int height)
    {
        Gl.BindFramebuffer(Gl.ReadFramebuffer, from.resolved);
        Gl.BindFramebuffer(Gl.DrawFramebuffer, to.resolved);
        Gpu.SetScissor(null);
        Gl.BlitFramebuffer(x, y, x + width, y + height, x, y, x + width, y + height, Gl.DepthBufferBit, Gl.Nearest);
    }

    public void Delete()
    {
        GC.SuppressFinalize(this);
        Discard();
    }

    private void Discard()
    {
        Gpu.Discard(GpuKind.Framebuffer, resolved, generation);
        if (drawn != resolved)
            Gpu.Discard(GpuKind.Framebuffer, drawn, generation);
        Gpu.Discard(GpuKind.Renderbuffer, colorSamples, generation);
        Gpu.Discard(GpuKind.Renderbuffer, depthSamples, generation);
    }
}
