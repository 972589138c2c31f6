namespace Vyr.Ui;

/// <summary>The base of screens that are driven by scripts.</summary>
public class UpdateScript : Component;

/// <summary>Marks the scene's one interface.</summary>
public sealed class UI : Component
{
    public static UI? instance { get; private set; }

    /// <summary>What pages outside of battles stand in. The login's scene has none of its own, and gets it when a page comes.</summary>
    public static SceneObject Root
    {
        get
        {
            if (Scene.Find("UI Root") is { } root) return root;
            if (UiCamera.For(SceneLayer.UI) == null) return UiRoot.Create("UI Root", SceneLayer.UI).Object;
            root = new SceneObject("UI Root") { Layer = SceneLayer.UI };
            root.Add<UiRoot>();
            return root;
        }
    }

    protected override void WhenCreated()
    {
        if (instance.IsAlive()) EngineLog.Error("Instance of UI already exists!");
        else instance = this;
    }
}

/// <summary>Pins the place of a model or an effect in the order of drawing.</summary>
public sealed class UIRenderOrder : Component
{
    public int renderQueue;

    protected override void WhenStarted()
    {
        if (Object.Get<Renderer>() is { SharedMaterial: not null } renderer) renderer.Material!.RenderQueue = renderQueue;
    }
}
