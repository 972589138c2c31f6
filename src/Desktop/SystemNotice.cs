namespace Vyr.Desktop;

/// <summary>A message of the phone itself, for when the client can't show one. It needs no content.</summary>
internal static class SystemNotice
{
    public static void ShowMissingContent() =>
        Show("The game's content is missing.\nStart the game with ./play, which makes it.", Host.Quit);

    /// <summary>Returns the notice, which a click on its only button takes away.</summary>
    public static SceneObject Show(string text, Action then, string answer = "OK")
    {
        EngineLog.Error(text.Replace('\n', ' '));
        var root = UiRoot.Create("Notice", SceneLayer.DeveloperUI, 99);
        var camera = root.Object.GetInChildren<Camera>()!;
        camera.Clear = ClearMode.Color;
        camera.Background = Color.Hex("1B2740");
        Ground(root.Object, "PanelSolid", new(640, 280), Vector2.Zero, 0);
        Text(root.Object, text, UiTheme.Text, new(560, 130), new(0, 46), 1);
        var button = Ground(root.Object, "Button", new(220, 64), new(0, -76), 1);
        Text(button, answer, UiTheme.DarkText, new(200, 40), Vector2.Zero, 2);
        button.Add<Button>().Clicked.Add(() =>
        {
            SceneObject.Destroy(root.Object);
            then();
        });
        return root.Object;
    }

    private static SceneObject Ground(SceneObject parent, string sprite, Vector2 size, Vector2 at, int depth)
    {
        var o = new SceneObject(sprite, parent) { LocalPosition = new(at, 0) };
        var ground = o.Add<Sprite>();
        ground.SpriteName = sprite;
        ground.Type = SpriteType.Sliced;
        ground.Size = size;
        ground.Depth = depth;
        return o;
    }

    private static void Text(SceneObject parent, string text, Color color, Vector2 size, Vector2 at, int depth)
    {
        var label = new SceneObject("Text", parent) { LocalPosition = new(at, 0) }.Add<Label>();
        label.Text = text;
        label.Color = color;
        label.FontSize = 21;
        label.Bold = depth > 1;
        label.Overflow = TextOverflow.Shrink;
        label.Align = TextAlign.Center;
        label.Size = size;
        label.Depth = depth;
    }
}
