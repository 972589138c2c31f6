namespace Vyr;

/// <summary>What the renderer spends on each tier. The settings and the scripts know the profiles by name.</summary>
public sealed record QualityProfile(string Name)
{
    private static readonly QualityProfile[] Profiles =
    [
        new("Simple") { HalvedTextures = 1, ShadowSize = 0, Resolution = 0.8f, ResolutionWithoutCard = 0.6f, Particles = 0.4f, PointLights = 1, Samples = 1, Glow = 0 },
        new("Good") { ShadowSize = 1024, ShadowDistance = 30, ResolutionWithoutCard = 0.75f, Particles = 0.7f, PointLights = 2, Samples = 2, Glow = 0.6f },
        new("Beautiful") { ShadowSize = 2048, ShadowDistance = 40, Particles = 0.85f, PointLights = 3 },
        new("Fantastic") { ShadowSize = 4096, ShadowDistance = 60 },
        new("UI_Fantastic") { ShadowSize = 4096, ShadowDistance = 20 },
    ];

    public int HalvedTextures { get; init; }

    /// <summary>0 for none.</summary>
    public int ShadowSize { get; init; }

    public float ShadowDistance { get; init; } = 45;
    public float Resolution { get; init; } = 1;

    /// <summary>Where the processor does the drawing, points are what costs most.</summary>
    public float ResolutionWithoutCard { get; init; } = 1;

    /// <summary>On everywhere: a flash has to blind on every tier, and filters without work switch themselves off.</summary>
    public bool ImageFilters { get; init; } = true;
    public float Particles { get; init; } = 1;
    public int PointLights { get; init; } = 4;
    public int Samples { get; init; } = 4;
    public float Glow { get; init; } = 1;

    public static QualityProfile Current { get; private set; } = Profiles[3];

    /// <summary>A number that means nothing gives the first.</summary>
    public static QualityProfile Of(E_GraphicsQuality quality) => Profiles.ElementAtOrDefault((int)quality) ?? Profiles[0];

    public void Apply()
    {
        Current = this;
        Quality.SkippedTextureLevels = HalvedTextures;
        (Quality.ShadowSize, Quality.ShadowDistance) = (ShadowSize, ShadowDistance);
        (Quality.Resolution, Quality.ImageFilters, Quality.Samples) = (GameWindow.HasGraphicsCard ? Resolution : ResolutionWithoutCard, ImageFilters, Samples);
        (Quality.Particles, Quality.PointLights, Quality.Glow) = (Particles, PointLights, Glow);
    }
}
