namespace Engine;

public enum AnimatorCulling
{
    Always,
    /// <summary>States and events keep running while the object is culled, but no new pose is sampled.</summary>
    StopWhenUnseen,
}

/// <summary>
/// Plays a controller on the nodes below its object. Each frame runs state callbacks, then clip events, and only then writes the new pose,
/// so an event sees the pose that was last drawn.
/// </summary>
public sealed partial class Animator : Component
{
    private readonly List<ClipEvent> events = [];
    private AnimatorController? controller;
    private float[] values = [];
    private LayerPlayer[] layers = [];
    private Pose result = new(0), layerPose = new(0), scratchPose = new(0);
    private int boundVersion = -1;
    private readonly List<int> consumedTriggers = [];
    private float pendingYaw;
    private bool hasPose;
    private Renderer? body;

    [Authored]
    public AnimatorController? Controller
    {
        get => controller;
        set
        {
            var sameStates = controller?.Graph == value?.Graph;
            controller = value;
            boundVersion = -1;
            if (sameStates)
                return;
            values = value == null ? [] : [.. value.Parameters.Select(parameter => parameter.Default)];
            StopLayers();
            layers = [];
            if (IsRunning)
                Start();
        }
    }

    public AnimatorCulling Culling;
    public float Speed = 1;

    /// <summary>Keeps playing at time scale 0.</summary>
    public bool IgnoresTimeScale;

    internal Rig Rig { get; } = new();

    /// <summary>The hash that addresses a parameter or state without a string (FNV-1a).</summary>
    public static int Hash(ReadOnlySpan<char> name)
    {
        var hash = 2166136261;
        foreach (var c in name)
            hash = (hash ^ c) * 16777619;
        return (int)hash;
    }

    protected internal override void WhenEnabled() => Start();

    protected internal override void WhenDisabled() => StopLayers();

    private void Start()
    {
        if (controller == null)
            return;
        if (layers.Length == 0)
            layers = [.. controller.Graph.Layers.Select((layer, i) => new LayerPlayer(this, layer, i))];
        Bind();
        hasPose = false;
        foreach (var layer in layers)
            layer.Restart();
        Running.Add(this);
    }

    private void StopLayers()
    {
        foreach (var layer in layers)
            layer.Stop();
        Running.Remove(this);
    }

    // States

    public int LayerCount => layers.Length;

    /// <summary>The state that a layer plays; during a cross-fade, the one that fades out.</summary>
    public StateInfo CurrentState(int layer = 0) => (uint)layer < layers.Length ? layers[layer].Current : default;

    /// <summary>The state that is fading in.</summary>
    public StateInfo NextState(int layer = 0) => (uint)layer < layers.Length ? layers[layer].Next : default;

    public bool IsFading(int layer = 0) => (uint)layer < layers.Length && layers[layer].IsFading;

    public void SetLayerWeight(int layer, float weight)
    {
        if ((uint)layer < layers.Length)
            layers[layer].Weight = Math.Clamp(weight, 0, 1);
    }

    /// <summary>Jumps to a state at a normalized time, on the first layer that has it. False if no layer does.</summary>
    public bool Play(string state, double time = 0) => Play(Hash(state), time);

    public bool Play(int state, double time = 0)
    {
        if (!IsRunning)
            return false;
        foreach (var layer in layers)
        {
            if (layer.Layer.Find(state) is not { } found)
                continue;
            layer.Enter(found, 0, time);
            return true;
        }
        return false;
    }

    /// <summary>Cross-fades into a state. The fade lasts the given fraction of the current state's length.</summary>
    public bool CrossFade(string state, float fraction) => CrossFade(Hash(state), fraction);

    public bool CrossFade(int state, float fraction)
    {
        if (!IsRunning)
            return false;
        foreach (var layer in layers)
        {
            if (layer.Layer.Find(state) is not { } found)
                continue;
            layer.EnterWithRelativeFade(found, fraction);
            return true;
        }
        return false;
    }

    public bool HasState(string state) => Array.Exists(layers, layer => layer.Layer.Find(Hash(state)) != null);

    // Frames

    /// <summary>Advances and writes the pose immediately. With 0 seconds it only applies pending transitions.</summary>
    public void Advance(float seconds)
    {
        if (!IsRunning || controller == null)
            return;
        AdvanceStates(seconds);
        if (IsRunning)
            WritePose();
    }

