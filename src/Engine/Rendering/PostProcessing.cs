namespace Engine;

/// <summary>The last touch on the world's picture: smooth edges, and light around what glows.</summary>
internal static class PostProcessing
{
    private static readonly int GlowTexture = Shader.PropertyId("_GlowTex"), GlowStrength = Shader.PropertyId("_GlowStrength"), Texel = Shader.PropertyId("_Texel");
    private static Material? material, glow;

    private static bool IsUpscaled => DynamicResolution.RenderScale < 1;

    public static int Samples => Gpu.IsSoftware ? 1 : Quality.Samples;

    /// <summary>For cameras that show solid things on the screen; an interface is sharp by itself.</summary>
    public static bool AppliesTo(Camera camera) =>
        !camera.IsOrthographic && camera.Target == null && camera.DepthTarget == null && camera.Clear != ClearMode.Nothing;

    /// <summary>Whether the picture is laid over what earlier cameras drew.</summary>
    public static bool IsOverlay(Camera camera) => camera.Clear == ClearMode.DepthOnly;

    /// <summary>A small, blurred picture of what glows; null when none is wanted.</summary>
    public static RenderTexture? RenderBloom(RenderTexture image)
    {
        if (Quality.Bloom <= 0)
            return null;
        glow ??= new(Assets.Find<Shader>("Shaders/Bloom"));
        var (width, height) = (image.Width / 4, image.Height / 4);
        RenderTexture a = RenderTexture.Rent(width, height), b = RenderTexture.Rent(width, height);
        glow.Set(Texel, new Vector4(1f / image.Width, 1f / image.Height, 1f / a.Width, 1f / a.Height));
        Painter.Blit(image, a, glow, 0);
        Painter.Blit(a, b, glow, 1);
        Painter.Blit(b, a, glow, 2);
        RenderTexture.Return(b);
        return a;
    }

    /// <summary>
    /// A picture that is going to be enlarged has to be smooth before, or its edges show as steps. It takes the glow in. Null when there is
    /// nothing to do.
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

    /// <param name="isAntialiased">Whether its edges need nothing more.</param>
    public static void Draw(RenderTexture image, RenderTexture? target, RenderTexture? glow, bool isOverlay, bool isAntialiased) =>
        Draw(image, target, glow, isOverlay, isAntialiased || Samples > 1, isOverlay ? BlendMode.Premultiplied : BlendMode.Off);

    private static void Draw(RenderTexture image, RenderTexture? target, RenderTexture? glow, bool isOverlay, bool isAntialiased, BlendMode blend)
    {
        material ??= new(Assets.Find<Shader>("Shaders/PostProcessing"));
        material.SetKeyword("SMOOTH", !isAntialiased);
        material.SetKeyword("GLOW", glow != null);
        material.SetKeyword("OVER", isOverlay);
        material.Blend = blend;
        material.Set(Texel, new Vector4(1f / image.Width, 1f / image.Height, 0, 0));
        material.Set(GlowTexture, glow);
        material.Set(GlowStrength, Quality.Bloom);
        Painter.Blit(image, target, material, 0);
        RenderTexture.Return(glow);
    }

    public static void Reset() => material = glow = null;
}
