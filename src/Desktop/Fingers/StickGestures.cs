using Vyr.Controls;

namespace Vyr.Desktop;

/// <summary>A finger does one thing a frame, and a stick acts on its press at once. These supply the direction in the same frame.</summary>
internal static class StickGestures
{
    /// <summary>Moves the knob ahead of a press. The offset has length 1 at the rim.</summary>
    public static void PresetKnob(this RightJoystick stick, Vector2 offset)
    {
        var point = stick.Object.ToWorld(new(offset * stick.circleRadius, 0));
        if (UiCamera.Current is { } camera)
            stick.MoveThumb(camera.WorldToScreen(point));
    }

    /// <summary>Press, drag and lift in one frame, so that no aim indicator flashes. False when the stick is hidden or covered.</summary>
    public static bool TryFlick(this RightJoystick stick, Vector2 offset)
    {
        if (VirtualFinger.TouchPoint(stick.Object) == null)
            return false;
        stick.PresetKnob(offset);
        UiCamera.Notify(stick.Object, "OnPress", true);
        UiCamera.Notify(stick.Object, "OnPress", false);
        return true;
    }
}
