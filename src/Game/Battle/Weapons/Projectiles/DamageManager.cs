using Vyr.Battle.Actors;

namespace Vyr.Battle.Weapons;

/// <summary>
/// Tells everything in a bomb's blast that it was hit. Offline battles need that; the receivers decide what the hit does.
/// </summary>
public sealed class DamageManager : Component
{
    private const int MaxCollidersInBlast = 128;

    private readonly Overlap blast = new(MaxCollidersInBlast);

    public static DamageManager? Instance { get => field.OrNull(); private set; }

    public static void Create() => Instance = new SceneObject(nameof(DamageManager)).Add<DamageManager>();

    public void HandleExplode(ProjectileBomb boom)
    {
        blast.OverlapSphere(boom.Position + boom.explosionOffset, boom.settings.effectRadius, Physics.AllLayers);
        for (var i = 0; i < blast.Count; i++)
        {
            var struck = blast[i].Object;
            if (ShotCast.IsOpponentOrScenery<AgentHuman>(struck, boom.Owner) && ShotCast.StopsBullets(struck))
                boom.Notify(struck);
        }
    }

    /// <summary>A ballistic grenade reports no hits.</summary>
    public void HandleExplode(ProjectileGrenade grenade) { }
}

/// <summary>
/// Marks a template's blast as a source of damage. The damage itself is the room server's, so the client has no rule for it.
/// </summary>
public class DamageBoom : Component
{
    public virtual void HandleDamage(Agent agent) => throw new NotImplementedException();
}

/// <summary>The same mark for a bullet.</summary>
public class DamageBullet : Component
{
    public virtual void HandleDamage(Agent agent) => throw new NotImplementedException();
}
