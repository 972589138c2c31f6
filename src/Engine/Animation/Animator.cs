namespace Engine;

public enum AnimatorCulling
{
    Always,
    /// <summary>States and events go on while no camera sees the object, but no new pose is worked out.</summary>
    StopWhenUnseen,
}

/// <summary>
/// Plays a controller on the nodes below its object. Each frame state callbacks run first, then clip events, and only then
/// the new pose is written: an event sees the object as it was last shown.
/// </summary>
public sealed partial class Animator : Component
{
    private readonly List<ClipEvent> _events = [];
    private AnimatorController? _controller;
    private float[] _values = [];
    private LayerPlayer[] _layers = [];
    private Pose _result = new(0), _layerPose = new(0), _spare = new(0);
    private int _boundVersion = -1;
    private readonly List<int> _used = [];
    private float _turn;
    private bool _hasPose;
    private Renderer? _body;

    [Authored]
    public AnimatorController? Controller
    {
        get => _controller;
        set
        {
            var sameStates = _controller?.Graph == value?.Graph;
            _controller = value;
            _boundVersion = -1;
            if (sameStates)
                return;
            _values = value == null ? [] : [.. value.Parameters.Select(parameter => parameter.Default)];
            StopLayers();
            _layers = [];
            if (IsRunning)
                Start();
        }
    }

    public AnimatorCulling Culling;
    public float Speed = 1;

    /// <summary>Goes on while the game is frozen.</summary>
    public bool IgnoresTimeScale;

    internal Rig Rig { get; } = new();

