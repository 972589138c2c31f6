namespace Vyr;

/// <summary>A last-in, first-out pool of template instances. Destroyed instances, as after a scene change, are skipped.</summary>
public class exGameObjectPool : ObjectPool
{
    private readonly Stack<SceneObject> free = new();
    private readonly List<SceneObject> made = [];

    /// <summary>Grow by one instance when the pool is empty.</summary>
    public bool isAutoIncrease;

    public bool HasMoreObject => free.Any(copy => copy.IsAlive());

    public override void Init()
    {
        free.Clear();
        made.Clear();
        for (var i = 0; i < size; i++)
            if (Copy() is { } copy)
                made.Add(copy);
        Reset();
    }

    public override SceneObject? Request()
    {
        SceneObject? copy;
        while (free.TryPop(out copy) && !copy.IsAlive())
        {
        }
        if (copy == null)
        {
            if (!isAutoIncrease)
            {
                EngineLog.Error(Exhausted);
                return null;
            }
            copy = Copy();
            if (copy == null)
                return null;
            size++;
            made.Insert(0, copy);
        }
        copy.SetActive(true);
        return copy;
    }

    public void Return(SceneObject copy)
    {
        copy.SetActive(false);
        free.Push(copy);
    }

    public void Return<T>(T component) where T : Component
    {
        component.Enabled = false;
        Return(component.Object);
    }

    /// <summary>Reclaims every instance, even those in use. Instances added by growth are handed out last.</summary>
    public void Reset()
    {
        free.Clear();
        foreach (var copy in made)
            if (copy.IsAlive())
                Return(copy);
    }

    public void Reset<T>() where T : Component
    {
        Reset();
        foreach (var copy in free)
            Disable<T>(copy);
    }
}
