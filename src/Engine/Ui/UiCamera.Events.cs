namespace Engine;

// What fingers, pointer and keys do, told to the objects that they meet.
public sealed partial class UiCamera
{
    private const float LongPressTime = 0.5f, DoubleClickTime = 0.35f;

    private static readonly Key[] PassedKeys =
        [Key.Tab, Key.Enter, Key.KeypadEnter, Key.Escape, Key.Left, Key.Right, Key.Up, Key.Down, Key.Space];

    private static SceneObject? lastClicked;
    private static Vector2 lastClickPosition, hoverCheckPosition;
    private static float lastClickTime, hoverCheckTime;
    private static int hoverCheckVersion;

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
        {
            // Otherwise Enter would still click it. What is dragged itself, such as a slider, goes on with the keyboard.
            if (Selected == pressed && pressed.Get<TouchArea>() is not { KeepsDrags: true })
                Selected = null;
            return;
        }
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
