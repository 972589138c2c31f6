using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using Vyr.Battle.Weapons;
using Vyr.Controls;
using static Vyr.Controls.E_PlayerStateId;

namespace Vyr.Tutorial;

/// <summary>
/// The player's control in tutorials and the training camp. It adds what a room server would decide: the end of a reload, grenades
/// spent, damage, death and respawn. It also tells the lessons which controls have been used.
/// </summary>
public sealed partial class PlayerNewbieInputLogic : PlayerInputLogic
{
    private const float RespawnSeconds = 3, CastCooldownSeconds = 10;
    private const float CastReach = 20, CastAngle = 60;
    private const int RespawnBullets = 30;

    // Bots hardly hurt, but their hits should look like those of a real fight.
    private const int BulletDamage = 3, LeastShownDamage = 20, MostShownDamage = 49;

    private readonly Subscriptions listeners = new();

    private float rebornTime;
    private float m_ReloadTime;
    private bool isCooldown;
    private float cooldownStartTime;

    private bool isUsedLeftJoystick;
    private bool isUsedGrenadeJoystick;
    private bool isUsedRollBtn;
    private bool isUsedReloadBtn;
    private bool isUsedSkillBtn;

    public NewbieBlackboard? blackboard { get; private set; }

    public Vector3 curSkillDir { get; private set; }

    /// <summary>Who stood in front of the hero when the running cast began.</summary>
    public List<SceneObject>? allEnemies { get; private set; }

    /// <summary>Null once the model has gone back to its pool.</summary>
    private BattleCharacterBase? Hero => blackboard?.character;

    public override void Initialize()
    {
        base.Initialize();
        blackboard = new(HumanAgent.logicalData!);
        listeners.Clear();
        listeners.Add(blackboard.character.ActionHandler, OnHeroAction);
    }

    public override void Recycle()
    {
        base.Recycle();
        listeners.Clear();
        blackboard = null;
    }

    // What the lessons poll. All but the aim stay true once they have been seen.

    public bool CheckUsedLeftJoystick() => isUsedLeftJoystick |= CheckState(Move);

    public bool CheckUsedRightJoystick() => CheckState(Aim) || CheckState(SniperAim);

    public bool CheckUsedRoll() => isUsedRollBtn |= Hero is { IsRolling: true };

    public bool CheckUsedGrenadeJoystick() =>
        isUsedGrenadeJoystick |= Hero is { IsActionSkill: true, CurrentActionSkill.IsItemSkill: true };

    public bool CheckUsedSkill() => isUsedSkillBtn |= Hero is { CurrentActionSkill.HeroSkillPos: E_HeroSkillPos.MainSkill };

    public bool CheckUsedReload() => isUsedReloadBtn |= CheckReload();

    public bool CheckReload() => Hero is { IsReloading: true };

    public void SetWeaponBulletRemain(int count)
    {
        Hero?.GetGunInfo()?.BulletsRemain = count;
        ShowBullets();
    }

    /// <summary>The first sub-skill needs a room server to do anything, so it never cools down.</summary>
    public void ForbidSkill()
    {
        if (HumanAgent.Timer is { } timer)
            Hero?.SubSkill?.startCdTime = timer.GetCurrentTime();
    }

    public void ClearAllBuff()
    {
        if (Hero is { } hero)
            AgentsAttributeManager.RemoveAllBuff(hero, null);
    }

    public void Hurt(int damage)
    {
        if (Hero is not { IsDead: false } hero)
            return;
        hero.health -= damage;
        if (hero.health >= 1)
            return;
        Reset(OwnerController);
        HumanAgent.ActionAdd<AgentActionDeath>();
        NewbieScene.Instance?.CloseBattleHUDPage();
    }

    public override void CastSkill(Vector3 dir)
    {
        if (isCooldown)
            return;
        isCooldown = true;
        cooldownStartTime = 0;
        base.CastSkill(dir);
        allEnemies = GetAllEnemies(dir, CastAngle);
        curSkillDir = dir;
    }

    /// <param name="angle">The whole width of the sector, in degrees.</param>
    public List<SceneObject> GetAllEnemies(Vector3 dir, float angle)
    {
        var near = new Overlap();
        near.OverlapSphere(HumanAgent.Position, CastReach, 1 << SceneLayer.Actor);
        List<SceneObject> found = [];
        for (var i = 0; i < near.Count; i++)
        {
            var other = near[i].Object;
            if (other != Object && Mathx.Angle(other.Position - HumanAgent.Position, dir) < angle / 2)
                found.Add(other);
        }
        return found;
    }

    /// <summary>Projectiles send this message to what they hit.</summary>
    public void OnProjectileHit(Projectile projectile)
    {
        if (Hero is not { IsDead: false })
            return;
        HumanAgent.AddInjury(Rand.Range(LeastShownDamage, MostShownDamage + 1), -projectile.Direction);
        Hurt(BulletDamage);
    }

    // Animation events. The weapons hear them first, and spend the bullet.
    public void OnFire() => ShowBullets();
    public void OnLeftFire() => ShowBullets();
    public void OnRightFire() => ShowBullets();

    // Offline, casts and blows cost no ammunition, so their events change nothing.
    public void OnCast() { }
    public void OnAttack() { }

    protected override void EachFrame()
    {
        if (Hero is not { } hero)
            return;
        ForbidSkill();
        if (hero.IsDead)
            AwaitRespawn(hero);
        UpdateReload(hero);
        UpdateTraps();
        if (isCooldown && (cooldownStartTime += Clock.FrameTime) > CastCooldownSeconds)
            isCooldown = false;
        if (!CheckState(AbilityAction) && !IsPending(AbilityAction))
            allEnemies = null;
    }

    protected override void WhenDestroyed()
    {
        base.WhenDestroyed();
        listeners.Clear();
    }

    private void AwaitRespawn(BattleCharacterBase hero)
    {
        rebornTime += Clock.FrameTime;
        if (rebornTime <= RespawnSeconds)
            return;
        rebornTime = 0;
        HumanAgent.AddReborn(Vector3.Zero);
        hero.health = hero.CHp;
        NewbieScene.Instance?.RebornHero();
        SetWeaponBulletRemain(RespawnBullets);
    }

    private void UpdateReload(BattleCharacterBase hero)
    {
        m_ReloadTime = hero.IsReloading ? m_ReloadTime + Clock.FrameTime : 0;
        if (hero.IsReloading && m_ReloadTime >= hero.CurrentRSpd)
            CommitStates(ReloadInterrupt);
    }

    private void OnHeroAction(AgentAction action)
    {
        switch (action)
        {
            case AgentActionReloadLeave:
                Hero?.EquippedWeapons?.RefullCurrentWeapon();
                ShowBullets();
                break;
            case AgentActionAbility { CurrentSkillAction: { } cast } phase:
                if (phase is AgentActionAbilityActive && cast.SkillOwner is { IsItemSkill: true })
                    SpendGrenade();
                OperateBomb(phase, cast);
                break;
        }
    }

    private void ShowBullets()
    {
        if (Hero is { } hero && hero.GetGunInfo() is { } gun)
            hero.BulletsRemain = (uint)Math.Max(gun.BulletsRemain, 0);
    }

    private void SpendGrenade()
    {
        if (Hero is { owner.CurrentBombInfo: { remained: > 0 } grenade } hero)
            hero.BombRemain = (uint)--grenade.remained;
    }
}

/// <summary>What the offline input knows about its hero.</summary>
public sealed record NewbieBlackboard(BattleCharacterBase character);
