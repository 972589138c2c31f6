using Vyr.Controls;
using Vyr.Ui;

namespace Vyr.Desktop;

/// <summary>The window's icon, the full-screen key, fewer pictures in the background, and the periodic saving of preferences.</summary>
internal static class Housekeeping
{
    private const double SecondsBetweenSaves = 2, SecondsAfterFailedSave = 60;

    private static double nextSave;

    public static void Attach()
    {
        if (Assets.TryFind<TextAsset>("WindowIcon") is { } icon)
            GameWindow.SetIcon(icon.Bytes);
        nextSave = 0;
        Host.Attach(FramePhase.Input, EachFrame);
    }

    private static void EachFrame()
    {
        if (Input.WentDown(KeyBindings.Of(BattleCommand.FullScreen).Key))
            GameWindow.ToggleFullScreen();
        // A battle beside another window is still worth watching.
        GameWindow.IsIdle = !Host.HasFocus && !CUIRoot.instance.IsAlive();
        if (Clock.PreciseRealTime < nextSave)
            return;
        // Not only at the end: a game may be killed. Without changes nothing is written.
        nextSave = Clock.PreciseRealTime + SecondsBetweenSaves;
        if (!Preferences.Save())
            nextSave = Clock.PreciseRealTime + SecondsAfterFailedSave;
    }
}
