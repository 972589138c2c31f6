/*
 * Matches skills with the kinds of activity that buffs name. IsOfKind ties a kind to a property of
 * the skill, and IsForbiddenFor combines it with the fighter's restrictions. Interrupts and
 * Forbids read two separate lists, so breaking an activity does not imply forbidding it.
 */
using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Skills;

namespace Vyr.Controls;

/// <summary>Which kinds of activity a skill counts as, where buffs break or forbid them.</summary>
internal static class SkillInterrupts
{
    public static bool IsOfKind(this SkillData skill, E_InterruptActionType kind) => kind switch
    {
        E_InterruptActionType.ModelSkill => skill.IsMapModeSkill,
        E_InterruptActionType.ItemSkill => skill.IsItemSkill,
        E_InterruptActionType.MainSkill => skill.HeroSkillPos == E_HeroSkillPos.MainSkill,
        E_InterruptActionType.SubSkill_1 => skill.HeroSkillPos == E_HeroSkillPos.SubSkill_1,
        E_InterruptActionType.SubSkill_2 => skill.HeroSkillPos == E_HeroSkillPos.SubSkill_2,
        _ => false,
    };

    public static bool IsForbiddenFor(this SkillData skill, BattleCharacterBase fighter)
    {
        // Depends on the enum's order: only kinds with values from ModelSkill to SubSkill_2 are
        // tested, so a new skill kind must lie between them.
        for (var kind = E_InterruptActionType.ModelSkill; kind <= E_InterruptActionType.SubSkill_2; kind++)
            if (fighter.CheckForbidden(kind) && skill.IsOfKind(kind))
                return true;
        return false;
    }

    public static bool Interrupts(this SkillEffectData effect, E_InterruptActionType kind) =>
        effect.SkillEffectInterrupts.AsSpan().Contains((int)kind);

    public static bool Forbids(this SkillEffectData effect, E_InterruptActionType kind) =>
        effect.SkillEffectForbiddens.AsSpan().Contains((int)kind);
}
