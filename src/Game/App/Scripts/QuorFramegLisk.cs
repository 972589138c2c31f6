namespace Vyr.App;

/// <summary>Leads what a tween tells its object to the panel's script: the arguments name the event and what goes with it.</summary>
public sealed class QuorFramegLisk : Component
{
    public QuorBehaviour? quorPanel { get; private set; }

    protected override void WhenStarted() => quorPanel = Object.Get<QuorBehaviour>();

    public void AlphaCallback(object? arguments) => Tell(arguments);
    public void EndCallback(object? arguments) => Tell(arguments);

    /// <summary>A tween that has nothing to tell the scripts sends a plain number, or no function.</summary>
    private void Tell(object? arguments)
    {
        if (quorPanel.OrNull() is not { } panel || arguments is not IReadOnlyDictionary<string, object?> map) return;
        if (map.GetValueOrDefault("luaFun")?.ToString() is { } function)
            panel.CallMethod(function, map.GetValueOrDefault("params"), panel.extItem);
    }
}
