using System.Reflection;

namespace Engine;

/// <summary>Component types by the names that templates use.</summary>
public static class ComponentNames
{
    private static readonly Dictionary<string, Type> Types = [];
    private static readonly HashSet<Assembly> Known = [];

    static ComponentNames() => Add(typeof(ComponentNames).Assembly);

    /// <summary>A game adds its own assembly once, at start.</summary>
    public static void Add(Assembly assembly)
    {
        if (!Known.Add(assembly))
            return;
        foreach (var type in assembly.GetTypes())
        {
            if (type is { IsAbstract: false, IsGenericType: false } && type.IsSubclassOf(typeof(Component)))
                Types[type.Name] = type;
        }
    }

    internal static IReadOnlyCollection<Assembly> Assemblies => Known;

    public static Type? Find(string name) => Types.GetValueOrDefault(name);
}
