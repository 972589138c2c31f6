using System.Diagnostics;
using System.Globalization;

namespace Vyr.Desktop;

/// <summary>Runs a given number of frames and saves what they show.</summary>
internal static class Pictures
{
    private const double FrameTime = 1 / 60.0;

    public static void Run(Options options)
    {
        for (var frame = 1; frame <= options.Frames && !Host.WantsToQuit; frame++)
        {
            var watch = Stopwatch.StartNew();
            if (options.Picture != null && (frame == options.Frames || options.Every > 0 && frame % options.Every == 0))
                GameWindow.Screenshot(string.Format(CultureInfo.InvariantCulture, options.Picture, frame));
            Host.Frame(FrameTime);
            // The servers live in real time, so frames must not run ahead of it.
            if (FrameTime - watch.Elapsed.TotalSeconds is > 0 and var left)
                Thread.Sleep(TimeSpan.FromSeconds(left));
        }
    }
}
