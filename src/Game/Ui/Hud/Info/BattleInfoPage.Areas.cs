using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using static Vyr.Battle.Map.OccupyAreaData;

namespace Vyr.Ui;

// Each camp's points against the target, and the capture panel of the area that the local player stands in.
public abstract partial class BattleInfoPage
{
    protected SceneObject m_ResourceScoreBtn = null!;
    protected OccupyAreaUICtrl m_OccupyAreaCtrl = null!;

    /// <summary>The last known status of each fixed area.</summary>
    private readonly Dictionary<uint, E_OccupyAreaStatus> occupyAreaDic = [];

    private Label m_LeftResourcePoints = null!, m_RightResourcePoints = null!;
    private ProgressBar m_LeftBgFrame = null!, m_RightBgFrame = null!;
    private SceneObject redEffect = null!, blueEffect = null!;
    private (uint Left, uint Right, int Target)? shownPoints;

    /// <summary>The area that the local player entered last.</summary>
    protected uint curOccupyAreaId { get; private set; }

    /// <summary>Runs every frame, so it writes texts only when a figure has changed.</summary>
    public void refreshResourcesPoints()
    {
        if (BattleDataMgr.instance?.ResourceModeData is not { ConfigData.ResourceScore: var target } mode)
            return;
        var left = mode.CampScores[(CAMP_ENUM)BattleDataMgr.SeenCamp(HudRoom.BlueCamp)];
        var right = mode.CampScores[(CAMP_ENUM)BattleDataMgr.SeenCamp(HudRoom.RedCamp)];
        if (shownPoints == (left, right, target))
            return;
        shownPoints = (left, right, target);
        m_LeftResourcePoints.Text = $"{left}/{target}";
        m_RightResourcePoints.Text = $"{right}/{target}";
        m_LeftBgFrame.Value = (float)left / target;
        m_RightBgFrame.Value = (float)right / target;
        OnResourcePointsChanged(enemyNeeds: target - right);
    }

    public void FixDataInited()
    {
        if (BattleDataMgr.instance?.ResourceModeData is not { } mode)
            return;
        foreach (var (id, area) in mode.FixedOccupyAreaTriggers)
            occupyAreaDic.TryAdd(id, area.OccupyStatus);
    }

    public virtual void ChangeResPointStatus(uint id)
    {
        var isCurrent = id == curOccupyAreaId;
        if (FixedAreaStatus(id) is not E_OccupyAreaStatus.None and var status)
        {
            if (isCurrent && (IsHeld(status) || IsHeld(occupyAreaDic.GetValueOrDefault(id))))
                ShowGlow(status);
            occupyAreaDic[id] = status;
        }
        var extra = BattleDataMgr.instance?.ResourceModeData?.TempOccupyAreaTriggers.GetValueOrDefault(id);
        if (isCurrent && extra != null && IsHeld(extra.OccupyStatus))
            ShowGlow(extra.OccupyStatus);
    }

    protected static E_OccupyAreaStatus FixedAreaStatus(uint id) =>
        BattleDataMgr.instance?.ResourceModeData?.FixedOccupyAreaTriggers.GetValueOrDefault(id)?.OccupyStatus ?? E_OccupyAreaStatus.None;

    /// <summary>Room battles warn here when the enemy is close to winning; the tutorial does not.</summary>
    protected virtual void OnResourcePointsChanged(long enemyNeeds) { }

    protected virtual void handleEnterOccupyArea(MapEntityCtrl ctrl)
    {
        if (ctrl is not OccupyAreaCtrl)
            return;
        curOccupyAreaId = ctrl.id;
        if (!m_OccupyAreaCtrl.Object.ActiveSelf)
        {
            m_OccupyAreaCtrl.Object.SetActive(true);
            ShowGlow(E_OccupyAreaStatus.None);
        }
        m_OccupyAreaCtrl.Data = ctrl.agentLogicData as OccupyAreaData;
        if (m_OccupyAreaCtrl.Data is { } area && IsHeld(area.OccupyStatus))
            ShowGlow(area.OccupyStatus);
    }

    /// <summary>For when the panel was hidden, or the fighter replaced, inside an area.</summary>
    protected void ShowAreaAround()
    {
        if (LocalHero is not { IsDead: false } hero)
            return;
        foreach (var trigger in hero.AgentHumanCtrl.OrNull()?.TriggersAround ?? [])
            handleEnterOccupyArea(trigger);
    }

    private void handleLeaveOccupyArea(MapEntityCtrl ctrl)
    {
        if (ctrl is not OccupyAreaCtrl)
            return;
        m_OccupyAreaCtrl.Data = null;
        m_OccupyAreaCtrl.Object.SetActive(false);
    }

    private void FindAreaWidgets()
    {
        m_ResourceScoreBtn = Child("ResourceScore");
        m_LeftResourcePoints = Child<Label>("ResourceScore/LeftScore");
        m_RightResourcePoints = Child<Label>("ResourceScore/RightScore");
        m_LeftBgFrame = Child<ProgressBar>("ResourceScore/LeftBgFrame");
        m_RightBgFrame = Child<ProgressBar>("ResourceScore/RightBgFrame");
        m_OccupyAreaCtrl = Child<OccupyAreaUICtrl>("ResourceMode");
        redEffect = Child("ResourceMode/Red");
        blueEffect = Child("ResourceMode/Blue");
        m_ResourceScoreBtn.SetActive(false);
        m_OccupyAreaCtrl.Object.SetActive(false);
        occupyAreaDic.Clear();
        shownPoints = null;
    }

    private void ShowGlow(E_OccupyAreaStatus holder)
    {
        blueEffect.SetActive(holder == E_OccupyAreaStatus.LeftSide);
        redEffect.SetActive(holder == E_OccupyAreaStatus.RightSide);
    }

    private static bool IsHeld(E_OccupyAreaStatus status) => status is E_OccupyAreaStatus.LeftSide or E_OccupyAreaStatus.RightSide;
}
