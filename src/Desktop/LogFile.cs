using System.Text;
using System.Threading.Channels;
using Vyr.App;

namespace Vyr.Desktop;

/// <summary>
/// Writes the run's log to a file that a player can send in. A thread of its own does it: a slow disk must not hold up a frame, and a full
/// one costs lines, never the game.
/// </summary>
internal sealed class LogFile : IDisposable
{
    private const int MostWaiting = 10_000;
    private static readonly TimeSpan EndTimeout = TimeSpan.FromSeconds(2);

    private readonly Stream file;
    private readonly Channel<string> waiting;
    private readonly Thread writer;
    private int lost;

    /// <param name="file">Unbuffered: what could not be written must not wait to fail again.</param>
    public LogFile(Stream file)
    {
        this.file = file;
        var limits = new BoundedChannelOptions(MostWaiting) { FullMode = BoundedChannelFullMode.DropWrite, SingleReader = true };
        waiting = Channel.CreateBounded<string>(limits, _ => Interlocked.Increment(ref lost));
        writer = new(WriteAll) { Name = "Log", IsBackground = true };
        writer.Start();
        EngineLog.Written += Write;
        AppDomain.CurrentDomain.UnhandledException += WriteLast;
    }

    /// <summary>Null when there can't be one.</summary>
    public static LogFile? Open()
    {
        try
        {
            Log.Init();
            return new(new FileStream(Log.strLogFilePath, FileMode.Create, FileAccess.Write, FileShare.ReadWrite, bufferSize: 0));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            EngineLog.Warn($"There will be no log file: {error.Message}");
            return null;
        }
    }

    private void WriteLast(object sender, UnhandledExceptionEventArgs end)
    {
        Write(LogKind.Error, $"The program ends here: {end.ExceptionObject}");
        Finish();
    }

    private void Write(LogKind kind, string text) =>
        waiting.Writer.TryWrite($"{DateTime.Now:HH:mm:ss.fff} {(kind == LogKind.Info ? "" : $"[{kind}] ")}{text}\n");

    private void WriteAll()
    {
        while (waiting.Reader.WaitToReadAsync().AsTask().Result)
        {
            while (waiting.Reader.TryRead(out var line))
            {
                var gap = Interlocked.Exchange(ref lost, 0);
                try
                {
                    if (gap > 0)
                        file.Write(Encoding.UTF8.GetBytes($"({gap} lines could not be written)\n"));
                    file.Write(Encoding.UTF8.GetBytes(line));
                }
                catch (IOException)
                {
                    Interlocked.Add(ref lost, gap + 1);
                }
            }
        }
    }

    /// <summary>False when the disk still keeps the writer waiting.</summary>
    private bool Finish()
    {
        waiting.Writer.TryComplete();
        return writer.Join(EndTimeout);
    }

    public void Dispose()
    {
        EngineLog.Written -= Write;
        AppDomain.CurrentDomain.UnhandledException -= WriteLast;
        if (Finish())
            file.Dispose();
    }
}
