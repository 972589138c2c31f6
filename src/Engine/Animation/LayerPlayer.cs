namespace Engine;

/// <summary>The playback state of one controller state: its normalized time and its clips' blend weights.</summary>
internal sealed class PlayingState(Animator animator)
{
    private float[] weights = new float[4];
    private double before;

    public ControllerState? State;
    public double Time;

    /// <summary>Seconds of one cycle at speed 1.</summary>
    public float Length { get; private set; } = 1;
    public bool Loops { get; private set; }

    public StateInfo Info
    {
        get
        {
            if (State == null)
                return default;
            var speed = Math.Abs(Speed);
            return new(State.Name, State.Hash, State.Tag, Time, speed > 1e-6f ? Length / speed : float.PositiveInfinity, Loops);
        }
    }

    private float Speed => State!.Speed * (State.SpeedParameter < 0 ? 1 : animator.Value(State.SpeedParameter));

    public void Begin(ControllerState? state, double time)
    {
        State = state;
        Time = before = time;
        UpdateWeights();
    }

    public void Advance(float seconds)
    {
        if (State == null)
            return;
        UpdateWeights();
        before = Time;
        Time = Math.Max(Time + seconds * Speed / Math.Max(Length, 1e-4f), 0);
    }

    private void UpdateWeights()
    {
        if (State is not { Motions: { Count: > 0 } motions })
        {
            Length = 1;
            Loops = false;
            return;
        }
        if (weights.Length < motions.Count)
            weights = new float[motions.Count];
        if (State.BlendX < 0)
            weights[0] = 1;
        else
            Blend.ComputeWeights(motions, new(animator.Value(State.BlendX), State.BlendY < 0 ? 0 : animator.Value(State.BlendY)), weights);
        var length = 0f;
        for (var i = 0; i < motions.Count; i++)
            length += weights[i] > 0 ? weights[i] * animator.Clip(motions[i].Clip).Length : 0;
        Length = length;
        Loops = animator.Clip(motions[0].Clip).Loops;
    }

    public void Sample(Pose into, float weight)
    {
        if (State == null || weight <= 0)
            return;
        var fraction = (float)(Loops ? Time - Math.Floor(Time) : Math.Min(Time, 1));
        for (var i = 0; i < State.Motions.Count; i++)
        {
            if (weights[i] <= 0)
                continue;
            var clip = animator.Clip(State.Motions[i].Clip);
            into.Add(clip, animator.Rig.BonesOf(clip), animator.Rig, fraction * clip.Length, weight * weights[i]);
        }
    }

    /// <summary>The root yaw, in degrees, of the last advance.</summary>
    public float TakeYaw()
    {
        var turned = 0f;
        for (var i = 0; State != null && i < State.Motions.Count; i++)
        {
            if (weights[i] <= 0 || animator.Clip(State.Motions[i].Clip) is not { Yaw: { } yaw } clip)
                continue;
            turned += weights[i] * (YawAt(Time) - YawAt(before));

            float YawAt(double time)
            {
                var cycles = Loops ? Math.Floor(time) : 0;
                return (float)cycles * yaw.Evaluate(clip.Length) + yaw.Evaluate((float)Math.Min(time - cycles, 1) * clip.Length);
            }
        }
        return turned;
    }

    /// <summary>The events of the last advance. In a blend tree only the dominant clip fires them, or they would fire twice.</summary>
    public void CollectEvents(List<ClipEvent> into)
    {
        if (State is not { Motions.Count: > 0 } || Time <= before || !Loops && before >= 1)
            return;
        var dominant = 0;
        for (var i = 1; i < State.Motions.Count; i++)
            dominant = weights[i] > weights[dominant] ? i : dominant;
        var clip = animator.Clip(State.Motions[dominant].Clip);
        if (clip.Events.Length == 0)
            return;
        var last = Loops ? Math.Floor(Time) : 0;
        for (var cycle = Loops ? Math.Floor(before) : 0; cycle <= last; cycle++)
        {
            foreach (var e in clip.Events)
            {
                var at = cycle + e.Time / clip.Length;
                // A clip that does not loop still fires the events on its last frame.
                if (at >= before && (at < Time || !Loops && Time >= 1))
                    into.Add(e);
            }
        }
    }
}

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
    public bool[] Mask = [];

    public bool IsFading => faded < fade - 1e-4f;
    public StateInfo Current => IsFading ? previous.Info : current.Info;
    public StateInfo Next => IsFading ? current.Info : default;

    public void Prepare(int bones) => frozen = new(bones);

    public void Restart()
    {
        Leave();
        faded = fade = 0;
        previous.Begin(null, 0);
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
