using System.Collections;
using Vyr.App;
using Vyr.Content;
using Vyr.Rendering;

namespace Vyr.Ui;

/// <summary>A singleton window; a second instance destroys itself.</summary>
public abstract class SingleWindow<T> : UpdateScript where T : SingleWindow<T>
{
    public static T? instance { get; set; }

    public static bool IsShowing() => instance.IsAlive();

    protected override void WhenCreated()
    {
        if (instance.IsAlive() && instance != this)
        {
            EngineLog.Info("界面被重复加载" + typeof(T).Name);
            SceneObject.Destroy(Object);
            return;
        }
        instance = (T)this;
    }

    protected override void WhenDestroyed()
    {
        if (instance == this)
            instance = null;
    }
}

/// <summary>
/// The base of the popup windows. One of each kind shows at a time; the next waits, inactive, until that one is destroyed.
/// </summary>
public abstract class PopupWindow<T> : SingleWindow<T> where T : PopupWindow<T>, new()
{
    [NotAuthored] public SceneObject? parentPanel;
    [NotAuthored] public Label? contentLabel;
    [NotAuthored] public SceneObject? confirmBtn;
    [NotAuthored] public SceneObject? closeBtn;

    private protected bool isClosing;

    private bool isBuiltIn;
    private SceneObject? typingBefore;

    /// <summary>The start of the game waits for the answer, so nothing else may close the window.</summary>
    public static bool MustBeAnswered => instance.OrNull()?.isBuiltIn == true;

    private protected static SceneObject? Layer => LoadPanel.instance.OrNull()?.PopUpLayer.OrNull();

    /// <summary>The window, which may have to wait for its turn; null when there is nothing to show it on.</summary>
    private protected static SceneObject? Open(string path, bool keeps, Action<T> handOver) =>
        Layer is { } layer && Asset.Instantiate(path, layer, keeps) is { } window ? Queue(window, handOver) : null;

    /// <summary>Uses the built-in templates, so that it works before the content is installed.</summary>
    private protected static void OpenBuiltIn(string name, Action<T> handOver)
    {
        if (Layer is not { } layer || Assets.Find<Template>(name)?.Instantiate(layer) is not { } window)
            return;
        Queue(window, ui =>
        {
            ui.isBuiltIn = true;
            handOver(ui);
        });
    }

    private static SceneObject? Queue(SceneObject window, Action<T> handOver)
    {
        window.SetLayer(LoadPanel.instance!.Object.Layer);
        return ShowInTurn(window, handOver);
    }

    private protected static SceneObject? ShowInTurn(SceneObject window, Action<T> handOver) =>
        MyCoroutine.DispatchService(Turn(window, handOver), crossScene: true) != null ? window : null;

    private static IEnumerator Turn(SceneObject window, Action<T> handOver)
    {
        window.SetActive(false);
        var isShown = false;
        try
        {
            while (IsShowing())
                yield return null;
            if (!window.IsAlive())
                yield break;
            isShown = true;
            window.SetActive(true);
            UIAudioManager.Instance?.PlaySound("ui_open");
            handOver(window.GetOrAdd<T>());
        }
        finally
        {
            // Stopping all routines also destroys the windows that still wait.
            if (!isShown)
            {
                SceneObject.Destroy(window);
                PopupM.Forget(window);
            }
        }
    }

    protected override void WhenDestroyed()
    {
        base.WhenDestroyed();
        if (typingBefore is { ActiveInTree: true } && HasKeyboard)
            UiCamera.Selected = typingBefore;
        PopupM.Forget(Object);
    }

    /// <summary>Plays the opening tweens in reverse, then runs the callback.</summary>
    private protected void Close(Action whenClosed)
    {
        isClosing = true;
        UIAudioManager.Instance?.PlaySound("ui_close");
        if (parentPanel?.Get<TweenScale>() is not { } motion)
        {
            whenClosed();
            return;
        }
        foreach (var fade in Object.GetAllInChildren<TweenAlpha>())
            fade.PlayReverse();
        motion.SetFinished(whenClosed);
        motion.PlayReverse();
    }

    /// <summary>
    /// Clicks are ignored while the window closes, so that an answer counts once. The second click of a double-click is none: the player
    /// means what opened the window.
    /// </summary>
    private protected void WhenPressed(SceneObject? button, Action act)
    {
        if (button.IsAlive())
        {
            UiEvents.Of(button).Click.Add(_ =>
            {
                if (!isClosing && UiCamera.CurrentTouch is not { IsSecondClick: true })
                    act();
            });
        }
    }

    /// <summary>Enter confirms only after the opening tween, so that a player who was typing does not answer by accident.</summary>
    private protected void GiveKeyboard(SceneObject? button)
    {
        if (!button.IsAlive())
            return;
        typingBefore = UiCamera.Selected;
        parentPanel?.Get<TweenScale>()?.Then(() => UiCamera.Selected = button);
    }

    private bool HasKeyboard
    {
        get
        {
            var o = UiCamera.Selected;
            while (o != null && o != Object)
                o = o.Parent;
            return o != null || UiCamera.Selected == null;
        }
    }

    private protected static void SetText(SceneObject? o, string? text)
    {
        if (o?.Get<Label>() is { } label)
            label.Text = text ?? "";
    }

    /// <summary>A caption alone, or with a cost and the number of its currency on lines of their own.</summary>
    private protected static void ShowCaption(SceneObject? button, string text)
    {
        if (button == null)
            return;
        var lines = text.Split('\n');
        SetText(button.Find("Label"), lines[0]);
        if (lines.Length < 2 || button.Find("price") is not { } badge)
            return;
        badge.SetActive(true);
        ShowPrice(badge.Find("Cost"), badge.Find("priceType"), lines[1], lines.ElementAtOrDefault(2));
    }

    private protected static void ShowPrice(SceneObject? cost, SceneObject? icon, string? amount, string? currency)
    {
        SetText(cost, amount);
        if (icon?.Get<Sprite>() is { } sprite)
            sprite.SpriteName = PopupM.GetPriceImage(int.TryParse(currency, out var type) ? type : 0);
    }
}
