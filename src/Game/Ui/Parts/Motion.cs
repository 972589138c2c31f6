namespace Vyr.Ui;

/// <summary>Pulses a widget's scale.</summary>
public sealed class CirclegLisk : Component
{
    public float gliskTime = 1;
    public Vector3 max = new(1.1f), min = Vector3.One;

    protected override void WhenStarted() => StartAnimation();

    public void StartAnimation()
    {
        Object.LocalScale = min;
        Scale(max, gLisk.EaseType.easeOutSine);
        GliskUtils.CallBackLater(Object, gliskTime, nameof(EndAnimation));
    }

    public void EndAnimation()
    {
        Object.LocalScale = max;
        Scale(min, gLisk.EaseType.easeInSine);
    }

    private void Scale(Vector3 to, gLisk.EaseType ease) =>
        gLisk.ScaleTo(Object, gLisk.Hash("scale", to, "easeType", ease, "loopType", gLisk.LoopType.pingPong, "time", gliskTime));
}

/// <summary>A scroll view without spring-back: its rows stay where the drag ends, even past their edges.</summary>
public sealed class SkinUIScrollView : ScrollView
{
    protected override void SpringBack(Vector2 offset) { }
}
