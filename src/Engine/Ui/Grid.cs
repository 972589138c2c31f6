namespace Engine;

public enum GridDirection { Rows, Columns }

/// <summary>Arranges its active children in equal cells: on start, on enabling, and on request.</summary>
public sealed class Grid : Component
{
    [Authored] public GridDirection Direction { get; set; }
    [Authored] public float CellWidth { get; set; } = 100;
    [Authored] public float CellHeight { get; set; } = 100;

    /// <summary>Items per row or column; 0 for no limit.</summary>
    [Authored] public int PerLine { get; set; }

    /// <summary>Which point of the whole grid lies at the object's position.</summary>
    [Authored] public Pivot Pivot { get; set; } = Pivot.TopLeft;

    /// <summary>Inactive children keep their cells.</summary>
    [Authored] public bool KeepsInactive { get; set; }
    [Authored] public bool SortsByName { get; set; }

    public Signal Arranged { get; } = new();

    public void AddChild(SceneObject child)
    {
        child.SetParent(Object, keepWorld: false);
        Reposition();
    }

    public void Reposition()
    {
        if (!IsActiveAndEnabled)
            return;
        var items = UiItems.Of(Object, KeepsInactive);
        if (SortsByName)
            items.Sort(static (a, b) => string.CompareOrdinal(a.Name, b.Name));
        var perLine = PerLine > 0 ? PerLine : Math.Max(items.Count, 1);
        int along = Math.Min(perLine, items.Count), lines = (items.Count + perLine - 1) / perLine;
        var (columns, rows) = Direction == GridDirection.Rows ? (along, lines) : (lines, along);
        // Children sit at cell centres, and the pivot refers to the rectangle through the outermost centres.
        var pivot = Pivot.Normalized();
        var first = new Vector2(-Math.Max(columns - 1, 0) * CellWidth * pivot.X, Math.Max(rows - 1, 0) * CellHeight * (1 - pivot.Y));
        for (var i = 0; i < items.Count; i++)
        {
            var (column, row) = Direction == GridDirection.Rows ? (i % perLine, i / perLine) : (i / perLine, i % perLine);
            items[i].LocalPosition = new(first.X + column * CellWidth, first.Y - row * CellHeight, items[i].LocalPosition.Z);
        }
        Arranged.Raise();
    }

    protected internal override void WhenStarted() => Reposition();
    protected internal override void WhenEnabled() => Reposition();
}

/// <summary>Arranges its active children in rows and columns, by their own sizes.</summary>
public sealed class Table : Component
{
    [Authored] public int Columns { get; set; } = 1;

    /// <summary>Between two neighbours.</summary>
    [Authored] public Vector2 Gap { get; set; }
    [Authored] public bool GrowsUp { get; set; }
    [Authored] public bool KeepsInactive { get; set; }

    public Signal Arranged { get; } = new();

    public void Reposition()
    {
        if (!IsActiveAndEnabled)
            return;
        var items = UiItems.Of(Object, KeepsInactive);
        var columns = Columns > 0 ? Columns : Math.Max(items.Count, 1);
        var boxes = items.ConvertAll(item => UiBounds.Of(item, Object, KeepsInactive));
        var widths = new float[columns];
        for (var i = 0; i < boxes.Count; i++)
            widths[i % columns] = Math.Max(widths[i % columns], boxes[i].Width);
        float y = 0;
        for (var row = 0; row < items.Count; row += columns)
        {
            float x = 0, height = 0;
            var end = Math.Min(row + columns, items.Count);
            for (var i = row; i < end; i++)
                height = Math.Max(height, boxes[i].Height);
            for (var i = row; i < end; i++)
            {
                var item = items[i];
                var box = boxes[i];
                var top = GrowsUp ? y + height : y;
                // Align the item's upper left corner with the cell's.
                item.LocalPosition += new Vector3(x - box.X, top - box.Top, 0);
                x += widths[i - row] + Gap.X;
            }
            y += (height + Gap.Y) * (GrowsUp ? 1 : -1);
        }
        Arranged.Raise();
    }

    protected internal override void WhenStarted() => Reposition();
    protected internal override void WhenEnabled() => Reposition();
}

internal static class UiItems
{
    public static List<SceneObject> Of(SceneObject parent, bool includeInactive)
    {
        List<SceneObject> items = new(parent.ChildCount);
        foreach (var child in parent.Children)
        {
            if (!child.IsDying && (includeInactive || child.ActiveSelf))
                items.Add(child);
        }
        return items;
    }
}
