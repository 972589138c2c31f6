namespace Engine;

/// <summary>The last touch on the world's picture: smooth edges, and light around what glows.</summary>
internal static class Finish
{
    private static readonly int GlowTexture = Shader.PropertyId("_GlowTex"), GlowStrength = Shader.PropertyId("_GlowStrength"), Texel = Shader.PropertyId("_Texel");
    private static Material? _material;

    public static int Samples => Gpu.IsSoftware ? 1 : Quality.Samples;

    /// <summary>Only cameras that show the world on the screen.</summary>
    public static bool IsWanted(Camera camera) => !camera.IsOrthographic && camera.Target == null && camera.Clear is ClearMode.Sky or ClearMode.Color;

    public static void Draw(RenderTexture picture, RenderTexture? target)
    {
        _material ??= new(Assets.Find<Shader>("Shaders/Finish"));
        _material.SetKeyword("SMOOTH", Samples <= 1);
        _material.SetKeyword("GLOW", Quality.Glow > 0);
        _material.Set(Texel, new Vector4(1f / picture.Width, 1f / picture.Height, picture.Width, picture.Height));
        Painter.Copy(picture, target, _material, 0);
    }

    public static void Reset() => _material = null;
}
