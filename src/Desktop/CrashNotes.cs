using System.Globalization;
using Vyr.App;
using Vyr.Sdk;

namespace Vyr.Desktop;

/// <summary>Puts the log of a run that ended badly aside, because the next start begins a new one.</summary>
internal sealed class CrashNotes : ICrashReporter
{
    private string folder = "";

    public void Start(string applicationId, string channel, string version, string user, int delay)
    {
        // Asked for now: who knows what still works at the end.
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
            using var note =
                File.Create(Path.Combine(folder, $"{DateTime.Now.ToString("yyyy-MM-dd HH.mm.ss", CultureInfo.InvariantCulture)}.txt"));
            log.CopyTo(note);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The log can't be kept: {error.Message}");
        }
    }
}
