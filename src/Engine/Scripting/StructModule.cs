/*
 * Packs script values into binary strings, unpacks them again and computes the size of a format.
 * All three functions walk the format text with a Format cursor, whose Next handles byte order and
 * alignment and stops at each item that stands for data. They pass it their position by reference,
 * so that it can move past alignment padding before the item is handled. Pack and Unpack take
 * their arguments from the Lua stack, leave the results on it and return how many there are,
 * including the one from PushSuccess.
 */
using System.Buffers;
using System.Buffers.Binary;

namespace Engine;

/// <summary>
/// The scripts' "struct" module: values to and from binary strings. Formats: "&gt;", "&lt;" and "=" for the byte order, "!n" for the
/// alignment, "x" a zero byte, b B h H l L T whole numbers of 1, 1, 2, 2, 8, 8, 8 bytes, "in" and "In" of n bytes (4 if left out),
/// "f", "d", "s" a zero-ended string, "cn" n bytes ("c0": all of a string; when reading, as many as the number before says).
/// </summary>
internal static class StructModule
{
    public static readonly HostFunction[] Functions = [new("pack", Pack), new("unpack", Unpack), new("size", Size)];

    /// <summary>
    /// A mutable cursor over one format text. Each call makes its own, so a byte order or alignment
    /// set in one format does not carry over to the next call.
    /// </summary>
    private ref struct Format(string text)
    {
        private int at;
        /// <summary>
        /// With 1 nothing is padded until the format contains a "!".
        /// </summary>
        private int alignment = 1;

        public char Letter { get; private set; }
        public int Length { get; private set; }
        public bool IsBigEndian { get; private set; } = !BitConverter.IsLittleEndian;

        /// <summary>Advances to the next format item, and aligns the position for it.</summary>
        public bool Next(ref int position)
        {
            // Modifiers change the state and continue this loop; only a data item leaves it with
            // true.
            while (at < text.Length)
            {
                Letter = text[at++];
                switch (Letter)
                {
                    case ' ': continue;
                    case '>': IsBigEndian = true; continue;
                    case '<': IsBigEndian = false; continue;
                    case '=': IsBigEndian = !BitConverter.IsLittleEndian; continue;
                    case '!': alignment = Number(8); continue;
                }
                Length = Letter switch
                {
                    'x' or 'b' or 'B' => 1,
                    'h' or 'H' => 2,
                    'f' => 4,
                    'l' or 'L' or 'T' or 'd' => 8,
                    'i' or 'I' => Number(4),
                    'c' => Number(1),
                    's' => 0,
                    _ => throw new FormatException($"invalid format option '{Letter}'"),
                };
                if (Letter is 'i' or 'I' && Length is (< 1 or > 8))
                    throw new FormatException($"integers have 1 to 8 bytes, not {Length}");
                // Items align to their own length, capped by "!n"; text and zero bytes do not
                // align. With "!4bi" the position after the b is 1, the step is 4, and (1 + 3) / 4
                // * 4 moves the int to 4. The division also serves steps such as 3 that are not
                // powers of two.
                var step = Letter is 'c' or 's' or 'x' ? 1 : Math.Min(Length, alignment);
                if (step > 1)
                    position = (position + step - 1) / step * step;
                return true;
            }
            return false;
        }

        /// <summary>
        /// Reads the digits at the cursor, or gives the default if there are none. An explicit 0 is
        /// kept, which is how "c0" differs from "c".
        /// </summary>
        private int Number(int missing)
        {
            var from = at;
            while (at < text.Length && char.IsAsciiDigit(text[at]))
                at++;
            return at == from ? missing : int.Parse(text.AsSpan(from, at - from));
        }
    }

