// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using Vyr.Tables;

namespace Vyr.Battle.Map;

/// <summary>Cover from the bunker table. It is data only: it builds no model and starts no effect of its own.</summary>
public sealed class MapBunkerEntity : MapBaseEntity
{
    public bool isDestroyedAfterTrriger;

    private readonly MapEntitiesVo? mapTriggerConfig;

    public MapBunkerEntity(uint id, MapEntitiesVo data) : base(id)
    {
        mapTriggerConfig = data;
        InitData();
    }

    public MapBunkerEntity(uint id, BunkerVo data, Vector3 pos) : base(id)
    {
        TriggerConfigData = data;
        position_ = pos;
    }

    public BunkerVo? TriggerConfigData { get; private set; }
    public MapBunkerEntityCtrl? renderCtrl => agent as MapBunkerEntityCtrl;

    /// <summary>Activations left.</summary>
    public int TriggerTimes { get; set; }

    public bool isNeedToReset { get; set; }
    public SkillData? SkillData { get; set; }
    public BattleCharacterBase? Creator { get; set; }

    /// <summary>An effect that the bunker's creator has attached to it.</summary>
    public SceneObject? CurrentBodyEffect { get; set; }

    public override void InitData()
    {
        if (mapTriggerConfig is not { EntityId: > 0 } row)
            return;
        position_ = new(row.PosX, row.PosY, row.PosZ);
        TriggerConfigData = BunkerCfgMgr.instance.GetConfig(row.EntityId);
    }

    // The operations of a trigger, which a bunker shares. It has no model, no looks and no effects, so they leave it as it is.
    public override void InitModel() { }
    public override void Destroy() { }
    public void Trigger() { }
    public void triggerEffect() { }
    public void initTriggerEffect() { }
    public void PlayDestroyEffect() { }
    public void commitData() { }

    public void TriggerSkill()
    {
        if (TriggerTimes < 1)
            return;
        TriggerTimes--;
        if (TriggerTimes == 0 && isDestroyedAfterTrriger && !isNetObject)
            Destroy();
    }

    /// <summary>Returns the body effect to its pool.</summary>
    public void ForceStopSkill()
    {
        MapEntityCtrl.GiveBack(CurrentBodyEffect);
        CurrentBodyEffect = null;
    }

    public void Reset()
    {
        Destroy();
        InitData();
        if (mapTriggerConfig is { } row)
            position_ = new(row.PosX, row.PosY, row.PosZ);
        InitModel();
    }
}

/// <summary>The agent for a bunker that is given a model: neutral scenery that nothing can hurt or hide.</summary>
public sealed class MapBunkerEntityCtrl : Agent
{
    public override bool IsAlive => true;
    public override bool IsVisible => true;
    public override bool IsInvulnerable => true;
    public override Vector3 ChestPosition => Position;

    public override bool IsEnemy(Agent? target) => false;

    // Cover is always drawn as it is, and never reacts.
    public override void ShowModel(bool show) { }

    public override void SetSemivisible(bool on) { }

    public override void Highlight(bool on) { }

    public override void KnockDown(AgentHuman? humanAttacker, Vector3 direction) { }

    public override Color GetRimColor() => Color.Clear;
}
