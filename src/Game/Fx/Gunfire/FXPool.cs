using Vyr.Battle.Flow;

namespace Vyr.Rendering;

/// <summary>One instance of an effect in an <see cref="FXPool{T}"/>.</summary>
public class FXDataCache
{
    public SceneObject fxObject = null!;
    public ParticleSystem[] fxEmitters = [];

    public virtual bool IsOver => Emitters.AreDone(fxEmitters);
}

/// <summary>
/// A fixed number of instances of one short effect. When all are in use the oldest is cut short, so gunfire never instantiates.
/// </summary>
public class FXPool<T> where T : FXDataCache, new()
{
    private const int RefillCount = 2;

    public string PrefabPath = "";

    protected readonly Queue<T> cachedFXes = new();

    /// <summary>Oldest first.</summary>
    protected readonly List<T> inuseFXes = [];

    protected Quaternion fxQuaternion = Quaternion.Identity;

    public void Init(int count)
    {
        if (PrefabPath.Length == 0)
            return;
        for (var i = 0; i < count; i++)
            Spawn();
    }

    public virtual T? Spawn()
    {
        if (BattleDataMgr.instance?.cache?.GetSceneEffect(PrefabPath) is not { } instance)
            return null;
        // The pool keeps the instance for good: it must not return itself to the spawn pool as in an earlier use.
        if (instance.Get<PoolableParticleRecycle>() is { } recycler)
        {
            recycler.path = "";
            recycler.Enabled = false;
        }
        var record = new T { fxObject = instance, fxEmitters = [.. instance.GetAllInChildren<ParticleSystem>()] };
        cachedFXes.Enqueue(record);
        instance.SetActive(false);
        return record;
    }

    public T? GetFX()
    {
        if (cachedFXes.Count == 0 && inuseFXes.Count > 0)
        {
            Emitters.Stop(inuseFXes[0].fxEmitters);
            Reclaim(0);
        }
        if (cachedFXes.Count == 0)
            Init(RefillCount);
        if (!cachedFXes.TryDequeue(out var record))
            return null;
        inuseFXes.Add(record);
        record.fxObject.SetActive(true);
        return record;
    }

    public void PlayFX(T cache) => Emitters.Play(cache.fxEmitters);

    public void Play(Vector3 pos, Vector3 dir)
    {
        if (Place(pos, dir) is { } record)
            PlayFX(record);
    }

    /// <summary>Takes back the instances that have finished.</summary>
    public void Update()
    {
        for (var i = inuseFXes.Count - 1; i >= 0; i--)
        {
            var record = inuseFXes[i];
            if (!Advance(record))
                continue;
            record.fxObject.SetActive(false);
            Reclaim(i);
        }
    }

    /// <summary>One frame of an instance in use; true when it is over.</summary>
    protected virtual bool Advance(T record) => record.IsOver;

    /// <summary>Without a direction the instance is turned like the one before it.</summary>
    protected T? Place(Vector3 pos, Vector3 dir)
    {
        if (GetFX() is not { } record)
            return null;
        if (!Utils.IsTooSmall(dir))
            fxQuaternion = Mathx.LookRotation(dir);
        record.fxObject.SetPose(pos, fxQuaternion);
        return record;
    }

    private void Reclaim(int index)
    {
        var record = inuseFXes[index];
        record.fxObject.Parent = null;
        cachedFXes.Enqueue(record);
        inuseFXes.RemoveAt(index);
    }
}

public sealed class FXDataPool : FXPool<FXDataCache>;
