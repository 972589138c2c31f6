using System.Runtime.InteropServices;
using System.Text;

namespace Vyr.Lobby;

/// <summary>
/// The XXTEA cipher in the two byte forms that the game uses: lobby messages carry their length in an extra word, content
/// files end in a fill of n bytes of value n. Messages may be coded on any thread, content with pooled buffers on the main
/// thread only.
/// </summary>
public static partial class XXTEA
{
    public const uint delta = 0x9E3779B9;

    private static readonly UTF8Encoding utf8 = new(false);

    public static uint MX(uint sum, uint y, uint z, int p, uint e, ReadOnlySpan<uint> k) =>
        (((z >> 5) ^ (y << 2)) + ((y >> 3) ^ (z << 4))) ^ ((sum ^ y) + (k[(int)((p & 3) ^ e)] ^ z));

    public static uint[] Encrypt(uint[] v, uint[] k)
    {
        if (v.Length >= 2)
            EncryptWords(v, k);
        return v;
    }

    public static uint[] Decrypt(uint[] v, uint[] k)
    {
        if (v.Length >= 2)
            DecryptWords(v, k);
        return v;
    }

    private static void EncryptWords(Span<uint> v, ReadOnlySpan<uint> k)
    {
        var last = v.Length - 1;
        var z = v[last];
        var sum = 0u;
        for (var rounds = 6 + 52 / v.Length; rounds > 0; rounds--)
        {
            sum += delta;
            var e = (sum >> 2) & 3;
            for (var p = 0; p < last; p++)
                z = v[p] += MX(sum, v[p + 1], z, p, e, k);
            z = v[last] += MX(sum, v[0], z, last, e, k);
        }
    }

    private static void DecryptWords(Span<uint> v, ReadOnlySpan<uint> k)
    {
        var last = v.Length - 1;
        var y = v[0];
        for (var sum = (uint)(6 + 52 / v.Length) * delta; sum != 0; sum -= delta)
        {
            var e = (sum >> 2) & 3;
            for (var p = last; p > 0; p--)
                y = v[p] -= MX(sum, y, v[p - 1], p, e, k);
            y = v[0] -= MX(sum, y, v[last], 0, e, k);
        }
    }

    public static byte[] Encrypt(byte[] data, byte[] key) =>
        data.Length == 0 ? data : ToByteArray(Encrypt(ToUInt32Array(data, true), ToUInt32Array(FixKey(key), false)), false)!;

    /// <summary>Null when the key is wrong or the data is damaged.</summary>
    public static byte[]? Decrypt(byte[] data, byte[] key) =>
        data.Length == 0 ? data : ToByteArray(Decrypt(ToUInt32Array(data, false), ToUInt32Array(FixKey(key), false)), true);

    public static byte[]? Encrypt(byte[] text, string password)
    {
        if (text.Length == 0)
            return null;
        if (password.Length < 8)
            throw new ArgumentException("The salt for encryption is too short");
        while (password.Length < 16)
            password += password;
        return Encrypt(text, utf8.GetBytes(password));
    }

    public static byte[]? Decrypt(byte[] ciphertBytes, string password) => Decrypt(ciphertBytes, utf8.GetBytes(password));

    public static byte[] FixKey(byte[] key)
    {
        if (key.Length == 16)
            return key;
        var result = new byte[16];
        key.AsSpan(0, Math.Min(key.Length, 16)).CopyTo(result);
        return result;
    }

    public static uint[] ToUInt32Array(byte[] data, bool includeLength)
    {
        var count = (data.Length + 3) / 4;
        var words = new uint[includeLength ? count + 1 : count];
        FillWords(data, words);
        if (includeLength)
            words[count] = (uint)data.Length;
        return words;
    }

    /// <summary>With a length, null when the last word can't be the length of what stands before it.</summary>
    public static byte[]? ToByteArray(uint[] data, bool includeLength)
    {
        var size = data.Length * 4;
        if (includeLength)
        {
            var room = size - 4;
            size = (int)data[^1];
            if (size < 0 || size < room - 3 || size > room)
                return null;
        }
        var result = new byte[size];
        FillBytes(data, result);
        return result;
    }

    // Bytes and words are reinterpreted in place: every machine that runs the game is little-endian.
    private static void FillWords(ReadOnlySpan<byte> bytes, Span<uint> words) => bytes.CopyTo(MemoryMarshal.AsBytes(words));

    private static void FillBytes(ReadOnlySpan<uint> words, Span<byte> bytes) => MemoryMarshal.AsBytes(words)[..bytes.Length].CopyTo(bytes);
}
