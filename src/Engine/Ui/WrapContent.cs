namespace Engine;

/// <summary>
/// A virtualized list: recycles the few children that fit the scroll view, and raises <see cref="Shown"/> whenever an item is given another
/// row.
/// </summary>
public sealed class WrapContent : Component
{
    private readonly List<(SceneObject Item, int Row)> items = [];

    [Authored] public float ItemSize { get; set; } = 100;

    /// <summary>How many rows there are.</summary>
    [Authored] public int Count { get; set; }

    /// <summary>An item and the row that it shows now.</summary>
    public Signal<SceneObject, int> Shown { get; } = new();

    private ScrollView? View => Object.GetInParents<ScrollView>();

    /// <summary>Lays the children out from the first row. Call it when the data has changed.</summary>
    public void Restart()
    {
        items.Clear();
        foreach (var child in Object.Children)
            items.Add((child, -1));
        for (var i = 0; i < items.Count; i++)
            Show(i, i);
        View?.ResetPosition();
    }

    protected internal override void WhenStarted() => Restart();

    protected internal override void AfterFrame()
    {
        if (items.Count == 0 || View is not { } view)
            return;
        var isVertical = view.Movement != ScrollMovement.Horizontal;
        var edges = view.Panel.LocalRect;
        var middle = Vector3.Transform(new Vector3(edges.Center, 0), view.Object.LocalToWorld * Object.WorldToLocal);
        // The window of rows is centred on the view.
        var center = (isVertical ? -middle.Y : middle.X) / ItemSize;
        var first = Math.Clamp((int)MathF.Round(center - (items.Count - 1) / 2f), 0, Math.Max(Count - items.Count, 0));
        for (var i = 0; i < items.Count; i++)
        {
            // With n items, each takes every n-th row.
            var row = first + ((i - first) % items.Count + items.Count) % items.Count;
            if (items[i].Row != row)
                Show(i, row);
        }
    }

    private void Show(int index, int row)
    {
        var item = items[index].Item;
        items[index] = (item, row);
        if (!item.IsAlive())
            return;
        var isVertical = View?.Movement != ScrollMovement.Horizontal;
        item.LocalPosition = isVertical ? new(item.LocalPosition.X, -row * ItemSize, 0) : new(row * ItemSize, item.LocalPosition.Y, 0);
        item.SetActive(row < Count);
        if (row < Count)
            Shown.Raise(item, row);
    }
}
