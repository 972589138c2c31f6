namespace Vyr.Desktop;

/// <summary>A finger that code puts on a control of the screen. It does one thing a frame: press, drag or lift.</summary>
internal sealed class VirtualFinger
{
    private readonly int id = Input.NewFingerId();
    private UiCamera? camera;
    private double pressTime;
    private int pressFrame;

    /// <summary>What it has pressed; null while it is up.</summary>
    public SceneObject? Control { get; private set; }

    public bool IsDown => Control != null;

    /// <summary>The control has been hidden or destroyed under it.</summary>
    public bool HasLostControl => Control.OrNull() is not { ActiveInTree: true };

    public double SecondsDown => Clock.PreciseRealTime - pressTime;
    public int FramesDown => Clock.FrameNumber - pressFrame;

    /// <summary>The pixel in the middle of a control; null when that is hidden or something else lies on top.</summary>
    public static Vector2? TouchPoint(SceneObject? control) =>
        control.OrNull() is { ActiveInTree: true } shown && UiCamera.CentreOf(shown) is { } centre && UiCamera.At(centre) == shown
            ? centre
            : null;

    public bool TryPress(SceneObject? control) => TouchPoint(control) is { } centre && TryPress(centre);

    /// <summary>Presses whatever lies at a pixel.</summary>
    public bool TryPress(Vector2 pixel)
    {
        if (UiCamera.At(pixel) is not { } shown)
            return false;
        InputFeed.FingerDown(id, pixel);
        Control = shown;
        camera = UiCamera.For(shown.Layer);
        pressTime = Clock.PreciseRealTime;
        pressFrame = Clock.FrameNumber;
        return true;
    }

    /// <summary>To an offset from the control's middle, in the control's own units: they scale with the player's button size.</summary>
    public void Drag(Vector2 offset)
    {
        if (!HasLostControl)
            DragTo(Control!.ToWorld(new(offset, 0)));
    }

    public void DragTo(Vector3 point)
    {
        if (camera.IsAlive())
            InputFeed.FingerMove(id, camera.WorldToScreen(point));
    }

    public void Lift()
    {
        if (IsDown)
            InputFeed.FingerUp(id);
        Control = null;
    }
}
