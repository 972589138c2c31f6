/*
 * Finds an NPC's look by hero and skin through FindLook, with the texts for a miss at warning
 * level; the result can be null.
 */
namespace Vyr.Tables;

public partial class NpcHeroSkinCfgMgr
{
    public NpcHeroSkinVo? GetNpcSkin(int heroId, int skinId) => this.FindLook(heroId, skinId, LogLevel.WARN,
        "npc hero skin config does not contain performance of hero id {0}!",
        "npc hero skin config does not contain performance of hero id {0} or skin id {1}!");
}
