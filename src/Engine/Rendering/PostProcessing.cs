namespace Engine;

/// <summary>The last touch on the world's picture: smooth edges, and light around what glows.</summary>
internal static class PostProcessing
{
    private static readonly int GlowTexture = Shader.PropertyId("_GlowTex"), GlowStrength = Shader.PropertyId("_GlowStrength"), Texel = Shader.PropertyId("_Texel");
    private static Material? material, glow;

    private static bool IsEnlarged => DynamicResolution.Resolution < 1;

    public static int Samples => Gpu.IsSoftware ? 1 : Quality.Samples;

    /// <summary>For cameras that show solid things on the screen; an interface is sharp by itself.</summary>
    public static bool IsWanted(Camera camera) =>
        !camera.IsOrthographic && camera.Target == null && camera.DepthTarget == null && camera.Clear != ClearMode.Nothing;

    /// <summary>Whether the picture is laid over what earlier cameras drew.</summary>
    public static bool IsOver(Camera camera) => camera.Clear == ClearMode.DepthOnly;

    /// <summary>A small, blurred picture of what glows; null when none is wanted.</summary>
    public static RenderTexture? RenderBloom(RenderTexture picture)
    {
        if (Quality.Bloom <= 0)
            return null;
        glow ??= new(Assets.Find<Shader>("Shaders/Bloom"));
        var (width, height) = (picture.Width / 4, picture.Height / 4);
        RenderTexture a = RenderTexture.Borrow(width, height), b = RenderTexture.Borrow(width, height);
        glow.Set(Texel, new Vector4(1f / picture.Width, 1f / picture.Height, 1f / a.Width, 1f / a.Height));
        Painter.Copy(picture, a, glow, 0);
        Painter.Copy(a, b, glow, 1);
        Painter.Copy(b, a, glow, 2);
        RenderTexture.GiveBack(b);
        return a;
    }

    /// <summary>
    /// A picture that is going to be enlarged has to be smooth before, or its edges show as steps. It takes the glow in. Null when there is
    /// nothing to do.
    /// </summary>
    public static RenderTexture? Smooth(RenderTexture picture, ref RenderTexture? glow, bool isOver)
    {
        if (Samples > 1 || !IsEnlarged)
            return null;
        var smooth = RenderTexture.Borrow(picture.Width, picture.Height);
        Draw(picture, smooth, glow, isOver, isSmooth: false, BlendMode.Off);
        glow = null;
        return smooth;
    }

    /// <param name="isSmooth">Whether its edges need nothing more.</param>
    public static void Draw(RenderTexture picture, RenderTexture? target, RenderTexture? glow, bool isOver, bool isSmooth) =>
        Draw(picture, target, glow, isOver, isSmooth || Samples > 1, isOver ? BlendMode.Premultiplied : BlendMode.Off);

    private static void Draw(RenderTexture picture, RenderTexture? target, RenderTexture? glow, bool isOver, bool isSmooth, BlendMode blend)
    {
        material ??= new(Assets.Find<Shader>("Shaders/PostProcessing"));
        material.SetKeyword("SMOOTH", !isSmooth);
        material.SetKeyword("GLOW", glow != null);
        material.SetKeyword("OVER", isOver);
        material.Blend = blend;
        material.Set(Texel, new Vector4(1f / picture.Width, 1f / picture.Height, 0, 0));
        material.Set(GlowTexture, glow);
        material.Set(GlowStrength, Quality.Bloom);
        Painter.Copy(picture, target, material, 0);
        RenderTexture.GiveBack(glow);
    }

    public static void Reset() => material = glow = null;
}
