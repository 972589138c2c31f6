// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>The projector shadow of one target. It is skipped while out of view; a static one is baked once.</summary>
public class SingleShadowRenderer : ShadowRenderer
{
    /// <summary>Projector materials that a shadow has put its texture into. Later shadows work on copies.</summary>
    private static readonly HashSet<Material> SharedMaterials = [];

    /// <summary>Clears the texture's border, which clamping would smear over the receivers.</summary>
    public Material? eraseShadowShader;
    public bool isStatic;
    public Camera? cameraForViewClipTest;

    private Material? projectorMaterial;
    private bool ownsMaterial, textureBaked;

    public bool Static
    {
        get => isStatic;
        set
        {
            isStatic = value;
            textureBaked = false;
        }
    }

    public Material? EraseShadowShader { get => eraseShadowShader; set => eraseShadowShader = value; }

    public float OrthographicSize
    {
        set
        {
            shadowProjector!.HalfHeight = value;
            shadowCamera?.HalfHeight = value;
        }
    }

    public float AspectRatio
    {
        set
        {
            shadowProjector!.Aspect = value;
            shadowCamera?.SetAspect(value);
        }
    }

    public override bool IsReadyToExecute => base.IsReadyToExecute && eraseShadowShader != null;

    protected override bool IsInitialized => shadowCamera != null && ShadowTexture != null && !isTexturePropertyChanged;

    // The set-up waits for the start, so that the code that created the object can still choose sizes.
    protected override void WhenCreated() => shadowProjector = Get<Projector>();

    protected override void WhenStarted()
    {
        if (!isStatic)
            cameraForViewClipTest ??= Camera.Main;
        Initialize();
    }

    protected override void WhenDestroyed()
    {
        if (ownsMaterial && shadowProjector?.SharedMaterial == projectorMaterial)
            shadowProjector!.SharedMaterial = null;
        ReleaseMaterial();
        base.WhenDestroyed();
    }

    public void CloneProjectorMaterialIfShared()
    {
        if (shadowProjector?.SharedMaterial is not { } material || material == projectorMaterial)
            return;
        ReleaseMaterial();
        ownsMaterial = !SharedMaterials.Add(material);
        projectorMaterial = ownsMaterial ? new(material) : material;
        shadowProjector.SharedMaterial = projectorMaterial;
    }

    /// <summary>Draws over the outermost ring of texels of the current render target.</summary>
    public void EraseShadowOnBoarder(int w, int h)
    {
        if (eraseShadowShader == null)
            return;
        var x = 1 - 1f / w;
        var y = 1 - 1f / h;
        Vector3 a = new(-x, -y, 0), b = new(x, -y, 0), c = new(x, y, 0), d = new(-x, y, 0);
        Painter.DrawLines([a, b, b, c, c, d, d, a], eraseShadowShader);
    }

    protected override void InitProjector() => CloneProjectorMaterialIfShared();

    protected override bool CreateRenderTexture()
    {
        if (!base.CreateRenderTexture())
            return false;
        textureBaked = false;
        return true;
    }

    protected override void SetPreCullParams()
    {
        if (shadowProjector?.SharedMaterial == projectorMaterial)
            return;
        CloneProjectorMaterialIfShared();
        projectorMaterial?.Set(ShaderParamIDs._ShadowTex, ShadowTexture);
    }

    protected override void DoVisibilityCheck()
    {
        if (shadowProjector == null)
            return;
        var isVisible = shadowProjector.Enabled;
        if (!isStatic)
        {
            isVisible = !cameraForViewClipTest.IsAlive() || IsSeenBy(cameraForViewClipTest);
            shadowProjector.Enabled = isVisible && textureBaked;
        }
        if (isVisible != IsVisible)
            SetVisible(isVisible);
    }

    protected override void OnShadowRendered()
    {
        Painter.Target = ShadowTexture;
        EraseShadowOnBoarder(textureWidth, textureHeight);
        textureBaked = true;
        if (!isStatic)
            return;
        Enabled = false;
        Object.Send(nameof(RawShadowDrawer.OnVisibilityChanged), false);
    }

    private bool IsSeenBy(Camera view)
    {
        var light = shadowCamera!;
        var min = new Vector3(float.MaxValue);
        var max = new Vector3(float.MinValue);
        for (var i = 0; i < 8; i++)
        {
            var corner = view.WorldToViewport(light.ViewportToWorld(new(i % 2, i / 2 % 2, i < 4 ? light.Near : light.Far)));
            // The projection mirrors what lies behind the camera.
            if (corner.Z < 0)
                corner *= new Vector3(-1, -1, 1);
            min = Vector3.Min(min, corner);
            max = Vector3.Max(max, corner);
        }
        return min is { X: < 1, Y: < 1 } && max is { X: > 0, Y: > 0 } && max.Z > view.Near && min.Z < view.Far;
    }

    private void ReleaseMaterial()
    {
        if (projectorMaterial == null)
            return;
        if (ownsMaterial)
            projectorMaterial.Release();
        else
            SharedMaterials.Remove(projectorMaterial);
        projectorMaterial = null;
    }
}

/// <summary>Re-bakes a static projector shadow, for instance after its caster has moved.</summary>
public class StaticShadowUpdater : Component
{
    private Projector shadowProjector = null!;
    private ShadowRenderer shadowRenderer = null!;

    protected override void WhenCreated()
    {
        shadowProjector = Get<Projector>()!;
        shadowRenderer = Get<ShadowRenderer>()!;
    }

    protected override void WhenEnabled()
    {
        // Before its set-up a shadow may still share its material with another one.
        if (shadowRenderer.ShadowTexture is { } texture)
            shadowProjector.SharedMaterial?.Set(ShaderParamIDs._ShadowTex, texture);
    }

    public void Refresh(bool staticShadow)
    {
        Get<RawShadowDrawer>()?.Enabled = true;
        shadowRenderer.Enabled = true;
        Enabled = staticShadow;
    }
}
