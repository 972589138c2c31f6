using Vyr.Tutorial;

namespace Vyr.Desktop;

/// <summary>
/// A controller's focus in menus: a frame around the control that A presses. The left stick and the D-pad move it to the nearest control
/// that way, or move the slider that has it. Lists scroll along with it, and by the right stick.
/// </summary>
internal sealed class PadFocus(Commands commands)
{
    private const double SearchIntervalSeconds = 0.2;
    private const double RepeatDelaySeconds = 0.4, RepeatIntervalSeconds = 0.1;
    private const float ScrollNotchesPerSecond = 15;
    private const int FrameGap = 5;

    /// <summary>A step sideways counts this many times a step in the wanted direction.</summary>
    private const float SidewaysCost = 2.5f;

    /// <summary>Chosen controls that a window or a page has covered, oldest first. The focus returns to them.</summary>
    private readonly List<SceneObject> covered = [];

    private Sprite? frame;
    private double nextSearchTime;
    private double nextRepeatTime;
    private Vector2 heldDirection;

    /// <summary>The player has moved the focus; until then it follows the page's default.</summary>
    private bool isChosen;

    /// <summary>What A presses. A press would throw a slider to its middle.</summary>
    public SceneObject? Button => Control?.Get<Slider>() == null ? Control : null;

    private SceneObject? Control => frame.OrNull()?.Object.Parent;

    public void Update(bool isWanted)
    {
        var step = ReadStep();
        if (!isWanted)
        {
            // A stick that is still tilted from walking must not move the focus of a menu that opens.
            nextRepeatTime = double.PositiveInfinity;
            covered.Clear();
            MoveTo(null);
            return;
        }
        ScrollByStick();
        if (Control is { } lost && !IsReachable(lost))
        {
            if (isChosen)
                covered.Add(lost);
            MoveTo(null);
        }
        if (Control == null)
            isChosen = false;
        if (Control is { } from && step != Vector2.Zero)
            Step(from, step);
        else if (!isChosen && Clock.PreciseRealTime >= nextSearchTime)
            Search();
    }

    /// <summary>A direction that is held repeats, as a key does.</summary>
    private Vector2 ReadStep()
    {
        var dPad = new Vector2(Amount(Pad.Right) - Amount(Pad.Left), Amount(Pad.Up) - Amount(Pad.Down));
        var direction = dPad != Vector2.Zero ? dPad : commands.Walk;
        var isNew = Vector2.Dot(direction, heldDirection) <= 0;
        heldDirection = direction;
        if (!isNew && Clock.PreciseRealTime < nextRepeatTime)
            return Vector2.Zero;
        nextRepeatTime = Clock.PreciseRealTime + (isNew ? RepeatDelaySeconds : RepeatIntervalSeconds);
        return direction;

        static int Amount(Key button) => Input.IsHeld(button) ? 1 : 0;
    }

    private void Step(SceneObject from, Vector2 direction)
    {
        isChosen = true;
        if (from.Get<Slider>() != null && Math.Abs(direction.X) > Math.Abs(direction.Y))
            UiCamera.Notify(from, "OnKey", direction.X > 0 ? Key.Right : Key.Left);
        else
            MoveTo(Neighbour(from, direction) ?? from);
    }

    private void Search()
    {
        nextSearchTime = Clock.PreciseRealTime + SearchIntervalSeconds;
        covered.RemoveAll(static control => !control.IsAlive());
        var uncovered = covered.FindLastIndex(IsReachable);
        isChosen = uncovered >= 0;
        var presentChoice = PopupList.Opened?.Value;
        MoveTo(isChosen ? covered[uncovered] : Controls().Where(IsReachable).MinBy(control => Rank(control, presentChoice)));
        if (isChosen)
            covered.RemoveRange(uncovered, covered.Count - uncovered);
    }

    /// <summary>Scrolls the list that has the focus, or else the one that shows.</summary>
    private void ScrollByStick()
    {
        if (commands.Tilt == Vector2.Zero)
            return;
        var list = ListOf(Control) ?? Controls().Where(IsReachable).Select(ListOf).FirstOrDefault(static list => list != null);
        var tilt = list?.Movement == ScrollMovement.Horizontal ? -commands.Tilt.X : commands.Tilt.Y;
        list?.Scroll(tilt * ScrollNotchesPerSecond * Clock.RealFrameTime);
    }

    private static ScrollView? ListOf(SceneObject? control) => control?.GetInParents<ScrollView>();

    private static bool IsReachable(SceneObject control) =>
        VirtualFinger.TouchPoint(control) is { } centre && new Rect(0, 0, Screen.Width, Screen.Height).Contains(centre);

    /// <summary>
    /// Skipping a guide has a button of its own, and must not happen by a stray A. Developer windows take the mouse only.
    /// </summary>
    private static IEnumerable<SceneObject> Controls() => Scene.All<TouchArea>()
        .Select(static area => area.Object)
        .Where(static control => control.ActiveInTree && TakesFocus(control))
        .Where(static control => control != GuideUI.instance?.skipBtn && control.GetInParents<UiRoot>()?.Name != nameof(ToolWindow));

    private static bool TakesFocus(SceneObject control) => control.Get<Button>() != null || control.Get<Toggle>() != null
        || control.Get<PopupList>() != null || control.Get<Slider>() is not (null or ScrollBar);

    /// <summary>
    /// The default focus, lowest first: a drop-down's present value, a page's accent, a window's way out, then the lower right, where pages
    /// lead on. A destructive button comes last.
    /// </summary>
    private static float Rank(SceneObject control, string? presentChoice) => control.Get<Sprite>()?.SpriteName switch
    {
        _ when control.Name == presentChoice => 0,
        "Button" => 1,
        "Close" => 2,
        "ButtonRed" => float.MaxValue,
        _ => 3 + Vector2.Distance(UiCamera.CentreOf(control) ?? default, new(Screen.Width, 0)),
    };

    /// <summary>Within a list, the rows that are scrolled out of view count too.</summary>
    private static SceneObject? Neighbour(SceneObject from, Vector2 direction)
    {
        var origin = UiCamera.CentreOf(from) ?? default;
        var list = ListOf(from);
        return Controls()
            .Where(control => Ahead(control) > 1 && (list != null && ListOf(control) == list || IsReachable(control)))
            .MinBy(control => Ahead(control) + SidewaysCost * (Way(control) - Ahead(control) * direction).Length());

        Vector2 Way(SceneObject control) => (UiCamera.CentreOf(control) ?? origin) - origin;
        float Ahead(SceneObject control) => Vector2.Dot(Way(control), direction);
    }

    private void MoveTo(SceneObject? control)
    {
        if (control == Control)
            return;
        SceneObject.DestroyNow(frame.OrNull()?.Object);
        if (control == null)
            return;
        var list = ListOf(control);
        list?.Reveal(control);
        frame = new SceneObject("PadFocus", control).Add<Sprite>();
        frame.SpriteName = "Focus";
        frame.Type = SpriteType.Sliced;
        frame.Depth = (control.Get<Widget>()?.Depth ?? 0) + 10;
        // A list clips what lies outside its rows, and a slider's track is much thinner than its grip.
        var gap = list == null ? FrameGap : 0;
        var grip = control.Get<Slider>()?.Grip?.Get<Widget>()?.Width / 2 ?? 0;
        frame.AnchorTo(control, -gap - grip, -gap - grip, gap + grip, gap + grip);
    }
}
