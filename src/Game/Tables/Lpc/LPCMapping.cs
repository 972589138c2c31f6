// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Text;

namespace Vyr.Tables;

/// <summary>
/// The entries of a mapping value. Integer and text keys live apart: 1 and "1" are two entries. Integer keys come first,
/// each kind in the order of insertion.
/// </summary>
public sealed class LPCMapping
{
    private Dictionary<int, LPCValue?>? _mapInt;
    private Dictionary<string, LPCValue?>? _mapStr;

    public int Count => (_mapInt?.Count ?? 0) + (_mapStr?.Count ?? 0);

    public IEnumerable<object> Keys => [.. IntEntries.Select(entry => (object)entry.Key), .. StrEntries.Select(entry => entry.Key)];

    public IEnumerable<LPCValue?> Values => IntEntries.Select(entry => entry.Value).Concat(StrEntries.Select(entry => entry.Value));

    internal IEnumerable<KeyValuePair<int, LPCValue?>> IntEntries => _mapInt ?? Enumerable.Empty<KeyValuePair<int, LPCValue?>>();
    internal IEnumerable<KeyValuePair<string, LPCValue?>> StrEntries => _mapStr ?? Enumerable.Empty<KeyValuePair<string, LPCValue?>>();

    public LPCValue? this[int key] { get => _mapInt?.GetValueOrDefault(key); set => Add(key, value); }
    public LPCValue? this[string key] { get => _mapStr?.GetValueOrDefault(key); set => Add(key, value); }

    public void Add(int key, LPCValue? value) => (_mapInt ??= [])[key] = value;
    public void Add(string key, LPCValue? value) => (_mapStr ??= [])[key] = value;

    /// <summary>False when the key is neither an integer nor a text.</summary>
    internal bool TryAdd(LPCValue? key, LPCValue? value)
    {
        if (key is { IsInt: true })
            Add(key.AsInt, value);
        else if (key is { IsString: true })
            Add(key.AsString, value);
        else
            return false;
        return true;
    }

    public void Remove(int key) => _mapInt?.Remove(key);
    public void Remove(string key) => _mapStr?.Remove(key);

    public bool ContainsKey(int key) => _mapInt?.ContainsKey(key) == true;
    public bool ContainsKey(string key) => _mapStr?.ContainsKey(key) == true;

    public bool TryGetValue(int key, out LPCValue? val)
    {
        val = this[key];
        return ContainsKey(key);
    }

    public bool TryGetValue(string key, out LPCValue? val)
    {
        val = this[key];
        return ContainsKey(key);
    }

    public bool ContainsValue(LPCValue? val) => Values.Contains(val);

    public string _GetDescription(int depth)
    {
        var indent = LPCUtil.GetSpace(4 * depth);
        if (Count == 0)
            return indent + "([ ])";
        var inner = LPCUtil.GetSpace(4 * (depth + 1));
        var text = new StringBuilder($"{indent}([ /* sizeof=={Count} */\n");
        var entries = IntEntries.Select(entry => $"{entry.Key} : {entry.Value?._GetDescription(depth + 1).TrimStart()}")
            .Concat(StrEntries.Select(entry => $"\"{entry.Key}\" : {entry.Value?._GetDescription(depth + 1).Trim()}"));
        foreach (var entry in entries)
        {
            text.Append($"{inner}{entry},\n");
            if (text.Length > LPCUtil.MaxDescription)
                return text.Append($"{inner}...\n").ToString();
        }
        return text.Append($"{indent}])\n").ToString();
    }
}
