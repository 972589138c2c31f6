namespace Showcase;

/// <summary>Puts one scene, or the list of them, on an empty stage.</summary>
internal static class Stage
{
    /// <summary>The chosen scene, "" for the list; null once the window was closed.</summary>
    public static string? Next { get; private set; } = "";

    public static void Open(string? scene, string content)
    {
        Next = null;
        Clear(content);
        if (scene == null)
            ShowList();
        else
            SceneList.All()[scene].Open();
        new SceneObject("Keys").Add<Keys>();
    }

    /// <summary>An empty world with the game's components and content.</summary>
    public static void Clear(string content)
    {
        Host.Start();
        ComponentNames.Add(typeof(ContentPack).Assembly);
        ComponentNames.Add(typeof(Stage).Assembly);
        ContentPack.Open(content);
    }

    private static void Go(string scene)
    {
        Next = scene;
        Host.Quit();
    }

    private static void ShowList()
    {
        var root = UiRoot.Create();
        var camera = root.Object.GetInChildren<Camera>()!;
        camera.Clear = ClearMode.Color;
        camera.Background = Color.Hex("1B2740");
        Text(root.Object, "Vyr showcase", 34, new(0, 320), UiTheme.Text);
        Text(root.Object, "Escape comes back here", 14, new(0, 286), UiTheme.QuietText);
        var scenes = SceneList.All();
        var rows = (scenes.Count + 1) / 2;
        var height = Math.Min(70f, 560f / Math.Max(rows, 1));
        var index = 0;
        foreach (var (name, scene) in scenes)
        {
            var row =
                new SceneObject(name, root.Object) { LocalPosition = new(index / rows == 0 ? -315 : 315, 240 - index % rows * height, 0) };
            var back = row.Add<Sprite>();
            back.SpriteName = "PanelSmall";
            back.Type = SpriteType.Sliced;
            back.Width = 610;
            back.Height = (int)height - 8;
            row.Add<TouchArea>();
            row.Add<Button>().Clicked.Add(() => Go(name));
            Text(row, name, 21, new(0, 9), UiTheme.Text, 570);
            Text(row, scene.About, 13, new(0, -14), UiTheme.QuietText, 570);
            index++;
        }
    }

    private static void Text(SceneObject parent, string text, float size, Vector2 at, Color color, int width = 0)
    {
        var label = new SceneObject("Text", parent) { LocalPosition = new(at, 0) }.Add<Label>();
        label.Text = text;
        label.FontSize = size;
        label.Color = color;
        label.Depth = 10;
        label.Bold = size > 20;
        (label.Overflow, label.Width, label.Align) =
            width > 0 ? (TextOverflow.Shrink, width, TextAlign.Left) : (TextOverflow.Shrink, 1000, TextAlign.Center);
    }

    private sealed class Keys : Component
    {
        protected override void EachFrame()
        {
            if (Input.WentDown(Key.Escape))
                Go("");
        }
    }
}
