using System.Globalization;
using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>A named region of an atlas. Sizes are in UI units.</summary>
/// <param name="Uv">In texture coordinates.</param>
/// <param name="Border">The nine-slice border: left, bottom, right, top.</param>
/// <param name="Outset">How far the image extends beyond its widget, to make room for a glow.</param>
public sealed record AtlasSprite(string Name, Rect Uv, float Width, float Height, Vector4 Border, float Outset);

/// <summary>
/// A texture with named sprites. An asset of kind "atlas" holds this description, followed by the texture as PNG:
/// <code>
/// scale 2                      # pixels per UI unit
/// Star 0 0 64 64               # name, then x, y, width and height in pixels, from the upper left corner
/// Panel 66 0 40 40 4 12 12 4   # the nine-slice border: left, bottom, right, top
/// Button 0 66 90 90 30 30 30 30 16   # and the outset beyond its widget
/// </code>
/// </summary>
public sealed class Atlas : EngineObject
{
    private readonly Dictionary<string, AtlasSprite> sprites = [];
    private HashSet<string>? missed;

    public Atlas(string name, Texture texture, string description)
    {
        Name = name;
        Texture = texture;
        Read(description);
    }

    public Texture Texture { get; private set; }
    public IReadOnlyCollection<string> SpriteNames => sprites.Keys;

    /// <summary>Null for an unknown name, which is logged once.</summary>
    public AtlasSprite? Find(string name)
    {
        if (sprites.TryGetValue(name, out var sprite))
            return sprite;
        if (name != "" && (missed ??= []).Add(name))
            EngineLog.Warn($"Atlas '{Name}' has no sprite '{name}'");
        return null;
    }

    public bool Has(string name) => sprites.ContainsKey(name);

    /// <summary>The bytes of an atlas asset.</summary>
    public static byte[] Pack(string description, ReadOnlySpan<byte> png)
    {
        var text = Encoding.UTF8.GetBytes(description);
        return [.. BitConverter.GetBytes(text.Length), .. text, .. png];
    }

    internal static Atlas Read(string name, byte[] bytes)
    {
        var length = bytes.Length < 4 ? -1 : BitConverter.ToInt32(bytes);
        if (length < 0 || length > bytes.Length - 4)
            throw new InvalidDataException("this is no atlas");
        using var image = Decode(bytes.AsSpan(4 + length));
        return new(name, ToTexture(name, image, hasMipmaps: true), Encoding.UTF8.GetString(bytes, 4, length));
    }

    private static SKBitmap Decode(ReadOnlySpan<byte> png)
    {
        using var data = SKData.CreateCopy(png);
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("its picture can't be read");
        return SKBitmap.Decode(codec, new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
    }

    internal static Texture ToTexture(string name, SKBitmap image, bool hasMipmaps)
    {
        var texture = new Texture(image.Width, image.Height, TextureFormat.Rgba, hasMipmaps) { Name = name, Wrap = TextureWrap.Clamp };
        texture.SetBytes(0, 0, image.Width, image.Height, image.GetPixelSpan());
        // An upload takes up to 50 ms, and the first sprite may be a title in the middle of a fight.
        if (Gpu.IsPresent)
            texture.GetGpuResource();
        return texture;
    }

    /// <summary>Swaps the texture and regions. Widgets look their sprites up again when they rebuild.</summary>
    internal void Replace(Texture texture, string description)
    {
        Texture.Release();
        Texture = texture;
        sprites.Clear();
        Read(description);
    }

    private void Read(string description)
    {
        var scale = 1f;
        foreach (var raw in description.Split('\n', StringSplitOptions.RemoveEmptyEntries))
        {
            var comment = raw.IndexOf('#');
            var words = (comment < 0 ? raw : raw[..comment]).Split((char[])[' ', '\t', '\r'], StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
                continue;
            var n = Array.ConvertAll(words[1..], word => float.Parse(word, CultureInfo.InvariantCulture));
            if (words[0] == "scale" && n.Length == 1)
            {
                scale = n[0];
                continue;
            }
            if (n.Length is not (4 or 8 or 9))
                throw new FormatException($"'{raw}' should be a name, a place and perhaps borders");
            float w = Texture.Width, h = Texture.Height;
            sprites[words[0]] = new(words[0], new(n[0] / w, 1 - (n[1] + n[3]) / h, n[2] / w, n[3] / h), n[2] / scale, n[3] / scale,
                n.Length > 4 ? new Vector4(n[4], n[5], n[6], n[7]) / scale : default, n.Length > 8 ? n[8] / scale : 0);
        }
    }

    public override void Release()
    {
        base.Release();
        Texture.Release();
    }
}
