/*
 * Plays the tweens of a target that belong to one group and reports when the last is done. UI
 * events arrive through the On methods, and React passes on only the one that matches Trigger;
 * other code may call Play directly. Play sets running to the number of tweens and registers
 * CountDown with each, which raises Finished at zero.
 */
namespace Engine;

public enum PlayTrigger { None, Click, Press, Hover, Select, Enable }
public enum PlayDirection { Forward, Reverse, Toggle }

/// <summary>Plays all tweens of one group on an object, on request or on a UI event.</summary>
public sealed class PlayTween : Component
{
    private readonly List<Tween> playing = [];
    private int running;

    /// <summary>Null for this object.</summary>
    [Authored] public SceneObject? Target { get; set; }
    [Authored] public int Group { get; set; }
    [Authored] public bool IncludesChildren { get; set; }
    [Authored] public PlayTrigger Trigger { get; set; }
    [Authored] public PlayDirection Direction { get; set; }
    [Authored] public bool FromBeginning { get; set; }

    /// <summary>Raised when the last tween has finished.</summary>
    public Signal Finished { get; } = new();

    public bool IsPlaying => running > 0;

    public void Play(bool forward = true)
    {
        var target = Target.OrNull() ?? Object;
        // Only forward play wakes an inactive target.
        if (!target.ActiveInTree && forward)
            target.SetActive(true);
        playing.Clear();
        if (IncludesChildren)
            target.GetAllInChildren(playing, includeInactive: true);
        else
            target.GetAll(playing);
        playing.RemoveAll(tween => tween.Group != Group);
        // Replaces the count of an unfinished play, which then raises no Finished of its own.
        running = playing.Count;
        foreach (var tween in playing)
        {
            // Toggling ignores both the forward argument and FromBeginning.
            if (Direction == PlayDirection.Toggle)
            {
                tween.PlayToggle();
            }
            else
            {
                // Two negatives cancel out: with Reverse, the end of a hover plays forward.
                tween.Play(forward == (Direction == PlayDirection.Forward));
                if (FromBeginning)
                {
                    tween.ResetToBeginning();
                    tween.Play(tween.IsForward);
                }
            }
            tween.Forget(CountDown); // It may still be registered from an unfinished play.
            tween.Then(CountDown);
        }
        // Without a matching tween, no CountDown would ever come.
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
    /// <summary>
    /// Releasing plays the other way, as do the ends of hover and selection.
    /// </summary>
    internal void OnPress(bool down) => React(PlayTrigger.Press, down);
    internal void OnHover(bool over) => React(PlayTrigger.Hover, over);
    internal void OnSelect(bool selected) => React(PlayTrigger.Select, selected);

    private void React(PlayTrigger trigger, bool forward)
    {
        if (Trigger == trigger && Enabled)
            Play(forward);
    }
}
