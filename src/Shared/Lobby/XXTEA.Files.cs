namespace Vyr.Lobby;

/// <summary>Encrypted content files, decrypted into large buffers that are made once and then shared by all files.</summary>
public static partial class XXTEA
{
    private static readonly int[] ByteSizes = [131_072, 524_288, 1_048_576, 5_242_880, 10_485_760, 15_728_640];
    private static readonly int[] WordSizes = [65_536, 262_144, 524_288, 2_097_152, 3_145_728, 4_194_304];
    private static readonly byte[]?[] ByteBuffers = new byte[]?[ByteSizes.Length];
    private static readonly uint[]?[] WordBuffers = new uint[]?[WordSizes.Length];

    /// <summary>Reads a file that isn't on disk from what the program was installed with.</summary>
    public static Func<string, byte[]?> LoadPackagedFile { get; set; } = _ => null;

    public static void EncryptFile(string fileName, string key, out byte[]? data) => data = Encrypt(File.ReadAllBytes(fileName), key);

    /// <summary>With <paramref name="useBuffer"/>, the result holds only until the next pooled decryption.</summary>
    public static void DecryptFile(string fileName, string key, out byte[]? data, bool useBuffer)
    {
        var bytes = File.Exists(fileName) ? File.ReadAllBytes(fileName) : LoadPackagedFile(fileName);
        data = DecryptAsset(bytes ?? throw new FileNotFoundException("No such content file.", fileName), key, useBuffer);
    }

    /// <summary>
    /// Null when the key is wrong or the data is damaged. A pooled result is the whole buffer: the content, a zero, and
    /// whatever was there before.
    /// </summary>
    public static byte[]? DecryptAsset(byte[] ciphertBytes, string password, bool useBuffer)
    {
        if (ciphertBytes.Length == 0)
            return null;
        var count = (ciphertBytes.Length + 3) / 4;
        var words = ToLongs(ciphertBytes, useBuffer);
        DecryptWords(words.AsSpan(0, count), AssetKey(password));
        return ToBytes(words, count, true, useBuffer);
    }

    /// <summary>The form that <see cref="DecryptAsset"/> reads. At least two words: a single one can't be decrypted.</summary>
    public static byte[] EncryptAsset(ReadOnlySpan<byte> plain, string password)
    {
        var fill = 4 - plain.Length % 4;
        if (plain.Length + fill < 8)
            fill += 4;
        var bytes = new byte[plain.Length + fill];
        plain.CopyTo(bytes);
        bytes.AsSpan(plain.Length).Fill((byte)fill);
        var words = ToUInt32Array(bytes, false);
        EncryptWords(words, AssetKey(password));
        FillBytes(words, bytes);
        return bytes;
    }

    public static uint[] ToLongs(byte[] s, bool useBuffer)
    {
        var count = (s.Length + 3) / 4;
        var words = useBuffer ? getUBufferByDesiredSize(count) : new uint[count];
        if (words.Length < count)
            throw TooLarge(s.Length);
        words.AsSpan(s.Length / 4, count - s.Length / 4).Clear();
        FillWords(s, words.AsSpan(0, count));
        return words;
    }

    public static byte[]? ToBytes(uint[] l, int lLength, bool isPading, bool useBuffer)
    {
        var size = 4 * lLength;
        var bytes = useBuffer ? getBufferByDesiredSize(size) : new byte[size];
        if (bytes.Length < size)
            throw TooLarge(size);
        FillBytes(l, bytes.AsSpan(0, size));
        if (!isPading)
            return bytes;

        var fill = bytes[size - 1];
        if (fill is 0 or > 8 || fill > size)
            return null;
        if (bytes.AsSpan(size - fill, fill).ContainsAnyExcept(fill))
            return null;
        bytes[size - fill] = 0;
        return useBuffer ? bytes : bytes[..(size - fill)];
    }

    /// <summary>The smallest pooled buffer that is large enough, or else the largest.</summary>
    public static byte[] getBufferByDesiredSize(int size) => Pick(ByteBuffers, ByteSizes, size);

    public static uint[] getUBufferByDesiredSize(int size) => Pick(WordBuffers, WordSizes, size);

    private static T[] Pick<T>(T[]?[] buffers, int[] sizes, int size)
    {
        var i = 0;
        while (i < sizes.Length - 1 && sizes[i] < size)
            i++;
        return buffers[i] ??= new T[sizes[i]];
    }

    private static uint[] AssetKey(string password) => ToUInt32Array(FixKey(utf8.GetBytes(password[..16])), false);

    private static InvalidDataException TooLarge(int size) => new($"A content file of {size} bytes is too large.");
}
