using System.Diagnostics;
using Vyr.App;
using Vyr.Servers;
using Vyr.Servers.Battle;

namespace Vyr.Desktop;

/// <summary>
/// The window's loop while a script plays. Every frame is 1/60 s long however slow the machine is, so a script does the same everywhere;
/// on a software renderer only the frames that become pictures are drawn.
/// </summary>
/// <param name="steppedServers">Their rooms follow this loop's clock. Null when the loop has to keep up with real time.</param>
internal sealed class ScriptedWindow(PlaythroughRunner runner, LocalServers? steppedServers)
{
    public const int FailedExitCode = 3;

    private const double FrameSeconds = 1 / 60.0;

    /// <summary>
    /// Packets and the lobby's answers travel in real time; at most this much faster, they still arrive in a playable time.
    /// </summary>
    private const double MaxSpeedUp = 8;

    private readonly Stopwatch watch = Stopwatch.StartNew();
    private readonly FrameMeter meter = new();
    private double dueSeconds;
    private double owedRoomMs;
    private bool isPictureDue;

    public int Run()
    {
        // A hand that brushes the real mouse must not spoil the run.
        Input.Device = null;
        runner.SavePicture = SaveNextFrame;
        runner.Lobby = steppedServers?.Lobby;
        try
        {
            while (runner.Advance())
            {
                if (Host.WantsToQuit)
                    throw new PlaythroughException($"{runner.Current}: the game ended");
                Frame();
            }
            EngineLog.Info($"The script ended after {Clock.RealTime:0} s of play and {watch.Elapsed.TotalSeconds:0} s of real time");
            if (meter.HasFrames)
                EngineLog.Info(meter.ToString());
            return 0;
        }
        catch (PlaythroughException failure)
        {
            var picture = Path.Combine(Device.PersistentDataPath, "failure.png");
            SaveNextFrame(picture);
            Frame();
            Console.Error.WriteLine($"{failure.Message}\nThe screen at that moment: {picture}");
            return FailedExitCode;
        }
    }

    private void SaveNextFrame(string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        GameWindow.Screenshot(file);
        isPictureDue = true;
    }

    private void Frame()
    {
        var interval = runner.DrawInterval ?? (GameWindow.HasGraphicsCard ? 1 : 0);
        GameWindow.IsDrawing = isPictureDue || interval > 0 && Clock.FrameNumber % interval == 0;
        isPictureDue = false;
        meter.BeginFrame();
        Host.Frame(FrameSeconds);
        if (runner.DrawInterval == 1)
            meter.EndFrame();
        for (owedRoomMs += FrameSeconds * 1000; owedRoomMs >= RoomHost.TickMs; owedRoomMs -= RoomHost.TickMs)
            steppedServers?.TickRooms();
        KeepPace();
    }

    private void KeepPace()
    {
        var now = watch.Elapsed.TotalSeconds;
        if (steppedServers == null)
            dueSeconds += FrameSeconds;
        else
            dueSeconds = Math.Max(dueSeconds + FrameSeconds / (runner.IsFast ? MaxSpeedUp : 1), now - FrameSeconds);
        if (dueSeconds > now)
            Thread.Sleep(TimeSpan.FromSeconds(dueSeconds - now));
    }
}
