namespace Showcase.Scenes;

/// <summary>A fighter's stat sheet: every number in it comes from the game's own records.</summary>
public sealed class FighterPage : IShowcaseScene
{
    public string About => "a fighter's attributes, gun, skills and effects; click whatever you want to change";

    public void Open()
    {
        AtOnce.LoadTables();
        Fighters.Ground();
        Fighters.Look(FighterView.Place + new Vector3(0, 1.4f, -6), FighterView.Place + new Vector3(0, 0.84f, 0), 30);
        UiKit.Page("Fighter", UiKit.Open()).Add<FighterView>();
    }
}
