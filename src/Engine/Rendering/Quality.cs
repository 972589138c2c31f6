namespace Engine;

/// <summary>The renderer's quality settings. Games define their own presets on top.</summary>
public static class Quality
{
    /// <summary>Mip levels to skip: 0 is full size, 1 half, 2 a quarter.</summary>
    public static int SkippedTextureLevels { get; set; }

    /// <summary>Width of the sun's shadow map in texels; 0 switches the sun's shadow off.</summary>
    public static int ShadowSize { get; set; } = 3072;

    /// <summary>How far from the camera the sun casts shadows, in world units.</summary>
    public static float ShadowDistance { get; set; } = 45;

    /// <summary>The 3D resolution as a fraction of the screen's, per axis. The UI always renders at full resolution.</summary>
    public static float RenderScale { get; set; } = 1;

    /// <summary>The lower bound of dynamic resolution on a software renderer.</summary>
    public static float MinRenderScale { get; set; } = 1;

    /// <summary>The screen-space error that LOD selection allows, in pixels.</summary>
    public static float LodPixelError { get; set; } = 0.5f;

    public static bool ImageFilters { get; set; } = true;

    /// <summary>A multiplier of particle emission, 0 to 1.</summary>
    public static float Particles { get; set; } = 1;

    /// <summary>The maximum number of point lights per object, 0 to 4.</summary>
    public static int PointLights { get; set; } = 4;

    /// <summary>
    /// MSAA samples of the 3D view. A software renderer uses a post-process filter instead, because MSAA would cost most of its frame.
    /// </summary>
    public static int Samples { get; set; } = 4;

    /// <summary>The bloom's strength; 0 turns it off.</summary>
    public static float Bloom { get; set; } = 1;
}
