// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Collections;

namespace Vyr;

/// <summary>Removes its object some time after activation: back to its pool, if it has one.</summary>
public class destroyObjectTimer : Component
{
    public float destroyTimer = 2;
    [NotAuthored] public exGameObjectPool? pool;

    protected override void WhenEnabled() => StartRoutine(Wait());

    private IEnumerator Wait()
    {
        yield return new WaitSeconds(destroyTimer);
        if (pool != null)
            pool.Return(Object);
        else
            EngineExtends.Destroy(Object);
    }
}
