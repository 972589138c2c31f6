namespace Vyr.DevTools;

/// <summary>The overlay of a development game. Its time-scale keys are dead in any other, wherever the component is placed.</summary>
public sealed class DevHelper : exDebugHelper
{
    public static DevHelper? instance => Active as DevHelper;

    /// <summary>About a screen full; lines that never fade would pile up without end.</summary>
    protected override int MostLogs => 30;

    protected override int LogsToMove(int pending) => (pending + 1) / 2;

    protected override void WhenCreated()
    {
        base.WhenCreated();
        enableTimeScaleDebug &= DeveloperTools.AreOn;
    }
}
