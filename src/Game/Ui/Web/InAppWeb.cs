namespace Vyr;

/// <summary>Web pages inside the game.</summary>
public sealed class InAppWeb : Component
{
    public static SceneObject? go { get; private set; }

    public static void Create()
    {
        if (go.IsAlive()) return;
        go = new SceneObject("WebView") { SurvivesSceneLoads = true };
        go.Add<InAppWeb>();
    }
}
