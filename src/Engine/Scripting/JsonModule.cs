/*
 * Converts between Lua values and JSON bytes, working directly on a state's Lua stack. Decoding
 * recurses through PushValue with one shared reader, and each call leaves exactly one value on the
 * stack. Encoding recurses between Write and WriteTable, appending to one byte buffer, and
 * ArrayLength decides whether a table becomes an array or an object. That decision depends on two
 * settings kept on the ScriptState, EmptyIsObject and ArrayMetatable, which scripts change through
 * the module's own functions. Input that can't be converted ends in a JsonException.
 */
using System.Buffers;
using System.Buffers.Text;
using System.Text.Json;

namespace Engine;

/// <summary>
/// The Lua module "cjson". Integers keep all their digits, even beyond 2^53; null is a sentinel value; and an empty table encodes as an
/// object unless it is marked as an array or the module is configured otherwise.
/// </summary>
internal static unsafe class JsonModule
{
    /// <summary>
    /// Applies in both directions. When encoding, 512 nested tables pass and the 513th throws, so a
    /// table that contains itself ends in an exception instead of endless recursion.
    /// </summary>
    private const int MaxDepth = 512;

    /// <summary>
    /// The functions are shared by all states, so the lambdas capture nothing and keep settings on
    /// the state they receive.
    /// </summary>
    public static readonly HostFunction[] Functions =
    [
        new("encode", static state =>
        {
            var text = new ArrayBufferWriter<byte>();
            Write(state, 1, text, 0);
            state.PushSuccess();
            state.PushBytes(text.WrittenSpan);
            return 2;
        }),
        new("decode", static state =>
        {
            // The string stays on the stack, so it is parsed in place.
            var reader = new Utf8JsonReader(state.ReadBytes(1), new JsonReaderOptions { MaxDepth = MaxDepth });
            state.PushSuccess();
            // The result needs no check, because the reader holds the whole input and throws by
            // itself when the text is empty or cut short.
            reader.Read();
            PushValue(state, ref reader, new byte[256]);
            if (reader.Read())
                throw new JsonException("more text after the value");
            return 2;
        }),
        new("null", static state =>
        {
            state.PushSuccess();
            Lua.PushPointer(state.Stack, 0);
            return 2;
        }),
        new("encode_empty_table_as_object", static state =>
        {
            state.EmptyIsObject = state.Read<bool>(1);
            state.PushSuccess();
            return 1;
        }),
        new("use_array_mt", static state =>
        {
            Lua.PushValue(state.Stack, 1);
            // Taking a reference pops the value, hence the copy pushed first. ArrayLength later
            // fetches the metatable through this reference.
            state.ArrayMetatable = Lua.Reference(state.Stack, Lua.Registry);
            state.PushSuccess();
            return 1;
        }),
    ];

