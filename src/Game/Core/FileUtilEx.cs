// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Buffers.Binary;
using System.Text;

namespace Vyr;

/// <summary>The little-endian stream form of the binary tables.</summary>
public static partial class FileUtilEx
{
    private static readonly UTF8Encoding Utf8 = new(false);

    public static int WriteInt(Stream stream, int value) => WriteUInt(stream, (uint)value);

    public static int WriteUInt(Stream stream, uint value)
    {
        Span<byte> bytes = stackalloc byte[4];
        BinaryPrimitives.WriteUInt32LittleEndian(bytes, value);
        stream.Write(bytes);
        return 4;
    }

    public static int WriteUShort(Stream stream, ushort value)
    {
        stream.Write([(byte)value, (byte)(value >> 8)]);
        return 2;
    }

    public static int WriteString(Stream stream, string value)
    {
        var bytes = Utf8.GetBytes(value);
        if (bytes.Length > ushort.MaxValue)
            throw new ArgumentException($"A text of {bytes.Length} bytes is too long to be written.");
        return WriteUShort(stream, (ushort)bytes.Length) + WriteBytes(stream, bytes);
    }

    public static int ReadInt(Stream stream) => (int)ReadUInt(stream);

    public static uint ReadUInt(Stream stream)
    {
        Span<byte> bytes = stackalloc byte[4];
        Fill(stream, bytes);
        return BinaryPrimitives.ReadUInt32LittleEndian(bytes);
    }

    public static ushort ReadUShort(Stream stream)
    {
        Span<byte> bytes = stackalloc byte[2];
        Fill(stream, bytes);
        return BinaryPrimitives.ReadUInt16LittleEndian(bytes);
    }

    public static string ReadString(Stream stream)
    {
        var bytes = new byte[ReadUShort(stream)];
        Fill(stream, bytes);
        return Utf8.GetString(bytes);
    }

    private static int WriteBytes(Stream stream, byte[] bytes)
    {
        stream.Write(bytes);
        return bytes.Length;
    }

    /// <summary>Reading past the end gives zeros.</summary>
    private static void Fill(Stream stream, Span<byte> bytes) =>
        bytes[stream.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false)..].Clear();
}
