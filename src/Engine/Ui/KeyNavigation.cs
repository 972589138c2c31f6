namespace Engine;

/// <summary>Where the arrow keys and Tab lead from here. Without a named neighbour Tab goes to the next one on the page.</summary>
public sealed class KeyNavigation : Component
{
    [Authored] public SceneObject? Up { get; set; }
    [Authored] public SceneObject? Down { get; set; }
    [Authored] public SceneObject? Left { get; set; }
    [Authored] public SceneObject? Right { get; set; }
    [Authored] public SceneObject? Tab { get; set; }

    /// <summary>Has the keyboard when the page opens.</summary>
    [Authored] public bool StartsSelected { get; set; }

    protected internal override void WhenStarted()
    {
        if (StartsSelected && UiCamera.Selected == null)
            UiCamera.Selected = Object;
    }

    internal void OnKey(Key key)
    {
        var next = key switch
        {
            Key.Up => Up,
            Key.Down => Down,
            Key.Left => Left,
            Key.Right => Right,
            Key.Tab => Tab.OrNull() ?? Down.OrNull() ?? Next(Input.Shift ? -1 : 1),
            _ => null,
        };
        if (next is { ActiveInTree: true })
            UiCamera.Selected = next;
    }

    private SceneObject? Next(int step)
    {
        var all = (Object.GetInParents<Panel>()?.Object ?? Object.Root).GetAllInChildren<KeyNavigation>();
        var at = all.IndexOf(this);
        return at < 0 ? null : all[(at + step + all.Count) % all.Count].Object;
    }
}
