// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Lobby.fsm;

/// <summary>Plays the clip of its own name while it is current. An <see cref="AnimTransition"/> that leads here fades it in.</summary>
public class AnimState : State
{
    public readonly ClipPlayer anim;

    /// <summary>The state above counts as playing this one's clip.</summary>
    public bool syncGroupNTime;

    private bool isPlayed;

    public AnimState(string name, ClipPlayer anim, State? parent = null) : base(name, parent)
    {
        this.anim = anim;
        curAnimName = name;
        onEnter = (from, _) =>
        {
            previous = from;
            if (!isPlayed)
                Play(null);
        };
        onExit = (_, _) => isPlayed = false;
    }

    public string curAnimName
    {
        get;
        set
        {
            field = value;
            if (syncGroupNTime && parent is AnimState above)
                above.curAnimName = value;
        }
    }

    /// <summary>Passes of the current clip; 1 for one that has ended.</summary>
    public float normalizedTime => anim[curAnimName] is { } clip ? clip.IsPlaying ? (float)clip.NormalizedTime : 1 : 0;

    /// <summary>Where the machine was before.</summary>
    internal State? previous { get; private set; }

    public AnimTransition to(State target, float duration, bool syncNTime = false)
    {
        var transition = Add<AnimTransition>(target);
        transition.duration = duration;
        transition.syncNTime = syncNTime;
        return transition;
    }

    /// <param name="transition">Null when the machine begins here.</param>
    public virtual void Play(AnimTransition? transition)
    {
        isPlayed = true;
        PlayClip(name, transition);
    }

    public virtual void SyncSpeed(float speed)
    {
        if (anim[curAnimName] is { } clip)
            clip.Speed = speed;
    }

    /// <summary>A state of its own for the same clip.</summary>
    public virtual AnimState Clone(State parent)
    {
        var copy = name + "_clone";
        if (anim[name] is { } clip)
            anim.Add(clip.Clip, copy);
        return new(copy, anim, parent);
    }

    protected void Played() => isPlayed = true;

    protected void PlayClip(string clipName, AnimTransition? transition)
    {
        if (anim[clipName] is not { } clip)
        {
            EngineLog.Error($"FSM error: there is no clip '{clipName}'");
            return;
        }
        // A state lasts until something leads out of it, and so does its last pose.
        if (clip.Wrap == ClipWrap.Once)
            clip.Wrap = ClipWrap.ClampForever;
        if (transition != null)
            transition.scale = clip.Speed > 0 ? 1 / clip.Speed : 1;
        var start = transition is { syncNTime: true, source: AnimState before } ? before.normalizedTime : 0;
        anim.Play(clipName, transition?.duration ?? 0);
        clip.NormalizedTime = start;
        curAnimName = clipName;
    }
}

/// <summary>Moves one part of the body, over what the rest does.</summary>
public class BodypartAnimState(string name, ClipPlayer anim, SceneObject bodypart, State? parent = null) : AnimState(name, anim, parent)
{
    public override void Play(AnimTransition? transition)
    {
        if (anim[name] is { } clip)
        {
            clip.Layer = 1;
            clip.Subtree = bodypart;
            clip.Wrap = ClipWrap.ClampForever;
        }
        base.Play(transition);
    }
}

/// <summary>Has no clip of its own, only those of the states inside.</summary>
public class GroupAnimState(string name, ClipPlayer anim, State? parent = null) : AnimState(name, anim, parent)
{
    /// <summary>One way in; the first whose conditions hold is taken.</summary>
    public AnimTransition routeIn(State target, float duration, bool syncNTime = false)
    {
        var transition = new AnimTransition { source = this, target = target, duration = duration, syncNTime = syncNTime };
        (routeInTransitions ??= []).Add(transition);
        return transition;
    }

    public override void Play(AnimTransition? transition)
    {
        Played();
        if (!hasRouteIn)
            (initState as AnimState)?.Play(transition);
    }

    public override AnimState Clone(State parent)
    {
        var copy = new GroupAnimState(name + "_clone", anim, parent);
        foreach (var child in children.OfType<AnimState>())
            child.Clone(copy);
        return copy;
    }
}

public class NullAnimState(string name, ClipPlayer anim, State? parent = null) : AnimState(name, anim, parent)
{
    public override void Play(AnimTransition? transition) => Played();

    public override AnimState Clone(State parent) => new NullAnimState(name + "_clone", anim, parent);
}

/// <summary>Lets the clip of the state before it fade away, and nothing take its place.</summary>
public class NullBlendToStopAnimState : NullAnimState
{
    private string? fading;

    public NullBlendToStopAnimState(string name, ClipPlayer anim, State? parent = null) : base(name, anim, parent)
    {
        onAction += _ => Stop();
        onExit += (_, _) => Stop();
    }

    public override void Play(AnimTransition? transition)
    {
        base.Play(transition);
        fading = (transition?.source as AnimState)?.curAnimName;
        if (fading != null)
            anim.Blend(fading, 0, transition!.duration);
    }

    private void Stop()
    {
        if (fading != null)
            anim.Stop(fading);
    }
}
