using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using Vyr.Lobby;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Battle.Flow;

/// <summary>What skills and talents do to fighters: one-off effects, and buffs that last until the server ends them.</summary>
public sealed partial class BattleDataMgr
{
    /// <summary>The running buffs by their id.</summary>
    public readonly Dictionary<uint, BuffServerRelated> buffCharacterDic = [];

    private readonly exPool<BuffServerRelated> buffPool = new();

    public void SkillEffected(OutEffected data)
    {
        if (FindUnit(data.unitType, data.unitId) is not { } effector)
        {
            Log.Write(LogLevel.ERROR, "Can not find effector id of {0} with skill effect {1}!", data.unitId, data.sourceId);
            return;
        }
        var source = (BuffSourceType)data.sourceType;
        if (source == BuffSourceType.Skill)
        {
            if (data.sourceId == 0 || !casts.TryGetValue(data.sourceId, out var cast) || cast.SkillOwner is not { } skill)
                return;
            var effect = skill.getSkillEffectById((int)data.effectId);
            if (effect?.Level != cast.SkillLevel)
                effect = EffectOf(cast, data.id, data.effectId);
            AgentsAttributeManager.UpdateAgentSkillAttribute(skill.Owner, effect, effector, data.effects, false);
        }
        else if (FindTalent(effector, source, data.sourceId) is { } talent)
            AgentsAttributeManager.UpdateAgentSkillAttribute(null, EffectOf(talent, data.id, data.effectId), effector, data.effects, false);
    }

    public void BuffActive(OutBuffActive data)
    {
        if (BattleHero == null)
        {
            Log.Write(LogLevel.ERROR, "Have not Received OutPlayerInfo Data when active buff id {0}!", data.sourceId);
            return;
        }
        var effector = FindUnit(data.unitType, data.unitId);
        specificCharacterBuffActive(data, effector);
        if (effector == BattleHero)
            GiveInput(effector, CHARACTER_ACTION.ACTION_BUFFACTIVE);
    }

    public void BuffDeActive(OutBuffDeActive data)
    {
        if (!buffCharacterDic.TryGetValue(data.id, out var buff))
            return;
        if (FindFighter(buff.PlayerId) is not { } fighter)
        {
            Log.Write(LogLevel.ERROR, "Can not Find BattleCharacterBase {0} when remove buff {1}!", buff.PlayerId, data.id);
            return;
        }
        buffCharacterDic.Remove(data.id);
        AgentsAttributeManager.RemoveAgentBuffAttribute(data.id, fighter, buff.Talent);
        Model.instance().RemoveMapBuffInfo.Raise(fighter, data.id);
        if (fighter == BattleHero)
            GiveInput(fighter, CHARACTER_ACTION.ACTION_BUFFACTIVE);
        Release(buff);
    }

    public void TriggerCharacterTalent(OutTriggerTalent data)
    {
        if (FindFighter(data.playerId) is not { } fighter)
            return;
        if (fighter.GetTalentById(data.talentId) is not { } talent)
        {
            if (TalentCfgMgr.instance.GetConfig((int)data.talentId) is not { } row)
            {
                Log.Write(LogLevel.ERROR, "Cannot find talent id {0} of caster id {1}!", data.talentId, data.playerId);
                return;
            }
            talent = new(data.talentId, row, 1);
            fighter.AddTalent(talent);
        }
        if (fighter.GetSKillByType(SkillCastType.Passive) is not { SkillPerformance: not null } passive)
            return;
        if (passive.ConfigData?.TalentId != data.talentId)
            return;
        var play = AgentActionFactory.Create<AgentActionAbilityImmediately>();
        play.skillData = passive;
        fighter.ActionAdd(play);
        Log.Write("[Talent]character id {0} trigger talent id {1}, name {2}!", data.playerId, data.talentId, talent.ConfigData?.Name);
    }

    /// <summary>Starts one buff and records its source, which ending the buff needs.</summary>
    public void specificCharacterBuffActive(OutBuffActive data, BattleCharacterBase? effector)
    {
        if (buffCharacterDic.ContainsKey(data.id))
        {
            Log.Write("Buff uid {0} duplicate, buff effect id {1}!", data.id, data.effectId);
            return;
        }
        if (effector == null)
        {
            Log.Write(LogLevel.ERROR, "Does not exist effector of id {0}, buff id {1}!", data.unitId, data.sourceId);
            return;
        }
        if (buffPool.Request() is not { } buff)
        {
            Log.Write(LogLevel.ERROR, "Cannot get buff Data from Pool!");
            return;
        }
        if (ResolveBuffEffect(data, effector, buff) is not { } effect)
        {
            Release(buff);
            return;
        }
        var caster = buff.Skill?.Owner;
        AgentsAttributeManager.UpdateAgentBuffAttribute(caster, effect, effector, data.effects, buff.Talent);
        buff.Id = data.id;
        buff.PlayerId = data.unitId;
        buff.SourceType = data.sourceType;
        buffCharacterDic[data.id] = buff;
        Model.instance().AddMapBuffInfo.Raise(caster, effector, effect);
    }

