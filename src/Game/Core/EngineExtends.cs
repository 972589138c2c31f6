namespace Vyr;

/// <summary>Destroys engine objects. Scene objects leave their parent at once, so that it no longer counts them.</summary>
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
        if (obj is SceneObject { IsDestroyed: false } tree) tree.Parent = null;
    }
}
