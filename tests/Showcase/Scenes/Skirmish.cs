namespace Showcase.Scenes;

/// <summary>What a battle shows at its fullest: the arena, ten fighters close by, and the whole interface.</summary>
public sealed class Skirmish : IShowcaseScene
{
    public string About => "ten fighters on the plaza through the battle's camera, with a mock of the battle's interface";

    public void Open()
    {
        Arena.Open(Arena.OldHarbour, new(3.5f, 0, 1.5f));
        Squad.Run();
        UiKit.Page("Battle", UiKit.Open());
    }
}