    private static int Pack(ScriptState state)
    {
        var format = new Format(state.Read<string>(1));
        var output = new ArrayBufferWriter<byte>();
        Span<byte> bytes = stackalloc byte[8];
        var argument = 2;
        var position = 0;
        while (format.Next(ref position))
        {
            // Next may have moved the position past the end of the output; the gap is filled with
            // zeros.
            Pad(output, position);
            switch (format.Letter)
            {
                case 'x':
                    Pad(output, position + 1);
                    break;
                case 's':
                    output.Write(state.ReadBytes(argument++));
                    Pad(output, output.WrittenCount + 1);
                    break;
                case 'c':
                    var text = state.ReadBytes(argument++);
                    if (format.Length > text.Length)
                        throw new ArgumentException($"the string is shorter than {format.Length} bytes");
                    // A string longer than n is cut to its first n bytes.
                    output.Write(format.Length == 0 ? text : text[..format.Length]);
                    break;
                default:
                    var bits = format.Letter switch
                    {
                        'f' => BitConverter.SingleToUInt32Bits(state.Read<float>(argument++)),
                        'd' => BitConverter.DoubleToUInt64Bits(state.Read<double>(argument++)),
                        _ => (ulong)state.Read<long>(argument++),
                    };
                    // Little-endian order puts the low bytes first on any machine, so the first
                    // Length bytes hold the number and higher ones are dropped. For ">h" and 258
                    // they are 2, 1, reversed to 1, 2.
                    BinaryPrimitives.WriteUInt64LittleEndian(bytes, bits);
                    var used = bytes[..format.Length];
                    if (format.IsBigEndian)
                        used.Reverse();
                    output.Write(used);
                    break;
            }
            // Items vary in length, so the next alignment starts from what was really written.
            position = output.WrittenCount;
        }
        state.PushSuccess();
        state.PushBytes(output.WrittenSpan);
        return 2;
    }

    /// <summary>Returns the values, then the one-based position after the last.</summary>
    private static int Unpack(ScriptState state)
    {
        var format = new Format(state.Read<string>(1));
        var data = state.ReadBytes(2);
        // Scripts count from 1, so the position that an earlier call returned can be passed here
        // to read on.
        var position = state.Has(3) ? state.Read<int>(3) - 1 : 0;
        Span<byte> bytes = stackalloc byte[8];
        state.PushSuccess();
        var results = 1;
        while (format.Next(ref position))
        {
            var length = format.Length;
            if (format is { Letter: 'c', Length: 0 })
            {
                // The previous value is the length, and the string replaces it.
                length = results > 1 ? state.Read<int>(state.Top) : throw new FormatException("'c0' needs a length before it");
                Lua.Pop(state.Stack, 1);
                results--;
            }
            // Comparing with the remaining length avoids an overflow in position + length. It also
            // rejects a start beyond the end, even for items of length 0, so the slices below stay
            // in range.
            if (position < 0 || length < 0 || length > data.Length - position)
                throw new ArgumentException("the data string is too short");
            state.Reserve(8);
            var part = data.Slice(position, length);
            position += length;
            switch (format.Letter)
            {
                // Skips the count below, since a zero byte yields no value.
                case 'x': continue;
                case 'c': state.PushBytes(part); break;
                case 's':
                    var end = data[position..].IndexOf((byte)0);
                    if (end < 0)
                        throw new ArgumentException("the string in the data has no end");
                    state.PushBytes(data.Slice(position, end));
                    position += end + 1;
                    break;
                default:
                    // Bytes left from a longer item before would otherwise end up in the high
                    // bits.
                    bytes.Clear();
                    part.CopyTo(bytes);
                    if (format.IsBigEndian)
                        bytes[..length].Reverse();
                    var bits = BinaryPrimitives.ReadUInt64LittleEndian(bytes);
                    PushNumber(state, format.Letter, bits, 64 - length * 8);
                    break;
            }
            results++;
        }
        state.Push(position + 1);
        return results + 1;
    }

    /// <summary>
    /// Lower-case whole numbers are signed: shifting left by the unused bits and back copies the
    /// sign bit down. For "h", 0xFFFE with 48 unused bits becomes -2, while "H" gives 65534.
    /// </summary>
    private static void PushNumber(ScriptState state, char letter, ulong bits, int unused)
    {
        if (letter == 'f')
            state.Push(BitConverter.UInt32BitsToSingle((uint)bits));
        else if (letter == 'd')
            state.Push(BitConverter.UInt64BitsToDouble(bits));
        else if (char.IsLower(letter))
            state.Push((long)(bits << unused) >> unused);
        else
            state.Push(bits);
    }

    /// <summary>
    /// The running size serves as the position, so padding between items counts, but none is added
    /// at the end: "!4bi" gives 8 and "!4ib" gives 5.
    /// </summary>
    private static int Size(ScriptState state)
    {
        var format = new Format(state.Read<string>(1));
        var size = 0;
        while (format.Next(ref size))
        {
            if (format.Letter == 's' || format is { Letter: 'c', Length: 0 })
                throw new FormatException("the format has no fixed size");
            size += format.Length;
        }
        return state.Return(size);
    }

    /// <summary>
    /// Appends zeros until the output has the given total length; does nothing if it is already
    /// that long.
    /// </summary>
    private static void Pad(ArrayBufferWriter<byte> output, int length)
    {
        for (; output.WrittenCount < length; output.Advance(1))
            output.GetSpan(1)[0] = 0;
    }
}
