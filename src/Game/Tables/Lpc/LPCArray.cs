// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Text;

namespace Vyr.Tables;

/// <summary>The elements of an array value. An empty one, as tables hold by the thousand, has no list.</summary>
public sealed class LPCArray
{
    private List<LPCValue?>? _list;

    public int Count => _list?.Count ?? 0;

    public LPCValue? this[int idx]
    {
        get => Get(idx);
        set => (_list ?? throw OutOfRange())[idx] = value;
    }

    /// <summary>In order, with what is appended during the walk.</summary>
    public IEnumerable<LPCValue?> Values
    {
        get
        {
            for (var i = 0; i < Count; i++)
                yield return _list![i];
        }
    }

    public void Add(LPCValue? val) => confirm_list().Add(val);

    public void RemoveAt(int idx) => _list?.RemoveAt(idx);

    public LPCValue? Get(int idx) => (_list ?? throw OutOfRange())[idx];

    public void Set(int idx, LPCValue? val) => confirm_list()[idx] = val;

    public void Sort(IComparer<LPCValue?> f) => _list?.Sort(f);

    public void Sort(Comparison<LPCValue?> f) => _list?.Sort(f);

    public LPCArray Copy() => new LPCArray().Append(this);

    public LPCArray Append(LPCArray array)
    {
        if (array._list != null)
            confirm_list().AddRange(array._list);
        return this;
    }

    public int IndexOf(LPCValue? val) => _list?.IndexOf(val) ?? -1;

    public string _GetDescription(int depth)
    {
        var indent = LPCUtil.GetSpace(4 * depth);
        if (Count == 0)
            return indent + "({ })";
        var text = new StringBuilder($"{indent}({{ /* sizeof=={Count} */ \n");
        var inner = LPCUtil.GetSpace(4 * (depth + 1));
        foreach (var element in Values)
        {
            text.Append($"{inner}{element?._GetDescription(depth + 1).Trim()},\n");
            if (text.Length > LPCUtil.MaxDescription)
                return text.Append($"{inner}...\n").ToString();
        }
        return text.Append($"{indent}}})\n").ToString();
    }

    private List<LPCValue?> confirm_list() => _list ??= [];

    private static Exception OutOfRange() => new InvalidOperationException("get: out of range");
}
