// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Content;

/// <summary>Named pools of template instances. A pool ends with the scene that it was made in.</summary>
public sealed class SpawnPool : Component
{
    private static readonly Dictionary<string, SpawnPool> Pools = [];

    private readonly Dictionary<Template, Stack<SceneObject>> free = [];
    private readonly Dictionary<SceneObject, (Template Template, int Use)> used = [];
    private int uses;

    public static SpawnPool Of(string name)
    {
        if (!Pools.TryGetValue(name, out var pool) || !pool.IsAlive())
            Pools[name] = pool = new SceneObject(name).Add<SpawnPool>();
        return pool;
    }

    public SceneObject Spawn(Template template, Vector3? position = null, Quaternion? rotation = null)
    {
        SceneObject? copy = null;
        if (free.TryGetValue(template, out var waiting))
            while (waiting.TryPop(out copy) && !copy.IsAlive())
            {
            }
        if (!copy.IsAlive())
            copy = template.Instantiate(Object);
        used[copy] = (template, ++uses);
        copy.SetPose(position ?? copy.Position, rotation ?? copy.Rotation);
        copy.SetActive(true);
        return copy;
    }

    /// <summary>Ignores an instance that is not spawned.</summary>
    public void Despawn(SceneObject copy)
    {
        if (!used.Remove(copy, out var made) || !copy.IsAlive())
            return;
        copy.SetActive(false);
        if (!free.TryGetValue(made.Template, out var waiting))
            free[made.Template] = waiting = new();
        waiting.Push(copy);
    }

    /// <summary>An instance that was despawned and spawned again meanwhile is left alone.</summary>
    public void Despawn(SceneObject copy, float seconds)
    {
        if (!used.TryGetValue(copy, out var made))
            return;
        CallLater(seconds, () =>
        {
            if (used.GetValueOrDefault(copy).Use == made.Use)
                Despawn(copy);
        });
    }
}

public static class Spawner
{
    public static SpawnPool GetPool(string poolName) => SpawnPool.Of(poolName);

    public static SceneObject? Spawn(Template? template, string poolName) =>
        template.IsAlive() ? GetPool(poolName).Spawn(template) : null;

    public static SceneObject? Spawn(Template? template, Vector3 pos, Quaternion rot, string poolName) =>
        template.IsAlive() ? GetPool(poolName).Spawn(template, pos, rot) : null;

    public static void Despawn(SceneObject? instance, string poolName)
    {
        if (instance.IsAlive())
            GetPool(poolName).Despawn(instance);
    }

    public static void Despawn(SceneObject? instance, float seconds, string poolName)
    {
        if (instance.IsAlive())
            GetPool(poolName).Despawn(instance, seconds);
    }
}
