namespace Engine;

public enum ParameterKind { Float, Int, Bool, Trigger }

/// <summary>A value that game code sets and that states, blend trees and transitions read.</summary>
public sealed record AnimatorParameter(string Name, ParameterKind Kind, float Default)
{
    public int Hash { get; } = Animator.Hash(Name);
}

/// <summary>
/// An animation state machine, read from a text file:
/// <code>
/// clips Animations/Human                 # a clip set for the states; a single clip is named by its path
/// int action_move 6
/// float move_speed
/// trigger hurt
///
/// layer Move
///   any                                  # transitions from any state
///     to Dead when dead over 0.1
///   state Idle                           # the first state is where the layer starts
///     clip Idle
///     to Run when action_move = 1 over 0.15
///   state Run
///     speed move_speed 0.2               # a number, or a parameter and a factor
///     blend rotate_x rotate_y            # by one or two parameters
///       0 1 Run_Front
///       1 0 Run_Right
///     to Idle when action_move != 1 over 20%
///   state Dead
///     clip Death
/// layer Arms
///   bones upperBody                      # with everything below; "-head" leaves a branch out
///   state None
///     to Reload when reloading
///   state Reload
///     clip Reload
///     tag Busy
///     calls ReloadState                  # a StateCallback
///     clears reloading                   # on entering
///     to None after 0.9 over 0.2
/// </code>
/// Transitions are tried in the order of the file. "after" is the exit time in cycles; "over" is the length of the fade,
/// in seconds or as a percentage of the state that is left; "again" lets an "any" transition re-enter the current state.
/// </summary>
public class AnimatorController : EngineObject
{
    internal readonly ControllerGraph Graph;

    public AnimatorController(string name, string text) : this(name, ControllerReader.Read(name, text)) { }

    private protected AnimatorController(string name, ControllerGraph graph)
    {
        Name = name;
        Graph = graph;
    }

    public IReadOnlyList<AnimatorParameter> Parameters => Graph.Parameters;

    /// <summary>The distinct clips that the states refer to.</summary>
    public IReadOnlyList<AnimationClip> Clips => Graph.Clips;

    /// <summary>Changes whenever a clip is overridden.</summary>
    internal virtual int Version => 0;

    internal virtual AnimationClip ClipAt(int index) => Graph.Clips[index];
}

/// <summary>Plays another controller's states with some clips replaced. Each fighter has its own.</summary>
public sealed class OverrideController(AnimatorController original) : AnimatorController(original.Name, original.Graph)
{
    private readonly AnimationClip?[] replacements = new AnimationClip?[original.Clips.Count];
    private int version = 1;

    public AnimatorController Original { get; } = original;
    public int OverrideCount => replacements.Length;

    internal override int Version => version;

    internal override AnimationClip ClipAt(int index) => replacements[index].OrNull() ?? Original.ClipAt(index);

    /// <summary>Every base clip with its replacement, if it has one.</summary>
    public void GetOverrides(List<(AnimationClip Base, AnimationClip? Replacement)> into)
    {
        into.Clear();
        for (var i = 0; i < replacements.Length; i++)
            into.Add((Clips[i], replacements[i]));
    }

    /// <summary>Pairs whose base clip this controller does not have are ignored.</summary>
    public void ApplyOverrides(IReadOnlyList<(AnimationClip Base, AnimationClip? Replacement)> pairs)
    {
        for (var i = 0; i < pairs.Count; i++)
        {
            // A list that came from GetOverrides is in order already.
            var at = i < replacements.Length && Clips[i] == pairs[i].Base ? i : Graph.IndexOf(pairs[i].Base);
            if (at >= 0)
                replacements[at] = pairs[i].Replacement;
        }
        version++;
    }
}
