using Vyr.App;

namespace Vyr.Rendering;

/// <summary>Colour grading: a curve for each channel, baked into a lookup texture, and saturation.</summary>
public class PostFXColorCorrection : SSVGBasedPostFX
{
    private const int LookupWidth = 256, LookupHeight = 4;

    public Curve? redChannel = Curve.Linear(0, 0, 1, 1);
    public Curve? greenChannel = Curve.Linear(0, 0, 1, 1);
    public Curve? blueChannel = Curve.Linear(0, 0, 1, 1);
    public float saturation = 1;

    private Texture? rgbChannelTex;

    protected override void WhenCreated()
    {
        enableCombineEffects = GameSettings.GraphicsQuality > E_GraphicsQuality.Good;
        shaderName = "Dravlen/Image Effects/Color Correction";
        base.WhenCreated();
        if (CombineEffects)
            UpdateParameters();
    }

    protected override void WhenDestroyed()
    {
        rgbChannelTex?.Release();
        base.WhenDestroyed();
    }

    public void UpdateParameters()
    {
        rgbChannelTex ??= new(LookupWidth, LookupHeight) { Wrap = TextureWrap.Clamp, Filter = TextureFilter.Bilinear };
        if (redChannel != null && greenChannel != null && blueChannel != null)
        {
            Bake(rgbChannelTex, redChannel, 0);
            Bake(rgbChannelTex, greenChannel, 1);
            Bake(rgbChannelTex, blueChannel, 2);
            Material.Set("_RgbTex", rgbChannelTex);
        }
        Material.Set("_Saturation", saturation);
    }

    protected override void Draw(RenderTexture source, RenderTexture? destination) =>
        FinalDraw(source, destination, CombineEffects ? 0 : PlainBasePass, 1);

    private static void Bake(Texture lookup, Curve curve, int rowFromBottom)
    {
        Span<uint> row = stackalloc uint[LookupWidth];
        for (var i = 0; i < LookupWidth; i++)
        {
            var value = Math.Clamp(curve.Evaluate(i / (LookupWidth - 1f)), 0, 1);
            row[i] = new Color(value, value, value).ToRgba8();
        }
        lookup.SetPixels(0, LookupHeight - 1 - rowFromBottom, LookupWidth, 1, row);
    }
}
