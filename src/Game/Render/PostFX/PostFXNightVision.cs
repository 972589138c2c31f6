// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>Night vision. A second camera renders the fighters in thermal colours, which the filter overlays.</summary>
public class PostFXNightVision : ExplosionBasedPostFX
{
    public float brightness = 1, contrast = 2;
    public Color nightVisionColor = new(0, 1, 0);
    public Color thermalColorHot, thermalColorCold;
    public Texture? nightVisionNoise;
    public float noiseXSpeed = 100, noiseYSpeed = 100;

    private Camera gameCamera = null!;
    private Camera? highlightCamera;
    private Shader? highlightShader;
    private RenderTexture? highlightingBuffer;

    protected override void WhenCreated()
    {
        gameCamera = Get<Camera>()!;
        highlightShader = FindSupported("Dravlen/Image Effects/NightVision Highlighter");
        // The second camera shares the main image's depth buffer, which is not possible with MSAA.
        var isMultisampled = GameWindow.HasGraphicsCard && Quality.Samples > 1;
        enableCombineEffects = highlightShader != null && !isMultisampled;
        shaderName = "Dravlen/Image Effects/Night Vision";
        base.WhenCreated();
        if (!CombineEffects)
            return;
        highlightCamera = new SceneObject("Highlighting Camera").Add<Camera>();
        highlightCamera.Enabled = false;
        UpdateHighlightingBuffer(gameCamera.PixelWidth, gameCamera.PixelHeight);
        UpdateMaterial();
    }

    protected override void WhenDestroyed()
    {
        SceneObject.Destroy(highlightCamera?.Object);
        highlightingBuffer?.Release();
        base.WhenDestroyed();
    }

    public void UpdateHighlightingBuffer(int width, int height)
    {
        if (highlightingBuffer?.Width == width && highlightingBuffer.Height == height)
            return;
        highlightingBuffer?.Release();
        highlightingBuffer = new(width, height, hasDepth: false) { Filter = TextureFilter.Point };
        Shader.Globals.Set(ShaderParamIDs._HighlightingBuffer, highlightingBuffer);
    }

    public void UpdateMaterial()
    {
        Material.Set(ShaderParamIDs._Brightness, brightness);
        Material.Set(ShaderParamIDs._Contrast, contrast);
        Material.Set(ShaderParamIDs._NightVisionColor, nightVisionColor);
        if (nightVisionNoise.IsAlive())
        {
            Material.Set(ShaderParamIDs._NoiseTex, nightVisionNoise);
            Material.Set(ShaderParamIDs._NoiseXSpeed, noiseXSpeed);
            Material.Set(ShaderParamIDs._NoiseYSpeed, noiseYSpeed);
        }
        Shader.Globals.Set(ShaderParamIDs._ThermalColorHot, thermalColorHot);
        Shader.Globals.Set(ShaderParamIDs._ThermalColorCold, thermalColorCold);
    }

    protected override void PrepareEffect(RenderTexture source)
    {
        // The source's size counts, not the camera's: dynamic resolution may have made it smaller.
        UpdateHighlightingBuffer(source.Width, source.Height);
        var destination = Painter.Target;
        Painter.Target = highlightingBuffer;
        Painter.Clear(Color.Clear, depth: false);

        highlightCamera!.CopyFrom(gameCamera);
        highlightCamera.Clear = ClearMode.Nothing;
        highlightCamera.CullingMask = CollisionUtil.Actor;
        highlightCamera.Area = new(0, 0, 1, 1);
        highlightCamera.Target = highlightingBuffer;
        highlightCamera.DepthTarget = source;
        highlightCamera.Render(highlightShader!, "RenderType");
        Painter.Target = destination;
    }
}
