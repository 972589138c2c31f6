namespace Showcase;

/// <summary>Puts one scene, or the list of them, on an empty stage.</summary>
internal static class Stage
{
    private const int ListColumns = 5, ColumnWidth = 250;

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
        var about = Text(root.Object, "", 18, new(0, -335), UiTheme.Accent);
        var scenes = SceneList.All();
        var rows = (scenes.Count + ListColumns - 1) / ListColumns;
        var rowHeight = Math.Min(56f, 560f / Math.Max(rows, 1));
        foreach (var (index, (name, scene)) in scenes.Index())
        {
            var x = (index / rows - (ListColumns - 1) / 2f) * ColumnWidth;
            var row = new SceneObject(name, root.Object) { LocalPosition = new(x, 236 - index % rows * rowHeight, 0) };
            var back = row.Add<Sprite>();
            back.SpriteName = "PanelSmall";
            back.Type = SpriteType.Sliced;
            back.Size = new(ColumnWidth - 8, rowHeight - 6);
            row.Add<Button>().Clicked.Add(() => Go(name));
            UiEvents.Of(row).Hover.Add((_, isOver) => about.Text = isOver ? scene.About : "");
            Text(row, name, 18, Vector2.Zero, UiTheme.Text).Width = ColumnWidth - 24;
        }
    }

    private static Label Text(SceneObject parent, string text, float size, Vector2 at, Color color)
    {
        var label = new SceneObject("Text", parent) { LocalPosition = new(at, 0) }.Add<Label>();
        label.Text = text;
        label.FontSize = size;
        label.Color = color;
        label.Depth = 10;
        label.Bold = size > 20;
        label.Width = ListColumns * ColumnWidth;
        return label;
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
