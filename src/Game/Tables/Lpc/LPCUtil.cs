// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Buffers.Binary;
using System.Globalization;
using System.Text;

namespace Vyr.Tables;

/// <summary>Small readers and writers for dynamic values. Numbers of several bytes are big-endian.</summary>
public static class LPCUtil
{
    /// <summary>Descriptions end a little after this many characters.</summary>
    internal const int MaxDescription = 40000;

    internal static readonly UTF8Encoding Utf8 = new(false);

    public static string GetSpace(int n) => new(' ', Math.Max(n, 0));

    /// <summary>At most seven significant digits: 0.0001, 1.5, 2, 1E-05.</summary>
    internal static string NumberText(float number) => number.ToString("G7", CultureInfo.InvariantCulture);

    public static sbyte _GET_8(byte[] buf, ref int offset) => (sbyte)buf[offset++];
    public static byte _GET_U8(byte[] buf, ref int offset) => buf[offset++];
    public static short _GET_16(byte[] buf, ref int offset) => (short)_GET_U16(buf, ref offset);
    public static ushort _GET_U16(byte[] buf, ref int offset) => BinaryPrimitives.ReadUInt16BigEndian(Take(buf, ref offset, 2));
    public static int _GET_32(byte[] buf, ref int offset) => (int)_GET_U32(buf, ref offset);
    public static uint _GET_U32(byte[] buf, ref int offset) => BinaryPrimitives.ReadUInt32BigEndian(Take(buf, ref offset, 4));
    public static string _GET_STR(byte[] buf, ref int offset, int len) => Utf8.GetString(Take(buf, ref offset, len));

    private static ReadOnlySpan<byte> Take(byte[] buf, ref int offset, int count)
    {
        var bytes = buf.AsSpan(offset, count);
        offset += count;
        return bytes;
    }

    public static int _PAD_8(int n, byte[] buf, int offset)
    {
        buf[offset] = (byte)n;
        return 1;
    }

    public static int _PAD_16(int n, byte[] buf, int offset)
    {
        BinaryPrimitives.WriteInt16BigEndian(buf.AsSpan(offset), (short)n);
        return 2;
    }

    public static int _PAD_32(int n, byte[] buf, int offset)
    {
        BinaryPrimitives.WriteInt32BigEndian(buf.AsSpan(offset), n);
        return 4;
    }

    public static int _PAD_BUFFER(byte[] b, byte[] buf, int offset)
    {
        b.CopyTo(buf, offset);
        return b.Length;
    }

    public static int _PAD_LEN_STRING(string s, byte[] buf, int offset)
    {
        var bytes = Cut(s, byte.MaxValue);
        return _PAD_8(bytes.Length, buf, offset) + _PAD_BUFFER(bytes, buf, offset + 1);
    }

    public static int _PAD_LEN_STRING2(string s, byte[] buf, int offset)
    {
        var bytes = Cut(s, ushort.MaxValue);
        return _PAD_16(bytes.Length, buf, offset) + _PAD_BUFFER(bytes, buf, offset + 2);
    }

    public static int _PAD_LEN_STRING4(string s, byte[] buf, int offset)
    {
        var bytes = Utf8.GetBytes(s);
        return _PAD_32(bytes.Length, buf, offset) + _PAD_BUFFER(bytes, buf, offset + 4);
    }

    private static byte[] Cut(string s, int most)
    {
        var bytes = Utf8.GetBytes(s);
        return bytes.Length > most ? bytes[..most] : bytes;
    }

    /// <summary>The fewest bytes that hold the number with its sign; none for 0.</summary>
    public static int GetSaveBinaryIntSize(int i) => i switch
    {
        0 => 0,
        >= -0x80 and < 0x80 => 1,
        >= -0x8000 and < 0x8000 => 2,
        >= -0x800000 and < 0x800000 => 3,
        _ => 4,
    };

    /// <summary>A new mapping with the entries of both; those of the second win.</summary>
    public static LPCValue MappingAdd(LPCValue m1, LPCValue m2)
    {
        var sum = new LPCMapping();
        foreach (var mapping in new[] { m1.AsMapping!, m2.AsMapping! })
        {
            foreach (var (key, value) in mapping.IntEntries)
                sum.Add(key, value);
            foreach (var (key, value) in mapping.StrEntries)
                sum.Add(key, value);
        }
        return LPCValue.Create(sum);
    }
}
