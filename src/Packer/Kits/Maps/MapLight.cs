namespace Packer.Maps;

/// <summary>
/// A map's sun and air. By default the sun stands in the north-west, behind the camera's right shoulder: what faces the player is lit.
/// </summary>
internal sealed record MapLight
{
    /// <summary>Degrees.</summary>
    public float Pitch { get; private init; } = 54;
    public float Yaw { get; private init; } = 128;

    public string Sun { get; private init; } = "FFE2B0";
    public float Intensity { get; private init; } = 1.75f;

    /// <summary>The light from above and from below that also reaches the shadows.</summary>
    public string Sky { get; private init; } = "9CC4F2";
    public string Ground { get; private init; } = "C49A72";
    public float Ambient { get; private init; } = 0.8f;

    public string Fog { get; private init; } = "DCE6EA";

    public static MapLight Parse(IReadOnlyDictionary<string, string> values)
    {
        var light = new MapLight();
        foreach (var (key, value) in values)
        {
            light = key switch
            {
                "pitch" => light with { Pitch = MapFile.Number(value) },
                "yaw" => light with { Yaw = MapFile.Number(value) },
                "sun" => light with { Sun = Checked(value) },
                "intensity" => light with { Intensity = MapFile.Number(value) },
                "sky" => light with { Sky = Checked(value) },
                "ground" => light with { Ground = Checked(value) },
                "ambient" => light with { Ambient = MapFile.Number(value) },
                "fog" => light with { Fog = Checked(value) },
                _ => throw new FormatException($"'light' has no '{key}'"),
            };
        }
        return light;

        // It goes into a template as it is written, and no one would read that before the battle.
        static string Checked(string color) => Color.TryParse(color, out _) ? color : throw new FormatException($"'{color}' is not a colour");
    }
}
