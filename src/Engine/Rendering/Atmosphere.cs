namespace Engine;

/// <summary>
/// The air of a scene: light from sky and ground, the sky's colours, and fog. Scenes carry one; without it the defaults
/// make a warm, clear afternoon.
/// </summary>
public sealed class Atmosphere : Component
{
    private static readonly Atmosphere Default = new();
    private static readonly List<Atmosphere> All = [];

    /// <summary>Direct light when the scene has no sun of its own.</summary>
    internal static readonly Vector3 SunDirection = Mathx.Normalize(new Vector3(0.62f, -0.72f, 0.5f));
    private const float DefaultSunIntensity = 1.75f;
    private static readonly Color DefaultSunColor = Color.Hex("FFE2B0");

    /// <summary>Light from above, in the shadow too.</summary>
    [Authored] public Color SkyLight { get; set; } = Color.Hex("9CC4F2");

    /// <summary>What the ground throws back up.</summary>
    [Authored] public Color GroundLight { get; set; } = Color.Hex("C49A72");
    [Authored] public float Ambient { get; set; } = 0.8f;

    [Authored] public Color Zenith { get; set; } = Color.Hex("4A97DE");
    [Authored] public Color Horizon { get; set; } = Color.Hex("E6EEEA");

    /// <summary>Share of the sky that clouds cover.</summary>
    [Authored] public float Clouds { get; set; } = 0.36f;

    [Authored] public Color FogColor { get; set; } = Color.Hex("C9DEEA");

    /// <summary>Where fog begins and where it has reached its full strength.</summary>
    [Authored] public float FogStart { get; set; } = 25;
    [Authored] public float FogEnd { get; set; } = 220;
    [Authored] public float FogStrength { get; set; } = 0.62f;

    [Authored] public float Exposure { get; set; } = 1;

    /// <summary>The one in force.</summary>
    public static Atmosphere Current => All.Count > 0 ? All[^1] : Default;

    protected internal override void WhenEnabled() => All.Add(this);
    protected internal override void WhenDisabled() => All.Remove(this);

    internal static void Reset() => All.Clear();

    /// <summary>The shaders' own idea of linear light, a square: near enough to the eye's curve, and cheap.</summary>
    internal static Vector4 ToLinear(Color c) => new(c.R * c.R, c.G * c.G, c.B * c.B, c.A);

    internal static void WriteTo(ref FrameData frame)
    {
        var atmosphere = Current;
        var sun = Lights.Sun;
        frame.SunDirection = new(-(sun?.Object.Forward ?? SunDirection), 0);
        frame.SunColor = ToLinear(sun?.Color ?? DefaultSunColor) * (sun?.Intensity ?? DefaultSunIntensity);
        frame.SkyColor = ToLinear(atmosphere.SkyLight) * atmosphere.Ambient;
        frame.GroundColor = ToLinear(atmosphere.GroundLight) * atmosphere.Ambient;
        frame.HorizonColor = ToLinear(atmosphere.Horizon);
        frame.HorizonColor.W = atmosphere.Exposure;
        frame.FogColor = ToLinear(atmosphere.FogColor);
        frame.FogRange = new(atmosphere.FogStart, 1 / Math.Max(atmosphere.FogEnd - atmosphere.FogStart, 0.01f), atmosphere.FogStrength, 0);
    }
}
