using Vyr;

namespace Showcase.Scenes;

/// <summary>Texts for developers over a world: rate, time scale, prints of a frame, logs, and marks on things.</summary>
public sealed class DeveloperOverlay : IShowcaseScene
{
    public string About => "frame rate, prints and fading logs; - and = change the time scale";

    public void Open()
    {
        Backdrop.Street();
        var overlay = new SceneObject("Overlay").Add<exDebugHelper>();
        (overlay.showScreenDebugText, overlay.logStyle.alignment, overlay.logStyle.color) = (true, Pivot.BottomLeft, Color.Hex("FFE08A"));

        var mover = new SceneObject("Beam").Add<BezierMover>();
        (mover.speed, mover.tangentLengths) = (3, 1);
        mover.points = [.. new Vector3[] { new(-5, 1, 12), new(-5, 1, 22), new(5, 1, 22), new(5, 1, 12) }.Select(place => new SceneObject("Point") { Position = place })];
        mover.Object.Add<Reporter>();
    }

    private sealed class Reporter : Component
    {
        protected override void WhenCreated() => CallEvery(0, 0.4f, () => exDebugHelper.ScreenLog($"second {Clock.GameTime:F1}"));

        protected override void EachFrame()
        {
            exDebugHelper.ScreenPrint($"beam on stretch {Get<BezierMover>()!.pt}");
            var place = Camera.Main!.WorldToScreen(Object.Position);
            exDebugHelper.ScreenPrint(new(place.X, place.Y), "beam");
        }
    }
}
