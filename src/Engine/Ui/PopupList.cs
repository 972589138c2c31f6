/*
 * Keeps one string chosen from Items, shows it in a label, and builds the drop-down's scene
 * objects only while it is open. Clicks and keys enter through OnClick and OnKey. Open creates a
 * screen-wide touch area, a background and a clipped scroll view with a row for each item. Picking
 * a row sets Value, which updates the label and raises Changed, and then Close destroys the whole
 * tree.
 */
namespace Engine;

/// <summary>A drop-down list.</summary>
public sealed class PopupList : Component
{
    /// <summary>
    /// Close does not reset this; Opened checks IsOpen instead, so a closed list is not returned.
    /// </summary>
    private static PopupList? opened;

    private SceneObject? open;
    private string value = "";

    [Authored] public List<string> Items { get; set; } = [];

    /// <summary>Shows the current value; null for the first label below this object.</summary>
    [Authored] public Label? Label { get; set; }
    [Authored] public float RowHeight { get; set; } = 44;
    [Authored] public int FontSize { get; set; } = 16;
    [Authored] public int MostRows { get; set; } = 7;

    /// <summary>Maps an item's value to its display text.</summary>
    public Func<string, string>? Translate { get; set; }
    public Signal<string> Changed { get; } = new();
    public bool IsOpen => open.IsAlive();

    /// <summary>The one that is open. It should close before whatever lies below it.</summary>
    public static PopupList? Opened => opened.OrNull() is { IsOpen: true } list ? list : null;

    [Authored]
    public string Value
    {
        get => value;
        set
        {
            // Picking the current value again raises nothing.
            if (this.value == value)
                return;
            this.value = value;
            ShowValue();
            // A value set before creation is only stored; WhenCreated shows it later, without
            // raising Changed.
            if (IsCreated)
                Changed.Raise(value);
        }
    }

    public int Index
    {
        get => Items.IndexOf(value);
        // The cast turns negative numbers into huge ones, so one comparison rejects both ends, and
        // the value becomes empty.
        set => Value = (uint)value < Items.Count ? Items[value] : "";
    }

    private void ShowValue()
    {
        // The label that is found is kept in the property, so the search is not repeated while it
        // lives.
        if (IsCreated && (Label = Label.OrNull() ?? Object.GetInChildren<Label>(includeInactive: true)) is { } label)
            label.Text = Read(value);
    }

    private string Read(string item) => Translate?.Invoke(item) ?? item;

    protected internal override void WhenCreated()
    {
        Object.GetOrAdd<TouchArea>();
        ShowValue();
    }

    protected internal override void WhenDisabled() => Close();

    internal void OnClick()
    {
        if (IsOpen)
            Close();
        else
            Open();
    }

    internal void OnKey(Key key)
    {
        switch (key)
        {
            // The arrows change the value without opening the list and stop at its ends. If the
            // value is not in Items, Index is -1, so Down picks the first item and Up does
            // nothing.
            case var _ when UiCamera.Presses(key): OnClick(); break;
            case Key.Down when Index + 1 < Items.Count: Index++; break;
            case Key.Up when Index > 0: Index--; break;
        }
    }

    public void Close()
    {
        SceneObject.Destroy(open);
        open = null;
    }

    public void Open()
    {
        if (IsOpen || Items.Count == 0 || !Enabled)
            return;
        if (Object.Get<Widget>() is not { } widget || Object.GetInParents<UiRoot>() is not { } root)
            return;
        var edges = widget.LocalRect;
        // With the default sizes, ten items give a list 7 * 44 = 308 high, and the rest is reached
        // by scrolling.
        int rows = Math.Min(Items.Count, MostRows), width = (int)edges.Width, height = (int)(rows * RowHeight);

        opened = this;
        // A full-screen panel on top, so that a tap outside the list closes it.
        open = new("Choice", root.Object) { Layer = Object.Layer };
        open.Add<Panel>().Depth = 1000;
        var outside = new SceneObject("Outside", open);
        outside.Add<Widget>().AnchorTo(root.Object);
        outside.Add<TouchArea>();
        UiEvents.Of(outside).Click.Add(_ => Close());

        // Four units below the widget's lower edge. When the list flips, adding both heights and 8
        // puts its bottom four units above the upper edge.
        var corner = open.ToLocal(Object.ToWorld(new(edges.X, edges.Y - 4, 0)));
        // Where there is no room below, it opens upwards.
        if (corner.Y - height < root.ScreenRect.Y)
            corner.Y += height + edges.Height + 8;
        var list = new SceneObject("List", open) { LocalPosition = new(corner.X, corner.Y, 0) };
        var ground = list.Add<Sprite>();
        ground.SpriteName = "PanelSolid";
        ground.Type = SpriteType.Sliced;
        ground.Pivot = Pivot.TopLeft;
        ground.Size = new(width, height);
        list.Add<TouchArea>();

        // Centred in the list, so row positions count from the middle: three rows of 44 lie at 44,
        // 0 and -44.
        var content = new SceneObject("Content", list) { LocalPosition = new(width / 2f, -height / 2f, 0) };
        var panel = content.Add<Panel>();
        panel.Depth = 1001;
        panel.Clips = true;
        panel.ClipSize = new(width, height);
        content.Add<ScrollView>();
        for (var i = 0; i < Items.Count; i++)
            AddRow(content, Items[i], new(0, height / 2f - (i + 0.5f) * RowHeight, 0), width);
        TweenAlpha.Start(open, 1, 0.12f).From = 0;
    }

    private void AddRow(SceneObject parent, string item, Vector3 at, int width)
    {
        var row = new SceneObject(item, parent) { LocalPosition = at };
        var ground = row.Add<Sprite>();
        ground.SpriteName = "White";
        ground.Size = new(width - 8, RowHeight - 4);
        ground.Color = item == value ? UiTheme.Accent.WithAlpha(0.16f) : new(1, 1, 1, 0.03f);
        row.Add<Button>().Clicked.Add(() =>
        {
            // Changed is raised while the list is still open, and the list closes even if the
            // value stays the same.
            Value = item;
            Close();
        });
        var label = new SceneObject("Label", row) { LocalPosition = new(-width / 2f + 16, 0, 0) }.Add<Label>();
        label.Pivot = Pivot.Left;
        label.Size = new(width - 32, RowHeight);
        label.FontSize = FontSize;
        // Only the label is translated; the value stays the item itself.
        label.Text = Read(item);
        label.Color = item == value ? UiTheme.Accent : UiTheme.Text;
    }
}
