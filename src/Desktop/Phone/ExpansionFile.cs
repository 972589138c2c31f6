using System.Globalization;
using System.IO.Compression;

namespace Vyr.Desktop;

/// <summary>
/// The zip with all content that lies beside the program, and its way into the data folder. A marker file, written last, names the zip
/// that filled the folder, so an interrupted unpacking starts again.
/// </summary>
internal sealed class ExpansionFile(string file, Phone phone)
{
    private Task? unpacking;
    private long done, total;

    public string Name => Path.GetFileName(file);
    public bool Exists => !phone.Lacks(Lack.Expansion) && File.Exists(file);
    public long LastModified => Exists ? new DateTimeOffset(File.GetLastWriteTimeUtc(file)).ToUnixTimeMilliseconds() : 0;

    /// <summary>0 to 100.</summary>
    public int Progress => (int)(Interlocked.Read(ref done) * 100 / Math.Max(Interlocked.Read(ref total), 1));

    public bool HasFailed => unpacking is { IsFaulted: true };

    public bool IsUnpackedIn(string folder)
    {
        var mark = Path.Combine(folder, Name);
        return unpacking is not { IsCompleted: false } && File.Exists(mark) && File.ReadAllText(mark) == Stamp;
    }

    private string Stamp => LastModified.ToString(CultureInfo.InvariantCulture);

    /// <summary>In the background.</summary>
    public void UnpackInto(string folder)
    {
        if (unpacking is { IsCompleted: false })
            return;
        done = 0;
        total = 0;
        unpacking = Task.Run(() => Unpack(Path.GetFullPath(folder)));
        unpacking.ContinueWith(LogFailure, TaskContinuationOptions.OnlyOnFaulted);

        static void LogFailure(Task task) => EngineLog.Error($"The content can't be unpacked: {task.Exception!.InnerException!.Message}");
    }

    /// <summary>For a caller that owns the clock, and must not let it run meanwhile.</summary>
    public void WaitUntilUnpacked() => unpacking?.Wait();

    private void Unpack(string folder)
    {
        var stamp = Stamp;
        using var zip = ZipFile.OpenRead(file);
        Interlocked.Exchange(ref total, zip.Entries.Sum(entry => entry.Length));
        var root = Path.EndsInDirectorySeparator(folder) ? folder : folder + Path.DirectorySeparatorChar;
        foreach (var entry in zip.Entries.Where(entry => entry.Name != ""))
        {
            var target = Path.GetFullPath(Path.Combine(root, entry.FullName));
            if (!target.StartsWith(root, StringComparison.Ordinal))
                throw new InvalidDataException($"'{entry.FullName}' leads out of the folder");
            if (phone.Lacks(Lack.Space) && Progress > 40)
                throw new IOException("There is no space left on the device.");
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            entry.ExtractToFile(target, overwrite: true);
            Interlocked.Add(ref done, entry.Length);
        }
        File.WriteAllText(Path.Combine(root, Name), stamp);
    }
}
