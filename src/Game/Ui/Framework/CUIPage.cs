using System.Collections;

namespace Vyr.Ui;

/// <summary>The layer that a page lies on.</summary>
public enum UIType { Normal, Fixed, PopUp, None }

/// <summary>What happens to the pages before it, and whether one comes back from it.</summary>
public enum UIMode { DoNothing, HideOther, NeedBack, NoNeedBack }

public enum UICollider { None, Normal, WithBg }

/// <summary>
/// A page of a battle. There is one for each class; its object is made at its first showing and again after its scene has gone.
/// A page finds its widgets in <see cref="Awake"/>, joins what it listens to in <see cref="Active"/> and leaves it in <see cref="Hide"/>.
/// </summary>
public abstract partial class CUIPage
{
    public string name = "";
    public int id = -1;
    public UIType type;
    public UIMode mode;
    public UICollider collider;

    /// <summary>Its template.</summary>
    public string uiPath = "";

    public SceneObject? gameObject;

    private object? m_data;

    /// <summary>Nobody has closed it since it was asked for.</summary>
    private bool isWanted;

    protected CUIPage() { }

    protected CUIPage(UIType type, UIMode mod, UICollider col)
    {
        this.type = type;
        mode = mod;
        collider = col;
        name = GetType().Name;
    }

    public SceneObject? transform => gameObject;

    /// <summary>What the last showing brought along.</summary>
    public object? data => m_data;

    /// <summary>Its object came later than it was asked for.</summary>
    public bool isAsyncUI { get; private set; }
    public bool isActived { get; private set; }

    public bool CheckIfNeedBack() => type != UIType.None && mode is UIMode.HideOther or UIMode.NeedBack;
    public static bool CheckIfNeedBack(CUIPage? page) => page != null && page.CheckIfNeedBack();

    public bool isActive() => gameObject.IsAlive() && gameObject.ActiveSelf || isActived;

    public override string ToString() => $">Name:{name},ID:{id},Type:{type},ShowMode:{mode},Collider:{collider}";

    /// <summary>Once for each object that the page gets.</summary>
    public virtual void Awake(SceneObject go) { }

    /// <summary>At every showing, to draw from <see cref="data"/>.</summary>
    public virtual void Refresh() { }

    public virtual void Active()
    {
        gameObject.OrNull()?.SetActive(true);
        isActived = true;
    }

    public virtual void Hide()
    {
        isWanted = false;
        if (!gameObject.IsAlive())
        {
            Log.Write(LogLevel.ERROR, "The Gameobject of This Page {0} has been destroyed!", ToString());
            return;
        }
        gameObject.SetActive(false);
        isActived = false;
        m_data = null;
    }

    // Showing

    private const string NoRoot = "[UI] There is no root to show {0} on.";

    protected void Show()
    {
        if (!gameObject.IsAlive() && uiPath != "")
        {
            if (!CUIRoot.instance.IsAlive())
            {
                Log.Write(NoRoot, name);
                return;
            }
            var go = delegateSyncLoadUI != null ? delegateSyncLoadUI(uiPath) : Assets.TryFind<Template>(uiPath)?.Instantiate();
            if (go == null)
            {
                Log.Write("[UI] Cant sync load your ui prefab.");
                return;
            }
            Take(go, isAsync: false);
        }
        Open();
    }

    protected void Show(Action? callback)
    {
        if (CUIRoot.instance.OrNull() is { } root) root.StartRoutine(AsyncShow(callback));
        else Log.Write(NoRoot, name);
    }

    private IEnumerator AsyncShow(Action? callback)
    {
        if (gameObject.IsAlive() || uiPath == "")
        {
            Open();
            callback?.Invoke();
            yield break;
        }
        // Without a loader that takes its time, the page is there at once.
        var load = delegateAsyncLoadUI ?? ((path, done) => done(delegateSyncLoadUI?.Invoke(path)));
        var isLoading = true;
        load(uiPath, go =>
        {
            if (!isLoading) return;
            isLoading = false;
            if (go == null)
            {
                Log.Write("[UI] Cant async load your ui prefab.");
                return;
            }
            // The page has come another way meanwhile, or its battle is over.
            if (gameObject.IsAlive() || !CUIRoot.instance.IsAlive()) SceneObject.Destroy(go);
            else Take(go, isAsync: true);
            if (!gameObject.IsAlive()) return;
            if (!isWanted)
            {
                gameObject.SetActive(false);
                return;
            }
            Open();
            callback?.Invoke();
        });
        for (var start = Clock.RealTime; isLoading;)
        {
            if (Clock.RealTime - start >= 10)
            {
                // A late answer is still welcome.
                Log.Write("[UI] WTF async load your ui prefab timeout!");
                yield break;
            }
            yield return null;
        }
    }

    private void Take(SceneObject go, bool isAsync)
    {
        AnchorUIObject(go);
        Awake(go);
        isAsyncUI = isAsync;
    }

    private void Open()
    {
        Active();
        Refresh();
        PopNode(this);
    }

    /// <summary>Hangs the page's object on its layer, as it lies in its template.</summary>
    protected void AnchorUIObject(SceneObject? ui)
    {
        if (CUIRoot.instance.OrNull() is not { } root || !ui.IsAlive()) return;
        gameObject = ui;
        var layer =
            type switch { UIType.Normal => root.normalRoot, UIType.Fixed => root.fixedRoot, UIType.PopUp => root.popupRoot, _ => null };
        if (layer == null) return;
        var (place, scale) = (ui.LocalPosition, ui.LocalScale);
        ui.SetParent(layer, keepWorld: false);
        ui.SetLayer(layer.Layer);
        if (ui.Get<Widget>() is { } widget) widget.AnchorTo(layer);
        ui.LocalPosition = place;
        ui.LocalScale = scale;
    }
}
