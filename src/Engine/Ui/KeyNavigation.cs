namespace Engine;

/// <summary>
/// Moves the keyboard focus with the arrow keys and Tab. Without an explicit neighbour, Tab goes to the next one on the panel.
/// </summary>
public sealed class KeyNavigation : Component
{
    private static Sprite? frame;

    [Authored] public SceneObject? Up { get; set; }
    [Authored] public SceneObject? Down { get; set; }
    [Authored] public SceneObject? Left { get; set; }
    [Authored] public SceneObject? Right { get; set; }
    [Authored] public SceneObject? Tab { get; set; }

    /// <summary>Takes the focus when the page opens.</summary>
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
        if (next is not { ActiveInTree: true })
            return;
        UiCamera.Selected = next;
        ShowFrame(next);
    }

    // Shows a focus ring for keyboard users. Text fields have their caret instead.
    private static void ShowFrame(SceneObject at)
    {
        if (at.Get<InputField>() != null || at.Get<Widget>() is not { } widget)
            return;
        SceneObject.DestroyNow(frame.OrNull()?.Object);
        frame = new SceneObject("Focus", at).Add<Sprite>();
        frame.SpriteName = "Focus";
        frame.Type = SpriteType.Sliced;
        frame.Depth = widget.Depth + 10;
        frame.AnchorTo(at, -5, -5, 5, 5);
    }

    internal void OnSelect(bool selected)
    {
        if (!selected && KeyNavigation.frame.OrNull()?.Object is { } frame && frame.Parent == Object)
            SceneObject.DestroyNow(frame);
    }

    private SceneObject? Next(int step)
    {
        var all = (Object.GetInParents<Panel>()?.Object ?? Object.Root).GetAllInChildren<KeyNavigation>();
        var at = all.IndexOf(this);
        return at < 0 ? null : all[(at + step + all.Count) % all.Count].Object;
    }
}
