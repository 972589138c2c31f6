namespace Engine;

public enum ControlScheme { Mouse, Touch, Controller }

/// <summary>
/// Dispatches touch, mouse and key events to the UI that the camera on its object renders. Of several, the one that renders last gets a
/// touch first.
/// </summary>
public sealed class UiCamera : Component
{
    private const float LongPressTime = 0.5f, DoubleClickTime = 0.35f;

    private static readonly List<UiCamera> Active = [];
    private static readonly List<UiTouch> Touches = [];
    private static readonly Key[] PassedKeys =
        [Key.Tab, Key.Enter, Key.KeypadEnter, Key.Escape, Key.Left, Key.Right, Key.Up, Key.Down, Key.Space];

    private static SceneObject? selected, hovered, lastClicked;
    private static UiCamera? current;
    private static Vector2 lastClickPosition;
    private static float lastClickTime, hoverCheckTime;
    private static int hoverCheckVersion;
    private static Vector2 hoverCheckPosition;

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
        var bestPanel = -1;
        var bestOrder = 0;
        float bestDepth = float.MinValue;
        foreach (var eye in Active)
        {
            if (eye.Camera is not { } camera || !camera.IsActiveAndEnabled || camera.Depth < bestDepth)
                continue;
            var (origin, direction) = camera.ScreenToRay(pixel);
            foreach (var area in TouchArea.Active)
            {
                if ((1 << area.Object.Layer & eye.Mask) == 0 || !area.Raycast(origin, direction, out var point))
                    continue;
                var (panel, order) = area.Layer;
                if (panel?.WorldClip is { } clip && !clip.Contains(new(point.X, point.Y)))
                    continue;
                var panelOrder = panel == null ? 0 : IndexOf(panel) + 1;
                if (best != null && camera.Depth == bestDepth && (panelOrder < bestPanel || panelOrder == bestPanel && order < bestOrder))
                    continue;
                best = area;
                by = eye;
                bestDepth = camera.Depth;
                bestPanel = panelOrder;
                bestOrder = order;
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

    // Dispatch

    internal static void Attach()
    {
        Touches.Clear();
        selected = hovered = lastClicked = null;
        current = null;
        CurrentTouch = null;
        Listens = true;
        Scheme = ControlScheme.Mouse;
        hoverCheckVersion = -1;
        hoverCheckTime = -1;
        Host.Attach(FramePhase.Input, Dispatch);
    }

    private static void Dispatch()
    {
        // Indexed: enumerating through the interface would allocate in every frame with a touch.
        for (var i = 0; i < Input.Fingers.Count; i++)
        {
            var finger = Input.Fingers[i];
            var touch = FindTouch(finger.Id);
            if (touch == null && finger.WentDown && Listens)
                Touches.Add(touch = new(finger.Id));
            if (touch != null)
                Handle(touch, finger);
        }
        for (var i = Touches.Count - 1; i >= 0; i--)
        {
            if (Input.FindFinger(Touches[i].Id) is { WentUp: false } && Listens)
                continue;
            var gone = Touches[i];
            Touches.RemoveAt(i);
            if (gone.Pressed != null)
                EndTouch(gone, mayClick: false);
        }
        HandlePointer();
        HandleKeys();
        CurrentTouch = null;
        current = null;
    }

    private static UiTouch? FindTouch(int id)
    {
        foreach (var touch in Touches)
        {
            if (touch.Id == id)
                return touch;
        }
        return null;
    }

    private static void Handle(UiTouch touch, Finger finger)
    {
        touch.Position = finger.Position;
        touch.Delta = finger.Delta;
        if (finger.WentDown)
        {
            touch.Start = finger.Start;
            touch.PressTime = Clock.RealTime;
            touch.Pressed = touch.Current = Find(finger.Position, out var camera);
            touch.Camera = camera;
            Use(touch);
            // A virtual finger does not move the focus, or Space and Enter would press its button again.
            if (!touch.IsVirtual || touch.Pressed?.Get<InputField>() != null)
                Selected = touch.Pressed;
            if (touch.Pressed.IsAlive())
            {
                touch.Scroll = FindScroll(touch.Pressed);
                touch.Pressed.Send("OnPress", true);
                touch.Scroll.OrNull()?.Press(true);
            }
            return;
        }
        Use(touch);
        if (finger.Delta != Vector2.Zero)
            Move(touch);
        else if (!touch.HeldLong && !touch.IsDragging && Clock.RealTime - touch.PressTime >= LongPressTime)
        {
            touch.HeldLong = true;
            touch.Pressed.OrNull()?.Send("OnLongPress");
        }
        if (finger.WentUp)
            EndTouch(touch, mayClick: true);
    }

    private static void Use(UiTouch touch)
    {
        if (!touch.IsVirtual)
            Scheme = touch.IsMouse ? ControlScheme.Mouse : ControlScheme.Touch;
        CurrentTouch = touch;
        current = touch.Camera;
    }

    private static ScrollView? FindScroll(SceneObject pressed)
    {
        if (pressed.Get<DragScrollView>() is { } named)
            return named.View;
        return pressed.Get<TouchArea>() is { KeepsDrags: true } ? null : pressed.GetInParents<ScrollView>();
    }

    private static void Move(UiTouch touch)
    {
        if (!touch.Pressed.IsAlive())
            return;
        if (!touch.IsDragging)
        {
            if (IsNear(touch, touch.Start))
                return;
            touch.IsDragging = true;
            touch.Pressed.Send("OnDragStart");
        }
        touch.Pressed.OrNull()?.Send("OnDrag", touch.Delta);
        if (touch.Scroll.IsAlive() && touch.Scroll.Drag(touch.Delta))
            touch.ClickCancelled = true;
    }

    /// <summary>A resting finger jitters more than a mouse.</summary>
    private static bool IsNear(UiTouch touch, Vector2 place) =>
        Vector2.Distance(place, touch.Position) < (touch.IsMouse ? 4 : 7) / UiRoot.UsualPixelSize;

    private static void EndTouch(UiTouch touch, bool mayClick)
    {
        Use(touch);
        var pressed = touch.Pressed;
        touch.Pressed = null;
        if (!pressed.IsAlive())
            return;
        touch.Current = Find(touch.Position, out _);
        if (touch.IsDragging)
            pressed.Send("OnDragEnd");
        pressed.OrNull()?.Send("OnPress", false);
        touch.Scroll.OrNull()?.Press(false);
        if (touch.IsDragging && touch.Current.IsAlive() && touch.Current != pressed && pressed.IsAlive())
            touch.Current.Send("OnDrop", pressed);
        if (!mayClick || touch.ClickCancelled || touch.Current != pressed || !pressed.IsAlive() || !pressed.ActiveInTree)
            return;
        var isSoon = Clock.RealTime - lastClickTime < DoubleClickTime;
        touch.IsSecondClick = isSoon && IsNear(touch, lastClickPosition);
        lastClickTime = Clock.RealTime;
        lastClickPosition = touch.Position;
        pressed.Send("OnClick");
        if (isSoon && lastClicked == pressed)
        {
            lastClicked = null;
            pressed.OrNull()?.Send("OnDoubleClick");
            return;
        }
        lastClicked = pressed;
    }

    private static void HandlePointer()
    {
        var mouse = Input.MousePosition;
        if (Input.PointerLocked)
            return;
        // The UI may change under a resting pointer; ten checks per second are enough for that.
        var isStale = UiLayout.Version != hoverCheckVersion && Clock.RealTime - hoverCheckTime >= 0.1f;
        if (mouse == hoverCheckPosition && !isStale && Input.Wheel == 0)
            return;
        hoverCheckPosition = mouse;
        hoverCheckVersion = UiLayout.Version;
        hoverCheckTime = Clock.RealTime;
        var over = Find(mouse, out var camera);
        current = camera;
        if (over != hovered)
        {
            var before = hovered;
            hovered = over;
            before.OrNull()?.Send("OnHover", false);
            over.OrNull()?.Send("OnHover", true);
        }
        if (Input.Wheel != 0 && over.IsAlive())
        {
            over.Send("OnScroll", Input.Wheel);
            (over.Get<DragScrollView>()?.View ?? over.GetInParents<ScrollView>())?.Scroll(Input.Wheel);
        }
    }

    private static void HandleKeys()
    {
        foreach (var key in PassedKeys)
        {
            if (Input.WentDownOrRepeated(key) && Selected is { } selected)
                selected.Send("OnKey", key);
        }
    }

    /// <summary>Whether a key activates the focused object. Auto-repeat does not count, and the press is consumed.</summary>
    internal static bool Presses(Key key)
    {
        if (key is not (Key.Enter or Key.KeypadEnter or Key.Space) || !Input.WentDown(key))
            return false;
        Input.Use(key);
        return true;
    }
}
