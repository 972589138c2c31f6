namespace Showcase.Scenes;

/// <summary>A page of things to look at, each with its name; the wheel or a finger scrolls.</summary>
internal sealed class Shelf
{
    private readonly SceneObject _rows;
    private readonly ScrollView _view;
    private readonly float _width, _height;

    public Shelf(float width, float height, int columns)
    {
        (_width, _height) = (width, height);
        var root = UiRoot.Create();
        root.Object.GetInChildren<Camera>()!.Clear = ClearMode.Color;
        var list = new SceneObject("List", root.Object);
        var panel = list.Add<Panel>();
        (panel.Depth, panel.Clips, panel.ClipSize) = (1, true, new(1334, 726));
        _view = list.Add<ScrollView>();
        _rows = new SceneObject("Rows", list) { LocalPosition = new((1 - columns) * width / 2, 350 - height / 2, 0) };
        var grid = _rows.Add<Grid>();
        (grid.CellWidth, grid.CellHeight, grid.PerLine) = (width, height, columns);
    }

    public SceneObject Add(string name)
    {
        var cell = new SceneObject(name, _rows);
        var touch = cell.Add<Sprite>();
        (touch.SpriteName, touch.Color, touch.Size) = ("White", Color.Clear, new(_width, _height));
        cell.Add<TouchArea>();
        cell.Add<DragScrollView>().View = _view;
        var label = new SceneObject("Name", cell) { LocalPosition = new(0, -_height / 2 + 10, 0) }.Add<Label>();
        (label.FontSize, label.Color, label.Depth, label.Overflow, label.Width) = (11, UiTheme.QuietText, 9, TextOverflow.Shrink, (int)_width - 6);
        label.Text = name;
        return cell;
    }

    public void Finish()
    {
        _rows.Get<Grid>()!.Reposition();
        _view.ResetPosition();
    }

    /// <summary>Fits a picture into a square and keeps its shape.</summary>
    public static void Put(SceneObject cell, BasicSprite picture, Vector2 size, float room, int depth, float up = 8)
    {
        picture.Object.LocalPosition = new(0, up, 0);
        picture.Size = size * Math.Min(room / size.X, room / size.Y);
        picture.Depth = depth;
    }
}
