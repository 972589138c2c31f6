using Vyr.Battle.Actors;
using Vyr.Battle.Weapons;

namespace Vyr.Tutorial;

/// <summary>Steers a tutorial's bot: turns decisions into actions, and takes the hits that a room server would judge.</summary>
public sealed class ComponentNewbieAI : ComponentPlayer
{
    private const int BulletDamage = 100, LeastShownDamage = 50, MostShownDamage = 99;

    // Metres.
    private const float RangeMargin = 8, EyeHeight = 1.5f;

    public AgentHuman Owner { get; private set; } = null!;
    public NewbieAILogic? Logic { get; private set; }

    private ComponentPlayerOwner? Enemy => Logic?.blackboard?.enemy.OrNull();

    public void SetLogic(NewbieAILogic logic)
    {
        Logic = logic;
        logic.Initialize();
    }

    public void Aim()
    {
        if (WayToEnemy() is not { } way)
            return;
        Owner.logicalData!.DestAimDir = way;
        Owner.AddAim(way);
    }

    public void StartFire()
    {
        if (WayToEnemy() is not { } way)
            return;
        Owner.AnimComponent.animCtrl.RotateToFireDir();
        Owner.AddAutoFire(way);
    }

    public void StartReload() => Owner.ActionAdd<AgentActionReload>();

    public void StopReload() => Owner.ActionAdd<AgentActionReloadLeave>();

    public void StopShoot()
    {
        Owner.ActionAdd<AgentActionAimLeave>();
        Owner.ActionAdd<AgentActionAutoFireLeave>();
    }

    /// <summary>Both the bot's script and the tutorial's may notice a death; it falls once.</summary>
    public void Dead()
    {
        if (Owner.logicalData is { IsDead: false })
            Owner.ActionAdd<AgentActionDeath>();
    }

    /// <summary>Projectiles send this message to what they hit. Only shots and grenades hurt.</summary>
    public void OnProjectileHit(Projectile? projectile)
    {
        if (projectile is not (ProjectileGun or ProjectileBomb) || Owner.logicalData is not { health: > 0 } bot)
            return;
        var isGrenade = projectile is ProjectileBomb;
        var damage = isGrenade ? bot.health : BulletDamage;
        var shown = isGrenade ? damage : Rand.Range(LeastShownDamage, MostShownDamage + 1);
        bot.health = Math.Max(bot.health - damage, 0);
        Owner.AddInjury(shown, -projectile.Direction);
    }

    public bool OutofRange(float distance) => WayToEnemy()?.Length() > distance + RangeMargin;

    public bool CanSee()
    {
        if (Enemy is not { } enemy)
            return false;
        var eyes = Mathx.Up * EyeHeight;
        return Physics.LineCast(Owner.Position + eyes, enemy.Owner.Position + eyes, out var hit, triggers: Triggers.Ignore)
            && hit.Object == enemy.Object;
    }

    protected override void WhenCreated()
    {
        Object.GetOrAdd<FunnelModifier>();
        Owner = Object.GetOrAdd<AgentHuman>();
    }

    /// <summary>Null without an enemy, and when the two stand in the same spot.</summary>
    private Vector3? WayToEnemy() => Enemy?.Owner.Position - Owner.Position is { } way && !Utils.IsTooSmall(way) ? way : null;
}
