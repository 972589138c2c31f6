namespace Vyr.Rendering;

/// <summary>Brings a pooled effect back when it has played.</summary>
public partial class PoolableParticleRecycle : Component
{
    /// <summary>Without a battle there is no pool to go to.</summary>
    public void DestroyOrReturnPool() => EngineExtends.Destroy(Object);
}
