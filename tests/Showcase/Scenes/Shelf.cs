namespace Showcase.Scenes;

/// <summary>A page of things to look at, each with its name; the wheel or a finger scrolls.</summary>
internal sealed class Shelf
{
    private readonly SceneObject rows;
    private readonly ScrollView view;
    private readonly float width, height;

    public Shelf(float width, float height, int columns)
    {
        this.width = width;
        this.height = height;
        var root = UiRoot.Create();
        root.Object.GetInChildren<Camera>()!.Clear = ClearMode.Color;
        var list = new SceneObject("List", root.Object);
        var panel = list.Add<Panel>();
        panel.Depth = 1;
        panel.Clips = true;
        panel.ClipSize = new(1334, 726);
        view = list.Add<ScrollView>();
        rows = new SceneObject("Rows", list) { LocalPosition = new((1 - columns) * width / 2, 350 - height / 2, 0) };
        var grid = rows.Add<Grid>();
        grid.CellWidth = width;
        grid.CellHeight = height;
        grid.PerLine = columns;
    }

    public SceneObject Add(string name)
    {
        var cell = new SceneObject(name, rows);
        var touch = cell.Add<Sprite>();
        touch.SpriteName = "White";
        touch.Color = Color.Clear;
        touch.Size = new(width, height);
        cell.Add<TouchArea>();
        cell.Add<DragScrollView>().View = view;
        var label = new SceneObject("Name", cell) { LocalPosition = new(0, -height / 2 + 10, 0) }.Add<Label>();
        label.FontSize = 11;
        label.Color = UiTheme.QuietText;
        label.Depth = 9;
        label.Overflow = TextOverflow.Shrink;
        label.Width = (int)width - 6;
        label.Text = name;
        return cell;
    }

    public void Finish()
    {
        rows.Get<Grid>()!.Reposition();
        view.ResetPosition();
    }

    /// <summary>Fits a picture into a square and keeps its shape.</summary>
    public static void Put(BasicSprite picture, Vector2 size, float room, int depth, float up = 8)
    {
        picture.Object.LocalPosition = new(0, up, 0);
        picture.Size = size * Math.Min(room / size.X, room / size.Y);
        picture.Depth = depth;
    }
}
