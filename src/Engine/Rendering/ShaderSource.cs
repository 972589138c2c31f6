using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>A property that a shader declares as a uniform.</summary>
internal readonly record struct ShaderProperty(string Name, string Type, Vector4 Default, string Remark);

/// <summary>
/// The shader preprocessor. It reads tags, render state and properties from the source, so that they are known without a GPU.
/// One file holds both stages:
/// <code>
/// #pragma queue Transparent          // or a number
/// #pragma tag RenderType Transparent
/// #pragma blend alpha                // off, alpha, additive, premultiplied, multiply
/// #pragma cull off                   // back, front, off
/// #pragma depth read                 // on, read (no writing), off
/// #pragma keywords RIM WAVES         // each on or off; a keyword that is on is defined
/// #pragma passes 2                   // PASS is 0 or 1
/// #include "Common"
/// uniform vec4 _Color = vec4(1.0);
/// uniform sampler2D _Wave; // black      The default texture: white, black, clear or flat
/// VARYING vec2 uv;
/// #ifdef VERTEX
/// void main() { uv = _Uv; gl_Position = Project(_Position); }
/// #else
/// void main() { Result = _Color; }
/// #endif
/// </code>
/// </summary>
internal sealed class ShaderSource
{
    public readonly List<ShaderProperty> Properties = [];
    public readonly Dictionary<string, string> Tags = [];
    public readonly List<string> Files = [];
    public string[] Keywords = [];
    public string Text = "";
    public int Passes = 1, Queue = RenderQueues.Opaque;
    public BlendMode Blend;
    public CullMode Cull;
    public DepthTest DepthTest;
    public bool WritesDepth = true;

    /// <summary>Keywords that the engine sets per draw item.</summary>
    public const uint Skinned = 1u << 31, Lightmapped = 1u << 30, PointLit = 1u << 29, Probed = 1u << 28, LiveLit = 1u << 27;

    /// <summary>The bit of the keyword TEXTURED, which is on for materials with a main texture.</summary>
    public uint TexturedKeyword;

    private const string VertexHeader = "#define VERTEX\n#define VARYING out\n";
    private const string FragmentHeader = "#define FRAGMENT\n#define VARYING in\nlayout(location = 0) out vec4 Result;\n";

    private static readonly (uint Bit, string Name)[] EngineKeywords =
        [(Skinned, "SKINNED"), (Lightmapped, "LIGHTMAPPED"), (PointLit, "POINT_LIT"), (Probed, "PROBED"), (LiveLit, "LIVE_LIT")];

    private static readonly char[] Spaces = [' ', '\t'];

    public static ShaderSource Read(string name, string text)
    {
        var source = new ShaderSource();
        var body = new StringBuilder(text.Length * 2);
        source.Append(name, text, body);
        source.Text = body.ToString();
        source.TexturedKeyword = Array.IndexOf(source.Keywords, "TEXTURED") is >= 0 and var place ? 1u << place : 0;
        return source;
    }

    private void Append(string name, string text, StringBuilder to)
    {
        // GLSL's #line identifies files by number.
        var file = Files.Count;
        Files.Add(name);
        to.Append(CultureInfo.InvariantCulture, $"#line 1 {file}\n");
        var number = 0;
        foreach (var raw in text.AsSpan().EnumerateLines())
        {
            number++;
            var line = raw.Trim();
            if (line.StartsWith("#include"))
            {
                var include = line["#include".Length..].Trim().Trim('"').ToString();
                if (!Files.Contains(include))
                    Append(include, Assets.Find<Shader>("Shaders/" + include)?.Code ?? "", to);
                to.Append(CultureInfo.InvariantCulture, $"#line {number + 1} {file}\n");
                continue;
            }
            if (line.StartsWith("#pragma "))
            {
                var comment = line.IndexOf("//");
                Directive((comment < 0 ? line : line[..comment]).ToString().Split(Spaces, StringSplitOptions.RemoveEmptyEntries));
                to.Append('\n');
                continue;
            }
            if (line.StartsWith("uniform "))
                Property(line.ToString());
            to.Append(raw).Append('\n');
        }
    }

    private void Directive(string[] words)
    {
        var value = words.Length > 2 ? words[2] : "";
        switch (words[1])
        {
            case "queue": Queue = RenderQueues.Parse(value); break;
            case "tag": Tags[value] = words.Length > 3 ? words[3] : ""; break;
            case "keywords": Keywords = [.. Keywords, .. words[2..]]; break;
            case "passes": Passes = int.Parse(value, CultureInfo.InvariantCulture); break;
            case "blend": Blend = Enum.Parse<BlendMode>(value, ignoreCase: true); break;
            case "cull": Cull = Enum.Parse<CullMode>(value, ignoreCase: true); break;
            case "depth": (DepthTest, WritesDepth) = Depth(value); break;
        }
    }

    public static (DepthTest Test, bool Writes) Depth(string word) => word switch
    {
        "on" => (DepthTest.InFront, true),
        "read" => (DepthTest.InFront, false),
        "off" => (DepthTest.Always, false),
        "behind" => (DepthTest.Behind, false),
        _ => throw new FormatException($"depth is on, read, off or behind, not '{word}'"),
    };

    // "uniform vec4 _Color = vec4(1.0, 0.5, 0.2, 1.0), _Other;   // remark"
    private void Property(string line)
    {
        var comment = line.IndexOf("//");
        var remark = comment < 0 ? "" : line[(comment + 2)..].Trim();
        var end = line.IndexOf(';');
        var words = line[..(end < 0 ? line.Length : end)].Split(' ', 3, StringSplitOptions.RemoveEmptyEntries);
        if (words.Length < 3)
            return;
        foreach (var one in TemplateValue.Split(words[2]))
        {
            var parts = one.Split('=', 2, StringSplitOptions.TrimEntries);
            var name = parts[0].Split('[')[0];
            Properties.Add(new(name, words[1], parts.Length > 1 ? Default(parts[1]) : default, remark));
        }
    }

    private static Vector4 Default(string value)
    {
        var open = value.IndexOf('(');
        var numbers = (open < 0 ? value : value[(open + 1)..value.IndexOf(')')]).Split(',', StringSplitOptions.TrimEntries);
        var result = Vector4.Zero;
        for (var i = 0; i < 4; i++)
        {
            // A constructor with one argument fills all components.
            var part = numbers.Length == 1 && open >= 0 ? numbers[0] : i < numbers.Length ? numbers[i] : "0";
            if (float.TryParse(part, CultureInfo.InvariantCulture, out var n))
                result[i] = n;
        }
        return result;
    }

    /// <summary>The GLSL source of one stage of one variant.</summary>
    public string Stage(bool isVertex, uint keywords, int pass)
    {
        var text = new StringBuilder("#version 330 core\n#extension GL_ARB_gpu_shader5 : enable\n", Text.Length + 200);
        text.Append(isVertex ? VertexHeader : FragmentHeader);
        text.Append(CultureInfo.InvariantCulture, $"#define PASS {pass}\n");
        for (var i = 0; i < Keywords.Length; i++)
        {
            if ((keywords & 1u << i) != 0)
                text.Append("#define ").Append(Keywords[i]).Append('\n');
        }
        foreach (var (bit, name) in EngineKeywords)
        {
            if ((keywords & bit) != 0)
                text.Append("#define ").Append(name).Append('\n');
        }
        return text.Append(Text).ToString();
    }
}
