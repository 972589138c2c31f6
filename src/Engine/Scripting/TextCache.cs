using System.Buffers.Binary;
using System.Text;

namespace Engine;

/// <summary>Decodes UTF-8 and caches short strings, so that repeated names do not allocate.</summary>
internal sealed class TextCache
{
    private const int Buckets = 512, MaxLength = 64;

    private readonly (byte[] Bytes, string Text)[] entries = new (byte[], string)[Buckets * 2];

    public string Get(ReadOnlySpan<byte> bytes)
    {
        if (bytes.Length == 0)
            return "";
        if (bytes.Length > MaxLength)
            return Encoding.UTF8.GetString(bytes);
        // Two-way set associative, newest first, so that two hot strings with one hash do not evict each other.
        var pair = entries.AsSpan(Hash(bytes) * 2, 2);
        foreach (var entry in pair)
        {
            if (entry.Bytes != null && bytes.SequenceEqual(entry.Bytes))
                return entry.Text;
        }
        pair[1] = pair[0];
        pair[0] = (bytes.ToArray(), Encoding.UTF8.GetString(bytes));
        return pair[0].Text;
    }

    /// <summary>The first and last eight bytes and the length distinguish identifiers well enough.</summary>
    private static int Hash(ReadOnlySpan<byte> bytes)
    {
        ulong first = 0, last = 0;
        if (bytes.Length >= 8)
        {
            first = BinaryPrimitives.ReadUInt64LittleEndian(bytes);
            last = BinaryPrimitives.ReadUInt64LittleEndian(bytes[^8..]);
        }
        else
        {
            foreach (var letter in bytes)
                first = first << 8 | letter;
        }
        var mixed = (first + (ulong)bytes.Length) * 0x9E3779B97F4A7C15 ^ last * 0xC2B2AE3D27D4EB4F;
        return (int)(mixed * 0x9E3779B97F4A7C15 >> 55);
    }
}
