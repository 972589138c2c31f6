/*
 * Holds the fighter's skills in SkillList by skill id, and loose skill actions in a list of their
 * own. Skills enter through AddSkill, also those of a game mode, and the lookups and bulk updates
 * then work on what is there. Other parts of the class use the bulk updates, for example to end
 * combos when the fighter falls.
 */
using Vyr.Battle.Skills;
using Vyr.Tables;

namespace Vyr.Battle.Actors;

public partial class BattleCharacterBase
{
    public void AddSkill(int skillId) => AddSkill(skillId, out _);

    public void AddSkill(int skillId, out SkillData? skill)
    {
        skill = null;
        // A skill already owned or missing from the table leaves the out value null, and the
        // existing entry keeps its level and state.
        if (SkillList.ContainsKey((uint)skillId) || !SkillCfgMgr.instance.Has(skillId))
            return;
        skill = new SkillData((uint)skillId, skillId, 1) { Owner = this };
        SkillList.Add(skill.Id, skill);
    }

    /// <summary>The skills that a mode gives every fighter, such as planting the bomb.</summary>
    public void AddModeSkills(BattleMode mode)
    {
        foreach (var row in MapModeSkillCfgMgr.instance.ItemTable.Values)
        {
            if (row.ModeType != (int)mode)
                continue;
            AddSkill(row.Skill, out var skill);
            // Null when the fighter already had the skill, which then isn't marked as a mode
            // skill.
            skill?.IsMapModeSkill = true;
            skill?.MapModeSkillType = (E_MapModeSkillType)row.SkillType;
        }
    }

    /// <summary>A skill action that belongs to no skill.</summary>
    public void AddSkillAction(int actionId)
    {
        if (SkillActionCfgMgr.instance.GetConfig(actionId) is { } row)
            m_SkillActionList.TryAdd((uint)actionId, new SkillActionData((uint)actionId, row) { Owner = this });
    }

    public SkillData? GetSkillBySkillId(uint skillId) => SkillList.GetValueOrDefault(skillId);

    public SkillActionData? GetSkillActionById(uint id) => m_SkillActionList.GetValueOrDefault(id);

    public SkillData? GetModeSkillByType(E_MapModeSkillType type)
    {
        foreach (var skill in SkillList.Values)
            if (skill.IsMapModeSkill && skill.MapModeSkillType == type)
                return skill;
        return null;
    }

    public void UpdateAllSkillLevel(int level)
    {
        // Item skills and the sniper shot don't follow the given level and keep their own.
        foreach (var skill in SkillList.Values)
            if (!skill.IsItemSkill && skill.HeroSkillPos != E_HeroSkillPos.SniperFire)
                skill.Level = level;
    }

    public void ReduceSkillCdTime(int reduceAmount, bool isPercent)
    {
        foreach (var skill in SkillList.Values)
            skill.ReduceCdTime(reduceAmount, isPercent);
    }

    public void resetSkillStatus()
    {
        foreach (var skill in SkillList.Values)
            skill.ResetStatus();
    }

    public void setComboSkillOver()
    {
        // Only a main combo in progress is ended; other skills are left untouched.
        foreach (var skill in SkillList.Values)
            if (skill is { IsMainCombo: true, IsDuringCombo: true })
                skill.SetComboOverTime();
    }
}
