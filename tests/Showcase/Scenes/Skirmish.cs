namespace Showcase.Scenes;

/// <summary>What a battle shows at its fullest: the arena, ten fighters close by, and the whole interface.</summary>
public sealed class Skirmish : IShowcaseScene
{
    public string About => "ten fighters in the arena's middle, seen over a shoulder, with the battle's interface";

    public void Open()
    {
        Scene.Load("OldHarbour");
        Squad.Run();
        Fighters.Guard(0, new(-0.6f, 0, -8.4f), 4, "57BEFF");
        Fighters.Look(new(0, 2.1f, -11.5f), new(0, 1.4f, 0), 55);
        UiKit.Page("Battle", UiKit.Open());
    }
}
