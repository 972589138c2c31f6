// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.App;

namespace Vyr.Rendering;

/// <summary>Bloom around everything bright, computed at a quarter of the screen's size.</summary>
public class PostFXBloom : SSVGBasedPostFX
{
    private const int Downsample = 4;
    private const int BrightPass = 0, BlurAcrossPass = 1, BlurUpPass = 2, CompositePass = 3, FineCompositePass = 4;

    /// <summary>Each combination of effects has both composite passes.</summary>
    private const int PassGap = 2;

    public float intensity = 0.5f;
    public Color colorMix = Color.White;
    public float colorMixBlend = 0.25f;

    protected override void WhenCreated()
    {
        enableCombineEffects = GameSettings.GraphicsQuality > E_GraphicsQuality.Good;
        shaderName = "Dravlen/Image Effects/Bloom";
        base.WhenCreated();
        if (CombineEffects)
        {
            Material.Set(ShaderParamIDs._ColorMix, colorMix);
            Material.Set(ShaderParamIDs._Parameter, new Vector4(colorMixBlend * 0.25f, 0, 0, 1 - intensity));
        }
        SimulatingGlow = false;
        SimulatingWave = false;
    }

    protected override void Draw(RenderTexture source, RenderTexture? destination)
    {
        if (!CombineEffects)
        {
            base.Draw(source, destination);
            return;
        }
        var bloom = RenderTexture.Rent(source.Width / Downsample, source.Height / Downsample, rtFormat);
        var halfBlurred = RenderTexture.Rent(bloom.Width, bloom.Height, rtFormat);
        Painter.Blit(source, bloom, Material, BrightPass);
        Painter.Blit(bloom, halfBlurred, Material, BlurAcrossPass);
        Painter.Blit(halfBlurred, bloom, Material, BlurUpPass);
        Material.MainTexture = source;
        Material.Set(ShaderParamIDs._Bloom, bloom);
        var pass = GameSettings.GraphicsQuality < E_GraphicsQuality.Fantastic ? CompositePass : FineCompositePass;
        FinalDraw(source, destination, pass, PassGap);
        RenderTexture.Return(bloom);
        RenderTexture.Return(halfBlurred);
    }
}
