using Vyr.Tables;

namespace Vyr.Battle.Weapons;

/// <summary>One gun: its row, its look, its magazine and its ten attributes.</summary>
public partial class GunData : Weapon
{
    public float BlastRange;
    public float BlastParam;

    public GunData(uint id, GunVo config) : base(id, config)
    {
        refreshWeaponEffect();
        foreach (var param in AttributeIds)
            Write(param, FuncParamType.PARAM1, config.GetParam(param));
    }

    protected GunData(uint id) : base(id) { }

    public GunVo? configData
    {
        get => m_ConfigData;
        set
        {
            m_ConfigData = value;
            RefreshProperties();
        }
    }

    /// <summary>A gun has no results before it has a level. The level itself adds nothing: growth is in what the servers send.</summary>
    public override uint level
    {
        get => base.level;
        set
        {
            if (base.level == value)
                return;
            base.level = value;
            RefreshProperties();
        }
    }

    public virtual int GunEffectId => WeaponEffectId;

    public ProjectileVo? ProjectileConfig { get; private set; }

    /// <summary>How its shots fly; 0 for none.</summary>
    public E_ProjectileType ProjectileType => (E_ProjectileType)(ProjectileConfig?.ProjectileType ?? 0);

    public override E_WeaponAssortedAnimationSlot AnimationSlot => (E_WeaponAssortedAnimationSlot)(GunEffectConfig?.Action ?? 0);

    /// <summary>At most a full magazine. An NPC's gun holds −1.</summary>
    public int BulletsRemain
    {
        get;
        set
        {
            // Bullets that a smaller magazine can't hold any more stay until they are shot.
            if (field != value)
                field = value < Magazine ? value : (int)Magazine;
        }
    }

    public override bool IsOutOfBullets => BulletsRemain < 1;
    public override bool IsBulletsFull => BulletsRemain >= 0 && BulletsRemain >= Magazine;

    /// <summary>What each shot adds to the spread, in degrees.</summary>
    public float RecoilDispersion => MathF.Abs(Recoil * -0.015f + 1.5f);

    /// <summary>The spread of the first shot.</summary>
    public float InitDispersion => MathF.Abs(Accurate * -0.15f + 15f);

    /// <summary>Null, with a line in the log, for a gun that doesn't exist.</summary>
    /// <param name="partParams">Not used: the servers' values already include what the parts add.</param>
    public static GunData? Create(uint id, int configId, uint level, Dictionary<GunPartType, int>? partParams = null)
    {
        if (id == 0 || configId <= 0)
            return null;
        if (GunCfgMgr.instance.GetConfig(configId) is { } row)
            return new(id, row) { level = level };
        Log.Write(LogLevel.ERROR, "Cannot find gun config id {0}!", configId);
        return null;
    }

    /// <summary>For scripts, which pass the levels of the gun's parts along.</summary>
    public static GunData createInstance(uint id, GunVo config, uint level,
        int buttlv, int scopelv, int barrellv, int muzzlelv, int cliplv, int bulletlv) =>
        new(id, config) { level = level };

    public void RefullMagzine() => BulletsRemain = (int)Magazine;

    public override void refreshWeaponEffect()
    {
        if (WeaponEffectId < 1 || GunEffectCfgMgr.instance.GetConfig(WeaponEffectId) is not { } look)
            return;
        GunEffectConfig = look;
        if (look.Projectile >= 1 && ProjectileCfgMgr.instance.GetConfig(look.Projectile) is { } projectile)
            ProjectileConfig = projectile;
    }
}
