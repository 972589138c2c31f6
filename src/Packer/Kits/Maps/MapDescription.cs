using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Packer.Maps;

/// <summary>The lists from which the level loader puts a map's scene together, and the templates that all maps share.</summary>
internal static class MapDescription
{
    /// <summary>The skyline and the birds are for the lobby: the battle camera never looks at the horizon.</summary>
    private static readonly MapLayer[] SeenFromAbove = [MapLayer.Ground, MapLayer.BombSites, MapLayer.Town, MapLayer.Afloat, MapLayer.Sea];

    private static string Sun(MapLight light) => string.Create(CultureInfo.InvariantCulture, $"""
        object Sun
          rotation {light.Pitch} {light.Yaw} 0
          Light
            type Sun
            color {light.Sun}
            intensity {light.Intensity}
          Atmosphere
            skyLight {light.Sky}
            groundLight {light.Ground}
            ambient {light.Ambient}
            fogStart 25
            fogEnd 240
            fogStrength 0.72
            fogColor {light.Fog}
        """);

    private static string Shadows(MapLight light) => $"""
        use Battle/ShadowManager
          object ShadowCamera
            rotation {light.Pitch} {light.Yaw} 0
        """;

    /// <summary>The loader looks for templates only beside the description, so each map wraps the shared ones.</summary>
    public static IEnumerable<Recipe> Recipes(string path, string name, Lazy<MapFile> map) =>
    [
        new($"{path}/Sun", "template", () => Encoding.UTF8.GetBytes(Sun(map.Value.Light))),
        Recipe.Template($"{path}/CameraRig", "use Battle/CameraRig"),
        new($"{path}/Shadows", "template", () => Encoding.UTF8.GetBytes(Shadows(map.Value.Light))),
        Recipe.Template($"{path}/Managers", "use Battle/Managers"),
        new($"{path}/{name}", "text", () => Lists(path, name, map.Value.Light)),
    ];

    private static byte[] Lists(string path, string name, MapLight light)
    {
        return JsonSerializer.SerializeToUtf8Bytes(new
        {
            Name = name,
            Lights = new[] { Entry("Sun", light.Pitch, light.Yaw) },
            Cameras = new[] { Entry("CameraRig") },
            // The last list to be placed: the managers fill their pools from the battle's cache, which is loaded by then.
            Shadows = new[] { Entry("Shadows"), Entry("Managers") },
            SceneGos = SeenFromAbove.Select(layer => Entry(layer.ToString())),
            Colliders = new[] { Entry("Colliders") },
            StaticEffects = Array.Empty<object>(),
            MeshRenders = Array.Empty<object>(),
            LightMapInfos = Array.Empty<object>(),
            LightMapModeInfo = 0,
            BakedProbes = Array.Empty<object>(),
        });

        // An entry's pose replaces that of its template.
        object Entry(string part, float pitch = 0, float yaw = 0) => new
        {
            Pos = new[] { 0, 0, 0 },
            Scale = new[] { 1, 1, 1 },
            Rotation = new[] { pitch, yaw, 0 },
            Path = $"{path}/{part}.template",
            Parent = "World",
            Name = part,
        };
    }
}
