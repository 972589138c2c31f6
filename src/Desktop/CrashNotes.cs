using System.Globalization;
using Vyr.App;
using Vyr.Sdk;

namespace Vyr.Desktop;

/// <summary>Keeps a copy of the log after a crash, because the next start overwrites it.</summary>
internal sealed class CrashNotes : ICrashReporter
{
    private string folder = "";

    public void Start(string applicationId, string channel, string version, string user, int delay)
    {
        // Resolved now: little can be relied on during a crash.
        folder = Platform.GetErrorLogPath();
        AppDomain.CurrentDomain.UnhandledException -= Keep;
        AppDomain.CurrentDomain.UnhandledException += Keep;
    }

    private void Keep(object sender, UnhandledExceptionEventArgs end)
    {
        try
        {
            Directory.CreateDirectory(folder);
            using var log = new FileStream(Log.strLogFilePath, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            var time = DateTime.Now.ToString("yyyy-MM-dd HH.mm.ss", CultureInfo.InvariantCulture);
            using var note = File.Create(Path.Combine(folder, time + ".txt"));
            log.CopyTo(note);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The log can't be kept: {error.Message}");
        }
    }
}