    private void AdvanceStates(float seconds)
    {
        if (controller!.Version != boundVersion)
            Bind();
        events.Clear();
        foreach (var layer in layers)
            layer.Advance(seconds * Speed, events);
        foreach (var trigger in consumedTriggers)
            values[trigger] = 0;
        consumedTriggers.Clear();
        for (var i = 0; i < events.Count && IsRunning; i++)
        {
            if (events[i].Argument is { } argument)
                Object.Send(events[i].Method, argument);
            else
                Object.Send(events[i].Method);
        }
    }

    /// <summary>Runs every frame, culled or not: game code rotates bones on top of the pose, and that must not accumulate.</summary>
    private void WritePose()
    {
        if (pendingYaw != 0)
        {
            Object.LocalRotation = Quaternion.Normalize(Object.LocalRotation * Mathx.Euler(0, pendingYaw, 0));
            pendingYaw = 0;
        }
        if (Culling == AnimatorCulling.Always || !hasPose || IsSeen())
            BlendLayers();
        for (var i = 0; i < Rig.Bones.Length; i++)
        {
            if (!Rig.Bones[i].IsDestroyed)
                Rig.Bones[i].SetLocalPose(result.Positions[i], result.Rotations[i], result.Scales[i]);
        }
    }

    private void BlendLayers()
    {
        Rig.RestPositions.CopyTo(result.Positions, 0);
        Rig.RestRotations.CopyTo(result.Rotations, 0);
        Rig.RestScales.CopyTo(result.Scales, 0);
        foreach (var layer in layers)
        {
            if (layer.Weight <= 0)
                continue;
            layer.Sample(layerPose);
            for (var i = 0; i < Rig.Bones.Length; i++)
            {
                var totalWeight = layerPose.Weights[i];
                if (totalWeight <= 0 || !layer.Mask[i])
                    continue;
                var weight = Math.Min(totalWeight, 1) * layer.Weight;
                var position = layerPose.Positions[i] / totalWeight;
                var rotation = Quaternion.Normalize(layerPose.Rotations[i]);
                if (layer.Layer.IsAdditive)
                {
                    result.Positions[i] += (position - Rig.RestPositions[i]) * weight;
                    var change = Quaternion.Slerp(Quaternion.Identity, Quaternion.Conjugate(Rig.RestRotations[i]) * rotation, weight);
                    result.Rotations[i] = Quaternion.Normalize(result.Rotations[i] * change);
                }
                else if (weight > 0.999f)
                {
                    result.Positions[i] = position;
                    result.Rotations[i] = rotation;
                    result.Scales[i] = layerPose.Scales[i] / totalWeight;
                }
                else
                {
                    result.Positions[i] = Vector3.Lerp(result.Positions[i], position, weight);
                    result.Rotations[i] = Quaternion.Slerp(result.Rotations[i], rotation, weight);
                    result.Scales[i] = Vector3.Lerp(result.Scales[i], layerPose.Scales[i] / totalWeight, weight);
                }
            }
        }
        hasPose = true;
    }

    private bool IsSeen()
    {
        // Weapons and effects are attached and removed below the object, so only its first renderer decides.
        body ??= Object.GetInChildren<Renderer>(includeInactive: true);
        return !body.IsAlive() || body.IsVisible;
    }

    private void Bind()
    {
        Rig.Include(Object, Enumerable.Range(0, controller!.Clips.Count).Select(controller.ClipAt));
        boundVersion = controller!.Version;
        var bones = Rig.Bones.Length;
        if (result.Weights.Length == bones && layers.All(layer => layer.Mask.Length == bones))
            return;
        result = new(bones);
        layerPose = new(bones);
        scratchPose = new(bones);
        hasPose = false;
        foreach (var layer in layers)
            layer.Bind(Rig.Mask(Object, layer.Layer.Bones));
    }

    internal AnimationClip Clip(int index) => controller!.ClipAt(index);
    internal Pose GetScratchPose() => scratchPose;
    internal void AddRootYaw(float degrees) => pendingYaw += degrees;

    // All animators

    private static readonly List<Animator> Running = [], Advancing = [];

    internal static void AttachAll()
    {
        Running.Clear();
        Host.Attach(FramePhase.Animators, static () =>
        {
            // Events enable and disable animators. One that is enabled during this loop is posed below, but does not advance yet.
            Advancing.Clear();
            Advancing.AddRange(Running);
            foreach (var animator in Advancing)
            {
                if (animator.IsRunning && animator.controller != null)
                    animator.AdvanceStates(animator.IgnoresTimeScale ? Clock.RealFrameTime : Clock.FrameTime);
            }
            foreach (var animator in Running)
                animator.WritePose();
        });
    }
}
