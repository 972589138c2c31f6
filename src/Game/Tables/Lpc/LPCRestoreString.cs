// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Vyr.Tables;

/// <summary>
/// Reads what <see cref="LPCSaveString"/> writes, and what people type into table cells: commas may be missing, and unknown
/// characters between values are passed over. Each reader starts behind its opening characters and moves the position on.
/// </summary>
public static class LPCRestoreString
{
    /// <summary>The value that the text begins with; null for a parenthesis that opens none.</summary>
    public static LPCValue? RestoreFromString(string content)
    {
        if (content.Length == 0)
            return LPCValue.Create("");
        var position = 0;
        if (!StartsValue(content[0]))
            throw new FormatException("Bad format for convert to LPCValue");
        return RestoreValue(content, ref position);
    }

    private static bool StartsValue(char first) => first is '"' or '(' or '-' or ':' or (>= '0' and <= '9');

    private static LPCValue? RestoreValue(string content, ref int position)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        switch (content[position])
        {
            case '"':
                position++;
                return RestoreString(content, ref position);
            case ':':
                position++;
                return RestoreBuffer(content, ref position);
            case '(':
                position++;
                switch (content[position])
                {
                    case '{':
                        position++;
                        return RestoreArray(content, ref position);
                    case '[':
                        position++;
                        return RestoreMapping(content, ref position);
                    default: return null;
                }
            default: return RestoreNumber(content, ref position);
        }
    }

    public static LPCValue RestoreString(string content, ref int position)
    {
        var start = position;
        while (position < content.Length && content[position] != '"')
            position += content[position] == '\\' ? 2 : 1;
        var text = content[start..position];
        if (position < content.Length)
            position++;
        return LPCValue.Create(text.Replace("\\\"", "\"").Replace("\\\\", "\\").Replace('\r', '\n'));
    }

    public static LPCValue RestoreNumber(string content, ref int position)
    {
        var start = position;
        while (position < content.Length && content[position] is '-' or '.' or (>= '0' and <= '9'))
            position++;
        var text = content.AsSpan(start, position - start);
        return text.Contains('.')
            ? LPCValue.Create((float)double.Parse(text, NumberStyles.Float, CultureInfo.InvariantCulture))
            : LPCValue.Create(int.Parse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture));
    }

    public static LPCValue RestoreBuffer(string content, ref int position)
    {
        var bytes = new List<byte>();
        for (; position < content.Length && content[position] != ':'; position += 2)
            bytes.Add((byte)(Digit(content[position]) * 16 + Digit(content[position + 1])));
        if (position < content.Length)
            position++;
        return LPCValue.Create(bytes.ToArray());

        static int Digit(char digit) => digit switch
        {
            >= '0' and <= '9' => digit - '0',
            >= 'A' and <= 'F' => digit - 'A' + 10,
            _ => digit,
        };
    }

    public static LPCValue RestoreArray(string content, ref int position)
    {
        var array = new LPCArray();
        while (position < content.Length && !Closes(content, ref position, '}'))
        {
            if (!StartsValue(content[position]))
                position++;
            else if (RestoreValue(content, ref position) is { } value)
                array.Add(value);
        }
        return LPCValue.Create(array);
    }

    public static LPCValue RestoreMapping(string content, ref int position)
    {
        var mapping = new LPCMapping();
        LPCValue? key = null;
        while (position < content.Length && !Closes(content, ref position, ']'))
        {
            if (!StartsValue(content[position]))
            {
                position++;
                continue;
            }
            if (RestoreValue(content, ref position) is not { } value)
                continue;
            SkipSpaceChar(content, ref position);
            if (CheckKeyCompleted(content, ref position))
                key = value;
            else if (CheckValueCompleted(content, ref position) && !mapping.TryAdd(key, value))
                throw new FormatException("Bad mapping key(int && string only)");
        }
        return LPCValue.Create(mapping);
    }

    /// <summary>Steps over closing characters; one without its parenthesis closes nothing.</summary>
    private static bool Closes(string content, ref int position, char bracket)
    {
        while (position < content.Length && content[position] == bracket)
        {
            position++;
            if (content[position] != ')')
                continue;
            position++;
            return true;
        }
        return false;
    }

    public static void SkipSpaceChar(string content, ref int position)
    {
        while (position < content.Length && content[position] == ' ')
            position++;
    }

    public static bool CheckKeyCompleted(string content, ref int position)
    {
        if (content[position] != ':')
            return false;
        position++;
        return true;
    }

    public static bool CheckValueCompleted(string content, ref int position)
    {
        if (content[position] == ',')
            position++;
        else if (content[position] is not ('}' or ']'))
            return false;
        return true;
    }
}
