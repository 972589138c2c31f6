using System.Buffers.Binary;
using System.Text;

namespace Vyr.Protocol;

/// <summary>A growing buffer of little-endian fields. One writer serves all frames of a connection, so sending allocates nothing.</summary>
public sealed class MessageWriter
{
    private byte[] buffer = new byte[256];

    public int Length { get; private set; }

    /// <summary>Valid until the next write.</summary>
    public Span<byte> Bytes => buffer.AsSpan(0, Length);

    public void Clear() => Length = 0;

    public void Write(byte value) => Append(1)[0] = value;
    public void Write(short value) => BinaryPrimitives.WriteInt16LittleEndian(Append(2), value);
    public void Write(ushort value) => BinaryPrimitives.WriteUInt16LittleEndian(Append(2), value);
    public void Write(int value) => BinaryPrimitives.WriteInt32LittleEndian(Append(4), value);
    public void Write(uint value) => BinaryPrimitives.WriteUInt32LittleEndian(Append(4), value);
    public void Write(float value) => BinaryPrimitives.WriteSingleLittleEndian(Append(4), value);
    public void Write(BaseMessage record) => record.Encode(this);
    public void WriteBytes(ReadOnlySpan<byte> bytes) => bytes.CopyTo(Append(bytes.Length));

    /// <summary>A zero character ends the text: written as it is, the rest would be read as the following fields.</summary>
    public void Write(string? value)
    {
        var text = value.AsSpan();
        if (text.IndexOf('\0') is >= 0 and var end)
            text = text[..end];
        Encoding.UTF8.GetBytes(text, Append(Encoding.UTF8.GetByteCount(text)));
        Write((byte)0);
    }

    /// <exception cref="OverflowException">A list holds more than 65535 items.</exception>
    public void WriteCount(int count) => Write(checked((ushort)count));

    /// <summary>Appends <paramref name="count"/> bytes for the caller to fill.</summary>
    public Span<byte> Append(int count)
    {
        var start = Length;
        Length += count;
        if (Length > buffer.Length)
            Array.Resize(ref buffer, Math.Max(Length, buffer.Length * 2));
        return buffer.AsSpan(start, count);
    }
}
