namespace Engine;

/// <summary>A widget to press. Brings its own touch area.</summary>
public sealed class Button : ButtonColor
{
    /// <summary>The button whose click is being delivered.</summary>
    public static Button? Current { get; private set; }

    /// <summary>Any button went down: where a game plays its sound.</summary>
    public static Signal<Button> AnyPressed { get; } = new();

    /// <summary>What <see cref="AnyPressed"/> plays; empty for the usual one.</summary>
    [Authored] public string Sound { get; set; } = "";

    public Signal Clicked { get; } = new();

    protected internal override void WhenCreated() => Object.GetOrAdd<TouchArea>();

    protected internal override void OnPress(bool down)
    {
        base.OnPress(down);
        if (down)
            AnyPressed.Raise(this);
    }

    internal void OnClick()
    {
        if (!Enabled)
            return;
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
