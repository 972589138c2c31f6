using Vyr.Battle.Skills;
using Vyr.Battle.Weapons;
using Vyr.Tables;

namespace Vyr.Battle.Actors;

/// <summary>The state that changes during a fight, and its change events.</summary>
public partial class BattleCharacterBase
{
    // Aiming slows a fighter, and so does a collision that the server reports; 1 is full speed.
    private float fireReduceRatio_ = 1;
    private float colliderMoveRatio_ = 1;
    private float cspd_;
    private float maxMoveSpeed;
    private Vector3 aimDir;

    public bool IsDead { get; set; }
    public bool IsBlind;
    public bool IsInvisible;
    public bool IsInvincible;
    public bool IsInHideZone { get; set; }

    public bool IsAiming;
    public bool IsFiring;

    /// <summary>
    /// Shots that the room has reported and that haven't been seen yet. The firing clip runs on until the gun is known to be silent. Null for
    /// a fighter of whom no room reports.
    /// </summary>
    public int? UnseenShots;

    public bool IsMoving;
    public bool IsReloading;

    /// <summary>In a skill that moves the fighter, such as a roll.</summary>
    public bool IsRolling;

    public bool IsActionSkill;

    /// <summary>The cast that runs.</summary>
    public SkillActionData? CurrentCast;

    public bool IsDisplace;
    public Vector3 DispaceDir;
    public Vector3 DispacePos;

    /// <summary>False while the fighter walks to <see cref="TargetPos"/>.</summary>
    public bool IsMoveto = true;

    public Vector3 TargetPos;

    /// <summary>Where the shot goes.</summary>
    public Vector3 FireDir;

    /// <summary>Where the upper body points now.</summary>
    public Vector3 AimatDir;

    public Vector3 MoveDir;

    /// <summary>The target that a turret tracks.</summary>
    public BattleCharacterBase? lockedTarget;

    public SkillData? CurrentActionSkill => CurrentCast?.SkillOwner;

    /// <summary>Clamped to full health, so the attributes must be set first.</summary>
    public override int health
    {
        get => health_;
        set
        {
            value = Math.Min(value, CHp);
            if (health_ == value)
                return;
            health_ = value;
            updateHpBar();
        }
    }

    public int Shield
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            updateHpBar();
        }
    }

    public int MaxShield
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            updateHpBar();
        }
    }

    public override Vector3 position
    {
        get => position_;
        set
        {
            position_ = value;
            PosChangeTrigger.Raise(value);
        }
    }

    /// <summary>The direction that the aim turns towards. A zero vector is refused.</summary>
    public Vector3 DestAimDir
    {
        get => aimDir;
        set
        {
            if (Utils.IsTooSmall(value))
                Log.Write(LogLevel.WARN, "Destination Aiming Direction is Vector.zero!");
            else
                aimDir = value;
        }
    }

    public float AnimDistance => DestAimDir.Length();

    public uint BulletsRemain { get; set => BulletsChangeTrigger.Raise(field = value); }

    /// <summary>Bullets granted by a refill effect.</summary>
    public uint EffectBulletRemain { get; set => BulletsChangeTrigger.Raise(field = value); }

    /// <summary>Grenades.</summary>
    public uint BombRemain { get; set => BombRemainChangeTrigger.Raise(field = value); }

    /// <summary>Boxes of ammunition.</summary>
    public uint CaissonRemain { get; set => CaissonChangeTrigger.Raise(field = value); }

    public override float CSpd
    {
        get => cspd_;
        set
        {
            if (cspd_ == value)
                return;
            cspd_ = Math.Clamp(value, 0, GlobalVarCfgMgr.MAX_MOVESPEED);
            refreshMoveSpeed();
        }
    }

    public float FireReduceRatio
    {
        get => fireReduceRatio_;
        set
        {
            if (fireReduceRatio_ == value)
                return;
            fireReduceRatio_ = value;
            refreshMoveSpeed();
        }
    }

    public float colliderMoveRatio
    {
        get => colliderMoveRatio_;
        set
        {
            if (colliderMoveRatio_ == value)
                return;
            colliderMoveRatio_ = value;
            refreshMoveSpeed();
        }
    }

    /// <summary>Every read raises <see cref="MaxMoveSpeedTrigger"/>, so its listeners must not read this.</summary>
    public float MaxMoveSpeed
    {
        get
        {
            refreshMoveSpeed();
            return maxMoveSpeed;
        }
        set => MaxMoveSpeedTrigger.Raise(maxMoveSpeed = value);
    }

    /// <summary>Seconds between two shots; 0 for a fighter without a gun that fires.</summary>
    public virtual float CurrentFireSpeed =>
        CurrentGun is { FireSpeed: > 0 and var speed } ? 10 / (IsDoubleGun ? speed / 2 : speed) : 0;

    /// <summary>Seconds that reloading takes.</summary>
    public virtual float CurrentRSpd => CurrentGun is { } gun ? Math.Max(gun.ReloadSpeed, 0.5f) : 0;

    /// <summary>The share of a hit that the armour absorbs.</summary>
    public float DamageReduceRatio
    {
        get
        {
            var defence = CDef / 10 * 0.06f;
            return defence / (defence + 1);
        }
    }

    /// <summary>The factor on the move speed while aiming.</summary>
    protected virtual float FireDeceleration => configData?.FireDeceleration ?? 1;

    private GunData? CurrentGun => EquippedWeapons is { CurrentGunEffectId: >= 1 } guns ? guns.CurrentGunInfo : null;

    public bool CanDamage() => !IsDead && !IsInvincible;

    public bool CheckForbidden(E_InterruptActionType actionType) => (MuteStates & 1 << (int)actionType) != 0;

    public virtual void refreshMoveSpeed() => MaxMoveSpeed = CSpd * FireReduceRatio * colliderMoveRatio;

    public virtual void updateHpBar() => HPChangeTrigger.Raise(this);

    private void StopActivity() => IsAiming = IsFiring = IsMoving = IsReloading = false;

    private void RestoreMoveSpeed() => FireReduceRatio = colliderMoveRatio = 1;

    private void ForgetState()
    {
        StopActivity();
        RestoreMoveSpeed();
        IsDead = IsBlind = IsInvisible = IsInvincible = IsInHideZone = IsRolling = IsActionSkill = IsDisplace = false;
        IsMoveto = true;
        DispaceDir = DispacePos = TargetPos = FireDir = AimatDir = MoveDir = default;
        aimDir = default;
        CurrentCast = null;
        UnseenShots = null;
        lockedTarget = null;
        Shield = MaxShield = 0;
        BulletsRemain = EffectBulletRemain = BombRemain = CaissonRemain = 0;
    }
}
