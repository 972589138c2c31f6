// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr;

/// <summary>Pools one component of each instance; it is enabled and disabled together with its object.</summary>
public class exBehaviourPool<T> where T : Component
{
    private readonly exGameObjectPool pool = new();

    public void Init(EngineObject? template, int size)
    {
        pool.Init(template, size);
        Reset();
    }

    public T? Request() => pool.Request<T>();
    public T? Request(float x, float y) => pool.Request<T>(x, y);
    public T? Request(Vector3 position, Quaternion rotation) => pool.Request<T>(position, rotation);

    public void Return(T component) => pool.Return(component);

    public void Reset() => pool.Reset<T>();
}

/// <summary>The ring-buffer form: each request returns the next component, even if it is still in use.</summary>
public class exBehaviourAutoPool<T> where T : Component
{
    private readonly exGameObjectAutoPool pool = new();

    public void Init(EngineObject? template, int size)
    {
        pool.Init(template, size);
        Reset();
    }

    public T? Request() => pool.Request<T>();
    public T? Request(float x, float y) => pool.Request<T>(x, y);
    public T? Request(Vector3 position, Quaternion rotation) => pool.Request<T>(position, rotation);

    public void Reset() => pool.Reset<T>();
}
