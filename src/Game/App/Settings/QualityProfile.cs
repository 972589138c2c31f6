namespace Vyr;

/// <summary>What the renderer spends on each tier, but for shadows and effects, which have tiers of their own. The log knows the profiles by name.</summary>
public sealed record QualityProfile(string Name)
{
    private static readonly QualityProfile[] Profiles =
    [
        new("Simple") { HalvedTextures = 1, Resolution = 0.8f, ResolutionWithoutCard = 0.6f, PointLights = 1, Samples = 1, Glow = 0 },
        new("Good") { ResolutionWithoutCard = 0.75f, PointLights = 2, Samples = 2, Glow = 0.6f },
        new("Beautiful") { PointLights = 3 },
        new("Fantastic"),
        new("UI_Fantastic"),
    ];

    public int HalvedTextures { get; init; }

    public float Resolution { get; init; } = 1;

    /// <summary>Where the processor does the drawing, points are what costs most.</summary>
    public float ResolutionWithoutCard { get; init; } = 1;

    /// <summary>On everywhere: a flash has to blind on every tier, and filters without work switch themselves off.</summary>
    public bool ImageFilters { get; init; } = true;
    public int PointLights { get; init; } = 4;
    public int Samples { get; init; } = 4;
    public float Glow { get; init; } = 1;

    public static QualityProfile Current { get; private set; } = Profiles[3];

    /// <summary>What this machine can show well, until the player chooses.</summary>
    public static E_GraphicsQuality Suitable => GameWindow.HasGraphicsCard ? E_GraphicsQuality.Fantastic : E_GraphicsQuality.Good;

    /// <summary>A number that means nothing gives the first.</summary>
    public static QualityProfile Of(E_GraphicsQuality quality) => Profiles.ElementAtOrDefault((int)quality) ?? Profiles[0];

    public void Apply()
    {
        Current = this;
        Quality.SkippedTextureLevels = HalvedTextures;
        (Quality.Resolution, Quality.ImageFilters, Quality.Samples) = (GameWindow.HasGraphicsCard ? Resolution : ResolutionWithoutCard, ImageFilters, Samples);
        Quality.ShapeError = GameWindow.HasGraphicsCard ? 0.5f : 1.2f;
        (Quality.PointLights, Quality.Glow) = (PointLights, Glow);
    }
}
