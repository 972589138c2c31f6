namespace Vyr.Lobby.fsm;

/// <summary>The way from one state to another. A plain one is done in the tick in which it begins.</summary>
public class Transition
{
    public State? source;
    public State target = null!;
    public Func<bool> onCheck = static () => false;
    public Action? onStart;

    /// <summary>Every tick while it lasts; true ends it.</summary>
    public Func<bool> onTransition = static () => true;

    public Action? onEnd;

    public Machine? machine => source?.machine;

    /// <summary>A hook: this transition continues another one into or out of a group.</summary>
    public virtual void OnRouteFrom(Transition transition) { }

    internal virtual void Begin() => onStart?.Invoke();

    internal virtual bool Advance() => onTransition();
}

/// <summary>A transition that lasts for a duration.</summary>
public class TimerTransition : Transition
{
    /// <summary>Gets the progress, 0 to 1.</summary>
    public Action<float>? onTick;

    public float timer;

    /// <summary>Seconds of game time.</summary>
    public virtual float duration { get; set; }

    internal override void Begin()
    {
        timer = 0;
        base.Begin();
    }

    internal override bool Advance()
    {
        timer += Clock.FrameTime;
        onTick?.Invoke(duration > 0 ? timer / duration : 0);
        return timer >= duration;
    }
}

public class Event(int id = Event.UNKNOWN) : EventArgs
{
    public const int UNKNOWN = -1, NULL = 0, NEXT = 1, TRIGGER = 2, FINISHED = 3, USER_FIELD = 1000;

    public int id = id;
}
