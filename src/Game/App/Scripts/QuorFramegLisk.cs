// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.App;

/// <summary>Forwards a tween's callbacks to the panel's script: the arguments name the event and its payload.</summary>
public sealed class QuorFramegLisk : Component
{
    public QuorBehaviour? quorPanel { get; private set; }

    protected override void WhenStarted() => quorPanel = Object.Get<QuorBehaviour>();

    public void AlphaCallback(object? arguments) => Tell(arguments);
    public void EndCallback(object? arguments) => Tell(arguments);

    /// <summary>Arguments that are a plain number or name no function are not meant for the script.</summary>
    private void Tell(object? arguments)
    {
        if (quorPanel.OrNull() is not { } panel || arguments is not IReadOnlyDictionary<string, object?> map)
            return;
        if (map.GetValueOrDefault("luaFun")?.ToString() is { } function)
            panel.CallMethod(function, map.GetValueOrDefault("params"), panel.extItem);
    }
}
