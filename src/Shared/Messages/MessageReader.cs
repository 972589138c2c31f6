using System.Buffers.Binary;
using System.Text;

namespace Vyr.Protocol;

/// <summary>Reads a frame's little-endian fields in place. Reading past the end throws <see cref="EndOfStreamException"/>.</summary>
public ref struct MessageReader(ReadOnlySpan<byte> bytes)
{
    private ReadOnlySpan<byte> rest = bytes;

    public readonly int Remaining => rest.Length;

    public byte ReadByte() => Take(1)[0];
    public short ReadInt16() => BinaryPrimitives.ReadInt16LittleEndian(Take(2));
    public ushort ReadUInt16() => BinaryPrimitives.ReadUInt16LittleEndian(Take(2));
    public int ReadInt32() => BinaryPrimitives.ReadInt32LittleEndian(Take(4));
    public uint ReadUInt32() => BinaryPrimitives.ReadUInt32LittleEndian(Take(4));
    public float ReadSingle() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));

    /// <summary>UTF-8 up to a zero byte; malformed sequences become U+FFFD.</summary>
    public string ReadString()
    {
        var length = rest.IndexOf((byte)0);
        if (length < 0)
            ThrowEnd();
        return Encoding.UTF8.GetString(Take(length + 1)[..length]);
    }

    public T ReadRecord<T>() where T : BaseMessage, new()
    {
        var record = new T();
        record.Decode(ref this);
        return record;
    }

    private ReadOnlySpan<byte> Take(int count)
    {
        if ((uint)count > (uint)rest.Length)
            ThrowEnd();
        var taken = rest[..count];
        rest = rest[count..];
        return taken;
    }

    private static void ThrowEnd() => throw new EndOfStreamException("The frame ends before its last field");
}
