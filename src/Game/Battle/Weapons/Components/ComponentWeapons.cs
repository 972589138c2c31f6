using Vyr.Battle.Actors;
using Vyr.Rendering;

namespace Vyr.Battle.Weapons;

/// <summary>Owns the scene weapons of a fighter's guns, puts the current one into its hands and forwards to what is in hand.</summary>
public partial class ComponentWeapons : CBehaviourBase
{
    protected WeaponBase? m_LeftWeapon, m_RightWeapon;
    protected bool isAiming;

    // The one or two weapons in hand, left before right.
    private WeaponBase[] held = [];
    private SceneObject? m_LeftHand, m_RightHand, m_LeftShootHook, m_RightShootHook;
    private BattleCharacterBase? subscribedFighter;

    public AgentHuman Owner { get; private set; } = null!;

    /// <summary>The gun effect id of the gun in hand; 0 for none.</summary>
    public int CurrentGun { get; private set; }

    /// <summary>By gun effect id: one weapon, or the left and the right one of a fighter with double guns.</summary>
    public Dictionary<int, WeaponBase[]> Guns { get; } = [];

    public WeaponBase? LeftHandWeapon => m_LeftWeapon;
    public WeaponBase? RightHandWeapon => m_RightWeapon;

    protected ReadOnlySpan<WeaponBase> Held => held;

    protected override void WhenCreated() => Owner = Get<AgentHuman>()!;

    public override void Activate()
    {
        if (Owner.logicalData is not { } fighter)
            return;
        CurrentGun = 0;
        EmptyHands();
        m_LeftHand = Hook(CHARACTER_HOOK_TRANSFORM.LeftHand);
        m_RightHand = Hook(CHARACTER_HOOK_TRANSFORM.RightHand);
        m_LeftShootHook = Hook(CHARACTER_HOOK_TRANSFORM.Dummy_Shoot_L);
        m_RightShootHook = Hook(CHARACTER_HOOK_TRANSFORM.Dummy_Shoot_R);
        subscribedFighter = fighter;
        fighter.ActionHandler.Add(HandleAction);
        if (fighter.EquippedWeapons is not { } list)
            return;
        foreach (var gun in list.guns)
            if (gun.GunEffectId > 0)
                AddGun(gun);
        if (list.CurrentGunEffectId > 0)
            EquipGun(list.CurrentGunEffectId);
    }

    public override void Recycle()
    {
        Deactivate();
        subscribedFighter?.ActionHandler.Remove(HandleAction);
        subscribedFighter = null;
    }

    public void Deactivate()
    {
        foreach (var weapons in Guns.Values)
            foreach (var weapon in weapons)
                WeaponManager.Instance?.Return(weapon);
        Guns.Clear();
        CurrentGun = 0;
        EmptyHands();
    }

    /// <summary>A gun whose model is missing is left out, so the fighter stays unarmed.</summary>
    public void AddGun(GunData gunInfo)
    {
        var manager = WeaponManager.Instance;
        ArgumentNullException.ThrowIfNull(manager, nameof(WeaponManager));
        if (Guns.ContainsKey(gunInfo.GunEffectId))
            return;
        if (manager.GetGun(Owner, gunInfo) is not { } first)
        {
            Log.Write(LogLevel.ERROR, "Gun effect {0} has no scene weapon.", gunInfo.GunEffectId);
            return;
        }
        var second = Owner.logicalData is { IsDoubleGun: true } ? manager.GetGun(Owner, gunInfo) : null;
        WeaponBase[] weapons = second == null ? [first] : [first, second];
        foreach (var weapon in weapons)
            weapon.ShowWeapon(false);
        Guns[gunInfo.GunEffectId] = weapons;
    }

    /// <summary>Does not detach what is in hand; <see cref="SwitchGun"/> does.</summary>
    public virtual void EquipGun(int gunEffectId)
    {
        if (!Guns.TryGetValue(gunEffectId, out var weapons))
            return;
        held = weapons;
        m_LeftWeapon = weapons.Length > 1 ? weapons[0] : null;
        m_RightWeapon = weapons[^1];
        if (m_LeftWeapon != null)
            Attach(m_LeftWeapon, E_EquipedHand.LeftHand, m_LeftHand, m_LeftShootHook);
        Attach(m_RightWeapon, E_EquipedHand.RightHand, m_RightHand, m_RightShootHook);
        CurrentGun = gunEffectId;
    }

    public void SwitchGun(AgentActionSwitchGun action)
    {
        if (action.GunEffectId == CurrentGun || !Guns.ContainsKey(action.GunEffectId))
            return;
        DetachCurrentWeapon();
        EquipGun(action.GunEffectId);
    }

    public void DetachCurrentWeapon()
    {
        foreach (var weapon in held)
            weapon.Detach();
        EmptyHands();
    }

    public WeaponBase? GetCurrentWeapon() => m_RightWeapon;

    public WeaponGun? GetCurrentGun() => CurrentGun > 0 ? m_RightWeapon as WeaponGun : null;

    /// <summary>The gun in hand, provided that the fighter carries one with this effect id.</summary>
    public WeaponGun? GetGun(int gunEffectId) => Guns.ContainsKey(gunEffectId) ? m_RightWeapon as WeaponGun : null;

    /// <summary>What the local player's and a replayed fighter's weapons do alike.</summary>
    public virtual void HandleAction(AgentAction? action)
    {
        switch (action)
        {
            case AgentActionAim aim:
                startAiming(aim.Dir);
                break;
            case AgentActionSniperAim aim:
                startAiming(aim.Dir);
                break;
            case AgentActionAimLeave or AgentActionSniperAimLeave or AgentActionDeath or AgentActionFakeDeath:
                leaveAiming();
                break;
            case AgentActionSwitchGun switchGun:
                SwitchGun(switchGun);
                break;
            case AgentActionAutoFireLeave:
                stopAutoFire();
                break;
            case AgentActionReborn or AgentActionResetStatus when m_RightWeapon is { IsDropped: true }:
                EquipGun(CurrentGun);
                break;
        }
    }

    // Funnels float beside the fighter instead of sitting in its hands.
    private void Attach(WeaponBase weapon, E_EquipedHand side, SceneObject? hand, SceneObject? shootHook)
    {
        weapon.EquipedHand = side;
        weapon.Attach(Owner, weapon.AnimationSlot == E_WeaponAssortedAnimationSlot.Funnel ? shootHook : hand);
    }

    private SceneObject? Hook(CHARACTER_HOOK_TRANSFORM hook) => Owner.hookTransformDic.GetValueOrDefault(hook);

    private void EmptyHands()
    {
        held = [];
        m_LeftWeapon = m_RightWeapon = null;
    }
}
