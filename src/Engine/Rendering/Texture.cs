using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

public enum TextureFormat
{
    /// <summary>Four bytes: red, green, blue, alpha.</summary>
    Rgba,
    /// <summary>One byte: white with this alpha.</summary>
    Alpha,
    /// <summary>Four 16-bit floating-point numbers.</summary>
    Half,
    /// <summary>Depth only; for render textures.</summary>
    Depth,
    /// <summary>16 bits without alpha. The 16-bit formats are for render textures: ask <see cref="RenderTexture.Supports"/>.</summary>
    Rgb565,
    /// <summary>16 bits, of which one is alpha.</summary>
    Rgba5551,
    /// <summary>16 bits, four for each channel.</summary>
    Rgba4444,
}

public enum TextureFilter { Point, Bilinear, Trilinear }
public enum TextureWrap { Repeat, Clamp, Mirror }

/// <summary>
/// A 2D texture, uploaded to the GPU on first use. Pixel rows count from the top, texture coordinates from the lower left.
/// </summary>
public class Texture : EngineObject
{
    private byte[]? pixels;
    private GpuTexture? gpu;
    private TextureFilter filter = TextureFilter.Trilinear;
    private TextureWrap wrap;
    private bool samplingChanged = true;
    private int skippedLevels;

    public Texture(int width, int height, TextureFormat format = TextureFormat.Rgba, bool hasMipmaps = false)
        : this(width, height, format, hasMipmaps, keepsPixels: true) { }

    /// <param name="keepsPixels">False for textures that only the GPU writes.</param>
    protected Texture(int width, int height, TextureFormat format, bool hasMipmaps, bool keepsPixels)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(width);
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(height);
        Width = width;
        Height = height;
        Format = format;
        HasMipmaps = hasMipmaps;
        if (keepsPixels)
            pixels = new byte[width * height * BytesPerPixel];
    }

    public Texture(int width, int height, ReadOnlySpan<uint> rgba, bool hasMipmaps = false)
        : this(width, height, TextureFormat.Rgba, hasMipmaps) =>
        SetPixels(0, 0, width, height, rgba);

    public int Width { get; }
    public int Height { get; }
    public TextureFormat Format { get; }
    public bool HasMipmaps { get; }

    /// <summary>Exempts it from <see cref="Quality.SkippedTextureLevels"/>: UI textures are drawn 1:1 and would blur.</summary>
    internal bool KeepsFullSize { get; set; }
    private int BytesPerPixel => Format switch { TextureFormat.Alpha => 1, TextureFormat.Half => 8, _ => 4 };

    public TextureFilter Filter
    {
        get => filter;
        set
        {
            samplingChanged = samplingChanged || value != filter;
            filter = value;
        }
    }

    public TextureWrap Wrap
    {
        get => wrap;
        set
        {
            samplingChanged = samplingChanged || value != wrap;
            wrap = value;
        }
    }

    public static Texture White { get; } = Plain("white", Color.White);
    public static Texture Black { get; } = Plain("black", Color.Black);
    public static Texture Clear { get; } = Plain("clear", Color.Clear);

    public static Texture Gray { get; } = Plain("gray", new(0.5f, 0.5f, 0.5f, 0.5f));

    /// <summary>A flat normal map.</summary>
    public static Texture Flat { get; } = Plain("flat", new(0.5f, 0.5f, 1));

    /// <summary>The conspicuous placeholder for a missing texture.</summary>
    public static Texture Checker { get; } = MakeChecker();

    /// <summary>Decodes a PNG or JPEG file.</summary>
    public static Texture FromImage(string name, ReadOnlySpan<byte> bytes, bool hasMipmaps = true)
    {
        using var data = SKData.CreateCopy(bytes);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("unknown image format");
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var pixels = new uint[info.Width * info.Height];
        unsafe
        {
            fixed (uint* to = pixels)
            {
                var result = codec.GetPixels(info, (nint)to);
                if (result is not (SKCodecResult.Success or SKCodecResult.IncompleteInput))
                    throw new InvalidDataException($"the image can't be decoded ({result})");
            }
        }
        return new(info.Width, info.Height, pixels, hasMipmaps) { Name = name };
    }

    /// <summary>Replaces a rectangle; x and y count from the upper left corner.</summary>
    public void SetPixels(int x, int y, int width, int height, ReadOnlySpan<uint> rgba) =>
        SetBytes(x, y, width, height, MemoryMarshal.AsBytes(rgba));

    /// <inheritdoc cref="SetPixels"/>
    public void SetBytes(int x, int y, int width, int height, ReadOnlySpan<byte> bytes)
    {
        if (pixels == null)
            throw new InvalidOperationException($"'{Name}' has no pixels of its own");
        if (x < 0 || y < 0 || width < 0 || height < 0 || x + width > Width || y + height > Height)
            throw new ArgumentOutOfRangeException(nameof(x), $"({x}, {y}) + ({width}, {height}) lies outside of {Width} x {Height}");
        var row = width * BytesPerPixel;
        // OpenGL expects the bottom row first.
        for (var i = 0; i < height; i++)
            bytes.Slice(i * row, row).CopyTo(pixels.AsSpan(((Height - 1 - y - i) * Width + x) * BytesPerPixel, row));
        if (gpu is not { IsLost: false })
            return;
        // Whole rows are contiguous, so they upload without a copy.
        var lowest = Height - y - height;
        gpu.Update(0, lowest, Width, height, pixels.AsSpan(lowest * Width * BytesPerPixel, height * Width * BytesPerPixel), HasMipmaps);
    }

    public Color GetPixel(int x, int y)
    {
        if (pixels == null || Format != TextureFormat.Rgba || (uint)x >= Width || (uint)y >= Height)
            return Color.Clear;
        var at = ((Height - 1 - y) * Width + x) * 4;
        return Color.FromBytes(pixels[at], pixels[at + 1], pixels[at + 2], pixels[at + 3]);
    }

    /// <summary>The GPU texture, created or updated as needed. Requires a graphics context.</summary>
    internal virtual GpuTexture GetGpuResource()
    {
        if (gpu is not { IsLost: false })
        {
            gpu = new(Width, Height, Format);
            gpu.Upload(pixels, HasMipmaps);
            samplingChanged = true;
        }
        var skip = HasMipmaps && !KeepsFullSize ? Quality.SkippedTextureLevels : 0;
        if (samplingChanged || skip != skippedLevels)
        {
            gpu.SetSampling(filter, wrap, HasMipmaps, skip);
            samplingChanged = false;
            skippedLevels = skip;
        }
        return gpu;
    }

    public override void Release()
    {
        base.Release();
        gpu?.Delete();
        gpu = null;
    }

    private static Texture Plain(string name, Color color)
    {
        var pixels = new uint[16];
        Array.Fill(pixels, color.ToRgba8());
        return new(4, 4, pixels) { Name = name };
    }

    private static Texture MakeChecker()
    {
        var pixels = new uint[64 * 64];
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = ((i / 8 + i / 512) & 1) == 0 ? 0xFFFF40FF : 0xFF301030;
        return new(64, 64, pixels, hasMipmaps: true) { Name = "checker" };
    }
}
