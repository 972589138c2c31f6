// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Lobby.fsm;

/// <summary>
/// Fades from one clip into the next. All conditions that it was given must hold; without any it is only a way into a group.
/// </summary>
public class AnimTransition : TimerTransition
{
    /// <summary>Shared, since it only tells a state how long to fade.</summary>
    private static readonly AnimTransition routing = new();

    /// <summary>The next clip begins where the last one is.</summary>
    public bool syncNTime;

    /// <summary>A clip that plays faster fades in faster.</summary>
    public float scale = 1;

    private readonly List<Func<bool>> conditions = [];
    private bool isRouted;

    public AnimTransition() =>
        onCheck = () => conditions.Count > 0 ? conditions.TrueForAll(holds => holds()) : target.parent is { hasRouteIn: true };

    public override float duration
    {
        get => base.duration * scale;
        set => base.duration = value;
    }

    public AnimTransition when(Func<bool> check)
    {
        conditions.Add(check);
        return this;
    }

    /// <summary>Holds once the source's clip has reached that normalised time, plus an offset in seconds.</summary>
    public AnimTransition after(float normalizedTime, float offset = 0) => when(() =>
    {
        if (source is not AnimState state)
            return false;
        var normalizedOffset = state.anim[state.curAnimName] is { Clip.Length: > 0 } clip ? offset / clip.Clip.Length : 0;
        return state.normalizedTime >= normalizedTime + normalizedOffset;
    });

    /// <summary>Only if the machine came from one of these states.</summary>
    public AnimTransition from(params string[] states) =>
        when(() => source is AnimState { previous: { } before } && states.Contains(before.name));

    /// <summary>Holds whenever the other transition's conditions do.</summary>
    public AnimTransition sync(AnimTransition other) => when(() => other.onCheck());

    public override void OnRouteFrom(Transition transition)
    {
        if (target is not AnimState state)
            return;
        isRouted = true;
        if (transition is not TimerTransition timed)
        {
            state.Play(this);
            return;
        }
        routing.source = transition.source;
        routing.syncNTime = syncNTime;
        routing.scale = 1;
        routing.duration = timed.duration + duration;
        state.Play(routing);
    }

    internal override void Begin()
    {
        base.Begin();
        // A target that was reached by a route is playing already.
        if (!isRouted)
            (target as AnimState)?.Play(this);
        isRouted = false;
    }
}
