namespace Engine;

/// <summary>A clickable widget. It adds its own touch area.</summary>
public sealed class Button : ButtonColor
{
    /// <summary>The button whose click is being dispatched.</summary>
    public static Button? Current { get; private set; }

    /// <summary>Raised when any button is pressed and let go, by whatever device, so that the game can play its sound.</summary>
    public static Signal<Button> AnyPressed { get; } = new();

    /// <summary>The sound for listeners of <see cref="AnyPressed"/>; empty for the default.</summary>
    [Authored] public string Sound { get; set; } = "";

    public Signal Clicked { get; } = new();

    protected internal override void WhenCreated() => Object.GetOrAdd<TouchArea>();

    internal void OnClick()
    {
        if (!Enabled)
            return;
        AnyPressed.Raise(this);
        Current = this;
        Clicked.Raise();
        Current = null;
    }

    internal void OnKey(Key key)
    {
        if (UiCamera.Presses(key))
            Object.Send("OnClick");
    }
}
