// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Battle.Weapons;

namespace Vyr.Battle.Actors;

/// <summary>
/// Makes sure that a scene with this model has a <see cref="DamageManager"/>. The server deals the damage, so hits do nothing
/// here.
/// </summary>
public sealed class ComponentDamage : Component
{
    public void BoomHit() { }

    public void ProjectileHit() { }

    protected override void WhenCreated()
    {
        if (DamageManager.Instance == null)
            DamageManager.Create();
    }
}
