using System.Globalization;

namespace Engine;

/// <summary>
/// A shader with property values, keywords, render state and a render queue. The file format:
/// <code>
/// shader Lit
/// queue 2200
/// keywords RIM
/// tag RenderType Opaque
/// blend additive                     # overrides the shader's state
/// _MainTex Textures/Props/crate      # properties by the names of the shader
/// _Color FFB826
/// _Shine 0.5
/// </code>
/// </summary>
public sealed class Material : PropertySet
{
    public static readonly int MainTextureId = Shader.PropertyId("_MainTex"), ColorId = Shader.PropertyId("_Color");
    private static readonly int DestinationBlendId = Shader.PropertyId("_DestBlend");

    private static readonly Dictionary<string, int> ScaleOffsetIds = [];

    private Shader shader;
    private HashSet<string>? keywords;
    private Dictionary<string, string>? tags;
    private int? queue;
    private BlendMode? blend;
    private CullMode? cull;
    private (DepthTest Test, bool Writes)? depth;
    private uint mask;
    private int maskVersion = -1;

    public Material(Shader? shader) => this.shader = shader.OrNull() ?? Shader.Plain;

    /// <summary>Creates an independent copy.</summary>
    public Material(Material original)
    {
        shader = original.shader;
        CopyFrom(original);
    }

    /// <summary>The placeholder for a missing material.</summary>
    public static Material Missing { get; } = MakeMissing();

    /// <summary>Changing it keeps properties, keywords and an explicit render queue.</summary>
    public Shader Shader
    {
        get => shader;
        set
        {
            shader = value.OrNull() ?? Shader.Plain;
            maskVersion = -1;
        }
    }

    /// <summary>The shader's queue, unless it is overridden.</summary>
    public int RenderQueue
    {
        get => queue ?? shader.RenderQueue;
        set => queue = value < 0 ? null : value;
    }

    /// <summary>Such a material keeps its own queue when it is drawn among widgets.</summary>
    internal bool HasTransparentQueueOverride => queue >= RenderQueues.Transparent;

    /// <summary>The shader's mode, unless it is overridden. The property "_DestBlend" also selects one: 1 additive, 10 alpha.</summary>
    public BlendMode Blend
    {
        get
        {
            if (blend is { } own)
                return own;
            if (!TryGet(DestinationBlendId, out var value, out _))
                return shader.Source.Blend;
            return value.X == 1 ? BlendMode.Additive : BlendMode.Alpha;
        }
        set => blend = value;
    }
    public CullMode Cull { get => cull ?? shader.Source.Cull; set => cull = value; }
    public DepthTest DepthTest { get => depth?.Test ?? shader.Source.DepthTest; set => depth = (value, WritesDepth); }
    public bool WritesDepth { get => depth?.Writes ?? shader.Source.WritesDepth; set => depth = (DepthTest, value); }

    public Texture? MainTexture { get => GetTexture(MainTextureId); set => Set(MainTextureId, value); }
    public Color Color { get => GetColor(ColorId); set => Set(ColorId, value); }

    /// <summary>Whether the shader declares a property or this material holds a value for it.</summary>
    public bool HasProperty(int id) => Has(id) || shader.HasProperty(id);
    public bool HasProperty(string name) => HasProperty(Shader.PropertyId(name));

    /// <summary>Falls back to the shader's default value.</summary>
    public override Vector4 GetVector(int id) =>
        TryGet(id, out var value, out _) ? value : shader.TryGetProperty(id, out var declared) ? declared.Default : default;

    /// <summary>A texture's tiling. Shaders read it with the offset from name + "_ST".</summary>
    public void SetTextureScale(string name, Vector2 scale) => SetScaleOffset(name, scale, TextureOffset(name));
    public void SetTextureOffset(string name, Vector2 offset) => SetScaleOffset(name, TextureScale(name), offset);
    public Vector2 TextureScale(string name) => ScaleOffset(name) is var p ? new(p.X, p.Y) : default;
    public Vector2 TextureOffset(string name) => ScaleOffset(name) is var p ? new(p.Z, p.W) : default;

