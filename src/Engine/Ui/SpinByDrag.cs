namespace Engine;

/// <summary>Rotates an object about its vertical axis while this one is dragged.</summary>
public sealed class SpinByDrag : Component
{
    /// <summary>Null for this object.</summary>
    [Authored] public SceneObject? Target { get; set; }

    /// <summary>Degrees per unit.</summary>
    [Authored] public float Speed { get; set; } = 0.5f;

    protected internal override void WhenCreated() => Object.GetOrAdd<TouchArea>().KeepsDrags = true;

    internal void OnDrag(Vector2 delta)
    {
        if (!Enabled)
            return;
        if (UiCamera.CurrentTouch is { } touch)
            touch.ClickCancelled = true;
        var target = Target.OrNull() ?? Object;
        target.LocalRotation =
            Quaternion.Normalize(Mathx.Euler(0, -delta.X * UiRoot.PixelSizeAt(Object) * Speed, 0) * target.LocalRotation);
    }
}
