// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Lobby.fsm.Detail;

/// <summary>Names several clips in one text, with ";" between them.</summary>
public abstract class MultiAnimStateBase : AnimState
{
    protected readonly string[] animNames;

    protected MultiAnimStateBase(string name, string clips, ClipPlayer anim, State? parent) : base(name, anim, parent)
    {
        animNames = clips.Split(';', StringSplitOptions.RemoveEmptyEntries);
        if (animNames.Length == 0)
            EngineLog.Error("no animation is specified");
    }
}
