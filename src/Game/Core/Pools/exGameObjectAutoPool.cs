// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr;

/// <summary>A ring buffer of instances: each request returns the next one, even if it is still in use.</summary>
public class exGameObjectAutoPool : ObjectPool
{
    private SceneObject?[] data = [];

    /// <summary>The index of the next instance.</summary>
    internal int idx;

    internal IEnumerable<SceneObject> Copies => data.OfType<SceneObject>().Where(copy => copy.IsAlive());

    public override void Init()
    {
        data = [.. Enumerable.Range(0, size).Select(_ => Copy())];
        idx = 0;
    }

    public override SceneObject? Request()
    {
        if (data.Length == 0)
            return null;
        if (idx >= data.Length)
            idx = 0;
        var copy = data[idx++].OrNull();
        copy?.SetActive(true);
        return copy;
    }

    /// <summary>A component that is still in use is restarted.</summary>
    protected override T? Enable<T>(SceneObject? copy) where T : class
    {
        if (copy != null)
            Disable<T>(copy);
        return base.Enable<T>(copy);
    }

    public void Reset()
    {
        foreach (var copy in Copies)
            copy.SetActive(false);
        idx = 0;
    }

    public void Reset<T>() where T : Component
    {
        Reset();
        foreach (var copy in Copies)
            Disable<T>(copy);
    }
}
