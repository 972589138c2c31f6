namespace Engine;

/// <summary>A state while it plays: how far it is, and how much of each of its clips shows.</summary>
internal sealed class PlayingState(Animator animator)
{
    private float[] _weights = new float[4];
    private double _before;

    public ControllerState? State;
    public double Time;

    /// <summary>Seconds of one pass at normal speed.</summary>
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
        Time = _before = time;
        Weigh();
    }

    public void Advance(float seconds)
    {
        if (State == null)
            return;
        Weigh();
        _before = Time;
        Time = Math.Max(Time + seconds * Speed / Math.Max(Length, 1e-4f), 0);
    }

    private void Weigh()
    {
        if (State is not { Motions: { Count: > 0 } motions })
        {
            (Length, Loops) = (1, false);
            return;
        }
        if (_weights.Length < motions.Count)
            _weights = new float[motions.Count];
        if (State.BlendX < 0)
            _weights[0] = 1;
        else
            Blend.Weigh(motions, new(animator.Value(State.BlendX), State.BlendY < 0 ? 0 : animator.Value(State.BlendY)), _weights);
        var length = 0f;
        for (var i = 0; i < motions.Count; i++)
            length += _weights[i] > 0 ? _weights[i] * animator.Clip(motions[i].Clip).Length : 0;
        (Length, Loops) = (length, animator.Clip(motions[0].Clip).Loops);
    }

    public void Sample(Pose into, float weight)
    {
        if (State == null || weight <= 0)
            return;
        var part = (float)(Loops ? Time - Math.Floor(Time) : Math.Min(Time, 1));
        for (var i = 0; i < State.Motions.Count; i++)
        {
            if (_weights[i] <= 0)
                continue;
            var clip = animator.Clip(State.Motions[i].Clip);
            into.Add(clip, animator.Rig.BonesOf(clip), animator.Rig, part * clip.Length, weight * _weights[i]);
        }
    }

    /// <summary>By how much the clips turned the object in the last advance.</summary>
    public float TakeYaw()
    {
        var turned = 0f;
        for (var i = 0; State != null && i < State.Motions.Count; i++)
        {
            if (_weights[i] <= 0 || animator.Clip(State.Motions[i].Clip) is not { Yaw: { } yaw } clip)
                continue;
            turned += _weights[i] * (YawAt(Time) - YawAt(_before));

            float YawAt(double time)
            {
                var passes = Loops ? Math.Floor(time) : 0;
                return (float)passes * yaw.Evaluate(clip.Length) + yaw.Evaluate((float)Math.Min(time - passes, 1) * clip.Length);
            }
        }
        return turned;
    }

    /// <summary>The calls that fell into the last advance. In a blend the clip that shows most makes them, or a mix would fire twice.</summary>
    public void CollectEvents(List<ClipEvent> into)
    {
        if (State is not { Motions.Count: > 0 } || Time <= _before || !Loops && _before >= 1)
            return;
        var most = 0;
        for (var i = 1; i < State.Motions.Count; i++)
            most = _weights[i] > _weights[most] ? i : most;
        var clip = animator.Clip(State.Motions[most].Clip);
        if (clip.Events.Length == 0)
            return;
        var last = Loops ? Math.Floor(Time) : 0;
        for (var pass = Loops ? Math.Floor(_before) : 0; pass <= last; pass++)
        {
            foreach (var e in clip.Events)
            {
                var at = pass + e.Time / clip.Length;
                // A clip that stops at its end still makes the calls that stand there.
                if (at >= _before && (at < Time || !Loops && Time >= 1))
                    into.Add(e);
            }
        }
    }
}

/// <summary>One layer of an animator: the state that it is in, and the one that still fades out.</summary>
internal sealed class LayerPlayer(Animator animator, ControllerLayer layer, int index)
{
    private readonly Dictionary<ControllerState, StateCallback[]> _callbacks = [];
    private PlayingState _current = new(animator), _previous = new(animator);
    private Pose? _frozen;
    private bool _fadesFromFrozen;
    private float _faded, _fade;

    public readonly ControllerLayer Layer = layer;
    public float Weight = layer.Weight;
    public bool[] Mask = [];

