using Vyr.Tutorial;

namespace Vyr.Desktop;

/// <summary>The framed button that a controller's A presses. The left stick and the pad move it to the nearest button that way.</summary>
internal sealed class PadFocus(Commands commands)
{
    private const double SearchIntervalSeconds = 0.2;
    private const int FrameGap = 5;

    /// <summary>A step sideways counts this many times a step in the wanted direction.</summary>
    private const float SidewaysCost = 2.5f;

    private Sprite? frame;
    private double nextSearchTime;

    /// <summary>The player has chosen it; otherwise it follows the page's accent.</summary>
    private bool isChosen;

    public SceneObject? Button => frame.OrNull()?.Object.Parent;

    private Vector2 Direction => commands.WalkBegan
        ? commands.Walk
        : new(Pressed(Pad.Right) - Pressed(Pad.Left), Pressed(Pad.Up) - Pressed(Pad.Down));

    public void Update(bool isWanted)
    {
        if (!isWanted || Button is { } held && !IsReachable(held)) MoveTo(null);
        if (!isWanted) return;
        if (Button == null) isChosen = false;
        if (Button is { } from && Direction != Vector2.Zero)
        {
            MoveTo(Neighbour(from, Direction) ?? from);
            isChosen = true;
        }
        else if (!isChosen && Clock.PreciseRealTime >= nextSearchTime)
        {
            nextSearchTime = Clock.PreciseRealTime + SearchIntervalSeconds;
            MoveTo(Reachable().MinBy(Rank));
        }
    }

    private static int Pressed(Key button) => Input.WentDown(button) ? 1 : 0;

    private static bool IsReachable(SceneObject button) =>
        button.ActiveInTree && UiCamera.CentreOf(button) is { } centre && UiCamera.At(centre) == button
        && new Rect(0, 0, Screen.Width, Screen.Height).Contains(centre);

    /// <summary>
    /// Skipping a guide has a button of its own, and must not happen by a stray A. Developer windows take the mouse only.
    /// </summary>
    private static IEnumerable<SceneObject> Reachable() => Scene.All<Button>()
        .Select(static button => button.Object)
        .Where(static button => button != GuideUI.instance?.skipBtn && button.GetInParents<UiRoot>()?.Name != nameof(ToolWindow))
        .Where(IsReachable);

    /// <summary>A page's accent comes first, then a window's way out, then the lower right, where pages lead on.</summary>
    private static float Rank(SceneObject button) => button.Get<Sprite>()?.SpriteName switch
    {
        "Button" => 0,
        "Close" => 1,
        _ => 2 + Vector2.Distance(UiCamera.CentreOf(button) ?? default, new(Screen.Width, 0)),
    };

    private static SceneObject? Neighbour(SceneObject from, Vector2 direction)
    {
        var origin = UiCamera.CentreOf(from) ?? default;
        return Reachable().Where(button => Vector2.Dot(Way(button), direction) > 1).MinBy(button =>
        {
            var ahead = Vector2.Dot(Way(button), direction);
            return ahead + SidewaysCost * (Way(button) - ahead * direction).Length();
        });

        Vector2 Way(SceneObject button) => (UiCamera.CentreOf(button) ?? origin) - origin;
    }

    private void MoveTo(SceneObject? button)
    {
        if (button == Button) return;
        SceneObject.DestroyNow(frame.OrNull()?.Object);
        if (button == null) return;
        frame = new SceneObject("PadFocus", button).Add<Sprite>();
        frame.SpriteName = "Focus";
        frame.Type = SpriteType.Sliced;
        frame.Depth = (button.Get<Widget>()?.Depth ?? 0) + 10;
        frame.AnchorTo(button, -FrameGap, -FrameGap, FrameGap, FrameGap);
    }
}
