using System.Collections.Concurrent;

namespace Packer.Art;

/// <summary>Loads other kits' models and clips for rendering.</summary>
internal static class KitModels
{
    private static readonly Lazy<Dictionary<string, Recipe>> Recipes = new(() => Source.Recipes
        .Where(recipe => recipe.Kind is "model" or "clips").DistinctBy(recipe => recipe.Path).ToDictionary(recipe => recipe.Path));

    private static readonly ConcurrentDictionary<string, Lazy<ModelData>> Models = new();
    private static readonly ConcurrentDictionary<string, Lazy<AnimationSet>> Sets = new();

    /// <summary>Models may also be files of the content folder, which are not seen here.</summary>
    public static bool Has(string name) => PathOf(name) != null;

    public static ModelData Find(string name)
    {
        var path = PathOf(name) ?? throw new ArgumentException($"there is no model '{name}'");
        return Models.GetOrAdd(path, _ => new(() => ModelData.Read(new BinaryReader(new MemoryStream(Recipes.Value[path].Make()))))).Value;
    }

    /// <summary>File names are unique over all folders, so a name is enough.</summary>
    private static string? PathOf(string name) => Recipes.Value.Keys.FirstOrDefault(path =>
        path.StartsWith("Models/", StringComparison.Ordinal) && path.EndsWith("/" + name, StringComparison.Ordinal));

    public static AnimationClip? FindClip(string set, string name) =>
        Recipes.Value.TryGetValue(set, out var recipe)
            ? Sets.GetOrAdd(set, _ => new(() => ClipFile.ReadSet(set, recipe.Make()))).Value.Find(name)
            : null;
}
