namespace Vyr.App;

/// <summary>
/// The renderer's settings for one quality tier. Shadows and effects have tiers of their own. The name appears in the log.
/// </summary>
internal sealed record QualityProfile(string Name)
{
    private static readonly QualityProfile[] Profiles =
    [
        new("Simple") { HalvedTextures = 1, Resolution = 0.8f, LeastResolution = 0.5f, PointLights = 1, Samples = 1, Glow = 0 },
        new("Good") { PointLights = 2, Samples = 2, Glow = 0.6f, BloomNeedsGpu = true },
        new("Beautiful") { PointLights = 3 },
        new("Fantastic"),
        new("UI_Fantastic"),
    ];

    public int HalvedTextures { get; init; }

    public float Resolution { get; init; } = 1;

    /// <summary>The lower limit of dynamic resolution on a software renderer.</summary>
    public float LeastResolution { get; init; } = 0.7f;

    /// <summary>On in every tier: a flashbang has to blind everywhere, and idle filters disable themselves.</summary>
    public bool ImageFilters { get; init; } = true;
    public int PointLights { get; init; } = 4;
    public int Samples { get; init; } = 4;
    public float Glow { get; init; } = 1;

    /// <summary>Bloom takes a tenth of a software renderer's frame.</summary>
    public bool BloomNeedsGpu { get; init; }

    public static QualityProfile Current { get; private set; } = Profiles[3];

    /// <summary>An unknown tier gives the lowest.</summary>
    public static QualityProfile Of(E_GraphicsQuality quality) => Profiles.ElementAtOrDefault((int)quality) ?? Profiles[0];

    public void Apply()
    {
        Current = this;
        Quality.SkippedTextureLevels = HalvedTextures;
        Quality.RenderScale = Resolution;
        Quality.MinRenderScale = LeastResolution;
        Quality.ImageFilters = ImageFilters;
        Quality.Samples = Samples;
        Quality.LodPixelError = GameWindow.HasGraphicsCard ? 0.5f : 2;
        Quality.PointLights = PointLights;
        Quality.Bloom = BloomNeedsGpu && !GameWindow.HasGraphicsCard ? 0 : Glow;
    }
}
