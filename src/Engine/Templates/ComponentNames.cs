using System.Reflection;

namespace Engine;

/// <summary>Component types by the names that templates use.</summary>
public static class ComponentNames
{
    private static readonly Dictionary<string, Type> Types = [];

    static ComponentNames() => Add(typeof(ComponentNames).Assembly);

    /// <summary>A game adds its own assembly once, at start.</summary>
    public static void Add(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
        {
            if (type is { IsAbstract: false, IsGenericType: false } && type.IsSubclassOf(typeof(Component)))
                Types[type.Name] = type;
        }
    }

    public static Type? Find(string name) => Types.GetValueOrDefault(name);
}
