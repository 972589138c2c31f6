namespace Showcase.Scenes;

public sealed class GunsPage : IShowcaseScene
{
    public string About => "The lobby's guns, by the game's own scripts";

    public void Open()
    {
        Backdrop.Hall();
        UiRoot.Create(layer: 5);
        GameScripts.Start();
        GameScripts.Run("GunsPage:open()");
    }
}
