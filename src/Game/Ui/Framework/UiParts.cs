namespace Vyr.Ui;

/// <summary>The base of screens that are driven by scripts.</summary>
public class UpdateScript : Component;

/// <summary>Marks the root of a scene's interface; a scene has at most one.</summary>
public sealed class UI : Component
{
    public static UI? instance { get; private set; }

    /// <summary>The parent of pages outside battles. The login scene has none, so the first page creates it.</summary>
    public static SceneObject Root
    {
        get
        {
            if (Scene.Find("UI Root") is { } root)
                return root;
            if (UiCamera.For(SceneLayer.UI) == null)
                return UiRoot.Create("UI Root", SceneLayer.UI).Object;
            root = new SceneObject("UI Root") { Layer = SceneLayer.UI };
            root.Add<UiRoot>();
            return root;
        }
    }

    protected override void WhenCreated()
    {
        if (instance.IsAlive())
            EngineLog.Error("Instance of UI already exists!");
        else
            instance = this;
    }
}

/// <summary>Sets the render queue of a model or an effect inside the interface.</summary>
public sealed class UIRenderOrder : Component
{
    public int renderQueue;

    protected override void WhenStarted()
    {
        if (Object.Get<Renderer>() is { SharedMaterial: not null } renderer)
            renderer.Material!.RenderQueue = renderQueue;
    }
}
