// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Text;
using SharpCompress.Compressors.LZMA;

namespace Vyr.Content;

/// <summary>Packs files as .lzma, alone or many in one package. Every operation says whether it succeeded; the log says why not.</summary>
public static class SevenFile
{
    private const int PropertiesLength = 5;

    /// <summary>The encoder settings of all our packages: a small dictionary, the thorough mode, no end marker.</summary>
    public static LzmaEncoderProperties WriteLzmaProperties() => new(eos: false, dictionary: 1 << 18, numFastBytes: 256);

    /// <summary>Reads the LZMA header: the coder's properties and the uncompressed size.</summary>
    public static byte[] GetLzmaProperties(Stream inStream, out long outSize)
    {
        var properties = new byte[PropertiesLength];
        inStream.ReadExactly(properties);
        Span<byte> size = stackalloc byte[sizeof(long)];
        inStream.ReadExactly(size);
        outSize = BitConverter.ToInt64(size);
        return properties;
    }

    public static bool Compress(string srcFile, string dstFile) => Succeeds(() =>
    {
        File.Delete(dstFile);
        using var from = File.OpenRead(srcFile);
        using var to = File.Create(dstFile);
        // The properties precede the data but are known only once the coder exists.
        to.Position = PropertiesLength;
        to.Write(BitConverter.GetBytes(from.Length));
        using var coder = LzmaStream.Create(WriteLzmaProperties(), false, to);
        var end = to.Position;
        to.Position = 0;
        to.Write(coder.Properties);
        to.Position = end;
        from.CopyTo(coder);
    });

    public static bool Decompress(string srcFile, string dstFile) => Succeeds(() =>
    {
        File.Delete(dstFile);
        using var from = File.OpenRead(srcFile);
        var properties = GetLzmaProperties(from, out var size);
        using var to = File.Create(dstFile);
        if (size == 0)
            return;
        using var coder = LzmaStream.Create(properties, from, from.Length - from.Position, size, leaveOpen: true);
        coder.CopyTo(to);
        if (to.Length != size)
            throw new EndOfStreamException($"'{srcFile}' holds {to.Length} bytes of {size}.");
    });

    /// <summary>Packs the files that lie directly in the folders, then the single files, each under the path it is given by.</summary>
    public static bool CompressDir(string dstFile, IEnumerable<string>? dirs, IEnumerable<string>? files) => Succeeds(() =>
    {
        var package = dstFile + ".pak";
        // Or they would be packed too, if they lie in one of the folders. A failure leaves the second behind.
        File.Delete(dstFile);
        File.Delete(package);
        string[] paths = [.. (dirs ?? []).SelectMany(folder => Directory.GetFiles(folder)), .. files ?? []];
        using (var to = new BinaryWriter(File.Create(package), Encoding.UTF8))
        {
            to.Write(paths.Length);
            foreach (var path in paths)
            {
                Log.Write(LogLevel.ERROR, "fileName: " + path);
                using var from = File.OpenRead(path);
                to.Write(path);
                to.Write(checked((int)from.Length));
                to.Flush();
                from.CopyTo(to.BaseStream, 4096);
            }
        }
        if (!Compress(package, dstFile))
            throw new IOException($"'{dstFile}' can't be written.");
        File.Delete(package);
    });

    /// <summary>Each file's name is appended to the target path. Its folder must exist, and lie inside the target.</summary>
    public static bool DecompressDir(string zipFile, string dstPath) => Succeeds(() =>
    {
        var package = dstPath + "/temp.pak";
        Decompress(zipFile, package);
        using (var from = new BinaryReader(File.OpenRead(package), Encoding.UTF8))
        {
            for (var left = from.ReadInt32(); left > 0; left--)
            {
                var target = Path.GetFullPath(dstPath + from.ReadString());
                if (!target.StartsWith(Path.GetFullPath(dstPath + "/"), StringComparison.Ordinal))
                    throw new InvalidDataException($"'{target}' lies outside of '{dstPath}'.");
                using var to = File.Create(target);
                Copy(from.BaseStream, to, from.ReadInt32());
            }
        }
        File.Delete(package);
    });

    private static void Copy(Stream from, Stream to, int length)
    {
        var piece = new byte[4096];
        for (int count; length > 0; length -= count)
        {
            count = from.Read(piece, 0, Math.Min(length, piece.Length));
            if (count == 0)
                throw new EndOfStreamException("The package ends inside a file.");
            to.Write(piece, 0, count);
        }
    }

    internal static bool Succeeds(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception error)
        {
            Log.Write(LogLevel.ERROR, error.Message);
            return false;
        }
    }
}
