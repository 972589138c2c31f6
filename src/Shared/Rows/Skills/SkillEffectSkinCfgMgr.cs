namespace Vyr.Tables;

public partial class SkillEffectSkinCfgMgr
{
    public SkillEffectSkinVo? GetPerformanceBySkillEffectNSkillPerformanceId(int skillEffectId, int skillPerformanceId) =>
        this.FindLook(skillEffectId, skillPerformanceId, LogLevel.DEBUG,
            "[SkillEffectSkin]SkillEffectSkin config does not contain performance of skillEffect id {0}!",
            "[SkillEffectSkin]SkillEffectSkin config does not contain performance of skillEffect id {0} or skill Performance id {1}!");
}
