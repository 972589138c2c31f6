using Vyr.Battle.Actors;
using Vyr.Tables;

namespace Vyr.Battle.Weapons;

/// <summary>The logical record of a weapon, in the lobby and in battle. A <see cref="WeaponBase"/> shows it.</summary>
public class Weapon : BaseObject
{
    private static readonly string[] ClipPrefixes =
        ["", "Rifles", "Guns", "Lens", "Shotgun", "Flat", "Double", "Fire", "Crossbow", "Electric", "Shrapnel", "Funnel"];

    /// <summary>The character that holds it.</summary>
    public BaseObject? owner;

    public int exp;
    public float damage;
    public uint expireTime;
    public bool isEquiped;
    public uint isNew;

    protected GunVo? m_ConfigData;
    protected int m_WeaponEffectId;

    public Weapon(uint id) : base(id) { }

    public Weapon(uint id, GunVo config) : base(id)
    {
        m_ConfigData = config;
        m_WeaponEffectId = config.GunEffectId;
    }

    public virtual uint level { get; set; }

    /// <summary>The look, the clips and the projectile; a skin may bring its own.</summary>
    public virtual int WeaponEffectId
    {
        get => m_WeaponEffectId;
        set
        {
            if (m_WeaponEffectId == value)
                return;
            m_WeaponEffectId = value;
            refreshWeaponEffect();
        }
    }

    public GunEffectVo? GunEffectConfig { get; protected set; }

    public virtual bool IsOutOfBullets { get; set; }
    public virtual bool IsBulletsFull { get; set; }
    public virtual E_WeaponAssortedAnimationSlot AnimationSlot { get; set; }

    public virtual int IconId => m_ConfigData?.ImgId ?? 0;
    public virtual string? Name => m_ConfigData?.Name;
    public virtual WeaponType WeaponType => (WeaponType)(m_ConfigData?.Type ?? 0);

    /// <summary>The prefix of its fighter's animation clips.</summary>
    public string ActionAnimationPrex => getActionPrexByActionType((int)AnimationSlot);

    public static string getActionPrexByActionType(int slotType) =>
        slotType >= 0 && slotType < ClipPrefixes.Length ? ClipPrefixes[slotType] : ClipPrefixes[(int)E_WeaponAssortedAnimationSlot.Rifle];

    // Scripts may call these on any weapon; a plain one has no state to reset, refresh or release.
    public virtual void ResetProperty() { }
    public virtual void ResetStatus() { }
    public virtual void refreshWeaponEffect() { }

    public override void Destroy() { }
}
