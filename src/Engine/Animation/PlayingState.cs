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
