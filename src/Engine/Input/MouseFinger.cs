namespace Engine;

/// <summary>
/// Makes a finger of a mouse's left button while the pointer is free. The window's mouse has one, and so has a scripted mouse.
/// </summary>
public sealed class MouseFinger
{
    private bool isDown;
    private bool wasHeld;

    /// <summary>Once a frame.</summary>
    /// <param name="wasPressed">Since the last frame, perhaps released again already.</param>
    public void Follow(Vector2 at, bool isHeld, bool wasPressed = false)
    {
        // Only a new press touches: a button that was held under the lock must not click the window that frees the pointer.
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
