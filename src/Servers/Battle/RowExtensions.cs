using Vyr.Battle;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>Reads the tables' number columns as what they stand for.</summary>
internal static class RowExtensions
{
    extension(SkillEffectVo effect)
    {
        public SkillEffectType Kind => (SkillEffectType)effect.EffectType;
        public bool IsPercentage => effect.EffectVarType > 0;
        public bool IsForFriends => effect.Camp == (int)E_SkillEffectTargetCamp.Friend;
        public bool IsForEnemies => effect.Camp == (int)E_SkillEffectTargetCamp.Enemy;
        public bool IsDamage => effect.Kind is SkillEffectType.Damage or SkillEffectType.ItemDamage or SkillEffectType.MultiDamage;
        public bool IsHealing => effect.Kind is SkillEffectType.Heal or SkillEffectType.ItemHeal or SkillEffectType.MultiHeal;

        /// <summary>It puts something on the map instead of acting on a fighter.</summary>
        public bool IsPlacement => effect.Kind is SkillEffectType.SetupTrap or SkillEffectType.GenerateTrigger or SkillEffectType.SummonNpc;

        public int ActIntervalMs => effect.EffectTime / Math.Max(effect.EffectActtimes, 1);
    }

    extension(SkillVo skill)
    {
        public SkillTargetType Aim => (SkillTargetType)skill.Arng;
        public bool IsSector => skill.Aim == SkillTargetType.Target_Sector;

        public bool IsAimedAtPoint => skill.Aim is SkillTargetType.Target_Pos or SkillTargetType.Target_Area
            or SkillTargetType.Target_ProjectilePos or SkillTargetType.Target_CrossSector;
    }
}
