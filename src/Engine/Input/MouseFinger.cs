namespace Engine;

/// <summary>Makes a finger of a mouse's left button while the pointer is free. The window's mouse has one, and so has a scripted mouse.</summary>
public sealed class MouseFinger
{
    private bool _isDown;
    private bool _wasHeld;

    /// <summary>Once a frame.</summary>
    /// <param name="wasPressed">Since the last frame, perhaps released again already.</param>
    public void Follow(Vector2 at, bool isHeld, bool wasPressed = false)
    {
        // Only a new press touches: a button that was held under the lock must not click the window that frees the pointer.
        var begins = !_isDown && !Input.PointerLocked && (wasPressed || isHeld && !_wasHeld);
        _wasHeld = isHeld;
        if (begins)
            InputFeed.FingerDown(Finger.Mouse, at);
        else if (_isDown)
            InputFeed.FingerMove(Finger.Mouse, at);
        else
            return;
        _isDown = isHeld && !Input.PointerLocked;
        if (!_isDown)
            InputFeed.FingerUp(Finger.Mouse);
    }
}
