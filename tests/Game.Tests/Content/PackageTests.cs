/*
 * Round-trips files through the LZMA and zip helpers in a temporary folder, then feeds them
 * damaged or hostile archives. The helpers report failure by returning false and logging a line,
 * so the tests check the result, the log and what lies on disk afterwards. Entries that would land
 * outside the target folder must be refused.
 */
using System.IO.Compression;

namespace Vyr.Tests;

public sealed class PackageTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("vyr-packages").FullName;
    private readonly LoggedLines log = [];

    public void Dispose()
    {
        log.Dispose();
        Directory.Delete(folder, true);
    }

    private string Write(string name, byte[] bytes)
    {
        var path = $"{folder}/{name}";
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
        return path;
    }

    private byte[] Read(string name) => File.ReadAllBytes($"{folder}/{name}");

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(300_000)]
    [Logs("Data Error", "Unable to read beyond the end of the stream", "Could not find file '")]
    public void AFileComesBackFromLzma(int size)
    {
        var plain = Enumerable.Range(0, size).Select(i => (byte)(i * i >> 9)).ToArray();
        Assert.True(SevenFile.Compress(Write("a", plain), folder + "/a.lzma"));
        // The header takes 13 bytes: five of coder settings, then the plain size as eight bytes.
        byte[] head = [0x5D, 0, 0, 4, 0, .. BitConverter.GetBytes((long)size)];
        Assert.Equal(head, Read("a.lzma")[..13]);
        Assert.True(SevenFile.Decompress(folder + "/a.lzma", folder + "/b"));
        Assert.Equal(plain, Read("b"));

        // Archives this small don't have the 2000 bytes that are cut off below.
        if (size < 2)
            return;
        // One archive breaks off in its data, the other within its header, and the third source
        // doesn't exist. Each gives false and one log line.
        Write("half.lzma", Read("a.lzma")[..2000]);
        Write("head.lzma", head[..12]);
        Assert.False(SevenFile.Decompress(folder + "/half.lzma", folder + "/b"));
        Assert.False(SevenFile.Decompress(folder + "/head.lzma", folder + "/b"));
        Assert.False(SevenFile.Compress(folder + "/none", folder + "/b"));
        Assert.Equal(3, log.Count);
    }

    [Fact]
    [Logs("fileName", "lies outside of '", "Unable to read beyond the end of the stream")]
    public void APackageKeepsTheNamesOfItsFilesInsideTheTarget()
    {
        Write("in/a.txt", [1, 2, 3]);
        Write("in/deeper/no.txt", [9]);
        Write("in/all.lzma.pak", [9]); // of an attempt that failed
        var single = Write("b", new byte[10_000]);
        // The second round finds the finished all.lzma in the folder it packs. The same two names
        // must be logged again: no archive, no leftover .pak and nothing from subfolders.
        for (var times = 0; times < 2; times++)
        {
            log.Clear();
            Assert.True(SevenFile.CompressDir(folder + "/in/all.lzma", [folder + "/in"], [single]));
            Assert.Equal([$"fileName: {folder}/in/a.txt", $"fileName: {single}"], log);
        }

        // Names are stored as full paths, so in/a.txt comes out below out followed by its whole
        // former path.
        Directory.CreateDirectory($"{folder}/out{folder}/in");
        Assert.True(SevenFile.DecompressDir(folder + "/in/all.lzma", folder + "/out"));
        Assert.Equal([1, 2, 3], Read($"out{folder}/in/a.txt"));
        Assert.Equal(10_000, Read("out" + single).Length);
        Assert.False(File.Exists(folder + "/out/temp.pak"));

        // The first name climbs out of the target. The second has no leading slash, so joined to
        // "out" it would become "outside/stray", a sibling that shares the target's prefix. The
        // third package promises two files but holds one.
        foreach (var (count, name) in new[] { (1, "/../stray"), (1, "side/stray"), (2, "/fine") })
        {
            using var package = new MemoryStream();
            using var writer = new BinaryWriter(package);
            writer.Write(count);
            writer.Write(name);
            writer.Write(1);
            writer.Write((byte)7);
            SevenFile.Compress(Write("bad", package.ToArray()), folder + "/bad.lzma");
            Assert.False(SevenFile.DecompressDir(folder + "/bad.lzma", folder + "/out"), name);
        }
        // The complete first file stays, although the package as a whole failed.
        Assert.Equal([7], Read("out/fine"));
        Assert.False(File.Exists(folder + "/stray"));
    }

    [Fact]
    [Logs("Extracting Zip entry would have resulted in")]
    public void ZipsTakeFoldersAndFilesAndStayInTheirTarget()
    {
        Write("in/船/a.txt", [1]);
        Directory.CreateDirectory(folder + "/in/empty");
        var single = Write("b", [2]);
        // The second round must leave out the zip that the first one put into the folder.
        for (var times = 0; times < 2; times++)
            Assert.True(ZipDir.Compress(folder + "/in/all.zip", [folder + "/in"], [single]));
        // Longer than the packed file, to show that unpacking replaces it without leaving old
        // bytes at the end.
        Write("out/船/a.txt", [5, 5, 5]);
        Assert.True(ZipDir.Decompress(folder + "/in/all.zip", folder + "/out"));
        Assert.Equal([1], Read("out/船/a.txt"));
        Assert.Equal([2], Read("out" + single));
        Assert.True(Directory.Exists(folder + "/out/empty"));
        Assert.False(File.Exists(folder + "/out/all.zip"));

        using (var zip = ZipFile.Open(folder + "/bad.zip", ZipArchiveMode.Create))
            zip.CreateEntryFromFile(single, "../stray");
        Assert.False(ZipDir.Decompress(folder + "/bad.zip", folder + "/out"));
        Assert.False(File.Exists(folder + "/stray"));
    }
}
