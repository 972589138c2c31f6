namespace Engine;

/// <summary>A texture on the GPU.</summary>
internal sealed unsafe class GpuTexture
{
    private readonly int generation = Gpu.Generation;
    private readonly TextureFormat format;

    public GpuTexture(int width, int height, TextureFormat format)
    {
        int id;
        Gl.GenTextures(1, &id);
        Id = id;
        this.format = format;
        Width = width;
        Height = height;
    }

    ~GpuTexture() => Gpu.Discard(GpuKind.Texture, Id, generation);

    public int Id { get; }
    public int Width { get; }
    public int Height { get; }

    /// <summary>Stores depths in 16 bits.</summary>
    public bool IsShallow { get; init; }

    public bool IsLost => generation != Gpu.Generation || !Gpu.IsPresent;

    public int InternalFormat => Layout.Inner;

    private (int Inner, int Channels, int ChannelType) Layout => format switch
    {
        TextureFormat.Alpha => (Gl.One8, Gl.Red, Gl.UnsignedByte),
        TextureFormat.Half => (Gl.Rgba16F, Gl.Rgba, Gl.HalfFloat),
        TextureFormat.Depth => (IsShallow ? Gl.DepthComponent16 : Gl.DepthComponent24, Gl.DepthComponent, Gl.UnsignedInt),
        // The driver packs these from four bytes a pixel. Only OpenGL 4.1 can insist on the sixth bit of green; older drivers choose.
        TextureFormat.Rgb565 => (Gl.Rgb5, Gl.Rgba, Gl.UnsignedByte),
        TextureFormat.Rgba5551 => (Gl.Rgb5A1, Gl.Rgba, Gl.UnsignedByte),
        TextureFormat.Rgba4444 => (Gl.Rgba4, Gl.Rgba, Gl.UnsignedByte),
        _ => (Gl.Rgba8, Gl.Rgba, Gl.UnsignedByte),
    };

    public void Upload(ReadOnlySpan<byte> pixels, bool withMipmaps)
    {
        Gpu.EditTexture(Id);
        var (inner, outer, type) = Layout;
        fixed (byte* data = pixels)
            Gl.TexImage2D(Gl.Texture2D, 0, inner, Width, Height, 0, outer, type, data);
        if (format == TextureFormat.Alpha)
        {
            // Reads as white with this alpha.
            var swizzle = stackalloc int[] { Gl.One, Gl.One, Gl.One, Gl.Red };
            Gl.TexParameteriv(Gl.Texture2D, Gl.TextureSwizzle, swizzle);
        }
        if (withMipmaps)
            Gl.GenerateMipmap(Gl.Texture2D);
    }

    public void Update(int x, int y, int width, int height, ReadOnlySpan<byte> pixels, bool withMipmaps)
    {
        Gpu.EditTexture(Id);
        var (_, channels, channelType) = Layout;
        fixed (byte* data = pixels)
            Gl.TexSubImage2D(Gl.Texture2D, 0, x, y, width, height, channels, channelType, data);
        if (withMipmaps)
            Gl.GenerateMipmap(Gl.Texture2D);
    }

    public void SetSampling(TextureFilter filter, TextureWrap wrap, bool hasMipmaps, int skippedLevels)
    {
        Gpu.EditTexture(Id);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureMagFilter, filter == TextureFilter.Point ? Gl.Nearest : Gl.Linear);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureMinFilter, filter switch
        {
            TextureFilter.Point => Gl.Nearest,
            TextureFilter.Bilinear => hasMipmaps ? Gl.LinearMipmapNearest : Gl.Linear,
            _ when !hasMipmaps => Gl.Linear,
            // Blending two mip levels doubles a software renderer's cost of every fetch.
            _ => Gpu.IsSoftware ? Gl.LinearMipmapNearest : Gl.LinearMipmapLinear,
        });
        var mode = wrap switch { TextureWrap.Clamp => Gl.ClampToEdge, TextureWrap.Mirror => Gl.MirroredRepeat, _ => Gl.Repeat };
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureWrapS, mode);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureWrapT, mode);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureBaseLevel, hasMipmaps ? skippedLevels : 0);
    }

    /// <summary>A shadow sampler: the GPU compares depths and filters the results (PCF).</summary>
    public void CompareDepth()
    {
        Gpu.EditTexture(Id);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureCompareMode, Gl.CompareToTexture);
        Gl.TexParameteri(Gl.Texture2D, Gl.TextureCompareFunc, Gl.LessOrEqual);
    }

    public void Delete()
    {
        GC.SuppressFinalize(this);
        Gpu.Discard(GpuKind.Texture, Id, generation);
    }
}
