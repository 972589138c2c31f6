/*
 * Finds a trigger's look by trigger and skin through FindLook, with the texts for a miss at error
 * level; the result can be null.
 */
namespace Vyr.Tables;

public partial class TriggersSkinCfgMgr
{
    public TriggersSkinVo? GetPerformanceByTriggerNSkinId(int triggerId, int skinId) => this.FindLook(triggerId, skinId, LogLevel.ERROR,
        "TriggersSkin config does not contain performance of trigger id {0}!",
        "TriggersSkin config does not contain performance of trigger id {0} or skin id {1}!");
}
