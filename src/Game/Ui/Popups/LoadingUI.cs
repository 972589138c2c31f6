using Vyr.App;
using Vyr.Content;

namespace Vyr.Ui;

/// <summary>
/// Covers the screen while a server is awaited. Whoever awaits one holds a <see cref="Cover"/>, and it shows as long as anybody does.
/// Requests share one, which <see cref="Show()"/> and <see cref="Close"/> open and close; it also ends when the requests are dropped.
/// </summary>
public sealed class LoadingUI : Component
{
    public enum UICollider { None, Normal, WithBg }

    private static readonly Vector3 OffScreen = new(100000, 0, 0);
    private static readonly List<Wait> Waits = [];
    private static Wait? ofRequests;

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

    /// <summary>Shows until the result is disposed, whatever others show and close meanwhile.</summary>
    public static IDisposable Cover(string message = "", bool isMasked = true) =>
        Begin(new(message, isMasked ? UICollider.WithBg : UICollider.None, null));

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

    public void ShowUI(string? message, UICollider collider, SceneObject? parent)
    {
        if (ofRequests != null)
        {
            Log.Write(LogLevel.WARN, "Duplicate Showing Net Loading UI!");
            return;
        }
        ofRequests = Begin(new(message, collider, parent));
    }

    public static void Close() => instance.OrNull()?.CloseUI();

    public void CloseUI()
    {
        ofRequests?.Dispose();
        ofRequests = null;
    }

    private static Wait Begin(Wait wait)
    {
        Waits.Add(wait);
        Refresh();
        return wait;
    }

    private static void Refresh()
    {
        if (Waits.Count > 0)
            Ready()?.Present(Waits[0]);
        else
            instance.OrNull()?.Hide();
    }

    private static LoadingUI? Ready()
    {
        if (!instance.IsAlive())
            instance = Asset.Instantiate("UIs/PromptBoxUI/LoadingUI", null, true)?.Get<LoadingUI>();
        return instance;
    }

    /// <summary>The first who waits chooses the text; the mask is there if anybody needs it.</summary>
    private void Present(Wait first)
    {
        if (contentLabel.IsAlive())
        {
            contentLabel.Text = first.Message ?? "";
            contentLabel.Object.SetActive(contentLabel.Text != "");
        }
        var ownPlace = Waits.Exists(wait => wait.Parent == null) ? null : first.Parent.OrNull();
        if ((ownPlace ?? LoadPanel.instance.OrNull()?.Object) is not { } place)
        {
            EngineLog.Error("not found UI Root in LoadPanel");
            Waits.Clear();
            ofRequests = null;
            return;
        }
        Object.SetParent(place, keepWorld: false);
        Object.SetLayer(place.Layer);
        Utils.ResetTransformation(Object);
        if (Waits.Exists(wait => wait.Collider is UICollider.Normal or UICollider.WithBg))
            mask?.SetActive(true);
        else if (first.Collider == UICollider.None)
            mask?.SetActive(false);
        var isNew = !isLoading;
        isLoading = true;
        if (IsMasking && UiCamera.Selected is { } typing)
        {
            typingBefore = typing;
            UiCamera.Selected = null;
        }
        rollingSprite?.SetActive(true);
        // A short wait shows nothing: the spinner fades in after a delay.
        if (isNew)
            panel?.Get<TweenAlpha>()?.Restart();
    }

    private void Hide()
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

    public void Destroy() => SceneObject.DestroyNow(this);

    protected override void WhenDestroyed()
    {
        if (instance != this)
            return;
        instance = null;
        ofRequests = null;
        Waits.Clear();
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

    private sealed class Wait(string? message, UICollider collider, SceneObject? parent) : IDisposable
    {
        public string? Message => message;
        public UICollider Collider => collider;
        public SceneObject? Parent => parent;

        public void Dispose()
        {
            if (Waits.Remove(this))
                Refresh();
        }
    }
}
