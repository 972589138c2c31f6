using System.Text;

namespace Engine;

public enum BlendMode { Off, Alpha, Additive, Premultiplied, Multiply }
public enum CullMode { Back, Front, Off }
public enum DepthTest { InFront, Always, Behind, Equal }

/// <summary>The standard render queues. Up to 2500 items are drawn front to back, above it back to front.</summary>
public static class RenderQueues
{
    public const int Background = 1000, Opaque = 2000, CutOut = 2450, LastOpaque = 2500, Transparent = 3000, Overlay = 4000;

    public static int Parse(string text)
    {
        var plus = text.IndexOf('+');
        var offset = plus < 0 ? 0 : int.Parse(text.AsSpan(plus + 1), System.Globalization.CultureInfo.InvariantCulture);
        return offset + (plus < 0 ? text : text[..plus]) switch
        {
            "Background" => Background,
            "Opaque" => Opaque,
            "CutOut" => CutOut,
            "Transparent" => Transparent,
            "Overlay" => Overlay,
            var number => int.Parse(number, System.Globalization.CultureInfo.InvariantCulture),
        };
    }
}

/// <summary>A GLSL file with both stages, in the format of <see cref="ShaderSource"/>. Variants compile on first use.</summary>
public sealed class Shader : EngineObject
{
    private static readonly Dictionary<string, int> Ids = [];
    private static readonly List<string> Names = [];
    private static readonly HashSet<string> GlobalKeywords = [];
    private static readonly List<WeakReference<Shader>> Compiled = [];

    private readonly Dictionary<(uint Keywords, int Pass), GpuProgram?> programs = [];
    private ShaderSource? source;
    private string code;

    public Shader(string name, string code)
    {
        Name = name;
        this.code = code;
    }

    /// <summary>The fallback for a shader that is missing or does not compile. It depends on no other asset.</summary>
    public static Shader Plain { get; } = new("plain", PlainCode);

    /// <summary>Global properties, used by any shader that declares them.</summary>
    public static PropertySet Globals { get; } = new();

    /// <summary>A shader by its path below "Shaders"; null, without a log line, if there is none.</summary>
    public static Shader? Find(string name) => Assets.TryFind<Shader>("Shaders/" + name);

    /// <summary>Interns a property name. Ids are stable while the program runs.</summary>
    public static int PropertyId(string name)
    {
        if (!Ids.TryGetValue(name, out var id))
        {
            Ids[name] = id = Names.Count;
            Names.Add(name);
        }
        return id;
    }

    internal static int PropertyCount => Names.Count;

    public static bool HasGlobalKeyword(string keyword) => GlobalKeywords.Contains(keyword);

    public static void SetGlobalKeyword(string keyword, bool on)
    {
        if (on ? GlobalKeywords.Add(keyword) : GlobalKeywords.Remove(keyword))
            KeywordVersion++;
    }

    /// <summary>Changes when materials must recompute their cached keyword masks.</summary>
    internal static int KeywordVersion { get; private set; }

    internal string Code => code;

    /// <summary>Whether it uses scene lighting. A camera that sees no lit shader skips the shadow map.</summary>
    internal bool IsLit => isLit ??= Source.Text.Contains("_ShadowMap");
    private bool? isLit;

    internal ShaderSource Source
    {
        get
        {
            if (source != null)
                return source;
            try
            {
                source = ShaderSource.Read(Name, code);
            }
            catch (Exception error) when (error is FormatException or ArgumentException)
            {
                EngineLog.Error($"Shader '{Name}' is damaged: {error.Message}; a plain one is shown");
                source = ShaderSource.Read(Name, PlainCode);
            }
            return source;
        }
    }

    public int RenderQueue => Source.Queue;
    public int PassCount => Source.Passes;

    /// <summary>False if it does not compile on this GPU. Always true when headless.</summary>
    public bool IsSupported => !Gpu.IsPresent || Program(0, 0) != null;

    public string? Tag(string name) => Source.Tags.GetValueOrDefault(name);

    public bool HasProperty(int id) => TryGetProperty(id, out _);

    internal bool TryGetProperty(int id, out ShaderProperty property)
    {
        foreach (var p in Source.Properties)
        {
            if (PropertyId(p.Name) == id)
            {
                property = p;
                return true;
            }
        }
        property = default;
        return false;
    }

