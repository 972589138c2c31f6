/*
 * Builds a character's skills from the hero's table rows and gives access to them by slot,
 * position or type. TakeSkills fills SkillList, calls PutInPlace to assign the slot properties,
 * and turns passive skills into talents. The two level methods later adjust only the main skill,
 * CurrentSkill, and do nothing without a hero row or main skill. ForgetSkillsAndTalents empties it
 * all before a pooled character takes its next hero.
 */
using Vyr.Battle.Skills;
using Vyr.Tables;

namespace Vyr.Battle.Actors;

public partial class Character
{
    /// <summary>By id, in the order of the table.</summary>
    public Dictionary<uint, SkillData> SkillList { get; } = [];

    /// <summary>The main skill.</summary>
    public SkillData? CurrentSkill { get; set; }

    public SkillData? SubSkill { get; set; }
    public SkillData? SubSkillTwo { get; set; }
    public SkillData? SniperFireSkill { get; set; }

    /// <summary>Cast when the fighter dies.</summary>
    public SkillData? DeadSkill { get; set; }

    /// <summary>
    /// Without a hero row, as for NPCs, the list stays as it is.
    /// </summary>
    public virtual void initSkillData()
    {
        if (configData != null)
            TakeSkills(configData.Id, talentOwner: this, skin: 0);
    }

    public SkillData? GetSkillBySkillPos(E_HeroSkillPos _pos)
    {
        foreach (var skill in SkillList.Values)
            if (skill.HeroSkillPos == _pos)
                return skill;
        return null;
    }

    /// <summary>
    /// The first match in list order wins. Combo steps are entered ahead of their combo, so a step
    /// of the same type is found first.
    /// </summary>
    public SkillData? GetSKillByType(SkillCastType skillType)
    {
        foreach (var skill in SkillList.Values)
            if (skill.SkillType == skillType)
                return skill;
        return null;
    }

    /// <summary>After a talent was learned in the lobby.</summary>
    public virtual void updateSkillLv(TalentData updateTalent)
    {
        if (configData == null || CurrentSkill == null)
            return;
        // Without talents the level is 1. Otherwise it stays, unless the updated talent raises
        // skill levels: at talent level 2 the skill gets level 3.
        var level = TalentList == null ? 1 : CurrentSkill.Level;
        if (TalentList != null && updateTalent.HasEffect(SkillEffectType.SkillLevel))
            level = updateTalent.Level + 1;
        CurrentSkill.Level = level;
    }

    /// <summary>After the heroes were loaded or their talents reset.</summary>
    public virtual void initOrRemoveSkillLv()
    {
        if (configData == null || CurrentSkill == null)
            return;
        // The level is derived afresh, so a reset that removed the talent brings the skill back to
        // 1.
        CurrentSkill.Level = GetTalentByEffectType(SkillEffectType.SkillLevel) is { } talent ? talent.Level + 1 : 1;
    }

    protected void TakeSkills(int heroSkillId, Character? talentOwner, int skin)
    {
        // Empties only the list. A slot property keeps its old skill until a row for that position
        // replaces it.
        SkillList.Clear();
        foreach (var entry in HeroSkillCfgMgr.instance.GetSkillListByHeroId(heroSkillId) ?? [])
        {
            // A negative id would otherwise wrap to a huge key in the cast to uint.
            if (entry.SkillId <= 0)
                continue;
            var skill = new SkillData((uint)entry.SkillId, entry.SkillId, 1) { Owner = this };
            PutInPlace(skill, (E_HeroSkillPos)entry.SkillPos);
            if (skill.IsMainCombo)
                foreach (var step in skill.ComboSkills)
                    SkillList[step.Id] = step;
            // Needs a passive skill, a positive talent id and an existing talent row. AddTalent
            // keeps a talent whose id is already present, so a repeated one isn't replaced.
            if (skill is { SkillType: SkillCastType.Passive, ConfigData.TalentId: > 0 and var talentId }
                && TalentCfgMgr.instance.GetConfig(talentId) is { } row)
                AddTalent(new TalentData((uint)talentId, row, skill.Level) { Owner = talentOwner });
            skill.SkillSkinId = skin;
            // Stored after the combo steps, so the skill itself wins if a step has the same id.
            SkillList[skill.Id] = skill;
        }
    }

    /// <summary>
    /// Every skill records its position, but only these five positions have a property. If two rows
    /// share one, the later takes the slot.
    /// </summary>
    private void PutInPlace(SkillData skill, E_HeroSkillPos pos)
    {
        skill.HeroSkillPos = pos;
        switch (pos)
        {
            case E_HeroSkillPos.MainSkill:
                CurrentSkill = skill;
                if (GetTalentByEffectType(SkillEffectType.SkillLevel) is { } talent)
                    skill.Level = talent.Level;
                break;
            case E_HeroSkillPos.SubSkill_1: SubSkill = skill; break;
            case E_HeroSkillPos.SubSkill_2: SubSkillTwo = skill; break;
            case E_HeroSkillPos.DeadSkill: DeadSkill = skill; break;
            case E_HeroSkillPos.SniperFire: SniperFireSkill = skill; break;
        }
    }

    /// <summary>
    /// The talents must go too: TakeSkills doesn't clear them, and a leftover skill-level talent
    /// would set the next hero's main skill level.
    /// </summary>
    private void ForgetSkillsAndTalents()
    {
        SkillList.Clear();
        CurrentSkill = SubSkill = SubSkillTwo = SniperFireSkill = DeadSkill = null;
        TalentList = BattleTalentList = IOChoiceTalentList = null;
    }
}
