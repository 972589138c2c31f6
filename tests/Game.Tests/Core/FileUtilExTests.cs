using System.Collections;

namespace Vyr.Tests;

public sealed class FileUtilExTests : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory("vyr").FullName;

    public void Dispose() => Directory.Delete(root, true);

    [Fact]
    public void TheStreamFormIsLittleEndian()
    {
        using var stream = new MemoryStream();
        Assert.Equal(5, FileUtilEx.WriteString(stream, "abc"));
        FileUtilEx.WriteInt(stream, -2);
        FileUtilEx.WriteUShort(stream, 0x0102);
        Assert.Equal("0300616263FEFFFFFF0201", Convert.ToHexString(stream.ToArray()));

        stream.Position = 0;
        Assert.Equal("abc", FileUtilEx.ReadString(stream));
        Assert.Equal(-2, FileUtilEx.ReadInt(stream));
        Assert.Equal(0x0102, FileUtilEx.ReadUShort(stream));
        Assert.Equal((0, ""), (FileUtilEx.ReadInt(stream), FileUtilEx.ReadString(stream)));
        Assert.Throws<ArgumentException>(() => FileUtilEx.WriteString(stream, new string('x', 65536)));
    }

    [Fact]
    public void TreesAreCopiedAndMoved()
    {
        Directory.CreateDirectory(root + "/a/sub");
        File.WriteAllText(root + "/a/one.txt", "1");
        File.WriteAllText(root + "/a/sub/two.txt.meta", "2");

        FileUtilEx.CopyDirectory(root + "/a", root + "/ab");
        Assert.False(Directory.Exists(root + "/ab"));

        FileUtilEx.CopyDirectory(root + "/a", root + "/copy");
        FileUtilEx.CopyDirectory(root + "/a", root + "/copy", bMeta: true);
        Assert.True(File.Exists(root + "/copy/sub/two.txt.meta"));
        Assert.Throws<IOException>(() => FileUtilEx.DirectoryCopy(root + "/a", root + "/copy"));

        FileUtilEx.MoveDirectoryFiles(root + "/a", root + "/moved");
        Assert.True(File.Exists(root + "/moved/one.txt"));
        Assert.False(File.Exists(root + "/a/one.txt"));
        Assert.True(Directory.Exists(root + "/a"));
    }

    [Fact]
    public async Task RoutinesWaitForAFileToBeWritten()
    {
        var routine = Routine.CreateManual(Write());
        for (var i = 0; i < 1000 && routine.Advance(); i++)
            await Task.Delay(1);
        Assert.True(routine.IsDone);
        Assert.Equal([1, 2, 3], File.ReadAllBytes(root + "/new/file"));

        IEnumerator Write()
        {
            var waiter = FileUtilEx.WriteFileAsync(root + "/new/file", [1, 2, 3]);
            yield return waiter;
            Assert.Null(waiter.Error);
        }
    }

    [Fact]
    public void ReadOnlyFilesAreReplaced()
    {
        var path = root + "/file";
        File.WriteAllText(path, "old");
        File.SetAttributes(path, FileAttributes.ReadOnly);
        FileUtilEx.WriteFile(path, "a\r\nb"u8.ToArray());
        FileUtilEx.AppendAllText(path, "\rc\n");
        Assert.Equal(["a", "b", "c"], FileUtilEx.ReadLines(path));
    }
}
