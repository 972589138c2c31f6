using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Ui;
using static Engine.BehaviourTree;

namespace Vyr.Tutorial;

// The lesson on planting and defusing.
public sealed partial class NewbieBehaviourMgr
{
    [TreeTask] public bool IsInBombArea() => BattleDataMgr.instance is { IsHeroInBombSetArea: true };
    [TreeTask] public void InBombArea() => CrossSiteBorder(isInside: true);
    [TreeTask] public void OutBombArea() => CrossSiteBorder(isInside: false);

    [TreeTask] public void BombPut() => SucceedIf(logic is { isPut: true });
    [TreeTask] public void BombDig() => SucceedIf(logic is { isDig: true });
    [TreeTask] public bool CheckPutStatus() => Tutorial.CheckPutStatus();
    [TreeTask] public bool CheckDigStatus() => Tutorial.CheckDigStatus();

    [TreeTask]
    public void SpawnBombEntity(int fixedId)
    {
        if (Entity(fixedId) is not { } entity)
            return;
        Tutorial.SpawnBombEntity(entity.position);
        Succeed();
    }

    [TreeTask]
    public void ObtainBomb()
    {
        Tutorial.ObtainBomb();
        Succeed();
    }

    [TreeTask]
    public void ShowBombOperate()
    {
        CUIPage.ShowPage<CUIRoomBombOperatePanel>();
        Succeed();
    }

    [TreeTask]
    public void ChangeBombCamp()
    {
        Tutorial.ChangeBuryBombCamp();
        Succeed();
    }

    [TreeTask]
    public void ShowPutBombTips()
    {
        Tips?.ShowPutRoomBombTips();
        Succeed();
    }

    [TreeTask]
    public void ShowDigBombTips()
    {
        Tips?.ShowDigRoomBombTips();
        Succeed();
    }

    /// <summary>Keeps running without a bomb, and while the hero is already noted as being on that side.</summary>
    private void CrossSiteBorder(bool isInside)
    {
        if (Tutorial.roomBombData is not { } bomb || logic == null || logic.isInBombArea == isInside)
            return;
        logic.isInBombArea = isInside;
        var skill = bomb.Status switch
        {
            E_RoomBombStatus.Equip => E_MapModeSkillType.PutCFourBomb,
            E_RoomBombStatus.Put => E_MapModeSkillType.DigCFourBomb,
            _ => E_MapModeSkillType.None,
        };
        Tutorial.UpdateBombOperate(isInside ? E_SkillActionPhase.Active : E_SkillActionPhase.Cancel, skill);
        Succeed();
    }
}
