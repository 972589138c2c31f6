namespace Vyr;

/// <summary>
/// The debug overlay: frame rate, time scale with keys to change it, per-frame prints and fading logs. Any code may write to the active
/// one.
/// </summary>
[Rank(AfterFrame = 900)]
public partial class exDebugHelper : Component
{
    private static exDebugHelper? instance;

    public Vector2 offset = new(10, 10);
    public TextStyle printStyle = new();
    public TextStyle fpsStyle = new();
    public TextStyle logStyle = new();
    public TextStyle timeScaleStyle = new();
    public float logFadeOutDuration = 0.3f;
    public bool showFps = true;
    public Pivot fpsAnchor;
    public bool enableTimeScaleDebug = true;
    public bool showScreenPrint = true;
    public bool showScreenLog = true;
    public int logCount = 10;
    public bool showScreenDebugText;

    private readonly List<LogInfo> logs = [];
    private readonly Queue<LogInfo> pendingLogs = new();
    private readonly List<(Vector2 Position, string Text, TextStyle? Style)> debugTextPool = [];
    private string txtPrint = "";
    private string txtFPS = "";
    private int frames;
    private float fps;
    private float lastInterval;

    public enum LogType
    {
        None,
        Normal,
        Warning,
        Error,
    }

    protected static exDebugHelper? Active => instance.OrNull();

    /// <summary>Beyond this many, the oldest log goes at once, even one that never fades.</summary>
    protected virtual int MostLogs => int.MaxValue;

    /// <summary>Shows for this frame only.</summary>
    public static void ScreenPrint(string text)
    {
        if (Active is { showScreenPrint: true } overlay)
            overlay.txtPrint += text + "\n";
    }

    /// <summary>Centred on a place in pixels from the lower left corner, in this frame only.</summary>
    public static void ScreenPrint(Vector2 position, string text, TextStyle? style = null)
    {
        if (Active is { showScreenDebugText: true } overlay)
            overlay.debugTextPool.Add((position, text, style));
    }

    public static void ScreenLog(string text, LogType logType = LogType.None, TextStyle? style = null, bool autoFadeOut = true)
    {
        if (Active is not { } overlay)
            return;
        overlay.pendingLogs.Enqueue(new LogInfo(text, style, autoFadeOut ? 5 : 0));
        switch (logType)
        {
            case LogType.Normal: EngineLog.Info(text); break;
            case LogType.Warning: EngineLog.Warn(text); break;
            case LogType.Error: EngineLog.Error(text); break;
        }
    }

    public static void SetFPSColor(Color color)
    {
        if (Active is { } overlay)
            overlay.fpsStyle.color = color;
    }

    public static float GetFPS() => Active?.fps ?? 0;

    public static void ClearScreen()
    {
        Active?.pendingLogs.Clear();
        Active?.logs.Clear();
    }

    protected override void WhenCreated()
    {
        if (!instance.IsAlive())
            instance = this;
    }

    protected override void WhenStarted() => CallEvery(0, 1, UpdateFPS);

    private void UpdateFPS()
    {
        fps = frames / Math.Max(Clock.RealTime - lastInterval, 0.001f);
        frames = 0;
        lastInterval = Clock.RealTime;
        txtFPS = $"fps: {fps:F2}";
    }

    protected override void EachFrame()
    {
        frames++;
        // A 0 typed into a field must not stop the game.
        if (enableTimeScaleDebug && InputField.Selected == null)
            ReadTimeKeys();
        MoveLogs();
    }

    private static void ReadTimeKeys()
    {
        if (Input.IsHeld(Key.Minus))
            Clock.TimeScale -= 0.01f;
        else if (Input.IsHeld(Key.Equals))
            Clock.TimeScale += 0.01f;
        if (Input.IsHeld(Key.Digit0))
            Clock.TimeScale = 0;
        else if (Input.IsHeld(Key.Digit9))
            Clock.TimeScale = 1;
    }

    private bool LogsGrowUp => logStyle.alignment >= Pivot.BottomLeft;

    protected virtual int LogsToMove(int pending) => Math.Max(pending / 2, 1);

    /// <summary>New logs come in a few at a time; the oldest beyond the limit fade early.</summary>
    private void MoveLogs()
    {
        foreach (var log in logs)
            log.Tick();
        logs.RemoveAll(static log => log.canDelete);
        if (pendingLogs.Count == 0)
            return;
        for (var count = LogsToMove(pendingLogs.Count); count > 0; count--)
        {
            logs.Insert(LogsGrowUp ? logs.Count : 0, pendingLogs.Dequeue());
            if (logs.Count > MostLogs)
                logs.RemoveAt(LogsGrowUp ? 0 : logs.Count - 1);
            for (var i = 0; i < logs.Count - logCount; i++)
                logs[LogsGrowUp ? i : logs.Count - 1 - i].Dead(logFadeOutDuration);
        }
    }

    private sealed class LogInfo(string text, TextStyle? style, float lifetime)
    {
        private float timer;

        public string text { get; } = text;
        public TextStyle? style { get; } = style;

        /// <summary>A log without a lifetime stays until the screen is cleared.</summary>
        public bool canDelete => timer > lifetime;

        public void Tick()
        {
            if (lifetime > 0)
                timer += Clock.FrameTime;
        }

        /// <summary>0 while it shows in full, 1 when it is gone.</summary>
        public float Ratio(float fadeOut) => lifetime == 0 ? 0 : Math.Clamp((timer - (lifetime - fadeOut)) / fadeOut, 0, 1);

        /// <summary>One more second, then it fades.</summary>
        public void Dead(float fadeOut)
        {
            if (lifetime > 0)
                timer = Math.Max(timer, lifetime - fadeOut - 1);
        }
    }
}

public static class exDebug
{
    public static void Assert(bool test, string message = "", bool logError = true, EngineObject? context = null)
    {
        if (test)
            return;
        var text = $"Assert Failed! {message}{(context == null ? "" : $" ({context})")}";
        if (logError)
            EngineLog.Error(text);
        else
            EngineLog.Warn(text);
    }
}
