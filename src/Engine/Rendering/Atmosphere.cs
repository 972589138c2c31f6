namespace Engine;

/// <summary>A scene's ambient light, sky colours and fog. Without one, the defaults give a warm, clear afternoon.</summary>
public sealed class Atmosphere : Component
{
    private static readonly Atmosphere Default = new();
    private static readonly List<Atmosphere> All = [];

    /// <summary>The light direction in a scene without a sun.</summary>
    internal static readonly Vector3 SunDirection = Mathx.Normalize(new Vector3(0.62f, -0.72f, 0.5f));
    private const float DefaultSunIntensity = 1.75f;
    private static readonly Color DefaultSunColor = Color.Hex("FFE2B0");

    /// <summary>Hemisphere ambient light from above.</summary>
    [Authored] public Color SkyLight { get; set; } = Color.Hex("9CC4F2");

    /// <summary>Hemisphere ambient light from below.</summary>
    [Authored] public Color GroundLight { get; set; } = Color.Hex("C49A72");
    [Authored] public float Ambient { get; set; } = 0.8f;

    [Authored] public Color Zenith { get; set; } = Color.Hex("4A97DE");
    [Authored] public Color Horizon { get; set; } = Color.Hex("E6EEEA");

    /// <summary>Cloud cover, 0 to 1.</summary>
    [Authored] public float Clouds { get; set; } = 0.36f;

    [Authored] public Color FogColor { get; set; } = Color.Hex("C9DEEA");

    /// <summary>Linear fog rises from this distance to full strength at <see cref="FogEnd"/>.</summary>
    [Authored] public float FogStart { get; set; } = 25;
    [Authored] public float FogEnd { get; set; } = 220;
    [Authored] public float FogStrength { get; set; } = 0.62f;

    [Authored] public float Exposure { get; set; } = 1;

    /// <summary>The one enabled last, or the defaults.</summary>
    public static Atmosphere Current => All.Count > 0 ? All[^1] : Default;

    protected internal override void WhenEnabled() => All.Add(this);
    protected internal override void WhenDisabled() => All.Remove(this);

    internal static void Reset() => All.Clear();

    /// <summary>Gamma 2.0, as in the shaders: close enough to sRGB, and cheap.</summary>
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
