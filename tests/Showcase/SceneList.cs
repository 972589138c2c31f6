namespace Showcase;

internal static class SceneList
{
    public static SortedDictionary<string, IShowcaseScene> All()
    {
        SortedDictionary<string, IShowcaseScene> scenes = new(StringComparer.OrdinalIgnoreCase);
        foreach (var type in typeof(SceneList).Assembly.GetTypes())
        {
            if (type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(IShowcaseScene)))
                scenes[type.Name] = (IShowcaseScene)Activator.CreateInstance(type)!;
        }
        return scenes;
    }
}
