using System.Globalization;

namespace Vyr.Desktop;

/// <summary>Runs a given number of frames and saves what they show.</summary>
internal static class Pictures
{
    public static void Run(Options options)
    {
        for (var frame = 1; frame <= options.Frames && !Host.WantsToQuit; frame++)
        {
            // A picture needs a few frames before it, because shadows and glow build on what was drawn.
            var toPicture = options.Every > 0 ? (options.Every - frame % options.Every) % options.Every : options.Frames - frame;
            GameWindow.IsDrawing = options.Picture == null || Math.Min(toPicture, options.Frames - frame) < 4;
            if (options.Picture != null && (frame == options.Frames || options.Every > 0 && frame % options.Every == 0))
                GameWindow.Screenshot(string.Format(CultureInfo.InvariantCulture, options.Picture, frame));
            Host.Frame(1 / 60.0);
        }
    }
}
