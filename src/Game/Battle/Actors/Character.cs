using Vyr.Battle.Weapons;
using Vyr.Tables;

namespace Vyr.Battle.Actors;

/// <summary>
/// A hero: its row, skin, guns, attributes, skills, buffs and talents. The lobby keeps one for each hero that the player
/// owns; in battle <see cref="BattleCharacterBase"/> adds what changes from moment to moment.
/// </summary>
public partial class Character : BaseObject
{
    /// <summary>When the server last corrected its place after a collision, on the room clock.</summary>
    protected uint acctime_;

    public uint level;

    /// <summary>The fighter's model stands in the scene.</summary>
    public bool isModelInitialized;

    /// <summary>Room id of the player who steers the fighter.</summary>
    public uint playerId;

    public OtherPlayer? owner;

    /// <summary>The move direction that the server last reported.</summary>
    public Vector3 CurrentMoveVec;

    public Vector3 BornPosition;
    public uint talentUsed;
    public int expireTime;

    /// <summary>The player's skins for this hero; scripts fill and read it.</summary>
    public ScriptTable? skins = ScriptTables.Create();

    /// <summary>It talks to a room server. Lessons and the training camp take place without one.</summary>
    public bool isNetObject = true;

    /// <summary>Raised for every server input, after the fighter has applied it.</summary>
    public readonly OnVoidHandler<ServerCharacterInput> NetInputEvent = new();

    public Character(uint id, Vector3 position, HeroVo? config) : base(id)
    {
        position_ = position;
        TakeHero(config);
    }

    /// <summary>None for NPCs.</summary>
    public HeroVo? configData { get; private set; }

    public SkinVo? CurrentSkinConfig { get; private set; }

    public WeaponData? EquippedWeapons { get; set; }

    public Weapon? weapon
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            commitCurrentWeapon();
        }
    }

    public uint usedSkinId
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            refreshSkin();
        }
    }

    /// <summary>Which page of gun parts and talents it fights with.</summary>
    public uint usedPageId { get; set; }

    public virtual bool IsDoubleGun => configData?.DoubleGun > 0;

    public AgentHuman? AgentHumanCtrl => agent as AgentHuman;

    /// <summary>Reinitialises a pooled fighter, as if it were new.</summary>
    public void InitCharacter(uint id, Vector3 position, HeroVo? config)
    {
        ForgetLife();
        Id = id;
        position_ = position;
        TakeHero(config);
        BeginLife();
    }

    public virtual void HandleInputs(ServerCharacterInput input) => NetInputEvent.Raise(input);

    /// <summary>A hook for scripts; in battle a heal comes as an action.</summary>
    public virtual void OnHeal(int healhp) { }

    /// <summary>Only fighters in battle have a model to return.</summary>
    public virtual void RecycleModel() { }

    /// <summary>Skills and the gun in hand follow the skin.</summary>
    public virtual void refreshSkin()
    {
        CurrentSkinConfig = usedSkinId == 0 ? null : SkinCfgMgr.instance.GetConfig((int)usedSkinId);
        if (CurrentSkinConfig == null || SkillList.Count == 0)
            return;
        foreach (var skill in SkillList.Values)
            skill.SkillSkinId = (int)usedSkinId;
        if (EquippedWeapons?.CurrentGunInfo is { } gun)
            gun.WeaponEffectId = CurrentSkinConfig.GunEffectId;
    }

    public virtual void commitCurrentWeapon()
    {
        if (weapon != null)
            weapon.owner = this;
    }

    /// <summary>Clears all state, so that nothing leaks into a pooled fighter's next use.</summary>
    protected virtual void ForgetLife()
    {
        NetInputEvent.Clear();
        ActionHandler.Clear();
        AgentActionHandler.Clear();
        ForgetBuffs();
        ForgetSkillsAndTalents();
        EquippedWeapons?.Clear();
        weapon = null;
        configData = null;
        usedSkinId = 0;
        usedPageId = 0;
        Attributes.Clear();
        RefreshProperties();
        health_ = 0;
        rotationAngle_ = 0;
        name = "";
        flags = default;
        campId = collisionMask = level = playerId = talentUsed = acctime_ = 0;
        expireTime = 0;
        MaxHp = MaxDef = MaxSpeed = MaxCrit = MaxIntense = 0;
        owner = null;
        isModelInitialized = false;
        isNetObject = true;
        CurrentMoveVec = BornPosition = default;
    }

    /// <summary>A hook for the set-up that needs the new hero or NPC row.</summary>
    protected virtual void BeginLife() { }

    private void TakeHero(HeroVo? config)
    {
        configData = config;
        if (config != null)
            usedSkinId = (uint)config.DefaultSkin;
        usedPageId = 0;
        initSkillData();
    }
}
