namespace Vyr.Desktop;

/// <summary>
/// Fingers that keys and the mouse move over the controls on the screen, since only those can do everything. Controls are named by their
/// path in the scene; where one isn't shown, its key does nothing.
/// </summary>
internal sealed class VirtualFingers
{
    private readonly List<VirtualFinger> fingers = [];

    /// <summary>Once for each world.</summary>
    public void Attach() => Host.Attach(FramePhase.Input, () =>
    {
        // Whoever writes a message doesn't want to walk.
        foreach (var finger in fingers) finger.Follow(isFree: InputField.Selected == null);
    });

    /// <summary>A finger lies on the control as long as the key is held.</summary>
    public VirtualFingers Press(Key key, string control)
    {
        fingers.Add(new KeyFinger(key, control));
        return this;
    }

    /// <summary>Four keys push a stick to the rim of its ground.</summary>
    public VirtualFingers Push(Key up, Key down, Key left, Key right, string stick)
    {
        fingers.Add(new StickFinger(up, down, left, right, stick));
        return this;
    }
}

internal abstract class VirtualFinger(string control)
{
    private readonly int id = Input.NewFingerId();
    private bool isDown;

    /// <summary>Where the finger should be, seen from the control's middle in parts of its half size; null for nowhere.</summary>
    protected abstract Vector2? Wanted { get; }

    public void Follow(bool isFree)
    {
        var place = isFree && Wanted is { } offset ? Find(offset) : null;
        if (place is { } at)
        {
            // A stick begins in its middle.
            if (isDown) InputFeed.FingerMove(id, at);
            else InputFeed.FingerDown(id, Find(Vector2.Zero) ?? at);
        }
        else if (isDown)
        {
            InputFeed.FingerUp(id);
        }
        isDown = place != null;
    }

    private Vector2? Find(Vector2 offset)
    {
        if (Scene.Find(control) is not { } found || UiCamera.For(found.Layer) is not { } camera) return null;
        var half = (found.Get<TouchArea>()?.Edges ?? found.Get<Widget>()?.LocalRect) is { } edges ? new Vector2(edges.Width, edges.Height) / 2 : default;
        return camera.WorldToScreen(found.ToWorld(new(offset * half, 0)));
    }
}

internal sealed class KeyFinger(Key key, string control) : VirtualFinger(control)
{
    protected override Vector2? Wanted => Input.IsHeld(key) ? Vector2.Zero : null;
}

internal sealed class StickFinger(Key up, Key down, Key left, Key right, string stick) : VirtualFinger(stick)
{
    protected override Vector2? Wanted
    {
        get
        {
            var way = new Vector2(Side(right) - Side(left), Side(up) - Side(down));
            return way == Vector2.Zero ? null : Vector2.Normalize(way);
        }
    }

    private static int Side(Key key) => Input.IsHeld(key) ? 1 : 0;
}