    /// <summary>The id by which parameters and states can be named without texts.</summary>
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
        if (_controller == null)
            return;
        if (_layers.Length == 0)
            _layers = [.. _controller.Graph.Layers.Select((layer, i) => new LayerPlayer(this, layer, i))];
        Bind();
        _hasPose = false;
        foreach (var layer in _layers)
            layer.Restart();
        Running.Add(this);
    }

    private void StopLayers()
    {
        foreach (var layer in _layers)
            layer.Stop();
        Running.Remove(this);
    }

    // States

    public int LayerCount => _layers.Length;

    /// <summary>The state that a layer plays; during a fade, the one that fades out.</summary>
    public StateInfo CurrentState(int layer = 0) => (uint)layer < _layers.Length ? _layers[layer].Current : default;

    /// <summary>The state that is fading in.</summary>
    public StateInfo NextState(int layer = 0) => (uint)layer < _layers.Length ? _layers[layer].Next : default;

    public bool IsFading(int layer = 0) => (uint)layer < _layers.Length && _layers[layer].IsFading;

    public void SetLayerWeight(int layer, float weight)
    {
        if ((uint)layer < _layers.Length)
            _layers[layer].Weight = Math.Clamp(weight, 0, 1);
    }

    /// <summary>At once, from a moment given in passes. The first layer that has such a state plays it; without one nothing happens.</summary>
    public bool Play(string state, double time = 0) => Play(Hash(state), time);

    public bool Play(int state, double time = 0)
    {
        if (!IsRunning)
            return false;
        foreach (var layer in _layers)
        {
            if (layer.Layer.Find(state) is not { } found)
                continue;
            layer.Enter(found, 0, time);
            return true;
        }
        return false;
    }

    /// <summary>Fades into a state; the fade's length is a part of the state that plays now.</summary>
    public bool CrossFade(string state, float part) => CrossFade(Hash(state), part);

    public bool CrossFade(int state, float part)
    {
        if (!IsRunning)
            return false;
        foreach (var layer in _layers)
        {
            if (layer.Layer.Find(state) is not { } found)
                continue;
            layer.EnterOverPart(found, part);
            return true;
        }
        return false;
    }

    public bool HasState(string state) => Array.Exists(_layers, layer => layer.Layer.Find(Hash(state)) != null);

    // Frames

    /// <summary>Moves on by some seconds inside the call, pose included. With 0 what parameters ask for shows at once.</summary>
    public void Advance(float seconds)
    {
        if (!IsRunning || _controller == null)
            return;
        AdvanceStates(seconds);
        if (IsRunning)
            WritePose();
    }

    private void AdvanceStates(float seconds)
    {
        if (_controller!.Version != _boundVersion)
            Bind();
        _events.Clear();
        foreach (var layer in _layers)
            layer.Advance(seconds * Speed, _events);
        foreach (var trigger in _used)
            _values[trigger] = 0;
        _used.Clear();
        for (var i = 0; i < _events.Count && IsRunning; i++)
        {
            if (_events[i].Argument is { } argument)
                Object.Send(_events[i].Method, argument);
            else
                Object.Send(_events[i].Method);
        }
    }

    /// <summary>Every frame, seen or not: code turns bones on top of the pose, and that must not add up.</summary>
    private void WritePose()
    {
        if (_turn != 0)
        {
            Object.LocalRotation = Quaternion.Normalize(Object.LocalRotation * Mathx.Euler(0, _turn, 0));
            _turn = 0;
        }
        if (Culling == AnimatorCulling.Always || !_hasPose || IsSeen())
            MixPose();
        for (var i = 0; i < Rig.Bones.Length; i++)
        {
            if (!Rig.Bones[i].IsDestroyed)
                Rig.Bones[i].SetLocalPose(_result.Positions[i], _result.Rotations[i], _result.Scales[i]);
        }
    }

    private void MixPose()
    {
        Rig.RestPositions.CopyTo(_result.Positions, 0);
        Rig.RestRotations.CopyTo(_result.Rotations, 0);
        Rig.RestScales.CopyTo(_result.Scales, 0);
        foreach (var layer in _layers)
        {
            if (layer.Weight <= 0)
                continue;
            layer.Sample(_layerPose);
            for (var i = 0; i < Rig.Bones.Length; i++)
            {
                var known = _layerPose.Weights[i];
                if (known <= 0 || !layer.Mask[i])
                    continue;
                var weight = Math.Min(known, 1) * layer.Weight;
                var position = _layerPose.Positions[i] / known;
                var rotation = Quaternion.Normalize(_layerPose.Rotations[i]);
                if (layer.Layer.IsAdditive)
                {
                    _result.Positions[i] += (position - Rig.RestPositions[i]) * weight;
                    var change = Quaternion.Slerp(Quaternion.Identity, Quaternion.Conjugate(Rig.RestRotations[i]) * rotation, weight);
                    _result.Rotations[i] = Quaternion.Normalize(_result.Rotations[i] * change);
                }
                else if (weight > 0.999f)
                {
                    _result.Positions[i] = position;
                    _result.Rotations[i] = rotation;
                    _result.Scales[i] = _layerPose.Scales[i] / known;
                }
                else
                {
                    _result.Positions[i] = Vector3.Lerp(_result.Positions[i], position, weight);
                    _result.Rotations[i] = Quaternion.Slerp(_result.Rotations[i], rotation, weight);
                    _result.Scales[i] = Vector3.Lerp(_result.Scales[i], _layerPose.Scales[i] / known, weight);
                }
            }
        }
        _hasPose = true;
    }

    private bool IsSeen()
    {
        // Weapons and effects come and go below the object, but its own body tells.
        _body ??= Object.GetInChildren<Renderer>(includeInactive: true);
        return !_body.IsAlive() || _body.IsVisible;
    }

    private void Bind()
    {
        Rig.Include(Object, Enumerable.Range(0, _controller!.Clips.Count).Select(_controller.ClipAt));
        _boundVersion = _controller!.Version;
        var bones = Rig.Bones.Length;
        if (_result.Weights.Length == bones && _layers.All(layer => layer.Mask.Length == bones))
            return;
        (_result, _layerPose, _spare) = (new(bones), new(bones), new(bones));
        _hasPose = false;
        foreach (var layer in _layers)
        {
            layer.Mask = Rig.Mask(Object, layer.Layer.Bones);
            layer.Prepare(bones);
        }
    }

    internal AnimationClip Clip(int index) => _controller!.ClipAt(index);
    internal Pose Borrow() => _spare;
    internal void Turn(float degrees) => _turn += degrees;

    // All animators

    private static readonly List<Animator> Running = [], Advancing = [];

    internal static void AttachAll()
    {
        Running.Clear();
        Host.Attach(FramePhase.Animators, static () =>
        {
            // Events switch animators on and off. Who arrives now is posed below, but does not move on yet.
            Advancing.Clear();
            Advancing.AddRange(Running);
            foreach (var animator in Advancing)
            {
                if (animator.IsRunning && animator._controller != null)
                    animator.AdvanceStates(animator.IgnoresTimeScale ? Clock.RealFrameTime : Clock.FrameTime);
            }
            foreach (var animator in Running)
                animator.WritePose();
        });
    }
}