    public bool IsFading => _faded < _fade - 1e-4f;
    public StateInfo Current => IsFading ? _previous.Info : _current.Info;
    public StateInfo Next => IsFading ? _current.Info : default;

    public void Prepare(int bones) => _frozen = new(bones);

    public void Restart()
    {
        Leave();
        _faded = _fade = 0;
        _previous.Begin(null, 0);
        Begin(Layer.States[0], 0);
    }

    public void Stop()
    {
        Leave();
        _current.Begin(null, 0);
        _previous.Begin(null, 0);
        _faded = _fade = 0;
    }

    public void Enter(ControllerState state, float fade, double time = 0)
    {
        Leave();
        // A new fade that comes in the middle of another starts from what shows at this moment.
        if (IsFading && fade > 0 && _frozen != null)
        {
            var shown = animator.Borrow();
            Sample(shown);
            _frozen.Clear();
            _frozen.Add(shown, 1);
            _fadesFromFrozen = true;
        }
        else
        {
            _fadesFromFrozen = false;
        }
        (_current, _previous) = (_previous, _current);
        (_faded, _fade) = (0, fade);
        Begin(state, time);
    }

    public void EnterOverPart(ControllerState state, float part) => Enter(state, part * Math.Min(_current.Info.Length, 10));

    private void Begin(ControllerState state, double time)
    {
        _current.Begin(state, time);
        foreach (var parameter in state.Clears)
            animator.Clear(parameter);
        foreach (var callback in CallbacksOf(state))
            Guard(callback, static (c, a, in s, l) => c.WhenEntered(a, s, l));
    }

    private void Leave()
    {
        if (_current.State == null)
            return;
        foreach (var callback in CallbacksOf(_current.State))
            Guard(callback, static (c, a, in s, l) => c.WhenLeft(a, s, l));
    }

    public void Advance(float seconds, List<ClipEvent> events)
    {
        if (FindTransition() is { } transition)
        {
            foreach (var condition in transition.Conditions)
                animator.Use(condition.Parameter);
            if (transition.FadeIsPart)
                EnterOverPart(transition.Target, transition.Fade);
            else
                Enter(transition.Target, transition.Fade);
        }
        if (IsFading)
            _previous.Advance(seconds);
        _faded += seconds;
        _current.Advance(seconds);
        // What a state does while it fades out concerns nobody: a fighter who stopped firing fires no more.
        _current.CollectEvents(events);
        animator.Turn(_current.TakeYaw());
        if (_current.State != null)
        {
            foreach (var callback in CallbacksOf(_current.State))
                Guard(callback, static (c, a, in s, l) => c.EachUpdate(a, s, l));
        }
    }

    private Transition? FindTransition()
    {
        foreach (var transition in Layer.FromAny)
        {
            if ((transition.Again || transition.Target != _current.State) && IsOpen(transition))
                return transition;
        }
        foreach (var transition in _current.State?.Transitions ?? [])
        {
            if (IsOpen(transition))
                return transition;
        }
        return null;
    }

    private bool IsOpen(Transition transition)
    {
        if (_current.Time < transition.After - 1e-4)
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
        var part = IsFading ? _faded / _fade : 1;
        var shown = part * part * (3 - 2 * part);
        if (shown < 1 && _fadesFromFrozen)
            into.Add(_frozen!, 1 - shown);
        else
            _previous.Sample(into, 1 - shown);
        _current.Sample(into, shown);
    }

    private StateCallback[] CallbacksOf(ControllerState state)
    {
        if (state.Callbacks.Count == 0)
            return [];
        if (!_callbacks.TryGetValue(state, out var made))
            _callbacks[state] = made = [.. state.Callbacks.Select(type => (StateCallback)Activator.CreateInstance(type)!)];
        return made;
    }

    private delegate void Call(StateCallback callback, Animator animator, in StateInfo state, int layer);

    private void Guard(StateCallback callback, Call call)
    {
        try { call(callback, animator, _current.Info, index); }
        catch (Exception error) { Lifecycle.Report(error, animator); }
    }
}
