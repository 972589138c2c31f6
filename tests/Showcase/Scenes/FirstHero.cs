namespace Showcase.Scenes;

public sealed class FirstHero : IShowcaseScene
{
    public string About => "Where a new player chooses a hero and a name: drag the hero to turn him, touch him and he answers";

    public void Open()
    {
        AtOnce.LoadTables();
        _ = GameRoot.Instance;
        CreateRole.ShowFrame();
    }
}
