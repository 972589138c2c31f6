using Vyr.Content;

namespace Vyr.Ui;

/// <summary>
/// The interface of a battle: its camera, the layers that pages lie on, the mask that takes all fingers, and the beat to which pages move.
/// </summary>
public sealed class CUIRoot : Component
{
    /// <summary>Kept, so that scripts can tell it from a loader of their own.</summary>
    private static readonly Func<string, SceneObject?> loader = static path => Asset.Instantiate<SceneObject>(path);

    private readonly Signal update = new();

    public static CUIRoot? instance { get; private set; }

    public SceneObject root = null!, fixedRoot = null!, normalRoot = null!, popupRoot = null!;
    [NotAuthored] public SceneObject? touchMask;

    /// <summary>Above the fighters' heads.</summary>
    public SceneObject HealthBarRoot { get; private set; } = null!;

    /// <summary>Every frame.</summary>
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
        if (instance == this) instance = null;
    }

    protected override void EachFrame() => update.Raise();

    public SceneObject initlayers()
    {
        // The world's cameras would show the interface once more.
        foreach (var camera in Camera.All) camera.CullingMask &= ~(1 << SceneLayer.UI);
        root = UiRoot.Create("BattleUI Root", SceneLayer.UI, cameraDepth: 1).Object;
        root.Position = new(0, 0, -100);
        if (!AudioListener.IsAnyoneListening) root.GetInChildren<Camera>()!.Object.Add<AudioListener>();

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

    /// <summary>On from the start: nobody may press anything before the battle is ready.</summary>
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
