using Vyr.Content;

namespace Vyr.Rendering;

/// <summary>Chooses a battle's shadows once, as it starts: the sun's shadow map, or on the lowest tier a blob under each fighter.</summary>
public class SceneShadowManager : Component
{
    private ResourceCache? blobShadowCache;
    private FullscreenShadowCamera? fullscreenShadowCamera;

    public static SceneShadowManager? Instance { get => field.OrNull(); private set; }

    protected override void WhenCreated()
    {
        blobShadowCache = new("Battle/BlobShadow", 1);
        fullscreenShadowCamera = Object.GetInChildren<FullscreenShadowCamera>();
        Instance = this;
    }

    protected override void WhenStarted()
    {
        if (fullscreenShadowCamera.IsAlive() && fullscreenShadowCamera.Initialize())
            fullscreenShadowCamera.Cast(true);
        else
            Shader.SetGlobalKeyword(FullscreenShadowCamera.ReceiveKeyword, false);
    }

    /// <summary>Null after <see cref="Clear"/>.</summary>
    public BlobShadow? GetBlobShadow(SceneObject caster)
    {
        if (blobShadowCache?.Get()?.Get<BlobShadow>() is not { } blobShadow)
            return null;
        blobShadow.SetActive(true);
        blobShadow.Attach(caster);
        return blobShadow;
    }

    public void Return(BlobShadow? blobShadow)
    {
        if (!blobShadow.IsAlive())
            return;
        blobShadow.SetActive(false);
        blobShadow.Return(blobShadowCache);
    }

    public void Clear()
    {
        blobShadowCache = null;
        Instance = null;
    }
}
