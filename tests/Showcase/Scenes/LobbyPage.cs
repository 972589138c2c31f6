namespace Showcase.Scenes;

public sealed class LobbyPage : IShowcaseScene
{
    public string About => "The lobby's interface, from its template";

    public void Open()
    {
        Stage.Hall();
        UiKit.Page("Lobby", UiKit.Open());
    }
}
