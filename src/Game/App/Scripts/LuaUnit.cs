// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.App;

/// <summary>Forwards its lifecycle events to four global script functions, with its id and its script's name.</summary>
public sealed class LuaUnit : QuorBehaviour
{
    private static LuaScriptMgr? Scripts => LuaScriptMgr.Instance.OrNull();

    protected override void WhenCreated()
    {
        base.WhenCreated();
        ClearClick();
    }

    protected override void WhenStarted() => Scripts?.start?.Call(Object, luaScriptName, id, objects);

    protected override void WhenEnabled()
    {
        if (extItem == null)
            base.WhenEnabled();
        else
            Scripts?.onEnable?.Call(id, luaScriptName);
    }

    protected override void WhenDisabled() => Scripts?.onDisable?.Call(id, luaScriptName);

    protected override void WhenDestroyed()
    {
        try
        {
            Scripts?.onDestroy?.Call(id, luaScriptName);
        }
        finally
        {
            LetGo();
        }
    }
}
