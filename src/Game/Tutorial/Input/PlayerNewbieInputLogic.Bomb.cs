using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Map;
using Vyr.Battle.Skills;

namespace Vyr.Tutorial;

// Planting and defusing are skills, and the tutorial's bomb follows their phases.
public sealed partial class PlayerNewbieInputLogic
{
    /// <summary>The hero has planted the bomb.</summary>
    [NotAuthored] public bool isPut;

    /// <summary>The hero has defused it.</summary>
    [NotAuthored] public bool isDig;

    [NotAuthored] public bool isInBombArea;

    private void OperateBomb(AgentActionAbility phase, SkillActionData cast)
    {
        if (NewbieScene.Instance == null || NewbieBattleDataMgr.Instance.roomBombData is not { } bomb)
            return;
        if (phase is AgentActionAbilityActive)
            NewbieBattleShow.instance?.HideNewbieTips();
        var plants = cast.ConfigData.Id == NewbieBattleDataMgr.PlantActionId && bomb.Status == E_RoomBombStatus.Equip;
        var defuses = cast.ConfigData.Id == NewbieBattleDataMgr.DefuseActionId && bomb.Status == E_RoomBombStatus.Put;
        if (!plants && !defuses)
            return;
        switch (phase)
        {
            case AgentActionAbilityActive:
                bomb.Owner = Hero;
                bomb.OperateStatus = plants ? E_Operate.PutEnter : E_Operate.DigEnter;
                break;
            case AgentActionAbilityCancel:
                bomb.Owner = Hero;
                bomb.OperateStatus = plants ? E_Operate.PutLeave : E_Operate.DigLeave;
                break;
            case AgentActionAbilityRecover when plants:
                bomb.OperateStatus = E_Operate.Init;
                bomb.position = HumanAgent.Position with { Y = 0 };
                bomb.Status = E_RoomBombStatus.Put;
                isInBombArea = false;
                isPut = true;
                break;
            case AgentActionAbilityRecover:
                bomb.OperateStatus = E_Operate.Init;
                bomb.Status = E_RoomBombStatus.Failure;
                bomb.position = RoomBombData.Parked;
                isDig = true;
                break;
        }
    }
}
