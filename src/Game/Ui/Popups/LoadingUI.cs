using Vyr.App;
using Vyr.Content;

namespace Vyr.Ui;

/// <summary>
/// Covers the screen while a server is awaited. The caller shows and closes it; it has no timeout of its own.
/// </summary>
public sealed class LoadingUI : Component
{
    public enum UICollider { None, Normal, WithBg }

    private static readonly Vector3 OffScreen = new(100000, 0, 0);

    public SceneObject? panel;
    public Label? contentLabel;
    public SceneObject? rollingSprite;
    public SceneObject? mask;
    [NotAuthored] public bool isLoading;

    private SceneObject? typingBefore;

    public static LoadingUI? instance { get; set; }
    public static bool IsShowing => instance.OrNull()?.isLoading == true;

    /// <summary>The mask blocks the pointer; keyboard handlers check this to block keys too.</summary>
    public static bool IsMasking => IsShowing && instance!.mask is { ActiveSelf: true };

    public static void Show() => Show("", UICollider.WithBg, null);
    public static void Show(int colliderIndex) => Show("", colliderIndex, null);

    /// <summary>Always masks, regardless of the collider argument: callers rely on that.</summary>
    public static void Show(string? message, UICollider collider, SceneObject? parent) =>
        Ready()?.ShowUI(message, UICollider.WithBg, parent);
    public static void Show(string? message, int colliderIndex, SceneObject? parent) =>
        Ready()?.ShowUI(message, (UICollider)colliderIndex, parent);
    public static void Show(string? opcode, string? content, SceneObject? parent, object? objs) =>
        Ready()?.ShowUI(content, UICollider.None, parent);
    public static void ShowWithMask(string? opcode, string? content, SceneObject? parent, object? objs) =>
        Ready()?.ShowUI(content, UICollider.WithBg, parent);

    private static LoadingUI? Ready()
    {
        if (!instance.IsAlive())
            instance = Asset.Instantiate("UIs/PromptBoxUI/LoadingUI", null, true)?.Get<LoadingUI>();
        return instance;
    }

    public void ShowUI(string? message, UICollider collider, SceneObject? parent)
    {
        if (isLoading)
        {
            Log.Write(LogLevel.WARN, "Duplicate Showing Net Loading UI!");
            return;
        }
        if (contentLabel.IsAlive())
            contentLabel.Text = message ?? "";
        if ((parent.OrNull() ?? LoadPanel.instance.OrNull()?.Object) is not { } place)
        {
            EngineLog.Error("not found UI Root in LoadPanel");
            return;
        }
        Object.SetParent(place, keepWorld: false);
        Object.SetLayer(place.Layer);
        Utils.ResetTransformation(Object);
        if (collider is >= UICollider.None and <= UICollider.WithBg)
            mask?.SetActive(collider != UICollider.None);
        isLoading = true;
        if (IsMasking)
        {
            typingBefore = UiCamera.Selected;
            UiCamera.Selected = null;
        }
        rollingSprite?.SetActive(true);
        // A short wait shows nothing: the spinner fades in after a delay.
        panel?.Get<TweenAlpha>()?.Restart();
    }

    public static void Close() => instance.OrNull()?.CloseUI();

    public void CloseUI()
    {
        if (!isLoading)
            return;
        isLoading = false;
        if (typingBefore is { ActiveInTree: true } && UiCamera.Selected == null)
            UiCamera.Selected = typingBefore;
        typingBefore = null;
        Object.LocalPosition = OffScreen;
        rollingSprite?.SetActive(false);
    }

    public static void Destroy() => SceneObject.DestroyNow(instance.OrNull());

    protected override void WhenDestroyed()
    {
        if (instance == this)
            instance = null;
    }

    /// <summary>Greys out controls that must not be pressed while a request is pending.</summary>
    public static void StartGray(IEnumerable<SceneObject>? objs)
    {
        foreach (var o in objs ?? [])
        {
            if (!o.IsAlive())
                continue;
            if (o.Get<Button>() is { } button)
                Gray.StartGray(button);
            else
                Gray.StartGray(o);
        }
    }

    public static void StopGray(IEnumerable<SceneObject>? objs)
    {
        foreach (var o in objs ?? [])
        {
            if (!o.IsAlive())
                continue;
            if (o.Get<Button>() is { } button)
                Gray.StopGray(button);
            else
                Gray.StopGray(o);
        }
    }
}
