namespace Vyr;

/// <summary>One component of each copy for reuse: it is switched on and off together with its object.</summary>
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

/// <summary>The same as a fixed ring: each request gives the next one, whoever still uses it.</summary>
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
