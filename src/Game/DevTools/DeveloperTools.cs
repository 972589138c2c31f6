namespace Vyr.DevTools;

/// <summary>
/// The one switch between a player's game and a developer's. It is read at run time, because players and developers run the same
/// optimised build.
/// </summary>
public static class DeveloperTools
{
    private const float OverlayTextSize = 14;

    /// <summary>Set before the game starts.</summary>
    public static bool AreOn { get; set; }

    /// <summary>Puts the GM menu, the console and the overlay on an object of their own, once for each run.</summary>
    public static void Install()
    {
        if (!AreOn || GDWindow.instance.IsAlive())
            return;
        Log.TraceLevel = E_TraceLevel.All;
        var tools = new SceneObject("Developer Tools");
        tools.Add<GDWindow>();
        tools.Add<ConsoleWindow>();
        tools.Add<ConsoleCommandRouter>();

        var overlay = tools.Add<DevHelper>();
        overlay.fpsStyle.size = OverlayTextSize;
        overlay.timeScaleStyle.size = OverlayTextSize;
        overlay.showScreenDebugText = true;
    }
}
