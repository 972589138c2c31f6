using System.Collections;

namespace Engine;

/// <summary>The scene graph's roots, queries over them, and scene loading.</summary>
public static class Scene
{
    // A count and not a time, so that a seeded run takes the same frames on every machine.
    private const int ReadsPerFrame = 4;

    internal static readonly List<SceneObject> Roots = [];

    public static string Name { get; private set; } = "";
    public static IReadOnlyList<SceneObject> Objects => Roots;

    /// <summary>Raised with the scene's name once its objects exist.</summary>
    public static Signal<string> Loaded { get; } = new();

    /// <summary>Destroys all objects that are not marked to survive, then instantiates a scene file.</summary>
    public static void Load(string name)
    {
        Clear(keepSurvivors: true);
        Name = name;
        RenderWorld.ClearBakedLighting();
        Clock.StartLevel();
        Assets.Find<Template>("Scenes/" + name)?.InstantiateScene();
        Loaded.Raise(name);
    }

    /// <summary>
    /// <see cref="Load"/> as a routine: preloads a few assets each frame while the current scene keeps running. The objects are still
    /// instantiated in one frame, so no code sees half a scene.
    /// </summary>
    public static IEnumerator LoadInBackground(string name)
    {
        var reads = 0;
        for (var reading = Assets.Find<Template>("Scenes/" + name)?.Preload(); reading?.MoveNext() == true;)
        {
            if (++reads % ReadsPerFrame == 0)
                yield return null;
        }
        Load(name);
        yield return null;
    }

    /// <summary>Finds an active object by name, or by an absolute "/path".</summary>
    public static SceneObject? Find(string nameOrPath)
    {
        if (nameOrPath.Contains('/'))
            return FollowActive(Roots, nameOrPath.AsSpan().TrimStart('/'));
        foreach (var root in Roots)
        {
            if (FindActive(root, nameOrPath) is { } found)
                return found;
        }
        return null;
    }

    // Backtracks, because an inactive sibling may have the same name as the active one.
    private static SceneObject? FollowActive(IReadOnlyList<SceneObject> level, ReadOnlySpan<char> path)
    {
        var slash = path.IndexOf('/');
        var name = slash < 0 ? path : path[..slash];
        foreach (var o in level)
        {
            if (!o.ActiveInTree || !name.SequenceEqual(o.Name))
                continue;
            if (slash < 0)
                return o;
            if (FollowActive(o.Children, path[(slash + 1)..]) is { } found)
                return found;
        }
        return null;
    }

    private static SceneObject? FindActive(SceneObject o, string name)
    {
        if (!o.ActiveInTree)
            return null;
        if (o.Name == name)
            return o;
        foreach (var child in o.Children)
        {
            if (FindActive(child, name) is { } found)
                return found;
        }
        return null;
    }

    public static SceneObject? WithTag(string tag)
    {
        foreach (var root in Roots)
        {
            if (Search(root, tag) is { } found)
                return found;
        }
        return null;

        static SceneObject? Search(SceneObject o, string tag)
        {
            if (!o.ActiveInTree)
                return null;
            if (o.Tag == tag)
                return o;
            foreach (var child in o.Children)
            {
                if (Search(child, tag) is { } found)
                    return found;
            }
            return null;
        }
    }

    /// <summary>The first active component of a type in the scene.</summary>
    public static T? First<T>() where T : class
    {
        foreach (var root in Roots)
        {
            if (!root.IsDying && root.GetInChildren<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>All components of a type, base type or interface, depth first.</summary>
    public static List<T> All<T>(bool includeInactive = false) where T : class
    {
        List<T> found = [];
        foreach (var root in Roots)
        {
            if (!root.IsDying)
                root.GetAllInChildren(found, includeInactive);
        }
        return found;
    }

    internal static void Clear(bool keepSurvivors)
    {
        var roots = Roots.ToArray();
        foreach (var root in roots)
        {
            if (!keepSurvivors || !root.SurvivesSceneLoads)
                SceneObject.DestroyNow(root);
        }
        // Deferred until here, because the destroy hooks of one tree may still look into another.
        foreach (var root in roots)
        {
            if (root.IsDestroyed)
                root.Dismantle();
        }
    }

    internal static void Reset()
    {
        // A destroy hook may create objects, such as a lazy singleton, which must not leak into the next world.
        do
            Clear(keepSurvivors: false);
        while (Roots.Exists(root => !root.IsDestroyed));
        Roots.Clear();
        Loaded.Clear();
        Name = "";
    }
}
