namespace Vyr.Tables;

public partial class SkillSkinCfgMgr
{
    public SkillSkinVo? GetPerformanceBySkillNSkinId(int skillId, int skinId) => this.FindLook(skillId, skinId, LogLevel.WARN,
        "SkillSkin config does not contain performance of skill id {0}!",
        "SkillSkin config does not contain performance of skill id {0} or skin id {1}!");
}
