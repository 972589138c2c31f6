using Vyr.Battle.Actors;

namespace Vyr.Controls;

/// <summary>
/// What both on-screen sticks are: a widget that turns one finger into offsets, y up the screen and of length 1 at the rim.
/// </summary>
public abstract class ScreenStick : Component
{
    public OnVoidHandler<Vector2> onStart { get; } = new();
    public OnVoidHandler<Vector2> onMove { get; } = new();
    public OnVoidHandler<Vector2> onStop { get; } = new();

    /// <summary>A finger holds it, and the game has not released it.</summary>
    public bool isPressed { get; protected set; }

    protected bool isDraged;

    /// <summary>The finger whose event is being delivered, in pixels.</summary>
    protected static Vector2 TouchPosition => UiCamera.CurrentTouch?.Position ?? default;

    /// <summary>The point lies in the stick's own plane, wherever the camera's is.</summary>
    public Vector3 ScreenToWorld(Vector2 point) => (UiCamera.Current?.ScreenToWorld(point) ?? default) with { Z = Object.Position.Z };

    protected static Vector3 Clamp(Vector3 offset, float radius) =>
        offset.LengthSquared() > radius * radius ? Mathx.Normalize(offset) * radius : offset;

    /// <summary>A ring that floats is pulled along behind the knob.</summary>
    protected static void PullRing(SceneObject ring, SceneObject knob, float radius) =>
        ring.LocalPosition = knob.LocalPosition - Clamp(knob.LocalPosition - ring.LocalPosition, radius);
}
