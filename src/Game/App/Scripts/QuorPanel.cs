namespace Vyr.App;

/// <summary>A script's object that is also called in every frame, with its item alone.</summary>
public sealed class QuorPanel : QuorBehaviour
{
    protected override void EachFrame()
    {
        try { GameUtil.CallMethod(updateScriptFunName, extItem); }
        catch (ScriptException error) { Fail(error); }
    }
}
