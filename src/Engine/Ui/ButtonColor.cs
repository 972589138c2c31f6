namespace Engine;

/// <summary>Tints a widget when it is hovered, pressed or disabled, and shrinks it slightly while pressed.</summary>
public class ButtonColor : Component
{
    private bool hovered, pressed;
    private Color? normal;
    private Vector3? normalScale;

    /// <summary>Null for this object.</summary>
    [Authored] public SceneObject? Target { get; set; }

    /// <summary>Multiplied with the widget's own colour.</summary>
    [Authored] public Color HoverTint { get; set; } = new(0.94f, 0.94f, 0.94f);
    [Authored] public Color PressTint { get; set; } = new(0.8f, 0.8f, 0.8f);
    [Authored] public Color OffTint { get; set; } = new(0.55f, 0.55f, 0.55f, 0.6f);
    [Authored] public float PressScale { get; set; } = 0.96f;
    [Authored] public float Duration { get; set; } = 0.12f;

    /// <summary>Whether it accepts input. Otherwise its touch area is disabled, and touches reach what lies below.</summary>
    public bool IsUsable
    {
        get => Object.Get<TouchArea>() is not { Enabled: false };
        set
        {
            if (Object.Get<TouchArea>() is not { } area || area.Enabled == value)
                return;
            area.Enabled = value;
            pressed = hovered = false;
            ShowState(instantly: false);
        }
    }

    private SceneObject Shown => Target.OrNull() ?? Object;

    /// <summary>Returns to the normal state without a tween, for pooled pages.</summary>
    public void ShowNormalNow()
    {
        pressed = hovered = false;
        ShowState(instantly: true);
    }

    private protected void ShowState(bool instantly)
    {
        var o = Shown;
        if (!IsCreated || !o.IsAlive())
            return;
        normal ??= o.Get<Widget>()?.Color;
        normalScale ??= o.LocalScale;
        var tint = !IsUsable ? OffTint : pressed ? PressTint : hovered ? HoverTint : Color.White;
        var scale = normalScale.Value * (pressed ? PressScale : 1);
        if (instantly || !o.ActiveInTree)
        {
            foreach (var c in o.Components)
            {
                if (c is Tween { Group: Tween.OwnGroup } tween)
                    tween.Enabled = false;
            }
            o.LocalScale = scale;
            if (normal is { } color && o.Get<Widget>() is { } widget)
                widget.Color = color * tint;
            return;
        }
        if (o.LocalScale != scale)
            TweenScale.Start(o, scale, Duration, Tween.OwnGroup).Ease = TweenEase.Out;
        if (normal is { } own && o.Get<Widget>() is { } shown && shown.Color != own * tint)
            TweenColor.Start(o, own * tint, Duration, Tween.OwnGroup);
    }

    /// <summary>The untinted colour. Set it here rather than on the widget, or the next state change restores the old one.</summary>
    public Color NormalColor
    {
        get => normal ?? Shown.Get<Widget>()?.Color ?? Color.White;
        set
        {
            normal = value;
            ShowState(instantly: true);
        }
    }

    protected internal override void WhenDisabled()
    {
        if (pressed || hovered)
            ShowNormalNow();
    }

    protected internal virtual void OnPress(bool down)
    {
        pressed = down;
        Follow();
    }

    protected internal virtual void OnHover(bool over)
    {
        hovered = over;
        Follow();
    }

    /// <summary>The pointer may leave a button that was disabled under it. That doesn't change its look, which may be another's.</summary>
    private void Follow()
    {
        if (IsUsable)
            ShowState(instantly: false);
    }
}
