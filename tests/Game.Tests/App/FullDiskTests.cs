/*
 * Checks that storage which refuses data costs log lines or a delay, but doesn't stop the program.
 * The log is written to a stream that refuses on demand, the settings to a path that can't exist
 * until the test clears it.
 */
using System.Text;
using Vyr.Desktop;

namespace Vyr.Tests;

public sealed class FullDiskTests
{
    [Fact]
    public void TheLogLosesLinesAndGoesOn()
    {
        using var disk = new Disk();
        using (new LogFile(disk))
        {
            EngineLog.Info("one");
            // The log is written in the background, so the first line must have arrived before the
            // disk fills up, or it would be lost too.
            Assert.True(SpinWait.SpinUntil(() => disk.Text.Contains("one\n"), 10_000));
            disk.IsFull = true;
            EngineLog.Info("two");
            EngineLog.Info("three");
            // Both refusals must have happened before there is room again, or "three" could still
            // be written.
            Assert.True(SpinWait.SpinUntil(() => disk.Refused == 2, 10_000));
            disk.IsFull = false;
            EngineLog.Info("four");
        }
        var lines = disk.Text.Split('\n');
        Assert.Equal("(2 lines could not be written)", lines[1]);
        Assert.EndsWith("four", lines[2]);
    }

    [Fact]
    [Logs("The settings can't be written")]
    public void SettingsThatCannotBeSavedAreNotTriedAllTheTime()
    {
        using var world = new World();
        // This creates a file, and no folder can be made under a file's path, so saving fails
        // until it is deleted.
        var noFolder = Path.GetTempFileName();
        var failures = 0;
        void Count(LogKind kind, string text) => failures += kind == LogKind.Error ? 1 : 0;
        EngineLog.Written += Count;
        try
        {
            Preferences.Open(Path.Combine(noFolder, "preferences.json"));
            Preferences.Set("FrameRate", 60);
            Housekeeping.Attach();
            for (var second = 0; second < 50; second++)
                Host.Frame(1);
            // Fifty seconds of game time bring one attempt; sixty more are enough for the next.
            Assert.Equal(1, failures);

            File.Delete(noFolder);
            for (var second = 0; second < 60; second++)
                Host.Frame(1);
            Assert.True(File.Exists(Path.Combine(noFolder, "preferences.json")));
        }
        finally
        {
            EngineLog.Written -= Count;
            Preferences.Open(null);
            if (Directory.Exists(noFolder))
                Directory.Delete(noFolder, true);
        }
    }

    /// <summary>
    /// Writer and reader lock the same object, so Text never sees half a write.
    /// </summary>
    private sealed class Disk : MemoryStream
    {
        public volatile bool IsFull;
        public volatile int Refused;

        public string Text
        {
            get
            {
                lock (this)
                    return Encoding.UTF8.GetString(ToArray());
            }
        }

        public override void Write(ReadOnlySpan<byte> bytes)
        {
            lock (this)
            {
                if (!IsFull)
                {
                    base.Write(bytes);
                    return;
                }
                Refused++;
            }
            throw new IOException("No space left on device");
        }
    }
}
