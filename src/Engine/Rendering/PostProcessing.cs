namespace Engine;

/// <summary>The built-in post-processing of the 3D view: anti-aliasing, bloom and upscaling.</summary>
internal static class PostProcessing
{
    private static readonly int GlowTexture = Shader.PropertyId("_GlowTex");
    private static readonly int GlowStrength = Shader.PropertyId("_GlowStrength");
    private static readonly int Texel = Shader.PropertyId("_Texel");
    private static Material? material, glow;

    private static bool IsUpscaled => DynamicResolution.RenderScale < 1;

    public static int Samples => Gpu.IsSoftware ? 1 : Quality.Samples;

    /// <summary>True for perspective cameras that render to the screen. The UI needs none.</summary>
    public static bool AppliesTo(Camera camera) =>
        !camera.IsOrthographic && camera.Target == null && camera.DepthTarget == null && camera.Clear != ClearMode.Nothing;

    /// <summary>Whether the camera's image is composited over what earlier cameras drew.</summary>
    public static bool IsOverlay(Camera camera) => camera.Clear == ClearMode.DepthOnly;

    /// <summary>The blurred emissive light at quarter resolution; null when bloom is off.</summary>
    public static RenderTexture? RenderBloom(RenderTexture image)
    {
        if (Quality.Bloom <= 0)
            return null;
        glow ??= new(Assets.Find<Shader>("Shaders/Bloom"));
        var width = image.Width / 4;
        var height = image.Height / 4;
        RenderTexture a = RenderTexture.Rent(width, height), b = RenderTexture.Rent(width, height);
        glow.Set(Texel, new Vector4(1f / image.Width, 1f / image.Height, 1f / a.Width, 1f / a.Height));
        Painter.Blit(image, a, glow, 0);
        Painter.Blit(a, b, glow, 1);
        Painter.Blit(b, a, glow, 2);
        RenderTexture.Return(b);
        return a;
    }

    /// <summary>
    /// Anti-aliases the image, and adds the bloom, before it is upscaled; afterwards its edges would be steps. Null when no upscaling
    /// follows or MSAA is on.
    /// </summary>
    public static RenderTexture? Antialias(RenderTexture image, ref RenderTexture? glow, bool isOverlay)
    {
        if (Samples > 1 || !IsUpscaled)
            return null;
        var antialiased = RenderTexture.Rent(image.Width, image.Height);
        Draw(image, antialiased, glow, isOverlay, isAntialiased: false, BlendMode.Off);
        glow = null;
        return antialiased;
    }

    /// <param name="isAntialiased">Skips the anti-aliasing filter.</param>
    public static void Draw(RenderTexture image, RenderTexture? target, RenderTexture? glow, bool isOverlay, bool isAntialiased) =>
        Draw(image, target, glow, isOverlay, isAntialiased || Samples > 1, isOverlay ? BlendMode.Premultiplied : BlendMode.Off);

    private static void Draw(
        RenderTexture image, RenderTexture? target, RenderTexture? glow, bool isOverlay, bool isAntialiased, BlendMode blend)
    {
        material ??= new(Assets.Find<Shader>("Shaders/PostProcessing"));
        material.SetKeyword("SMOOTH", !isAntialiased);
        material.SetKeyword("GLOW", glow != null);
        material.SetKeyword("OVER", isOverlay);
        material.Blend = blend;
        material.Set(GlowTexture, glow);
        material.Set(GlowStrength, Quality.Bloom);
        Painter.Blit(image, target, material, 0);
        RenderTexture.Return(glow);
    }

    public static void Reset() => material = glow = null;
}
