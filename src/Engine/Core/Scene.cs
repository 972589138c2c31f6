using System.Collections;

namespace Engine;

/// <summary>Everything that exists now, and the way from one scene to the next.</summary>
public static class Scene
{
    // A count and not a time, so that a seeded run takes the same frames on every machine.
    private const int ReadsPerFrame = 4;

    internal static readonly List<SceneObject> Roots = [];

    public static string Name { get; private set; } = "";
    public static IReadOnlyList<SceneObject> Objects => Roots;

    /// <summary>Raised after a scene's objects exist, with its name.</summary>
    public static Signal<string> Loaded { get; } = new();

    /// <summary>Destroys everything that is not marked to survive, then makes the objects of a scene file.</summary>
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
    /// <see cref="Load"/> as a routine: the scene's templates and models are read a few each frame while the present scene runs on.
    /// Its objects are still made in one frame, so that nobody meets half a scene.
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

    /// <summary>An object by name, or by "/path" from the top; active ones only.</summary>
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

    // Pages that are put away may bear the name of the one that shows.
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

    /// <summary>All of a type, base type or interface, in the order of the tree.</summary>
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
        // Only now, because the hooks of one tree may still look into another.
        foreach (var root in roots)
        {
            if (root.IsDestroyed)
                root.Dismantle();
        }
    }

    internal static void Reset()
    {
        // A destroy hook may create objects, such as a lazy singleton. Left alive, it would be taken for one of the next world.
        do Clear(keepSurvivors: false);
        while (Roots.Exists(root => !root.IsDestroyed));
        Roots.Clear();
        Loaded.Clear();
        Name = "";
    }
}
