namespace Engine;

public enum ControlScheme { Mouse, Touch, Controller }

/// <summary>
/// Dispatches touch, mouse and key events to the UI that the camera on its object renders. Of several, the one that renders last gets a
/// touch first.
/// </summary>
public sealed partial class UiCamera : Component
{
    private static readonly List<UiCamera> Active = [];
    private static readonly List<UiTouch> Touches = [];
    private static SceneObject? selected, hovered;
    private static UiCamera? current;

    /// <summary>The layers that it hit-tests; 0 for the camera's culling mask.</summary>
    [Authored] public int EventMask { get; set; }

    public Camera? Camera => Object.Get<Camera>();

    /// <summary>The camera of the event being dispatched, else the topmost one.</summary>
    public static UiCamera? Current => current.OrNull() ?? Topmost(-1);

    /// <summary>The touch whose event is being dispatched, or null. Code that simulates a press sets it.</summary>
    public static UiTouch? CurrentTouch { get; set; }

    /// <summary>The touch to use when a controller or the tutorial presses a widget.</summary>
    public static UiTouch ControllerTouch { get; } = new(-100);

    /// <summary>The kind of device that the player used last.</summary>
    public static ControlScheme Scheme { get; set; }

    public static IReadOnlyList<UiTouch> AllTouches => Touches;

    /// <summary>False blocks new touches and cancels the current ones.</summary>
    public static bool Listens { get; set; } = true;

    /// <summary>The keyboard focus. An inactive object gets no keys, but has the focus again when it is reactivated.</summary>
    public static SceneObject? Selected
    {
        get => UiCamera.selected.OrNull() is { ActiveInTree: true } selected ? selected : null;
        set
        {
            if (selected == value)
                return;
            var before = selected;
            selected = value;
            if (before.IsAlive())
                before.Send("OnSelect", false);
            if (selected == value && value.IsAlive())
                value.Send("OnSelect", true);
        }
    }

    public static SceneObject? Hovered => hovered.OrNull();

    /// <summary>Whether a touch at this pixel would hit the UI.</summary>
    public static bool Covers(Vector2 pixel) => At(pixel) != null;

    /// <summary>The object that a touch at this pixel would hit.</summary>
    public static SceneObject? At(Vector2 pixel) => Find(pixel, out _);

    /// <summary>The screen position of the centre of an object's touch area or widget. Null if no UI camera renders it.</summary>
    public static Vector2? CentreOf(SceneObject o)
    {
        var centre = (o.Get<TouchArea>()?.Edges ?? o.Get<Widget>()?.LocalRect)?.Center ?? default;
        return For(o.Layer)?.WorldToScreen(o.ToWorld(new(centre, 0)));
    }

    /// <summary>The event camera that shows a layer.</summary>
    public static UiCamera? For(int layer) => Topmost(1 << layer);

    private static UiCamera? Topmost(int mask)
    {
        UiCamera? best = null;
        foreach (var candidate in Active)
        {
            if (candidate.Camera is { } camera && (candidate.Mask & mask) != 0 && (best == null || camera.Depth >= best.Camera!.Depth))
                best = candidate;
        }
        return best;
    }

    private int Mask => EventMask != 0 ? EventMask : Camera?.CullingMask ?? 0;

    public Vector3 ScreenToWorld(Vector2 pixel) => Camera?.ScreenToWorld(new(pixel, 0)) ?? default;
    public Vector2 WorldToScreen(Vector3 point) => Camera?.WorldToScreen(point) is { } p ? new(p.X, p.Y) : default;

    /// <summary>Sends a UI event to an object, as a touch would.</summary>
    public static void Notify<T>(SceneObject? o, string message, T argument)
    {
        if (o.IsAlive())
            o.Send(message, argument);
    }

    protected internal override void WhenEnabled() => Active.Add(this);
    protected internal override void WhenDisabled() => Active.Remove(this);

    // Hit testing

    private static SceneObject? Find(Vector2 pixel, out UiCamera? by)
    {
        by = null;
        TouchArea? best = null;
        var bestRank = (Depth: float.MinValue, Panel: 0, Order: 0);
        foreach (var eye in Active)
        {
            if (eye.Camera is not { } camera || !camera.IsActiveAndEnabled || camera.Depth < bestRank.Depth)
                continue;
            var (origin, direction) = camera.ScreenToRay(pixel);
            foreach (var area in TouchArea.Active)
            {
                if ((1 << area.Object.Layer & eye.Mask) == 0 || !area.Raycast(origin, direction, out var point))
                    continue;
                var (panel, order) = area.Layer;
                if (panel?.WorldClip is { } clip && !clip.Contains(new(point.X, point.Y)))
                    continue;
                var rank = (camera.Depth, panel == null ? 0 : IndexOf(panel) + 1, order);
                if (rank.CompareTo(bestRank) < 0)
                    continue;
                (best, by, bestRank) = (area, eye, rank);
            }
        }
        return best?.Object;
    }

    private static int IndexOf(Panel panel)
    {
        var panels = UiLayout.PanelsInOrder;
        for (var i = 0; i < panels.Count; i++)
        {
            if (panels[i] == panel)
                return i;
        }
        return -1;
    }
}
