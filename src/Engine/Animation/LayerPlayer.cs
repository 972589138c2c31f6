namespace Engine;

/// <summary>One layer of an animator: its current state, and the previous one while that fades out.</summary>
internal sealed class LayerPlayer(Animator animator, ControllerLayer layer, int index)
{
    private readonly Dictionary<ControllerState, StateCallback[]> callbacks = [];
    private PlayingState current = new(animator), previous = new(animator);
    private Pose? frozen;
    private bool fadesFromFrozen;
    private float faded, fade;

    public readonly ControllerLayer Layer = layer;
    public float Weight = layer.Weight;

    /// <summary>The bones that it moves.</summary>
    public bool[] Mask { get; private set; } = [];

    public bool IsFading => faded < fade - 1e-4f;
    public StateInfo Current => IsFading ? previous.Info : current.Info;
    public StateInfo Next => IsFading ? current.Info : default;

    public void Bind(bool[] mask)
    {
        Mask = mask;
        frozen = new(mask.Length);
    }

    public void Restart()
    {
        Stop();
        Begin(Layer.States[0], 0);
    }

    public void Stop()
    {
        Leave();
        current.Begin(null, 0);
        previous.Begin(null, 0);
        faded = fade = 0;
    }

    public void Enter(ControllerState state, float fade, double time = 0)
    {
        Leave();
        // A cross-fade that interrupts another starts from a snapshot of the blended pose.
        if (IsFading && fade > 0 && frozen != null)
        {
            var blended = animator.GetScratchPose();
            Sample(blended);
            frozen.Clear();
            frozen.Add(blended, 1);
            fadesFromFrozen = true;
        }
        else
        {
            fadesFromFrozen = false;
        }
        (current, previous) = (previous, current);
        faded = 0;
        this.fade = fade;
        Begin(state, time);
    }

    public void EnterWithRelativeFade(ControllerState state, float fraction) => Enter(state, fraction * Math.Min(current.Info.Length, 10));

    private void Begin(ControllerState state, double time)
    {
        current.Begin(state, time);
        foreach (var parameter in state.Clears)
            animator.Clear(parameter);
        foreach (var callback in CallbacksOf(state))
            Guard(callback, static (c, a, in s, l) => c.WhenEntered(a, s, l));
    }

    private void Leave()
    {
        if (current.State == null)
            return;
        foreach (var callback in CallbacksOf(current.State))
            Guard(callback, static (c, a, in s, l) => c.WhenLeft(a, s, l));
    }

    public void Advance(float seconds, List<ClipEvent> events)
    {
        if (FindTransition() is { } transition)
        {
            foreach (var condition in transition.Conditions)
                animator.ConsumeTrigger(condition.Parameter);
            if (transition.IsFadeRelative)
                EnterWithRelativeFade(transition.Target, transition.Fade);
            else
                Enter(transition.Target, transition.Fade);
        }
        if (IsFading)
            previous.Advance(seconds);
        faded += seconds;
        current.Advance(seconds);
        // A state that is fading out fires no events: a fighter who stopped firing must not shoot again.
        current.CollectEvents(events);
        animator.AddRootYaw(current.TakeYaw());
        if (current.State != null)
        {
            foreach (var callback in CallbacksOf(current.State))
                Guard(callback, static (c, a, in s, l) => c.EachUpdate(a, s, l));
        }
    }

    private Transition? FindTransition()
    {
        foreach (var transition in Layer.FromAny)
        {
            if ((transition.CanReenter || transition.Target != current.State) && CanTransition(transition))
                return transition;
        }
        foreach (var transition in current.State?.Transitions ?? [])
        {
            if (CanTransition(transition))
                return transition;
        }
        return null;
    }

    private bool CanTransition(Transition transition)
    {
        if (current.Time < transition.ExitTime - 1e-4)
            return false;
        foreach (var condition in transition.Conditions)
        {
            if (!condition.Holds(animator.Value(condition.Parameter)))
                return false;
        }
        return true;
    }

    public void Sample(Pose into)
    {
        into.Clear();
        var fraction = IsFading ? faded / fade : 1;
        var blended = fraction * fraction * (3 - 2 * fraction);
        if (blended < 1 && fadesFromFrozen)
            into.Add(frozen!, 1 - blended);
        else
            previous.Sample(into, 1 - blended);
        current.Sample(into, blended);
    }

    private StateCallback[] CallbacksOf(ControllerState state)
    {
        if (state.Callbacks.Count == 0)
            return [];
        if (!callbacks.TryGetValue(state, out var instances))
            callbacks[state] = instances = [.. state.Callbacks.Select(type => (StateCallback)Activator.CreateInstance(type)!)];
        return instances;
    }

    private delegate void Call(StateCallback callback, Animator animator, in StateInfo state, int layer);

    private void Guard(StateCallback callback, Call call)
    {
        try
        {
            call(callback, animator, current.Info, index);
        }
        catch (Exception error)
        {
            Lifecycle.Report(error, animator);
        }
    }
}
