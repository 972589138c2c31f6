namespace Vyr;

/// <summary>The base of the instance pools: creates, places and activates instances.</summary>
public abstract class ObjectPool
{
    internal const string Exhausted = "Error: the pool do not have enough free item.";

    private EngineObject? template;

    public int size { get; protected set; }

    /// <summary>Copies a template of the content or an object of the scene, <paramref name="size"/> times.</summary>
    public void Init(EngineObject? template, int size)
    {
        this.template = template;
        this.size = size;
        Init();
    }

    public abstract void Init();

    /// <summary>An active instance, or null.</summary>
    public abstract SceneObject? Request();

    public SceneObject? Request(float x, float y) => Place(Request(), x, y);
    public SceneObject? Request(Vector3 position) => Place(Request(), position, null);
    public SceneObject? Request(Vector3 position, Quaternion rotation) => Place(Request(), position, rotation);

    public T? Request<T>() where T : Component => Enable<T>(Request());
    public T? Request<T>(float x, float y) where T : Component => Enable<T>(Request(x, y));
    public T? Request<T>(Vector3 position) where T : Component => Enable<T>(Request(position));
    public T? Request<T>(Vector3 position, Quaternion rotation) where T : Component => Enable<T>(Request(position, rotation));

    protected virtual T? Enable<T>(SceneObject? copy) where T : Component
    {
        var component = copy?.Get<T>();
        if (component != null)
            component.Enabled = true;
        return component;
    }

    protected static void Disable<T>(SceneObject copy) where T : Component
    {
        if (copy.Get<T>() is { } component)
            component.Enabled = false;
    }

    protected SceneObject? Copy()
    {
        var copy = template switch
        {
            Template { IsDestroyed: false } file => file.Instantiate(Vector3.Zero, Quaternion.Identity),
            SceneObject { IsDestroyed: false } model => model.Clone(),
            _ => null,
        };
        copy?.SetPose(Vector3.Zero, Quaternion.Identity);
        copy?.SetActive(false);
        return copy;
    }

    private static SceneObject? Place(SceneObject? copy, float x, float y)
    {
        if (copy != null)
            copy.Position = new(x, y, copy.Position.Z);
        return copy;
    }

    private static SceneObject? Place(SceneObject? copy, Vector3 position, Quaternion? rotation)
    {
        copy?.SetPose(position, rotation ?? copy.Rotation);
        return copy;
    }
}
