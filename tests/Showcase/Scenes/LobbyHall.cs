namespace Showcase.Scenes;

/// <summary>The engine scene below the lobby's pages.</summary>
public sealed class LobbyHall : IShowcaseScene
{
    public string About => "The place behind the lobby's pages";

    public void Open() => Scene.Load("Main");
}
