// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Globalization;

namespace Vyr.DevTools;

/// <summary>Writes the frame rate into the label on its object.</summary>
public sealed class UpdatePingValue : Component
{
    /// <summary>Readings a second.</summary>
    public float updateRate = 4;

    private Label? pingLabel;
    private float dt;
    private float fps;
    private float frameCount;

    protected override void WhenCreated()
    {
        pingLabel = Get<Label>();
        Show();
    }

    protected override void EachFrame()
    {
        frameCount++;
        dt += Clock.FrameTime;
        if (dt <= 1 / updateRate)
            return;
        fps = frameCount / dt;
        frameCount = 0;
        dt -= 1 / updateRate;
        Show();
    }

    private void Show() => pingLabel.OrNull()?.Text = fps.ToString(CultureInfo.InvariantCulture);
}
