namespace Vyr.Rendering;

/// <summary>
/// A handle to one use of a pooled effect. An effect that ends by itself soon plays elsewhere, where a plain reference would stop it.
/// </summary>
internal readonly struct PlayingEffect(PoolableParticleRecycle? effect)
{
    private readonly int use = effect?.FinishedUses ?? 0;

    /// <summary>Null once this use is over.</summary>
    public PoolableParticleRecycle? Effect => effect.IsAlive() && effect.FinishedUses == use ? effect : null;

    public void Stop() => Effect?.DestroyOrReturnPool();
}