    private Vector4 ScaleOffset(string name) => TryGet(ScaleOffsetId(name), out var value, out _) ? value : new(1, 1, 0, 0);
    private void SetScaleOffset(string name, Vector2 scale, Vector2 offset) =>
        Set(ScaleOffsetId(name), new Vector4(scale, offset.X, offset.Y));

    // Cached, because trails and beams scroll their textures every frame and the concatenation allocates.
    private static int ScaleOffsetId(string name)
    {
        if (!ScaleOffsetIds.TryGetValue(name, out var id))
            ScaleOffsetIds[name] = id = Shader.PropertyId(name + "_ST");
        return id;
    }

    public string? Tag(string name) => tags?.GetValueOrDefault(name) ?? shader.Tag(name);
    public void SetTag(string name, string value) => (tags ??= [])[name] = value;

    public bool HasKeyword(string keyword) => keywords?.Contains(keyword) == true;

    public void SetKeyword(string keyword, bool on)
    {
        if (on ? (keywords ??= []).Add(keyword) : keywords?.Remove(keyword) == true)
            maskVersion = -1;
    }

    /// <summary>Copies everything, including the shader.</summary>
    public void CopyFrom(Material other)
    {
        CopyProperties(other);
        Name = other.Name;
        shader = other.shader;
        keywords = other.keywords == null ? null : [.. other.keywords];
        tags = other.tags == null ? null : new(other.tags);
        queue = other.queue;
        blend = other.blend;
        cull = other.cull;
        depth = other.depth;
        maskVersion = -1;
    }

    internal uint KeywordMask
    {
        get
        {
            if (maskVersion != Shader.KeywordVersion)
            {
                mask = shader.KeywordMask(keywords);
                maskVersion = Shader.KeywordVersion;
            }
            // A main texture implies the keyword TEXTURED.
            return TryGet(MainTextureId, out _, out var texture) && texture != null ? mask | shader.Source.TexturedKeyword : mask;
        }
    }

    /// <summary>Reads a material file.</summary>
    public static Material Read(string name, string text)
    {
        Material? material = null;
        foreach (var line in TemplateNode.Parse(text, name).Children)
        {
            if (line.Key == "shader")
                material = new(Assets.Find<Shader>("Shaders/" + line.Value)) { Name = name };
            else if (material == null)
                throw new FormatException($"line {line.Line}: the shader comes first");
            else
                material.ReadLine(line.Key, line.Value, $"{name}, line {line.Line}");
        }
        return material ?? throw new FormatException("it names no shader");
    }

    private void ReadLine(string key, string value, string where)
    {
        try
        {
            switch (key)
            {
                case "queue": RenderQueue = RenderQueues.Parse(value); break;
                case "blend": Blend = Enum.Parse<BlendMode>(value, ignoreCase: true); break;
                case "cull": Cull = Enum.Parse<CullMode>(value, ignoreCase: true); break;
                case "depth": depth = ShaderSource.Depth(value); break;
                case "tag": SetTag(value[..value.IndexOf(' ')], value[(value.IndexOf(' ') + 1)..]); break;
                case "keywords":
                    foreach (var keyword in value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                        SetKeyword(keyword, true);
                    break;
                default: ReadProperty(key, value); break;
            }
        }
        catch (Exception error) when (error is FormatException or ArgumentException)
        {
            EngineLog.Error($"{where}: {error.Message}");
        }
    }

    private void ReadProperty(string key, string value)
    {
        var id = Shader.PropertyId(key);
        if (shader.TryGetProperty(id, out var declared) && declared.Type.StartsWith("sampler"))
        {
            Set(id, value == "" ? null : Assets.Find<Texture>(value));
            return;
        }
        var words = value.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (declared.Type is "vec3" or "vec4" && words.Length == 1 && Color.TryParse(value, out var color))
        {
            Set(id, color);
            return;
        }
        var numbers = Vector4.Zero;
        for (var i = 0; i < Math.Min(words.Length, 4); i++)
            numbers[i] = float.Parse(words[i], CultureInfo.InvariantCulture);
        Set(id, numbers);
    }

    private static Material MakeMissing()
    {
        var material = new Material(Shader.Plain) { Name = "missing" };
        material.Set("_Checker", 1);
        return material;
    }
}
