namespace Engine;

/// <summary>What the renderer spends on looks. Games switch between levels that they fill themselves.</summary>
public static class Quality
{
    /// <summary>0 shows textures in full size, 1 in half, 2 in a quarter.</summary>
    public static int SkippedTextureLevels { get; set; }

    /// <summary>Width of the sun's shadow map in texels; 0 switches the sun's shadow off.</summary>
    public static int ShadowSize { get; set; } = 3072;

    /// <summary>How far from the camera the sun casts shadows, in world units.</summary>
    public static float ShadowDistance { get; set; } = 45;

    /// <summary>Points of the world's picture for each point of the screen, along one side; the interface stays sharp.</summary>
    public static float RenderScale { get; set; } = 1;

    /// <summary>What <see cref="RenderScale"/> may come down to where the processor draws and would take too long.</summary>
    public static float MinRenderScale { get; set; } = 1;

    /// <summary>How far, in points of the screen, simpler shapes of distant things may be off.</summary>
    public static float LodPixelError { get; set; } = 0.5f;

    public static bool ImageFilters { get; set; } = true;

    /// <summary>Share of the particles that effects emit, 0 to 1.</summary>
    public static float Particles { get; set; } = 1;

    /// <summary>Point lights that reach one object at most, 0 to 4.</summary>
    public static int PointLights { get; set; } = 4;

    /// <summary>
    /// Samples for each pixel of the world's picture. Without a graphics card, where they would cost most of the frame,
    /// edges are smoothed afterwards instead.
    /// </summary>
    public static int Samples { get; set; } = 4;

    /// <summary>Strength of the light that bright marks throw around them; 0 switches it off.</summary>
    public static float Bloom { get; set; } = 1;
}
