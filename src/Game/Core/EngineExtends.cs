namespace Vyr;

/// <summary>
/// Destroys engine objects. Scene objects are detached at once, so that their parent's child count is right in the same frame.
/// </summary>
public static class EngineExtends
{
    public static void Destroy(EngineObject obj)
    {
        Detach(obj);
        SceneObject.Destroy(obj);
    }

    public static void DestroyImmediate(EngineObject obj)
    {
        Detach(obj);
        SceneObject.DestroyNow(obj);
    }

    private static void Detach(EngineObject obj)
    {
        ArgumentNullException.ThrowIfNull(obj);
        if (obj is SceneObject { IsDestroyed: false } tree)
            tree.Parent = null;
    }
}
