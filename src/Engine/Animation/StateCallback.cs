namespace Engine;

/// <summary>Code that a controller attaches to a state. Each animator creates its own instance per state, on first use.</summary>
public abstract class StateCallback
{
    protected internal virtual void WhenEntered(Animator animator, in StateInfo state, int layer) { }
    protected internal virtual void EachUpdate(Animator animator, in StateInfo state, int layer) { }
    protected internal virtual void WhenLeft(Animator animator, in StateInfo state, int layer) { }

    internal static Type? Find(string name)
    {
        foreach (var assembly in ComponentNames.Assemblies)
        {
            foreach (var type in assembly.GetTypes())
            {
                if (type.Name == name && type.IsSubclassOf(typeof(StateCallback)))
                    return type;
            }
        }
        return null;
    }
}

/// <summary>A snapshot of the state that a layer plays; <c>default</c> when it plays none.</summary>
/// <param name="Time">Normalized time since the state was entered: 1.5 is half way through the second cycle.</param>
/// <param name="Length">Seconds of one cycle at the current playback speed.</param>
public readonly record struct StateInfo(string Name, int Hash, string Tag, double Time, float Length, bool Loops)
{
    public bool Is(string name) => Name == name;
    public bool HasTag(string tag) => Tag == tag;
}
