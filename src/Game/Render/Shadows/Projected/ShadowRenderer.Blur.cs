// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

// A separable box blur whose neighbouring taps share one bilinear fetch.
public partial class ShadowRenderer
{
    public const int MAX_BLUR_TAP_SIZE = 7;

    private const float MinBlurSize = 0.1f;

    /// <summary>Taps that weigh less are left out.</summary>
    private const float MinTapWeight = 0.02f;

    /// <summary>The weights of the middle fetch and of the pairs beside it, the pairs' offsets in texels, and the fetch count.</summary>
    public readonly record struct BlurParam(Vector4 weight, Vector4 offset, int tap);

    /// <summary>Blurs what the light camera drew into the shadow texture. False when it drew nothing.</summary>
    public bool DoPostRender()
    {
        shadowCamera!.Clear = ClearMode.Nothing;
        if (!IsVisible || shadowCamera.Target is not { } source)
            return false;
        shadowCamera.Target = null;

        // Texels that are wider than high need fewer taps across, and the other way round.
        var texelAspect = shadowProjector!.Aspect * textureHeight / textureWidth;
        var blurH = GetBlurParam(blurSize / Math.Max(texelAspect, 1));
        var blurV = GetBlurParam(blurSize * Math.Min(texelAspect, 1));
        blurMaterial?.Set(ShaderParamIDs._WeightH, blurH.weight);
        blurMaterial?.Set(ShaderParamIDs._WeightV, blurV.weight);
        blurMaterial?.Set(ShaderParamIDs._OffsetH, blurH.offset);
        blurMaterial?.Set(ShaderParamIDs._OffsetV, blurV.offset);

        var halfBlurred = RenderTexture.Rent(source.Width, source.Height, source.Format);
        Painter.Blit(source, halfBlurred, blurMaterial, blurMaterial == null ? 0 : blurH.tap - 3);
        Painter.Blit(halfBlurred, ShadowTexture, blurMaterial, blurMaterial == null ? 0 : blurV.tap - 2);
        RenderTexture.Return(source);
        RenderTexture.Return(halfBlurred);
        return true;
    }

    public static BlurParam GetBlurParam(float blurSize)
    {
        if (blurSize < MinBlurSize)
            return new(Vector4.UnitX, Vector4.Zero, 3);
        Span<float> w = stackalloc float[MAX_BLUR_TAP_SIZE];
        for (var i = 0; i < w.Length; i++)
            w[i] = 0.5f / (blurSize + 0.5f) * Math.Clamp(blurSize - (i - 1), 0, 1);
        var offset = new Vector4(1 + Share(w[1], w[2]), 3 + Share(w[3], w[4]), 5 + Share(w[5], w[6]), 0);

        // The outermost fetch takes what rounding leaves, so that white stays exactly white.
        if (w[3] < MinTapWeight)
        {
            var middle = Quantize(w[0] * 0.5f / (w[0] / 2 + w[1] + w[2]));
            return new(new(middle, 0.5f - middle / 2, 0, 0), offset, 3);
        }
        if (w[5] < MinTapWeight)
        {
            var scale = 0.5f / (w[0] / 2 + w[1] + w[2] + w[3] + w[4]);
            var five = new Vector4(Quantize(scale * w[0]), Quantize(scale * (w[1] + w[2])), 0, 0);
            return new(five with { Z = 0.5f - five.Y - five.X / 2 }, offset, 5);
        }
        var seven = new Vector4(Quantize(w[0]), Quantize(w[1] + w[2]), Quantize(w[3] + w[4]), 0);
        return new(seven with { W = 0.5f - seven.Z - seven.Y - seven.X / 2 }, offset, 7);

        static float Share(float inner, float outer) => outer > 0 ? outer / (inner + outer) : 0;
        static float Quantize(float weight) => MathF.Round(weight * 255) / 255;
    }
}
