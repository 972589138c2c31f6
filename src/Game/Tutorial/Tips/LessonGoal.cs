using Vyr.Battle.Flow;
using Vyr.Rendering;
using Vyr.Ui;

namespace Vyr.Tutorial;

/// <summary>
/// What the lesson asks for. A dialog is gone once it is dismissed; this line stays until the goal is met, and an arrow beside the hero
/// leads a player who has wandered off back to it.
/// </summary>
public sealed class LessonGoal : Component
{
    /// <summary>How long a met goal stays, ticked off.</summary>
    private const float MetSeconds = 0.9f;

    /// <summary>The arrow keeps this many interface units from the hero.</summary>
    private const float ArrowDistance = 105;

    /// <summary>A goal in view needs no arrow within so many metres; there it would be taken for the cursor.</summary>
    private const float NearMetres = 9;

    private const string MetSound = "ui_ready";

    public SceneObject card = null!;
    public Label text = null!;
    public Label count = null!;

    /// <summary>Lies over the card once the goal is met.</summary>
    public SceneObject met = null!;

    /// <summary>Its picture points up.</summary>
    public SceneObject arrow = null!;

    private Func<Vector3?>? place;
    private Func<int>? done;
    private int parts;
    private int shownDone;
    private int textWidth;
    private float secondsMet;

    public bool IsShown => card.ActiveSelf;

    /// <param name="place">Where on the map the goal is now; null for nowhere.</param>
    /// <param name="parts">How many things it takes. More than one are counted.</param>
    /// <param name="done">How many of them are done.</param>
    public void Show(string goal, Func<Vector3?> place, int parts = 1, Func<int>? done = null)
    {
        this.place = place;
        this.parts = parts;
        this.done = parts > 1 ? done : null;
        shownDone = -1;
        count.Text = "";
        text.Width = this.done == null ? textWidth + count.Width : textWidth;
        met.SetActive(false);
        card.SetActive(true);
        KeyText.Set(text, goal);
        card.Get<TweenScale>()!.Restart();
    }

    public void Meet()
    {
        if (!IsShown || met.ActiveSelf)
            return;
        place = null;
        secondsMet = 0;
        met.SetActive(true);
        UIAudioManager.Instance?.PlaySound(MetSound, 1, isLoop: false);
    }

    protected override void WhenCreated() => textWidth = text.Width;

    protected override void AfterFrame()
    {
        if (done != null && IsShown && done() is var now && now != shownDone)
        {
            shownDone = now;
            count.Text = $"{now}/{parts}";
        }
        if (met.ActiveInTree && (secondsMet += Clock.FrameTime) > MetSeconds)
            card.SetActive(false);
        arrow.SetActive(TryPoint());
    }

    private bool TryPoint()
    {
        if (place?.Invoke() is not { } goal || BattleDataMgr.GetBattleHero() is not { IsDead: false, agent: { } hero })
            return false;
        var way = Utils.NewY(goal - hero.Position, 0);
        if (GameCamera.Instance?.MainCamera is not { } camera || UiCamera.For(Object.Layer) is not { } interfaceCamera)
            return false;
        var isClearOfHud = camera.WorldToViewport(goal) is { X: > 0.1f and < 0.9f, Y: > 0.15f and < 0.8f };
        if (isClearOfHud && way.Length() < NearMetres || Utils.IsTooSmall(way))
            return false;

        // One metre along the way, since the goal itself may be behind the camera.
        var from = camera.WorldToScreen(hero.ChestPosition).AsVector2();
        var direction = Vector2.Normalize(camera.WorldToScreen(hero.ChestPosition + Mathx.Normalize(way)).AsVector2() - from);
        var centre = Object.ToLocal(interfaceCamera.ScreenToWorld(from)).AsVector2();
        arrow.LocalPosition = new(centre + direction * ArrowDistance, 0);
        arrow.LocalEuler = new(0, 0, float.RadiansToDegrees(MathF.Atan2(-direction.X, direction.Y)));
        return true;
    }
}
