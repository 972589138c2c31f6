namespace Vyr.Battle;

public enum BuffSourceType { None, Skill, Talent, BattleLevel, SpecialBuff, IOTalent }