    internal uint KeywordMask(HashSet<string>? own)
    {
        var mask = 0u;
        var keywords = Source.Keywords;
        for (var i = 0; i < keywords.Length; i++)
        {
            if (own?.Contains(keywords[i]) == true || GlobalKeywords.Contains(keywords[i]))
                mask |= 1u << i;
        }
        return mask;
    }

    /// <summary>Null when it does not compile; that is logged once.</summary>
    internal GpuProgram? Program(uint keywords, int pass)
    {
        if (programs.TryGetValue((keywords, pass), out var known) && known is null or { IsLost: false })
            return known;
        if (programs.Count == 0)
            Compiled.Add(new(this));
        var program = GpuProgram.Link(Source.Stage(true, keywords, pass), Source.Stage(false, keywords, pass), out var log);
        if (program == null)
            EngineLog.Error($"Shader '{Name}' does not compile; a plain one is shown. {FormatCompilerLog(log)}");
        else
            SetDefaultTextures(program);
        return programs[(keywords, pass)] = program;
    }

    private void SetDefaultTextures(GpuProgram program)
    {
        foreach (ref var slot in program.Slots.AsSpan())
        {
            if (slot.Unit >= 0 && TryGetProperty(slot.Property, out var property))
                slot.DefaultTexture = property.Remark switch
                {
                    "black" => Texture.Black,
                    "clear" => Texture.Clear,
                    "flat" => Texture.Flat,
                    _ => slot.DefaultTexture,
                };
        }
    }

    /// <summary>Compiles the common variants now, so that their first use doesn't stall a frame.</summary>
    public void WarmUp()
    {
        if (Gpu.IsPresent)
            ShaderWarmUp.Run(this);
    }

    // "1:12(5): error" becomes "Lighting:12(5): error".
    private string FormatCompilerLog(string log)
    {
        var text = new StringBuilder();
        foreach (var line in log.Split('\n', StringSplitOptions.RemoveEmptyEntries).Take(4))
        {
            var colon = line.IndexOf(':');
            text.Append(colon > 0 && int.TryParse(line.AsSpan(0, colon), out var file) && file < Source.Files.Count
                ? Source.Files[file] + line[colon..] : line).Append("; ");
        }
        return text.ToString().TrimEnd(' ', ';');
    }

    /// <summary>Replaces the source. Materials use the new code from their next draw.</summary>
    public void Reload(string code)
    {
        this.code = code;
        Recompile();
    }

    internal void Recompile()
    {
        source = null;
        isLit = null;
        foreach (var program in programs.Values)
            program?.Delete();
        programs.Clear();
        KeywordVersion++;
    }

    internal static void RecompileUsersOf(string file)
    {
        foreach (var entry in Compiled.ToArray())
        {
            if (entry.TryGetTarget(out var shader) && shader.Source.Files.Contains(file))
                shader.Recompile();
        }
        Compiled.RemoveAll(entry => !entry.TryGetTarget(out var shader) || shader.programs.Count == 0);
    }

    public override void Release()
    {
        base.Release();
        Recompile();
    }

    private const string PlainCode = """
        layout(std140) uniform Frame { mat4 _ViewProjection; };
        uniform float _Checker = 0.0;
        VARYING vec4 color;
        VARYING vec3 place;
        #ifdef VERTEX
        layout(location = 0) in vec3 _Position;
        layout(location = 1) in vec3 _Normal;
        layout(location = 3) in vec4 _VertexColor;
        layout(location = 8) in vec4 _Row0;
        layout(location = 9) in vec4 _Row1;
        layout(location = 10) in vec4 _Row2;
        #ifdef SKINNED
        layout(location = 6) in vec4 _Joints;
        layout(std140) uniform Bones { vec4 _Bones[192]; };
        #endif
        void main()
        {
            vec4 p = vec4(_Position, 1.0);
            place = vec3(dot(_Row0, p), dot(_Row1, p), dot(_Row2, p));
        #ifdef SKINNED
            int bone = int(_Joints.x) * 3;
            place = vec3(dot(_Bones[bone], p), dot(_Bones[bone + 1], p), dot(_Bones[bone + 2], p));
        #endif
            gl_Position = _ViewProjection * vec4(place, 1.0);
            color = vec4(_VertexColor.rgb * (0.75 + 0.25 * _Normal.y), 1.0);
        }
        #else
        void main()
        {
            vec3 cell = floor(place * 4.0 + 0.01);
            Result = mix(color, vec4(mod(cell.x + cell.y + cell.z, 2.0), 0.0, 1.0, 1.0), _Checker);
        }
        #endif
        """;
}
