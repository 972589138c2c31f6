// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;

namespace Vyr.Tables;

/// <summary>Writes dynamic values as one line of text: ({1,"a",}) is an array, (["k":2,]) a mapping, :0AFF: a buffer.</summary>
public static class LPCSaveString
{
    public static string SaveToString(int val) => val.ToString(CultureInfo.InvariantCulture);

    public static string SaveToString(float val) => LPCUtil.NumberText(val);

    public static string SaveToString(string val) => $"\"{val.Replace("\\", "\\\\").Replace("\"", "\\\"").Replace('\n', '\r')}\"";

    public static string SaveToString(LPCValue val)
    {
        var text = new StringBuilder();
        Append(text, val);
        return text.ToString();
    }

    private static void Append(StringBuilder text, LPCValue val)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        switch (val.type)
        {
            case LPCValue.ValueType.INT: text.Append(SaveToString(val.AsInt)); break;
            case LPCValue.ValueType.FLOAT: text.Append(SaveToString(val.AsFloat)); break;
            case LPCValue.ValueType.STRING: text.Append(SaveToString(val.AsString)); break;
            case LPCValue.ValueType.BUFFER: text.Append($":{Convert.ToHexString(val.AsBuffer!)}:"); break;
            case LPCValue.ValueType.ARRAY:
                text.Append("({");
                foreach (var element in val.AsArray!.Values)
                {
                    Append(text, element!);
                    text.Append(',');
                }
                text.Append("})");
                break;
            case LPCValue.ValueType.MAPPING:
                text.Append("([");
                foreach (var (key, value) in val.AsMapping!.IntEntries)
                    AppendEntry(text, SaveToString(key), value);
                foreach (var (key, value) in val.AsMapping!.StrEntries)
                    AppendEntry(text, SaveToString(key), value);
                text.Append("])");
                break;
            default: text.Append("(undefined)"); break;
        }
    }

    private static void AppendEntry(StringBuilder text, string key, LPCValue? value)
    {
        text.Append(key).Append(':');
        Append(text, value!);
        text.Append(',');
    }
}
