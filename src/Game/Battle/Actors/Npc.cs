using Vyr.Battle.Weapons;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Actors;

/// <summary>A fighter that is no player's hero: a bot in a player's place, a monster or a boss.</summary>
public partial class Npc : ServerCharacter
{
    // An NPC's magazine is not tracked.
    private const int NoBullets = -1;

    public Npc(uint id, Vector3 position, NpcHeroVo config) : base(id, position, null) => TakeNpc(config);

    /// <summary>For the pool; <see cref="InitNPC(uint, Vector3, float, NpcHeroVo)"/> gives it a row.</summary>
    public Npc() { }

    public NpcHeroVo? NpcConfigData { get; set; }

    public NpcHeroSkinVo? CurrentNpcSkinConfig { get; set; }

    public EAgentType NpcType => (EAgentType)(NpcConfigData?.NpcType ?? 0);
    public int NPcDifficulty => NpcConfigData?.Difficulty ?? 0;

    public override bool IsDoubleGun => NpcConfigData?.DoubleGun > 0;
    public override bool IsMecha => false;
    public override E_HeroType HeroType => E_HeroType.Normal;

    protected override float FireDeceleration => NpcConfigData?.FireDeceleration ?? 1;
    protected override bool LearnsTalents => false;
    protected override int ShapeId => CurrentNpcSkinConfig?.ShapeId ?? NpcConfigData?.ShapeId ?? 0;

    public void InitNPC(uint id, Vector3 position, NpcHeroVo config) => InitNPC(id, position, 0, config);

    /// <summary>Reinitialises a pooled fighter, as if it were new.</summary>
    public void InitNPC(uint id, Vector3 position, float angle, NpcHeroVo config)
    {
        ForgetLife();
        position_ = position;
        rotationAngle_ = angle;
        TakeNpc(config);
        BeginLife();
    }

    /// <summary>A bot gets a hero's body; the templates of monsters and bosses bring their own agents.</summary>
    public override void InitModel()
    {
        if (WarnIfModelIsBuilt())
            return;
        modelPrefabPath = PrefabHelper.GetPrefabNameByPrefabShapeId(ShapeId);
        CreateAgent(modelPrefabPath, isMonster: NpcType != EAgentType.Robot);
        if (!agent.IsAlive())
            return;
        EOwner = CHARACTER_TYPE.PROXY;
        if (NpcType == EAgentType.Robot)
            AddReplication(agent);
        FinishModel(agent);
    }

    public override void refreshSkin()
    {
        if (NpcConfigData == null)
            return;
        CurrentNpcSkinConfig = NpcHeroSkinCfgMgr.instance.GetNpcSkin(NpcConfigData.Id, (int)usedSkinId);
        if (CurrentNpcSkinConfig != null && EquippedWeapons?.CurrentGunInfo is { } gun)
            gun.WeaponEffectId = EquippedWeapons.CurrentGunEffectId = CurrentNpcSkinConfig.GunEffectId;
        foreach (var skill in SkillList.Values)
            skill.SkillSkinId = (int)usedSkinId;
    }

    public void initWeapons()
    {
        if (NpcConfigData == null || EquippedWeapons is not { } weapons)
            return;
        addWeapon(NpcConfigData.UseWeapon1);
        addWeapon(NpcConfigData.UseWeapon2);
        addItem(NpcConfigData.UseItem, NpcConfigData.ItemCount);
        if (weapons.guns.Count > 0)
            weapons.CurrentGunEffectId = weapons.guns[0].GunEffectId;
    }

    public void addWeapon(int weaponId)
    {
        if (weaponId < 0 || NpcWeaponsCfgMgr.instance.GetConfig(weaponId) is not { } row)
            return;
        EquippedWeapons?.AddGun(new NpcWeapon((uint)weaponId, row) { BulletsRemain = NoBullets });
    }

    /// <summary>Only grenades, and only once the NPC has an owner.</summary>
    public void addItem(int itemId, int count)
    {
        if (itemId >= 0 && ItemCfgMgr.instance.GetConfig(itemId) is { ItemType: (int)ItemType.Grenade })
            owner?.SetBombInfo(itemId, count, 0);
    }

    public void initProperties() => SpdBase = (NpcConfigData?.Spd ?? 0) / TableUnits.Speed;

    public override void initSkillData()
    {
        if (NpcConfigData != null)
            TakeSkills(NpcConfigData.HeroSkillId, talentOwner: null, skin: (int)usedSkinId);
    }

    protected override void ForgetLife()
    {
        NpcConfigData = null;
        CurrentNpcSkinConfig = null;
        base.ForgetLife();
    }

    private void TakeNpc(NpcHeroVo config)
    {
        NpcConfigData = config;
        refreshSkin();
        initWeapons();
        initProperties();
        initSkillData();
    }
}
