namespace Engine;

/// <summary>A framebuffer of a render texture: the texture itself, or a multisampled picture that is resolved into it.</summary>
internal sealed unsafe class GpuTarget
{
    private readonly int _generation = Gpu.Generation;
    private readonly int _width, _height, _samples;
    private readonly int _resolved, _drawn, _colorSamples, _depthSamples;

    public GpuTarget(int width, int height, GpuTexture? color, GpuTexture? depth, int samples)
    {
        (_width, _height, _samples) = (width, height, Math.Min(samples, Gpu.MostSamples));
        _resolved = _drawn = MakeFramebuffer();
        if (color != null)
            Gl.FramebufferTexture2D(Gl.Framebuffer, Gl.ColorAttachment0, Gl.Texture2D, color.Id, 0);
        else
            Gl.DrawBuffer(Gl.Zero);
        if (depth != null)
            Gl.FramebufferTexture2D(Gl.Framebuffer, Gl.DepthAttachment, Gl.Texture2D, depth.Id, 0);
        if (_samples > 1 && color != null)
        {
            _drawn = MakeFramebuffer();
            _colorSamples = MakeBuffer(Gl.Rgba8, Gl.ColorAttachment0, _samples);
            _depthSamples = MakeBuffer(Gl.DepthComponent24, Gl.DepthAttachment, _samples);
        }
        var state = Gl.CheckFramebufferStatus(Gl.Framebuffer);
        if (state != Gl.FramebufferComplete)
            EngineLog.Error($"The graphics card refuses a target of {width} x {height} (0x{state:X})");
    }

    ~GpuTarget() => Discard();

    public bool IsLost => _generation != Gpu.Generation || !Gpu.IsPresent;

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
        Gl.RenderbufferStorageMultisample(Gl.Renderbuffer, samples, format, _width, _height);
        Gl.FramebufferRenderbuffer(Gl.Framebuffer, attachment, Gl.Renderbuffer, id);
        return id;
    }

    public void Bind() => Gl.BindFramebuffer(Gl.Framebuffer, _drawn);

    public static void BindScreen() => Gl.BindFramebuffer(Gl.Framebuffer, 0);

    /// <summary>Brings what was drawn into the texture.</summary>
    public void Resolve(bool withDepth)
    {
        if (_drawn == _resolved)
            return;
        Gl.BindFramebuffer(Gl.ReadFramebuffer, _drawn);
        Gl.BindFramebuffer(Gl.DrawFramebuffer, _resolved);
        Gl.BlitFramebuffer(0, 0, _width, _height, 0, 0, _width, _height, Gl.ColorBufferBit | (withDepth ? Gl.DepthBufferBit : 0), Gl.Nearest);
    }

    /// <summary>Leaves the second one bound.</summary>
    public static void CopyDepth(GpuTarget from, GpuTarget to, int x, int y, int width, int height)
    {
        Gl.BindFramebuffer(Gl.ReadFramebuffer, from._resolved);
        Gl.BindFramebuffer(Gl.DrawFramebuffer, to._resolved);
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
        Gpu.Discard(GpuKind.Framebuffer, _resolved, _generation);
        if (_drawn != _resolved)
            Gpu.Discard(GpuKind.Framebuffer, _drawn, _generation);
        Gpu.Discard(GpuKind.Renderbuffer, _colorSamples, _generation);
        Gpu.Discard(GpuKind.Renderbuffer, _depthSamples, _generation);
    }
}
