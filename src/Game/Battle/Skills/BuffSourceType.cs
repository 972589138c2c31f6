/*
 * Tells where a buff came from; None is the default, zero.
 */
namespace Vyr.Battle.Skills;

public enum BuffSourceType { None, Skill, Talent, BattleLevel, SpecialBuff, IOTalent }