    public void initCharacterBuffActive(OutHeroInfo data, BattleCharacterBase character)
    {
        foreach (var buff in data.buffs)
            specificCharacterBuffActive(buff, character);
        if (data.buffs.Count > 0 && character is Actors.BattleHero)
            GiveInput(BattleHero, CHARACTER_ACTION.ACTION_BUFFACTIVE);
    }

    public void removeCharacterBuffActive(BattleCharacterBase character)
    {
        foreach (var (id, buff) in buffCharacterDic)
        {
            if (buff.PlayerId != character.owner?.matchId)
                continue;
            buffCharacterDic.Remove(id);
            Release(buff);
        }
    }

    private void OnChoiceGrowAltTalent(OutChoiceGrowAltTalent data)
    {
        if (FindFighter(data.playerId) is not { } fighter)
        {
            Log.Write(LogLevel.ERROR, UnknownCaster, data.playerId);
            return;
        }
        IOChoiceTalentDic ??= [];
        IOChoiceTalentDic.TryAdd(data.playerId, []);
        IOChoiceTalentDic[data.playerId].AddRange([data.expLv, data.talentIndex]);
        GiveInput(fighter, CHARACTER_ACTION.ACTION_IOTALENTSEL);
    }

    /// <summary>Finds the buff's effect, and notes its skill or talent in the record. Null for a buff that can't be shown.</summary>
    private SkillEffectData? ResolveBuffEffect(OutBuffActive data, BattleCharacterBase effector, BuffServerRelated buff)
    {
        var effectId = (int)data.effectId;
        var source = (BuffSourceType)data.sourceType;
        switch (source)
        {
            case BuffSourceType.Skill when casts.TryGetValue(data.sourceId, out var cast):
                buff.Skill = cast.SkillOwner;
                return EffectOf(cast, data.id, data.effectId);
            case BuffSourceType.Skill:
                Log.Write(LogLevel.ERROR, "Cannot find buff effect uid {0} config id {1} from source skill id {2}!",
                    data.id, effectId, data.sourceId);
                return new(data.id, effectId, 1);
            case BuffSourceType.Talent or BuffSourceType.BattleLevel or BuffSourceType.IOTalent:
                buff.Talent = FindTalent(effector, source, data.sourceId);
                return buff.Talent == null ? null : EffectOf(buff.Talent, data.id, data.effectId);
            default:
                if (SkillEffectCfgMgr.instance.Has(effectId))
                    return new(data.id, effectId, 1);
                Log.Write("Cannot find buff effect id {0}!", effectId);
                return null;
        }
    }

    /// <summary>The fighter's own talent, or one at level 1: the client doesn't know what others have learned.</summary>
    private static TalentData? FindTalent(BattleCharacterBase fighter, BuffSourceType source, uint talentId)
    {
        var (own, kind) = source switch
        {
            BuffSourceType.Talent => (fighter.GetTalentById(talentId), E_TalentSourceType.PassiveSkill),
            BuffSourceType.BattleLevel => (fighter.GetBattleTalentById(talentId), E_TalentSourceType.BattleLevel),
            BuffSourceType.IOTalent => (fighter.GetIOChoiceTalentById(talentId), E_TalentSourceType.IOTalent),
            _ => (null, E_TalentSourceType.None),
        };
        if (own != null || kind == E_TalentSourceType.None)
            return own;
        return TalentCfgMgr.instance.GetConfig((int)talentId) is { } row ? new(talentId, row, 1) { TalentSourceType = kind } : null;
    }

    private static SkillEffectData EffectOf(SkillActionData cast, uint id, uint effectId) =>
        new(id, (int)effectId, cast.SkillLevel) { Owner = cast.SkillOwner };

    private static SkillEffectData EffectOf(TalentData talent, uint id, uint effectId)
    {
        var effect = talent.getSkillEffectById((int)effectId) ?? new(id, (int)effectId, talent.Level) { Owner = talent };
        effect.Id = id;
        return effect;
    }

    private BattleCharacterBase? FindUnit(ushort unitType, uint unitId) =>
        unitType == (ushort)SERVER_OBJECT_TYPE.Player ? FindFighter(unitId) : null;

    private void Release(BuffServerRelated buff)
    {
        buff.Reset();
        buffPool.Return(buff);
    }

    /// <summary>The carrier and the source of a running buff.</summary>
    public sealed class BuffServerRelated
    {
        public uint Id;
        public uint PlayerId;

        /// <summary>A <see cref="BuffSourceType"/>.</summary>
        public byte SourceType;

        public SkillData? Skill;
        public TalentData? Talent;

        public void Reset()
        {
            Id = 0;
            PlayerId = 0;
            SourceType = 0;
            Skill = null;
            Talent = null;
        }
    }
}
