namespace Engine;

/// <summary>A parsed controller file. Immutable, and shared by all animators that play it.</summary>
internal sealed class ControllerGraph
{
    public readonly List<AnimatorParameter> Parameters = [];
    public readonly List<AnimationClip> Clips = [];
    public readonly List<ControllerLayer> Layers = [];
    private readonly Dictionary<int, int> parameterByHash = [];

    public void Add(AnimatorParameter parameter)
    {
        parameterByHash[parameter.Hash] = Parameters.Count;
        Parameters.Add(parameter);
    }

    /// <summary>−1 when there is none.</summary>
    public int Parameter(int hash) => parameterByHash.GetValueOrDefault(hash, -1);

    public int IndexOf(AnimationClip clip) => Clips.IndexOf(clip);
}

internal sealed class ControllerLayer(string name)
{
    public readonly string Name = name;
    public readonly List<ControllerState> States = [];
    public readonly List<Transition> FromAny = [];

    /// <summary>The layer's bone mask: nodes with their descendants, where a leading "-" excludes a branch. Empty for all bones.</summary>
    public string[] Bones = [];
    public float Weight = 1;

    /// <summary>Adds its clips' difference from the rest pose instead of overriding lower layers.</summary>
    public bool IsAdditive;

    public ControllerState? Find(int hash)
    {
        foreach (var state in States)
        {
            if (state.Hash == hash)
                return state;
        }
        return null;
    }
}

internal sealed class ControllerState(string name)
{
    public readonly string Name = name;
    public readonly int Hash = Animator.Hash(name);
    public string Tag = "";
    public float Speed = 1;
    public int SpeedParameter = -1;

    /// <summary>The state's clip, or the clips of its blend tree with their positions in parameter space.</summary>
    public readonly List<(Vector2 Point, int Clip)> Motions = [];
    public int BlendX = -1, BlendY = -1;

    public readonly List<Type> Callbacks = [];
    public readonly List<int> Clears = [];
    public readonly List<Transition> Transitions = [];
}

internal sealed class Transition
{
    public required string TargetName;
    public ControllerState Target = null!;
    public readonly List<Condition> Conditions = [];

    /// <summary>The normalized time before which the transition cannot fire.</summary>
    public float ExitTime;
    public float Fade;
    public bool IsFadeRelative;
    public bool CanReenter;
}

internal enum Comparison { Is, IsNot, Above, Below }

internal readonly record struct Condition(int Parameter, Comparison Comparison, float Value)
{
    public bool Holds(float value) => Comparison switch
    {
        Comparison.Is => value == Value,
        Comparison.IsNot => value != Value,
        Comparison.Above => value > Value,
        _ => value < Value,
    };
}
