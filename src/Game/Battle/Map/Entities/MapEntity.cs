using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using Vyr.Tables;

namespace Vyr.Battle.Map;

/// <summary>
/// A trigger on the map: a pick-up, a drum, a trap, a zone. It may own a skill, have hit points and a second look, and fires a
/// limited number of times. The room server decides when; <see cref="MapEntityCtrl"/> shows it.
/// </summary>
public partial class MapEntity : MapBaseEntity
{
    /// <summary>Carries the new hit points.</summary>
    public readonly OnVoidHandler<int> HPChangeTrigger = new();

    public readonly OnVoidHandler<MapEntity> onTriggerSkillEvent = new();

    /// <summary>A local entity destroys itself when it has fired for the last time.</summary>
    public bool isDestroyedAfterTrriger;

    /// <summary>Names a local entity within its map.</summary>
    public uint FixedId;

    /// <summary>The row that placed a local entity.</summary>
    protected MapEntitiesVo? mapTriggerConfig;

    /// <summary>For the pool; <see cref="InitMapEntity"/> fills it.</summary>
    public MapEntity() : base(0) { }

    public MapEntity(uint id, MapEntitiesVo data) : base(id)
    {
        mapTriggerConfig = data;
        InitData();
    }

    public MapEntity(uint id, TriggersVo? data, Vector3 pos) : base(id)
    {
        TriggerConfigData = data;
        position_ = pos;
        commitData();
    }

    public TriggersVo? TriggerConfigData { get; private set; }
    public TRIGGER_TYPE TriggerType => (TRIGGER_TYPE)(TriggerConfigData?.TriggerType ?? 0);
    public SkillData? SkillData { get; set; }

    /// <summary>The models and performances of its skin.</summary>
    public TriggerPerformanceVo? TriggerPerformance { get; set; }

    /// <summary>Degrees, counter-clockwise from +z seen from above; 0 leaves the model as it is.</summary>
    public float RotationAngle { get; set; }

    /// <summary>Seconds left to a trigger that was placed in a tutorial, which counts them down.</summary>
    public float survivalTime { get; set; }

    /// <summary>A new round rebuilds it instead of removing it.</summary>
    public bool isNeedToReset { get; set; }

    /// <summary>It is damaged enough to show its second model.</summary>
    public bool IsSecondPhase { get; private set; }

    public int HP
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            HPChangeTrigger.Raise(value);
            if (IsSecondPhase || value < 1 || value > TriggerConfigData?.ModelNextHp || TriggerPerformance is not { ModelNext: > 0 })
                return;
            renderCtrl?.RefreshPhrasePerformance();
            IsSecondPhase = true;
        }
    }

    /// <summary>Activations left.</summary>
    public int TriggerTimes
    {
        get;
        set
        {
            field = value;
            if (renderCtrl != null)
                renderCtrl.triggerTimes = (uint)value;
        }
    }

    public int TriggerSkinId
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            refreshTriggerPerformance();
        }
    }

    /// <summary>The fighter who placed it; it wears that fighter's skin, and is as strong as the skill that set it.</summary>
    public BattleCharacterBase? Creator
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            refreshCreator();
        }
    }

    public void InitMapEntity(uint id, TriggersVo? data, Vector3 pos)
    {
        Id = id;
        TriggerConfigData = data;
        position = pos;
        InitData();
        commitData();
    }

    public sealed override void InitData()
    {
        if (mapTriggerConfig is not { EntityId: > 0 } row)
            return;
        position_ = new(row.PosX, row.PosY, row.PosZ);
        TriggerConfigData = TriggersCfgMgr.instance.GetConfig(row.EntityId);
        commitData();
    }

    public void commitData()
    {
        if (TriggerConfigData is not { } row)
            return;
        var mayCast = TriggerType is TRIGGER_TYPE.SKILL or TRIGGER_TYPE.HideZone or TRIGGER_TYPE.AreaEffectZone or TRIGGER_TYPE.AreaEffect;
        if (mayCast && row is { ParaId: > 0, SkillLv: > 0 })
            SkillData = new((uint)row.ParaId, row.ParaId, row.SkillLv) { Owner = this };
        TriggerTimes = row.TriggerTimes;
        refreshTriggerPerformance();
    }

    public void refreshTriggerPerformance()
    {
        if (TriggerConfigData is not { TriggerId: > 0 and var triggerId } || !TriggersSkinCfgMgr.instance.Has(triggerId))
            return;
        if (TriggersSkinCfgMgr.instance.GetPerformanceByTriggerNSkinId(triggerId, TriggerSkinId) is { } skin)
            TriggerPerformance = new(skin);
    }

    public void refreshCreator()
    {
        if (Creator == null)
            return;
        TriggerSkinId = (int)Creator.usedSkinId;
        if (SkillData == null)
            return;
        SkillData.SkillSkinId = TriggerSkinId;
        SkillData.Level = SkillThatSetsIt()?.Level ?? SkillData.Level;
    }

    /// <summary>Plays the contact effect.</summary>
    public void Trigger() => renderCtrl?.PlayTriggeredEffect();

    /// <summary>Uses up one activation and casts its skill.</summary>
    public void TriggerSkill()
    {
        if (TriggerTimes < 1)
            return;
        TriggerTimes--;
        if (SkillData != null)
            onTriggerSkillEvent.Raise(this);
        if (TriggerTimes == 0 && isDestroyedAfterTrriger && !isNetObject)
            Destroy();
    }

    public void AttachPerformace(int performanceId)
    {
        if (TriggerConfigData != null)
            renderCtrl?.AttachPerformance(performanceId);
    }

    /// <summary>Rebuilds a local entity as its map row placed it.</summary>
    public void Reset()
    {
        RecycleModel();
        InitData();
        InitModel();
    }

    public override void Destroy()
    {
        renderCtrl?.PlayDestroyEffect();
        RecycleModel();
        if (!isNetObject)
            return;
        Clear();
        BattleDataMgr.instance?.mapEnityPool?.Return(this);
    }

    private SkillData? SkillThatSetsIt()
    {
        foreach (var skill in Creator!.SkillList.Values)
            if (skill.GetSkillEffectByType(SkillEffectType.SetupTrap)?.ConfigData!.EffectBase == TriggerConfigData?.TriggerId)
                return skill;
        return null;
    }

    /// <summary>Nothing of one trigger may show on the next that the pool hands out.</summary>
    private void Clear()
    {
        Id = 0;
        FixedId = 0;
        TriggerTimes = 0;
        TriggerConfigData = null;
        mapTriggerConfig = null;
        TriggerPerformance = null;
        TriggerSkinId = 0;
        IsSecondPhase = false;
        isDestroyedAfterTrriger = false;
        isNeedToReset = false;
        onTriggerSkillEvent.Clear();
        SkillData = null;
        RotationAngle = 0;
        HP = 0;
        Creator = null;
        Camp = CAMP_ENUM.None;
    }
}
