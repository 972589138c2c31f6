namespace Engine;

public enum PlayTrigger { None, Click, Press, Hover, Select, Enable }
public enum PlayDirection { Forward, Reverse, Toggle }

/// <summary>Plays all tweens of one group on an object, by hand or when something happens to its own object.</summary>
public sealed class PlayTween : Component
{
    private readonly List<Tween> playing = [];
    private int running;

    /// <summary>Null is its own object.</summary>
    [Authored] public SceneObject? Target { get; set; }
    [Authored] public int Group { get; set; }
    [Authored] public bool IncludesChildren { get; set; }
    [Authored] public PlayTrigger Trigger { get; set; }
    [Authored] public PlayDirection Direction { get; set; }
    [Authored] public bool FromBeginning { get; set; }

    /// <summary>When the last of them has arrived.</summary>
    public Signal Finished { get; } = new();

    public bool IsPlaying => running > 0;

    public void Play(bool forward = true)
    {
        var target = Target.OrNull() ?? Object;
        if (!target.ActiveInTree && forward)
            target.SetActive(true);
        playing.Clear();
        if (IncludesChildren)
            target.GetAllInChildren(playing, includeInactive: true);
        else
            target.GetAll(playing);
        playing.RemoveAll(tween => tween.Group != Group);
        running = playing.Count;
        foreach (var tween in playing)
        {
            if (Direction == PlayDirection.Toggle)
            {
                tween.PlayToggle();
            }
            else
            {
                tween.Play(forward == (Direction == PlayDirection.Forward));
                if (FromBeginning)
                {
                    tween.ResetToBeginning();
                    tween.Play(tween.IsForward);
                }
            }
            tween.Forget(CountDown); // it may still be on its way from the last time
            tween.Then(CountDown);
        }
        if (running == 0)
            Finished.Raise();
    }

    private void CountDown()
    {
        if (running > 0 && --running == 0)
            Finished.Raise();
    }

    protected internal override void WhenEnabled()
    {
        if (Trigger == PlayTrigger.Enable)
            Play();
    }

    internal void OnClick() => React(PlayTrigger.Click, true);
    internal void OnPress(bool down) => React(PlayTrigger.Press, down);
    internal void OnHover(bool over) => React(PlayTrigger.Hover, over);
    internal void OnSelect(bool selected) => React(PlayTrigger.Select, selected);

    private void React(PlayTrigger trigger, bool forward)
    {
        if (Trigger == trigger && Enabled)
            Play(forward);
    }
}
