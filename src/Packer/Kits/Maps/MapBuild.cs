using System.Globalization;
using System.Text;

namespace Packer.Maps;

/// <summary>
/// Builds a map from its file. "Scene/Old.map" yields, below "Scene/Old/", a model and a template per layer, a template with all colliders
/// and the scene description "Old"; also the textures of the mini map and the world map.
/// </summary>
internal sealed class MapBuild
{
    private static readonly MapLayer[] Layers = Enum.GetValues<MapLayer>();

    private readonly Dictionary<MapLayer, Sculpt> sculptures = Layers.ToDictionary(layer => layer, _ => new Sculpt());
    private readonly List<MapSolid> solids = [];
    private readonly Lazy<Dictionary<MapLayer, ModelData>> models;

    private MapBuild(MapFile map, string file)
    {
        foreach (var line in map.Lines)
        {
            var (layer, build) = MapParts.All[line.Part];
            var shape = sculptures[layer];
            var site = new Site(line, shape, solids);
            MapFile.At(file, line.Number, () =>
            {
                shape.Within(line.Place, new Vector3(0, line.Turn, 0), () => build(site));
                site.CheckParameters();
            });
        }
        MapRules.Check(file, solids, sculptures[MapLayer.Town].Faces.Concat(sculptures[MapLayer.Afloat].Faces));
        models = new(() => MapMesh.Make(sculptures, PivotsOf));

        Vector2[] PivotsOf(MapLayer layer) =>
            [.. map.Lines.Where(line => MapParts.All[line.Part].Layer == layer).Select(line => new Vector2(line.Place.X, line.Place.Z))];
    }

    /// <param name="sites">Where bombs can be planted.</param>
    public static IEnumerable<Recipe> Recipes(string path, string file, string sites = "")
    {
        // All recipes share one lazy build, which runs only if one of them is stale.
        var map = new Lazy<MapFile>(() =>
        {
            var parsed = MapFile.Parse(File.ReadAllText(file), file);
            parsed.Lines.AddRange(BombSites.Lines(sites));
            return parsed;
        });
        var build = new Lazy<MapBuild>(() => new(map.Value, file));
        var name = path[(path.LastIndexOf('/') + 1)..];
        foreach (var layer in Layers)
        {
            var own = $"{path}/{layer}";
            var hasLods = layer is not (MapLayer.Ground or MapLayer.BombSites);
            yield return Recipe.Model(own, () => build.Value.models.Value[layer], hasLods: hasLods);
            yield return new(own, "template", () => Encoding.UTF8.GetBytes(build.Value.LayerTemplate(own, layer)));
        }
        yield return new($"{path}/Colliders", "template", () => Encoding.UTF8.GetBytes(build.Value.ColliderTemplate()));
        yield return new($"{path}/Solids", "text", () => MapSolids.Export(build.Value.solids));
        foreach (var recipe in MapDescription.Recipes(path, name, map))
            yield return recipe;
        var id = name[(name.LastIndexOf('_') + 1)..];
        // The mini map keeps the player in its middle, so beyond the largest floor's edge lies half of its panel.
        yield return new($"Textures/Map/map_{id}", "texture", () => build.Value.Picture(6, new(110, 76)));
        yield return new($"Textures/Map/worldmap_{id}", "texture", () => build.Value.Picture(12, new(80, 60)));
    }

    private byte[] Picture(float pixelsPerMetre, Vector2 metres)
    {
        MapLayer[] seen = [MapLayer.Ground, MapLayer.Town, MapLayer.Afloat];
        return MapPicture.Draw(solids, seen.Select(layer => models.Value[layer]), pixelsPerMetre, metres);
    }

    /// <summary>Only the town casts shadows.</summary>
    private string LayerTemplate(string path, MapLayer layer)
    {
        var text = new StringBuilder($"object {layer}\n  model {path}\n");
        if (layer is MapLayer.BombSites)
            text.Append("  BombSiteMarks\n");
        foreach (var piece in layer is MapLayer.Town ? [] : models.Value[layer].Nodes)
            text.Append(CultureInfo.InvariantCulture, $"  object {piece.Name}\n    MeshRenderer\n      castsShadow no\n");
        return text.ToString();
    }

    private string ColliderTemplate()
    {
        var text = new StringBuilder("object Colliders\n");
        foreach (var solid in solids)
        {
            text.Append(CultureInfo.InvariantCulture, $"""
                  object {(solid.Tag == "" ? "Solid" : solid.Tag)}
                    position {Write(solid.Center)}
                    rotation {Write(solid.Euler)}
                    layer {solid.Layer}{(solid.Tag == "" ? "" : $"\n    tag {solid.Tag}")}
                    BoxCollider
                      size {Write(solid.Size)}

                """);
        }
        return text.ToString();
    }

    private static string Write(Vector3 v) => string.Create(CultureInfo.InvariantCulture, $"{v.X:0.####} {v.Y:0.####} {v.Z:0.####}");
}
