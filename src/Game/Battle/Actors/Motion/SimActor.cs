using System.Diagnostics;
using Vyr.Battle.Weapons;
using Vyr.Rendering;

namespace Vyr.Battle.Actors;

/// <summary>
/// A fighter's motor: moves the character controller, keeps the aim, and writes the animator's parameters. The animator's three
/// integers are the state of the movement, weapon and ability layers. Variants add how body and upper body turn.
/// </summary>
public partial class SimActor : CBehaviourBase
{
    private const float OwnerDamping = 10;
    private const float RemoteDamping = 25;

    /// <summary>Found through the <see cref="TransformSetup"/> when the template names none.</summary>
    public Animator animator = null!;

    [NotAuthored] public AgentHuman? Owner;

    protected SceneObject? upperBody;
    protected BattleCharacterBase? logicCharacter;

    public CharacterController? BodyController { get; set; }

    public Vector3 Position => Object.Position;

    public Vector3 Forward => Object.Forward;

    public float Radius => BodyController?.Radius ?? 0;

    public AnimatorController? CurrentAnimatorController => animator.Controller;

    public override void Activate()
    {
        logicCharacter = Owner?.logicalData;
        if (Owner == null || logicCharacter == null)
        {
            Log.Write(LogLevel.ERROR, "Logical Data is null of prefab {0}!", Owner);
            return;
        }
        if (!LoadAnimationSet(logicCharacter))
            return;
        aimDir = Forward;
        curAimRotation = Object.Rotation;

        // Only the local player waits for the turn before a shot; remote shots have been fired already.
        var gun = logicCharacter.GetGunInfo();
        IsUseRotationCurve = Owner.IsOwner;
        aimRotateDamping = Owner.IsOwner ? OwnerDamping : RemoteDamping;
        ReadyFireBetweenAngle = Owner.IsOwner ? gun?.GunEffectConfig?.FireAngle ?? 0 : 0;

        initAnimationClips();
        if (gun != null)
            setWeaponRelatedAnim(gun.AnimationSlot);
        Owner.AnimatorOverrideComponent.ReplaceClip([.. activeAnimationSet!.skillAnims, .. activeAnimationSet.c4Anims]);
    }

    /// <summary>The model's next fighter must not finish this one's roll or chase.</summary>
    public override void Recycle()
    {
        IsAiming = false;
        isTwistOverLimit = false;
        StopAllMotion();
        ForgetWeaponHooks();
        logicCharacter = null;
    }

    public E_MovementActionID GetCurrentMoveAction() => (E_MovementActionID)animator.GetInt(AnimationIDs.SM_MOVE);

    public E_WeaponActionID GetCurrentWeaponAction() => (E_WeaponActionID)animator.GetInt(AnimationIDs.SM_WEAPON);

    public E_AbilitiesActionID GetCurrentAbilitesAction() => (E_AbilitiesActionID)animator.GetInt(AnimationIDs.SM_ABILITIES);

    public void DoMoveAction(E_MovementActionID action) => animator.SetInt(AnimationIDs.SM_MOVE, (int)action);

    public void DoWeaponAction(E_WeaponActionID action) => animator.SetInt(AnimationIDs.SM_WEAPON, (int)action);

    public void DoAbilitesAction(E_AbilitiesActionID action) => animator.SetInt(AnimationIDs.SM_ABILITIES, (int)action);

    public void Injury() => animator.SetTrigger(AnimationIDs.HURT);

    public void Dead()
    {
        animator.ResetTrigger(AnimationIDs.REBORN);
        animator.SetTrigger(AnimationIDs.DEAD);
        resetAnimatorParams();
    }

    public void Reborn()
    {
        animator.ResetTrigger(AnimationIDs.DEAD);
        animator.SetTrigger(AnimationIDs.REBORN);
        MoveOnGround(Vector3.Zero);
    }

    public void resetAnimatorParams()
    {
        StopFire();
        DoAbilitesAction(E_AbilitiesActionID.stop);
        DoMoveAction(E_MovementActionID.idle);
    }

    /// <summary>The aim step, after the movement of each frame. The variants fill it.</summary>
    public virtual void UpdateAiming() { }

    /// <summary>The variants' rotation step. It runs after the animator, so a twist lies on top of this frame's pose.</summary>
    public virtual void UpdateRotation() { }

    /// <summary>Receives the hit message of projectiles. The server decides about hits, so a fighter ignores it.</summary>
    public virtual void OnProjectileHit(Projectile projectile) { }

    protected override void WhenCreated()
    {
        Owner = Get<AgentHuman>();
        BodyController = Get<CharacterController>();
        var setup = Get<TransformSetup>();
        setup?.FindHooks();
        upperBody = setup?.upperBody;
        animator = setup?.animator ?? animator.OrNull() ?? Object.GetOrAdd<Animator>();
        // This fighter's clips must not change the controller that all share.
        if (animator.Controller is { } shared)
            animator.Controller = new OverrideController(shared);
    }

    protected override void EachFrame()
    {
        UpdateMovement();
        UpdateAiming();
    }

    protected override void AfterFrame() => UpdateRotation();

    private bool LoadAnimationSet(BattleCharacterBase fighter)
    {
        var configId = (fighter is Npc npc ? npc.NpcConfigData?.Id : fighter.configData?.Id) ?? 0;
        var start = Stopwatch.GetTimestamp();
        if (CharAnimSet.Load(configId) is not { } set)
        {
            Log.Write(LogLevel.ERROR, "Cannot load animation script Data of character config id {0}!", configId);
            return false;
        }
        activeAnimationSet = set;
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        Log.Write(LogLevel.DEBUG, "[LoadCache]load character {0} animation cost time {1}==============", fighter.unitId, seconds);
        return true;
    }
}
