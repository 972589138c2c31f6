using System.Collections;

namespace Vyr.Ui;

/// <summary>The layer that a page lies on.</summary>
public enum UIType { Normal, Fixed, PopUp, None }

/// <summary>Whether a page joins the back stack, and whether it hides the pages below it.</summary>
public enum UIMode { DoNothing, HideOther, NeedBack, NoNeedBack }

public enum UICollider { None, Normal, WithBg }

/// <summary>
/// A page of a battle's interface, one instance per class. Its object is created at the first showing, and again after a scene change.
/// A page finds its widgets in <see cref="Awake"/>, subscribes in <see cref="Active"/> and unsubscribes in <see cref="Hide"/>.
/// </summary>
public abstract partial class CUIPage
{
    public string name = "";
    public int id = -1;
    public UIType type;
    public UIMode mode;
    public UICollider collider;

    /// <summary>The path of the page's template.</summary>
    public string uiPath = "";

    public SceneObject? gameObject;

    private object? m_data;

    /// <summary>False once the page is closed, so that a load that finishes afterwards does not show it.</summary>
    private bool isWanted;

    protected CUIPage() { }

    protected CUIPage(UIType type, UIMode mod, UICollider col)
    {
        this.type = type;
        mode = mod;
        collider = col;
        name = GetType().Name;
    }

    public SceneObject? transform { get => gameObject; set => gameObject = value; }

    /// <summary>The data passed to the latest showing.</summary>
    public object? data => m_data;

    /// <summary>The page's object was loaded asynchronously.</summary>
    public bool isAsyncUI { get; private set; }
    public bool isActived { get; private set; }

    public bool CheckIfNeedBack() => type != UIType.None && mode is UIMode.HideOther or UIMode.NeedBack;
    public static bool CheckIfNeedBack(CUIPage? page) => page != null && page.CheckIfNeedBack();

    public bool isActive() => gameObject.IsAlive() && gameObject.ActiveSelf || isActived;

    public override string ToString() => $">Name:{name},ID:{id},Type:{type},ShowMode:{mode},Collider:{collider}";

    /// <summary>A hook that runs once after the page's object has been created.</summary>
    public virtual void Awake(SceneObject go) { }

    /// <summary>A hook that runs at every showing, to draw from <see cref="data"/>.</summary>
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
    private const float LoadTimeoutSeconds = 10;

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
        if (CUIRoot.instance.OrNull() is { } root)
            root.StartRoutine(AsyncShow(callback));
        else
            Log.Write(NoRoot, name);
    }

    private IEnumerator AsyncShow(Action? callback)
    {
        if (gameObject.IsAlive() || uiPath == "")
        {
            Open();
            callback?.Invoke();
            yield break;
        }
        // Without an asynchronous loader the page loads at once.
        var load = delegateAsyncLoadUI ?? ((path, done) => done(delegateSyncLoadUI?.Invoke(path)));
        var isLoading = true;
        load(uiPath, go =>
        {
            if (!isLoading)
                return;
            isLoading = false;
            if (go == null)
            {
                Log.Write("[UI] Cant async load your ui prefab.");
                return;
            }
            // Another call has loaded the page meanwhile, or its battle is over.
            if (gameObject.IsAlive() || !CUIRoot.instance.IsAlive())
                SceneObject.Destroy(go);
            else
                Take(go, isAsync: true);
            if (!gameObject.IsAlive())
                return;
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
            if (Clock.RealTime - start >= LoadTimeoutSeconds)
            {
                // The callback stays valid: a late load still shows the page.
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

    /// <summary>Parents the page's object to its layer and keeps the template's position and scale.</summary>
    protected void AnchorUIObject(SceneObject? ui)
    {
        if (CUIRoot.instance.OrNull() is not { } root || !ui.IsAlive())
            return;
        gameObject = ui;
        var layer =
            type switch { UIType.Normal => root.normalRoot, UIType.Fixed => root.fixedRoot, UIType.PopUp => root.popupRoot, _ => null };
        if (layer == null)
            return;
        var place = ui.LocalPosition;
        var scale = ui.LocalScale;
        ui.SetParent(layer, keepWorld: false);
        ui.SetLayer(layer.Layer);
        if (ui.Get<Widget>() is { } widget)
            widget.AnchorTo(layer);
        ui.LocalPosition = place;
        ui.LocalScale = scale;
    }
}
