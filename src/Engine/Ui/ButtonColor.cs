namespace Engine;

/// <summary>Tints a widget while a finger is on it, and makes it a little smaller while pressed.</summary>
public class ButtonColor : Component
{
    private bool _hovered, _pressed;
    private Color? _normal;
    private Vector3? _normalScale;

    /// <summary>Null is its own object.</summary>
    [Authored] public SceneObject? Target { get; set; }

    /// <summary>Multiplied with the widget's own colour.</summary>
    [Authored] public Color HoverTint { get; set; } = new(0.94f, 0.94f, 0.94f);
    [Authored] public Color PressTint { get; set; } = new(0.8f, 0.8f, 0.8f);
    [Authored] public Color OffTint { get; set; } = new(0.55f, 0.55f, 0.55f, 0.6f);
    [Authored] public float PressScale { get; set; } = 0.96f;
    [Authored] public float Duration { get; set; } = 0.12f;

    /// <summary>Whether it takes fingers. Switched off it has no touch area, so they reach what lies below.</summary>
    public bool IsUsable
    {
        get => Object.Get<TouchArea>() is not { Enabled: false };
        set
        {
            if (Object.Get<TouchArea>() is not { } area || area.Enabled == value)
                return;
            area.Enabled = value;
            _pressed = _hovered = false;
            ShowState(instantly: false);
        }
    }

    private SceneObject Shown => Target.OrNull() ?? Object;

    /// <summary>Without any motion, for pages that are reused.</summary>
    public void ShowNormalNow()
    {
        _pressed = _hovered = false;
        ShowState(instantly: true);
    }

    private protected void ShowState(bool instantly)
    {
        var o = Shown;
        if (!IsCreated || !o.IsAlive())
            return;
        _normal ??= o.Get<Widget>()?.Color;
        _normalScale ??= o.LocalScale;
        var tint = !IsUsable ? OffTint : _pressed ? PressTint : _hovered ? HoverTint : Color.White;
        var scale = _normalScale.Value * (_pressed ? PressScale : 1);
        if (instantly || !o.ActiveInTree)
        {
            foreach (var c in o.Components)
            {
                if (c is Tween { Group: Tween.OwnGroup } tween)
                    tween.Enabled = false;
            }
            o.LocalScale = scale;
            if (_normal is { } color && o.Get<Widget>() is { } widget)
                widget.Color = color * tint;
            return;
        }
        if (o.LocalScale != scale)
            TweenScale.Start(o, scale, Duration, Tween.OwnGroup).Ease = TweenEase.Out;
        if (_normal is { } own && o.Get<Widget>() is { } shown && shown.Color != own * tint)
            TweenColor.Start(o, own * tint, Duration, Tween.OwnGroup);
    }

    /// <summary>The colour without any state. Set it here, or the next state brings the old one back.</summary>
    public Color NormalColor
    {
        get => _normal ?? Shown.Get<Widget>()?.Color ?? Color.White;
        set
        {
            _normal = value;
            ShowState(instantly: true);
        }
    }

    protected internal override void WhenDisabled()
    {
        if (_pressed || _hovered)
            ShowNormalNow();
    }

    protected internal virtual void OnPress(bool down)
    {
        _pressed = down;
        ShowState(instantly: false);
    }

    protected internal virtual void OnHover(bool over)
    {
        _hovered = over;
        ShowState(instantly: false);
    }
}
