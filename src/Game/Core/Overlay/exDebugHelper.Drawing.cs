namespace Vyr;

public partial class exDebugHelper
{
    protected override void AfterFrame()
    {
        if (instance != this)
            return;
        var pen = offset;
        if (showFps)
            pen = new(10, DrawFps() + 10);
        if (enableTimeScaleDebug)
            pen.Y += Draw($"TimeScale = {Clock.TimeScale:F2}", pen, timeScaleStyle);
        if (showScreenPrint)
            Draw(txtPrint, pen, printStyle);
        if (showScreenLog)
            DrawLogs();
        foreach (var (position, text, style) in debugTextPool)
        {
            var line = ScreenText.Line(text, style ?? printStyle);
            ScreenText.Place(line, position.X - line.PrintedSize.X / 2, Screen.Height - position.Y - line.PrintedSize.Y / 2);
        }
        txtPrint = "";
        debugTextPool.Clear();
    }

    private static float Draw(string text, Vector2 pen, TextStyle style)
    {
        var line = ScreenText.Line(text, style);
        ScreenText.Place(line, pen.X, pen.Y);
        return line.PrintedSize.Y;
    }

    private float DrawFps()
    {
        var line = ScreenText.Line(txtFPS, fpsStyle);
        var room = new Vector2(Screen.Width, Screen.Height) - line.PrintedSize;
        var share = fpsAnchor.Normalized();
        ScreenText.Place(line, Along(share.X, room.X, offset.X), Along(1 - share.Y, room.Y, offset.Y));
        return line.PrintedSize.Y;

        static float Along(float share, float room, float margin) => share == 1 ? room - margin : share * room + margin;
    }

    /// <summary>The newest log is the lowest line.</summary>
    private void DrawLogs()
    {
        var y = LogsGrowUp ? Screen.Height - 10f : 50;
        for (var i = logs.Count - 1; i >= 0; i--)
        {
            var line = ScreenText.Line(logs[i].text, logs[i].style ?? logStyle, 1 - logs[i].Ratio(logFadeOutDuration));
            var size = line.PrintedSize;
            y += LogsGrowUp ? -size.Y : size.Y;
            ScreenText.Place(line, logStyle.alignment.Normalized().X == 1 ? Screen.Width - 10 - size.X : 10, y);
        }
    }
}