    /// <summary>
    /// Expects the reader to stand on the value's first token and leaves it on the last. A buffer
    /// enlarged by PushText is kept for this level and those below it, not for the caller.
    /// </summary>
    private static void PushValue(ScriptState state, ref Utf8JsonReader reader, byte[] buffer)
    {
        var lua = state.Stack;
        // Every open level keeps its table, and possibly a key, on the stack while its children
        // are read, so each level reserves its own room.
        state.Reserve(16);
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                Lua.NewTable(lua, 0, 0);
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    PushText(state, ref reader, ref buffer);
                    reader.Read();
                    PushValue(state, ref reader, buffer);
                    // The stack holds table, key, value, so the table is at -3, and storing pops
                    // the other two. If a name repeats, the later value wins.
                    Lua.RawSet(lua, -3);
                }
                break;
            case JsonTokenType.StartArray:
                Lua.NewTable(lua, 0, 0);
                for (var i = 1; reader.Read() && reader.TokenType != JsonTokenType.EndArray; i++)
                {
                    PushValue(state, ref reader, buffer);
                    Lua.RawSetItem(lua, -2, i);
                }
                break;
            case JsonTokenType.String: PushText(state, ref reader, ref buffer); break;
            // The order preserves digits: 9007199254740993 is taken as a long,
            // 18446744073709551615 only fits the ulong case, and 1.5 fails both and becomes a
            // double.
            case JsonTokenType.Number when reader.TryGetInt64(out var integer): state.Push(integer); break;
            case JsonTokenType.Number when reader.TryGetUInt64(out var integer): state.Push(integer); break;
            case JsonTokenType.Number: state.Push(reader.GetDouble()); break;
            case JsonTokenType.True or JsonTokenType.False: state.Push(reader.TokenType == JsonTokenType.True); break;
            // JSON null becomes a null pointer rather than nil, since storing nil would drop the
            // entry: [null,5] keeps 5 at index 2.
            default: Lua.PushPointer(lua, 0); break;
        }
    }

    private static void PushText(ScriptState state, ref Utf8JsonReader reader, ref byte[] buffer)
    {
        if (!reader.ValueIsEscaped)
        {
            state.PushBytes(reader.ValueSpan);
            return;
        }
        // Unescaping never lengthens text (\n shrinks from two bytes to one), so the raw length is
        // always enough room.
        if (buffer.Length < reader.ValueSpan.Length)
            buffer = new byte[reader.ValueSpan.Length];
        state.PushBytes(buffer.AsSpan(0, reader.CopyString(buffer)));
    }

    /// <summary>
    /// The index must be absolute, counted from the bottom, because nested calls push values while
    /// still using it.
    /// </summary>
    private static void Write(ScriptState state, int index, ArrayBufferWriter<byte> text, int depth)
    {
        var lua = state.Stack;
        switch (Lua.Type(lua, index))
        {
            case Lua.TNil or Lua.TLightUserdata: text.Write("null"u8); break;
            case Lua.TBoolean: text.Write(Lua.ToBoolean(lua, index) != 0 ? "true"u8 : "false"u8); break;
            case Lua.TNumber: WriteNumber(Lua.ToNumber(lua, index), text); break;
            case Lua.TString: WriteText(state.ReadBytes(index), text); break;
            case Lua.TTable when depth == MaxDepth: throw new JsonException("the table is nested too deeply, or holds itself");
            case Lua.TTable: WriteTable(state, index, text, depth); break;
            default:
                var value = state.Read<object?>(index);
                // 64-bit integers that aren't plain Lua numbers arrive here and are written with
                // all their digits, unquoted; enums are written as their number.
                if (value is not (long or ulong or Enum))
                    throw new JsonException($"a {state.Describe(index)} can't be written as JSON");
                text.Write(System.Text.Encoding.UTF8.GetBytes(value is Enum e ? HostType.ToLong(e).ToString() : value.ToString()!));
                break;
        }
    }

    private static void WriteTable(ScriptState state, int index, ArrayBufferWriter<byte> text, int depth)
    {
        var lua = state.Stack;
        state.Reserve(16);
        var length = ArrayLength(state, index);
        text.Write(length >= 0 ? "["u8 : "{"u8);
        for (var i = 1; i <= length; i++)
        {
            if (i > 1)
                text.Write(","u8);
            Lua.RawGetItem(lua, index, i);
            Write(state, state.Top, text, depth + 1);
            Lua.Pop(lua, 1);
        }
        if (length < 0)
        {
            var first = true;
            var top = state.Top;
            Lua.PushNil(lua);
            // Next replaces the key at top + 1 with the following key and puts its value at top +
            // 2. Only the value is dropped after each round, as the key is needed to continue; the
            // last call removes it.
            while (Lua.Next(lua, index) != 0)
            {
                if (!first)
                    text.Write(","u8);
                first = false;
                WriteKey(state, top + 1, text);
                Write(state, top + 2, text, depth + 1);
                Lua.SetTop(lua, top + 1);
            }
        }
        text.Write(length >= 0 ? "]"u8 : "}"u8);
    }

    /// <summary>Formats a numeric key itself: lua_tolstring would convert it in place and break lua_next.</summary>
    private static void WriteKey(ScriptState state, int index, ArrayBufferWriter<byte> text)
    {
        switch (Lua.Type(state.Stack, index))
        {
            case Lua.TString: WriteText(state.ReadBytes(index), text); break;
            case Lua.TNumber:
                text.Write("\""u8);
                WriteNumber(Lua.ToNumber(state.Stack, index), text);
                text.Write("\""u8);
                break;
            default: throw new JsonException($"a {state.Describe(index)} can't be a key in JSON");
        }
        text.Write(":"u8);
    }

    /// <summary>−1 for an object. Holes encode as null, but an excessively sparse array is an error.</summary>
    private static int ArrayLength(ScriptState state, int index)
    {
        var lua = state.Stack;
        var isMarked = false;
        if (Lua.GetMetatable(lua, index) != 0)
        {
            Lua.RawGetItem(lua, Lua.Registry, state.ArrayMetatable);
            isMarked = Lua.RawEqual(lua, -1, -2) != 0;
            Lua.Pop(lua, 2);
        }
        var top = state.Top;
        double maxIndex = 0;
        var count = 0;
        Lua.PushNil(lua);
        while (Lua.Next(lua, index) != 0)
        {
            // The type is tested first because ToNumber would also accept the string "1", which is
            // not an array index.
            var key = Lua.Type(lua, top + 1) == Lua.TNumber ? Lua.ToNumber(lua, top + 1) : 0;
            if (key < 1 || key != Math.Floor(key))
            {
                Lua.SetTop(lua, top);
                // Any other key makes an unmarked table an object. A marked one stays an array of
                // its Lua length, and its other keys are not written.
                return isMarked ? (int)Lua.Length(lua, index) : -1;
            }
            maxIndex = Math.Max(maxIndex, key);
            count++;
            Lua.SetTop(lua, top + 1);
        }
        // Indexes 1 and 10 pass and give eight nulls between them; 1 and 11 throw, as 11 exceeds
        // both 10 and twice the count of 2.
        if (maxIndex > 10 && maxIndex > count * 2.0)
            throw new JsonException("excessively sparse array");
        return count == 0 && !isMarked && state.EmptyIsObject ? -1 : (int)maxIndex;
    }

    private static void WriteNumber(double number, ArrayBufferWriter<byte> text)
    {
        if (!double.IsFinite(number))
            throw new JsonException("must not be NaN or infinity");
        var buffer = text.GetSpan(32);
        int length;
        // Whole numbers are written as integers to avoid exponents: 1e17 gives 100000000000000000,
        // not 1E+17. The limit lies well inside the range of long, so the cast is exact.
        if (number == Math.Floor(number) && Math.Abs(number) < 1e18)
            Utf8Formatter.TryFormat((long)number, buffer, out length);
        else
            Utf8Formatter.TryFormat(number, buffer, out length);
        text.Advance(length);
    }

    private static void WriteText(ReadOnlySpan<byte> value, ArrayBufferWriter<byte> text)
    {
        text.Write("\""u8);
        foreach (var letter in value)
        {
            switch (letter)
            {
                case (byte)'"': text.Write("\\\""u8); break;
                case (byte)'\\': text.Write("\\\\"u8); break;
                case (byte)'\n': text.Write("\\n"u8); break;
                case (byte)'\r': text.Write("\\r"u8); break;
                case (byte)'\t': text.Write("\\t"u8); break;
                case < 32 or 127:
                    text.Write("\\u00"u8);
                    Utf8Formatter.TryFormat(letter, text.GetSpan(2), out _, new StandardFormat('x', 2));
                    text.Advance(2);
                    break;
                default:
                    text.GetSpan(1)[0] = letter;
                    text.Advance(1);
                    break;
            }
        }
        text.Write("\""u8);
    }
}
