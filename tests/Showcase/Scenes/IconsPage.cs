namespace Showcase.Scenes;

public sealed class IconsPage : IShowcaseScene
{
    public string About => "Every sign as it stands on a button, then things, heads and parts of the battle pages";

    public void Open()
    {
        var shelf = new Shelf(82, 92, 16);
        foreach (var name in (string[])["Icons", "Items", "Heads", "Battle", "Digits", "Titles"])
        {
            if (Assets.Find<Atlas>("Atlas/" + name) is not { } atlas)
                continue;
            // Names that share a picture are shown once.
            foreach (var sprite in atlas.SpriteNames.Select(sprite => atlas.Find(sprite)!).DistinctBy(sprite => sprite.Uv))
                Show(shelf.Add(sprite.Name), atlas, sprite, onButton: name == "Icons");
        }
        shelf.Finish();
    }

    private static void Show(SceneObject cell, Atlas atlas, AtlasSprite sprite, bool onButton)
    {
        if (onButton)
        {
            Part("Ground", null, "SkillGround", new(64, 64), 64, 2);
            Part("Ring", null, "Ring", new(64, 64), 64, 4).Color = UiTheme.Ours;
        }
        Part("Sign", atlas, sprite.Name, new(sprite.Width, sprite.Height), onButton ? 40 : 66, 3);

        Sprite Part(string name, Atlas? from, string picture, Vector2 size, float room, int depth)
        {
            var part = new SceneObject(name, cell).Add<Sprite>();
            if (from != null)
                part.Atlas = from;
            part.SpriteName = picture;
            Shelf.Put(part, size, room, depth);
            return part;
        }
    }
}
