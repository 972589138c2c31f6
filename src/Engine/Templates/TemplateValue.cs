using System.Collections;
using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>Parses template values by their target type.</summary>
internal static class TemplateValue
{
    public delegate object Reader(string text);

    /// <summary>Parsers for types with their own notation. Results are shared, so each type must be immutable or a struct.</summary>
    public static readonly Dictionary<Type, Reader> Readers = new()
    {
        [typeof(Vector2)] = text => Vector2Of(text),
        [typeof(Vector3)] = text => Vector3Of(text),
        [typeof(Vector4)] = text => Numbers(text, 4) is var n ? new Vector4(n[0], n[1], n[2], n[3]) : default,
        [typeof(Quaternion)] = text => Mathx.Euler(Vector3Of(text)),
        [typeof(Rect)] = text => Numbers(text, 4) is var n ? new Rect(n[0], n[1], n[2], n[3]) : default,
        [typeof(Bounds)] = text => Numbers(text, 6) is var n ? new Bounds(new(n[0], n[1], n[2]), new(n[3], n[4], n[5])) : default,
        [typeof(Color)] = text => Color.TryParse(text, out var color) ? color : throw new FormatException($"'{text}' is not a colour"),
        [typeof(Curve)] = ReadCurve,
        [typeof(Gradient)] = ReadGradient,
    };

    /// <summary>Parses a self-contained value. <see cref="Template"/> resolves references.</summary>
    public static object? Read(Type type, string text)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
            return Unquote(text);
        if (Readers.TryGetValue(type, out var read))
            return read(text);
        if (IsList(type))
            return ReadList(type, Split(text));
        if (type == typeof(bool))
            return text switch
            {
                "yes" or "true" => true,
                "no" or "false" => false,
                _ => throw new FormatException($"'{text}' is neither yes nor no"),
            };
        if (type.IsEnum)
            return Enum.Parse(type, text.Replace('|', ','), ignoreCase: true);
        if (type == typeof(float))
            return Number(text);
        if (type.IsPrimitive)
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        throw new FormatException($"{type.Name} can't stand in a template");
    }

    /// <summary>"[a, b, c]" or "a, b, c": commas count outside quotes and brackets.</summary>
    public static List<string> Split(string text)
    {
        if (text.StartsWith('[') && text.EndsWith(']'))
            text = text[1..^1];
        List<string> items = [];
        int depth = 0, start = 0;
        var quoted = false;
        for (var i = 0; i < text.Length; i++)
        {
            var c = text[i];
            if (c == '"' && (i == 0 || text[i - 1] != '\\'))
                quoted = !quoted;
            else if (quoted)
                continue;
            else if (c is '[' or '(')
                depth++;
            else if (c is ']' or ')')
                depth--;
            else if (c == ',' && depth == 0)
            {
                items.Add(text[start..i].Trim());
                start = i + 1;
            }
        }
        var last = text[start..].Trim();
        if (last != "" || items.Count > 0)
            items.Add(last);
        return items;
    }

    private static IList ReadList(Type type, List<string> items)
    {
        var itemType = ItemType(type);
        var list = MakeList(type, itemType, items.Count);
        for (var i = 0; i < items.Count; i++)
            list[i] = Read(itemType, items[i]);
        return list;
    }

    /// <summary>An array or list that already holds the given number of default items.</summary>
    public static IList MakeList(Type listType, Type itemType, int count)
    {
        var items = Array.CreateInstance(itemType, count);
        return listType.IsArray ? items : (IList)Activator.CreateInstance(listType, (object)items)!;
    }

    public static Type ItemType(Type listType) => listType.IsArray ? listType.GetElementType()! : listType.GetGenericArguments()[0];

    public static bool IsList(Type type) => type.IsArray || type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>);

    private static string Unquote(string text)
    {
        if (text.Length < 2 || text[0] != '"' || text[^1] != '"')
            return text;
        var plain = new StringBuilder(text.Length);
        for (var i = 1; i < text.Length - 1; i++)
        {
            if (text[i] != '\\' || i == text.Length - 2)
            {
                plain.Append(text[i]);
                continue;
            }
            i++;
            plain.Append(text[i] switch { 'n' => '\n', 't' => '\t', var other => other });
        }
        return plain.ToString();
    }

    /// <summary>The library's own choice of styles would read "0,5" as 5.</summary>
    private static float Number(string text) => float.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture);

    private static float[] Numbers(string text, int count)
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (parts.Length != count)
            throw new FormatException($"'{text}' should be {count} numbers");
        return Array.ConvertAll(parts, Number);
    }

    // A single number sets both components: "lifeTime 0.5".
    private static Vector2 Vector2Of(string text)
    {
        if (!text.Contains(' '))
            return new(Number(text));
        var n = Numbers(text, 2);
        return new(n[0], n[1]);
    }

    // A single number sets all three components: "scale 2".
    private static Vector3 Vector3Of(string text)
    {
        if (!text.Contains(' '))
            return new(Number(text));
        var n = Numbers(text, 3);
        return new(n[0], n[1], n[2]);
    }

    // "0 1, 0.5 2, 1 0" is piecewise linear. Four numbers per key add its tangents. A single number is a constant.
    private static Curve ReadCurve(string text)
    {
        var keys = Split(text).ConvertAll(key => key.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(Number).ToArray());
        if (keys is [[var constant]])
            return Curve.Constant(constant);
        if (keys.All(key => key.Length == 4))
            return new([.. keys.Select(key => new CurveKey(key[0], key[1], key[2], key[3]))]);
        if (keys.All(key => key.Length == 2))
            return Curve.Through([.. keys.Select(key => (key[0], key[1]))]);
        throw new FormatException($"'{text}' is not a curve");
    }

    // "0 FFFFFF, 1 FFFFFF00"
    private static Gradient ReadGradient(string text) => new([.. Split(text).Select(key =>
    {
        var space = key.IndexOf(' ');
        if (space < 0)
            throw new FormatException($"'{text}' is not a gradient");
        return (Number(key[..space]), Color.Hex(key[(space + 1)..].Trim()));
    })]);
}
