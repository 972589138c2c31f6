namespace Vyr;

/// <summary>Helpers for scene objects that screens, battle code and scripts share.</summary>
public static partial class EngineUtil
{
    /// <summary>A child by name or path; without a parent, a root object of the scene.</summary>
    public static SceneObject? FindChild(SceneObject? ob, string name) => ob.IsAlive() ? ob.Find(name) : Scene.Find("/" + name);

    /// <summary>Searches each object's direct children before their descendants.</summary>
    public static SceneObject? FindChildDeep(SceneObject? ob, string name)
    {
        if (FindChild(ob, name) is { } found)
            return found;
        if (!ob.IsAlive())
            return null;
        foreach (var child in ob.Children)
            if (FindChildDeep(child, name) is { } deeper)
                return deeper;
        return null;
    }

    public static SceneObject? FindChildPath(SceneObject? ob, string path)
    {
        foreach (var name in Explode(path, "/"))
        {
            ob = FindChild(ob, name);
            if (ob == null)
                return null;
        }
        return ob;
    }

    public static string[] Explode(string path, string separator) =>
        path.Split(separator.ToCharArray(), StringSplitOptions.RemoveEmptyEntries);

    /// <summary>"/A" for a root object, "A/B//C" for a nested one: <see cref="FindChildPath"/> reads both.</summary>
    public static string GetObjectPath(SceneObject ob)
    {
        var path = "/" + ob.Name;
        for (var above = ob.Parent; above != null; above = above.Parent)
            path = above.Name + "/" + path;
        return path;
    }

    public static T Get<T>(SceneObject go) where T : Component, new() => go.GetOrAdd<T>();

    /// <summary>Searches descendants only, not the object itself.</summary>
    public static T? GetComponentInChildren<T>(SceneObject ob) where T : class => GetComponentsInChildren<T>(ob).FirstOrDefault();

    /// <summary>One per descendant, the direct children first.</summary>
    public static T[] GetComponentsInChildren<T>(SceneObject ob) where T : class
    {
        var found = new List<T>();
        Collect(ob);
        return [.. found];

        void Collect(SceneObject parent)
        {
            foreach (var child in parent.Children)
                if (child.Get<T>() is { } component)
                    found.Add(component);
            foreach (var child in parent.Children)
                Collect(child);
        }
    }

    /// <summary>Searches the object and its descendants, inactive ones too.</summary>
    public static void FindChildComponents<T>(SceneObject? ob, List<T> coms) where T : class =>
        ob?.GetAllInChildren(coms, includeInactive: true);

    public static void FindParentComponents<T>(SceneObject? ob, List<T> coms) where T : class
    {
        for (var above = ob?.Parent; above != null; above = above.Parent)
            above.GetAll(coms);
    }

    public static void SetLayer(SceneObject ob, int layer) => ob.SetLayer(layer);

    public static void SetTag(SceneObject ob, string tag)
    {
        ob.Tag = tag;
        foreach (var child in ob.Children)
            SetTag(child, tag);
    }

    public static void SetLayerTag(SceneObject ob, int layer, string tag)
    {
        SetLayer(ob, layer);
        SetTag(ob, tag);
    }

    public static SceneObject? Instantiate(SceneObject? ob, SceneObject? parent)
    {
        if (!ob.IsAlive())
            return null;
        var copy = ob.Clone(parent);
        copy.Name = copy.Name.Replace("(Clone)", "");
        return copy;
    }

    /// <summary>Reparents an object and keeps its local transform.</summary>
    public static void Attach(SceneObject ob, SceneObject? parent) => ob.SetParent(parent, keepWorld: false);
}
