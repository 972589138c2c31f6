namespace Showcase.Scenes;

public sealed class LobbyPage : IShowcaseScene
{
    public string About => "The lobby's interface, from its template";

    public void Open()
    {
        Backdrop.Hall();
        UiKit.Page("Lobby", UiKit.Open());
    }
}
