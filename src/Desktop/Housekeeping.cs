namespace Vyr.Desktop;

/// <summary>The window's icon, the full-screen key, and the periodic saving of preferences.</summary>
internal static class Housekeeping
{
    private const double SecondsBetweenSaves = 2;

    private static double saved;

    public static void Attach()
    {
        if (Assets.TryFind<TextAsset>("WindowIcon") is { } icon) GameWindow.SetIcon(icon.Bytes);
        saved = 0;
        Host.Attach(FramePhase.Input, EachFrame);
    }

    private static void EachFrame()
    {
        if (Input.WentDown(Key.F11)) GameWindow.ToggleFullScreen();
        if (Clock.PreciseRealTime - saved < SecondsBetweenSaves) return;
        // Not only at the end: a game may be killed. Without changes nothing is written.
        saved = Clock.PreciseRealTime;
        Preferences.Save();
    }
}
