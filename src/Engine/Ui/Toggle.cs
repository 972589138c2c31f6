/*
 * Holds an on/off value that clicks, keys and code change, and keeps at most one toggle on among
 * the enabled ones of a group. Input goes through OnClick to Set, which stores the value, turns
 * the others off, updates the mark and raises Changed. The static Active list holds the enabled
 * toggles, so Chosen and the group logic pass over disabled ones.
 */
namespace Engine;

/// <summary>A check box, or with a group number a radio button.</summary>
public sealed class Toggle : Component
{
    private static readonly List<Toggle> Active = [];
    private bool value;

    /// <summary>Fades in and out with the value.</summary>
    [Authored] public SceneObject? Mark { get; set; }

    /// <summary>0 for no group.</summary>
    [Authored] public int Group { get; set; }

    /// <summary>Whether a click may turn off the group's selected toggle.</summary>
    [Authored] public bool MayBeNone { get; set; }
    [Authored] public float Duration { get; set; } = 0.12f;

    public Signal<bool> Changed { get; } = new();

    [Authored]
    public bool Value
    {
        get => value;
        // Assignments before creation raise no Changed.
        set => Set(value, notify: IsCreated);
    }

    /// <summary>The selected toggle of a group.</summary>
    public static Toggle? Chosen(int group) => Active.Find(toggle => toggle.Group == group && toggle.value);

    public void Set(bool value, bool notify = true)
    {
        if (this.value == value)
            return;
        this.value = value;
        if (value && Group != 0)
        {
            // Iterates over a copy because Changed listeners may enable or disable toggles, which
            // alters Active. The others raise Changed(false) before this one raises Changed(true).
            foreach (var other in Active.ToArray())
            {
                if (other != this && other.Group == Group)
                    other.Set(false, notify);
            }
        }
        ShowMark(instantly: !IsStarted);
        if (notify)
            Changed.Raise(value);
    }

    private void ShowMark(bool instantly)
    {
        // A value set before creation shows later, when WhenCreated calls this.
        if (!IsCreated || !Mark.IsAlive() || Mark.Get<UiRect>() is not { } rect)
            return;
        var alpha = value ? 1 : 0;
        if (instantly || Duration <= 0 || !Mark.ActiveInTree)
            rect.Alpha = alpha;
        else
            TweenAlpha.Start(Mark, alpha, Duration, Tween.OwnGroup);
    }

    protected internal override void WhenCreated()
    {
        Object.GetOrAdd<TouchArea>();
        ShowMark(instantly: true);
    }

    protected internal override void WhenEnabled() => Active.Add(this);
    protected internal override void WhenDisabled() => Active.Remove(this);

    internal void OnClick()
    {
        // Clicking the selected toggle of a group does nothing unless MayBeNone is set; without a
        // group each click flips the value.
        if (Enabled && (Group == 0 || !value || MayBeNone))
            Set(!value);
    }

    internal void OnKey(Key key)
    {
        if (UiCamera.Presses(key))
            Object.Send("OnClick");
    }
}
