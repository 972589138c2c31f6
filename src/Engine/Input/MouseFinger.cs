namespace Engine;

/// <summary>Turns the left mouse button into a finger while the pointer is not locked. Used by the window and by scripted input.</summary>
public sealed class MouseFinger
{
    private bool isDown;
    private bool wasHeld;

    /// <summary>Call once per frame.</summary>
    /// <param name="wasPressed">Pressed since the last frame, even if it has been released again.</param>
    public void Follow(Vector2 at, bool isHeld, bool wasPressed = false)
    {
        // Only a fresh press begins a touch: a button held since the lock must not click the window that released it.
        var begins = !isDown && !Input.PointerLocked && (wasPressed || isHeld && !wasHeld);
        wasHeld = isHeld;
        if (begins)
            InputFeed.FingerDown(Finger.Mouse, at);
        else if (isDown)
            InputFeed.FingerMove(Finger.Mouse, at);
        else
            return;
        isDown = isHeld && !Input.PointerLocked;
        if (!isDown)
            InputFeed.FingerUp(Finger.Mouse);
    }
}
