namespace Vyr;

/// <summary>Returns its object to its pool after its lifetime, or when it is killed.</summary>
public class ObjectInPool : Component
{
    /// <summary>In seconds; 0 lives until it is killed.</summary>
    public float maxLifeTime = 3;

    protected exGameObjectPool? poolToReturn;

    public void AutoReturnTo(exGameObjectPool pool)
    {
        if (poolToReturn != null)
            EngineLog.Error("Should not spawn a new object which not yet released!");
        poolToReturn = pool;
        if (maxLifeTime > 0)
            CallLater(maxLifeTime, Kill);
    }

    public void Kill()
    {
        if (poolToReturn is not { } pool)
            return;
        poolToReturn = null;
        CancelCalls();
        pool.Return(Object);
    }
}
