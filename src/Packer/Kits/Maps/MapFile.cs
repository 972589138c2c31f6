using System.Globalization;

namespace Packer.Maps;

/// <summary>
/// A map's layout file. Each line holds a part, its position (x, z), and parameters that differ from the part's defaults.
/// <code>
/// paint ochre C8913F                                  # a name for a colour
/// twins                                               # the following parts are repeated, rotated 180° about the centre
/// warehouse -13.5 7.5 size=9,5,2 color=ochre          # width, depth, height
/// once                                                # the following parts are placed once
/// fountain 0 0 turn=45 y=0.5
/// light pitch=42 yaw=230 sun=FFF0D6                   # the map's own time of day
/// </code>
/// </summary>
internal sealed class MapFile
{
    private readonly Dictionary<string, string> paints = [];

    public List<MapLine> Lines { get; } = [];

    public MapLight Light { get; private set; } = new();

    public static MapFile Parse(string text, string source)
    {
        var map = new MapFile();
        var twins = false;
        var number = 0;
        foreach (var raw in text.Split('\n'))
        {
            number++;
            var comment = raw.IndexOf('#');
            var words =
                (comment < 0 ? raw : raw[..comment]).Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            At(source, number, () =>
            {
                switch (words)
                {
                    case []: break;
                    case ["twins"]: twins = true; break;
                    case ["once"]: twins = false; break;
                    case ["paint", var name, var color]: map.paints[name] = color; break;
                    case ["light", .. var values]: map.Light = MapLight.Parse(map.Pairs(values)); break;
                    case [var part, var x, var z, .. var values] when !z.Contains('='): map.Add(part, Number(x), Number(z), values, number, twins); break;
                    default: throw new FormatException("a line begins with a part and its place, x and z");
                }
            });
        }
        return map;
    }

    /// <summary>Names the file and the line in the message of what goes wrong there.</summary>
    public static void At(string source, int line, Action read)
    {
        try
        {
            read();
        }
        catch (FormatException error)
        {
            throw new FormatException($"{source}, line {line}: {error.Message}", error);
        }
    }

    private void Add(string part, float x, float z, string[] words, int number, bool twins)
    {
        if (!MapParts.All.ContainsKey(part))
            throw new FormatException($"there is no part '{part}'");
        var values = Pairs(words);
        var place = new Vector3(x, values.Remove("y", out var y) ? Number(y) : 0, z);
        var turn = values.Remove("turn", out var degrees) ? Number(degrees) : 0;
        Lines.Add(new(part, place, turn, values, number, number));
        if (twins)
            Lines.Add(new(part, new(-x, place.Y, -z), turn + 180, values, number, number + 5000));
    }

    private Dictionary<string, string> Pairs(string[] words)
    {
        Dictionary<string, string> values = [];
        foreach (var word in words)
        {
            if (word.Split('=', 2) is not [var key, var value])
                throw new FormatException($"'{word}' lacks '=' and a value");
            if (!values.TryAdd(key, paints.GetValueOrDefault(value, value)))
                throw new FormatException($"'{key}' stands there twice");
        }
        return values;
    }

    /// <summary>The library's own choice of styles would read "0,5" as 5.</summary>
    public static float Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw new FormatException($"'{text}' is no number");
}

/// <summary>One placed part. The seed varies equal parts deterministically.</summary>
internal sealed record MapLine(string Part, Vector3 Place, float Turn, IReadOnlyDictionary<string, string> Values, int Number, int Seed);
