// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>
/// The light camera of a projector shadow. A <see cref="RawShadowDrawer"/> on its object draws the casters flat on white; this blurs
/// the image into the small texture that a projector casts onto the receivers.
/// </summary>
public partial class ShadowRenderer : Component, ICameraListener
{
    private const float DefaultDepthRange = 2;

    public Camera? shadowCamera;
    public int textureWidth = 64, textureHeight = 64;
    public Color shadowColor = Color.Black;
    public TextureMultiSample multiSampling = TextureMultiSample.x4;

    /// <summary>Six passes: 3, 5 and 7 taps, each horizontal and vertical.</summary>
    public Material? blurMaterial;

    /// <summary>The blur's radius in texels.</summary>
    public float blurSize = 3;

    protected Projector? shadowProjector;
    protected bool isTexturePropertyChanged;

    public enum TextureMultiSample { x1 = 1, x2 = 2, x4 = 4, x8 = 8 }

    public static TextureFormat bestTextureFormat { get; private set; } = TextureFormat.Rgba;

    public bool IsVisible { get; private set; }
    public Color ShadowColor => shadowColor;
    public RenderTexture? ShadowTexture { get; private set; }
    public Material? BlurMaterial { get => blurMaterial; set => blurMaterial = value; }
    public int TextureWidth { get => textureWidth; set => Resize(ref textureWidth, value); }
    public int TextureHeight { get => textureHeight; set => Resize(ref textureHeight, value); }
    public float CameraNearClipPlane { get => LightCamera.Near; set => LightCamera.Near = value; }

    public virtual bool IsReadyToExecute => textureWidth > 0 && textureHeight > 0 && blurMaterial != null;

    protected virtual bool IsInitialized => shadowProjector != null && shadowCamera != null;

    private Camera LightCamera
    {
        get
        {
            if (shadowCamera == null)
                Initialize();
            return shadowCamera!;
        }
    }

    /// <summary>Later shadows use 16 bits a texel where the GPU can draw into such a format.</summary>
    public static void ChooseBestRenderFormat()
    {
        TextureFormat[] cheapFormats = [TextureFormat.Rgb565, TextureFormat.Rgba5551, TextureFormat.Rgba4444];
        bestTextureFormat = cheapFormats.FirstOrDefault(RenderTexture.Supports, TextureFormat.Rgba);
    }

    protected override void WhenCreated() => Initialize();

    protected override void WhenEnabled() => shadowCamera?.Enabled = true;

    protected override void WhenDisabled() => shadowCamera.OrNull()?.Enabled = false;

    protected override void WhenDestroyed()
    {
        ShadowTexture?.Release();
        shadowCamera?.RemoveAllCommandBuffers();
        IsVisible = false;
    }

    public bool Initialize()
    {
        IsVisible = false;
        if (IsInitialized)
            return true;
        isTexturePropertyChanged = true;
        InitProjector();
        shadowCamera ??= Object.GetOrAdd<Camera>();
        shadowCamera.RemoveAllCommandBuffers();
        shadowCamera.Background = Color.White.WithAlpha(0);
        shadowCamera.Clear = ClearMode.Nothing;
        shadowCamera.CullingMask = 0;
        shadowCamera.Depth = -100;
        shadowCamera.Enabled = true;
        SetCameraParams();
        CreateRenderTexture();
        return true;
    }

    public void AddCommandBuffer(CommandBuffer commandBuffer)
    {
        RemoveCommandBuffer(commandBuffer);
        shadowCamera?.Add(CameraEvent.AfterOpaque, commandBuffer);
    }

    public void RemoveCommandBuffer(CommandBuffer commandBuffer) => shadowCamera?.Remove(CameraEvent.AfterOpaque, commandBuffer);

    public void SetVisible(bool isVisible)
    {
        IsVisible = isVisible;
        Object.Send(nameof(RawShadowDrawer.OnVisibilityChanged), isVisible);
    }

    void ICameraListener.BeforeCulling(Camera camera)
    {
        SetPreCullParams();
        if (isTexturePropertyChanged)
            CreateRenderTexture();
        DoVisibilityCheck();
    }

    void ICameraListener.BeforeDrawing(Camera camera)
    {
        // A frame that is skipped would bake an empty image.
        if (!IsVisible || !GameWindow.IsDrawing || ShadowTexture is not { } texture)
            return;
        camera.Target = RenderTexture.Rent(texture.Width, texture.Height, texture.Format, samples: (int)multiSampling);
        camera.Clear = ClearMode.Color;
    }

    void ICameraListener.AfterDrawing(Camera camera)
    {
        if (DoPostRender())
            OnShadowRendered();
    }

    protected virtual void InitProjector() { }

    protected virtual void SetPreCullParams() { }

    protected virtual void DoVisibilityCheck() { }

    /// <summary>The shadow texture holds this frame's image.</summary>
    protected virtual void OnShadowRendered() { }

    protected virtual void SetCameraParams()
    {
        if (shadowProjector is not { } projector)
            return;
        shadowCamera!.IsOrthographic = projector.IsOrthographic;
        shadowCamera.HalfHeight = projector.HalfHeight;
        shadowCamera.SetAspect(projector.Aspect);
        shadowCamera.FieldOfView = projector.FieldOfView;
        shadowCamera.Near = -DefaultDepthRange;
        shadowCamera.Far = DefaultDepthRange;
    }

    protected virtual bool CreateRenderTexture()
    {
        if (shadowProjector == null || textureWidth < 1 || textureHeight < 1)
            return false;
        ShadowTexture?.Release();
        ShadowTexture = new(textureWidth, textureHeight, bestTextureFormat, hasDepth: false);
        shadowProjector.SharedMaterial?.Set(ShaderParamIDs._ShadowTex, ShadowTexture);
        isTexturePropertyChanged = false;
        return true;
    }

    private void Resize(ref int side, int value)
    {
        isTexturePropertyChanged |= side != value;
        side = value;
    }
}
