namespace Vyr.App;

/// <summary>A scripted object that also gets a per-frame update, with its item as the only argument.</summary>
public sealed class QuorPanel : QuorBehaviour
{
    protected override void EachFrame()
    {
        try
        {
            GameUtil.CallMethod(updateScriptFunName, extItem);
        }
        catch (ScriptException error)
        {
            Fail(error);
        }
    }
}
