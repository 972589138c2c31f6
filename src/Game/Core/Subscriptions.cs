namespace Vyr;

/// <summary>Listeners that end together, so that the code that unsubscribes can't drift apart from the code that subscribed.</summary>
public sealed class Subscriptions
{
    private readonly List<Action> removals = [];

    public void Add<TCall>(Listeners<TCall> signal, TCall listener) where TCall : Delegate
    {
        signal.Add(listener);
        removals.Add(() => signal.Remove(listener));
    }

    /// <summary>For C# events, which can't be passed as values.</summary>
    public void OnClear(Action removal) => removals.Add(removal);

    public void Clear()
    {
        foreach (var remove in removals)
            remove();
        removals.Clear();
    }
}
