using Vyr.Content;

namespace Vyr.Ui;

/// <summary>
/// The root of a battle's interface: its camera, the layers for pages, the mask that blocks input, and the pages' per-frame event.
/// </summary>
public sealed class CUIRoot : Component
{
    /// <summary>One fixed delegate, so that scripts can tell it from a loader of their own.</summary>
    private static readonly Func<string, SceneObject?> loader = static path => Asset.Instantiate<SceneObject>(path);

    private readonly Signal update = new();

    public static CUIRoot? instance { get; private set; }

    public SceneObject root = null!, fixedRoot = null!, normalRoot = null!, popupRoot = null!;
    [NotAuthored] public SceneObject? touchMask;

    /// <summary>The layer of the overhead bars and damage numbers.</summary>
    public SceneObject HealthBarRoot { get; private set; } = null!;

    /// <summary>Raised once a frame; pages are not components and have no update of their own.</summary>
    public event Action OnUpdate
    {
        add => update.Add(value);
        remove => update.Remove(value);
    }

    public static void InitRoot() => new SceneObject("CUIRootGO") { Layer = SceneLayer.UI }.Add<CUIRoot>();

    protected override void WhenCreated()
    {
        instance = this;
        initlayers();
    }

    protected override void WhenDestroyed()
    {
        if (instance != this)
            return;
        instance = null;
        // Its pages went with it; the stack would keep the last ones in memory.
        CUIPage.ClearNodes();
    }

    protected override void EachFrame() => update.Raise();

    public SceneObject initlayers()
    {
        // Otherwise the world's cameras would draw the interface a second time.
        foreach (var camera in Camera.All)
            camera.CullingMask &= ~(1 << SceneLayer.UI);
        root = UiRoot.Create("BattleUI Root", SceneLayer.UI, cameraDepth: 1).Object;
        root.Position = new(0, 0, -100);
        if (!AudioListener.IsAnyEnabled)
            root.GetInChildren<Camera>()!.Object.Add<AudioListener>();

        (fixedRoot = CreateSubCanvasForRoot(root, 250)).Name = "FixedRoot";
        (normalRoot = CreateSubCanvasForRoot(root, 0)).Name = "NormalRoot";
        (popupRoot = CreateSubCanvasForRoot(root, 300)).Name = "PopupRoot";
        HealthBarRoot = new SceneObject("HeathBarRoot", normalRoot);
        createTouchMask();
        bindDelegate();
        return root;
    }

    public static SceneObject CreateSubCanvasForRoot(SceneObject root, int sort)
    {
        var layer = new SceneObject("Panel", root);
        layer.Add<Panel>().Depth = sort;
        return layer;
    }

    /// <summary>Starts active, so that no control can be pressed before the battle is ready.</summary>
    public void createTouchMask()
    {
        touchMask = new SceneObject("TouchMask", popupRoot);
        var mask = touchMask.Add<Widget>();
        mask.Size = new(1334, 750);
        mask.AnchorTo(null);
        touchMask.Add<TouchArea>();
    }

    public static void bindDelegate() => CUIPage.delegateSyncLoadUI = loader;

    public void SetTouchEnable(bool value) => touchMask.OrNull()?.SetActive(!value);
}
