namespace Vyr.Rendering;

/// <summary>A widget's own sound.</summary>
public sealed class PlaySoundCom : Component
{
    public enum Trigger { OnClick, OnMouseOver, OnMouseOut, OnPress, OnRelease, Custom, OnEnable, OnDisable }

    public AudioClip? audioClip;
    public Trigger trigger;
    public float volume = 1;

    private bool mIsOver;

    private bool canPlay => Enabled && Get<Button>() is null or { Enabled: true };

    protected override void WhenEnabled() => PlayOn(Trigger.OnEnable);
    protected override void WhenDisabled() => PlayOn(Trigger.OnDisable);

    private void PlayOn(Trigger cause)
    {
        if (trigger == cause)
            UIAudioManager.Instance?.PlaySound(audioClip, volume, false);
    }

    public void OnHover(bool isOver)
    {
        if (!IsNew(Trigger.OnMouseOver, isOver) || !canPlay)
            return;
        PlayOn(isOver ? Trigger.OnMouseOver : Trigger.OnMouseOut);
    }

    public void OnPress(bool isPressed)
    {
        if (!IsNew(Trigger.OnPress, isPressed) || !canPlay)
            return;
        PlayOn(isPressed ? Trigger.OnPress : Trigger.OnRelease);
    }

    public void OnClick()
    {
        if (canPlay)
            PlayOn(Trigger.OnClick);
    }

    public void OnSelect(bool isSelected)
    {
        if (canPlay && (!isSelected || UiCamera.Scheme == ControlScheme.Controller))
            OnHover(isSelected);
    }

    /// <summary>Filters out a repeated hover or press state, for the trigger that listens to it.</summary>
    private bool IsNew(Trigger cause, bool state)
    {
        if (trigger != cause)
            return true;
        if (mIsOver == state)
            return false;
        mIsOver = state;
        return true;
    }
}
