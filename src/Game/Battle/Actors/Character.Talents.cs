using Vyr.Battle.Skills;

namespace Vyr.Battle.Actors;

public partial class Character
{
    /// <summary>The talents of passive skills, and in the lobby the learned ones. By id; null until there is one.</summary>
    public Dictionary<uint, TalentData>? TalentList { get; set; }

    /// <summary>The talents of the battle level.</summary>
    public Dictionary<uint, TalentData>? BattleTalentList { get; set; }

    /// <summary>The talents that the player chose in a free-for-all.</summary>
    public Dictionary<uint, TalentData>? IOChoiceTalentList { get; set; }

    public virtual void AddTalent(TalentData talent) => Add(TalentList ??= [], talent, E_TalentSourceType.PassiveSkill);
    public virtual void AddBattleTalent(TalentData talent) => Add(BattleTalentList ??= [], talent, E_TalentSourceType.BattleLevel);
    public virtual void AddIOChoiceTalent(TalentData talent) => Add(IOChoiceTalentList ??= [], talent, E_TalentSourceType.IOTalent);

    public virtual void RemoveTalent(uint talentId) => TalentList?.Remove(talentId);
    public virtual void RemoveBattleTalent(uint talentId) => BattleTalentList?.Remove(talentId);

    public TalentData? GetTalentById(uint id) => TalentList?.GetValueOrDefault(id);
    public TalentData? GetBattleTalentById(uint id) => BattleTalentList?.GetValueOrDefault(id);
    public TalentData? GetIOChoiceTalentById(uint id) => IOChoiceTalentList?.GetValueOrDefault(id);

    public TalentData? GetTalentByEffectType(SkillEffectType effectType) =>
        TalentList?.Values.FirstOrDefault(talent => talent.HasEffect(effectType));

    /// <summary>A talent that is there already stays.</summary>
    private static void Add(Dictionary<uint, TalentData> talents, TalentData talent, E_TalentSourceType source)
    {
        if (talents.TryAdd(talent.Id, talent))
            talent.TalentSourceType = source;
    }
}
