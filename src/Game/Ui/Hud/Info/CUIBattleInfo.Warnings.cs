using System.Globalization;
using Vyr.Battle.Net;
using Vyr.Tables;

namespace Vyr.Ui;

// The one tip line under the score, and the warnings that share it.
public sealed partial class CUIBattleInfo
{
    /// <summary>How long a warning that the enemy is about to win stays, in milliseconds.</summary>
    private const uint globalWarnShowTime = 5000;

    private SceneObject battleEndTipsObj = null!, urgentGround = null!, calmGround = null!;
    private Label battleEndTipsTxt = null!;
    private bool isTriggerWarnTime, isWarningVisible;

    /// <summary>Each of these warnings is given once in a battle.</summary>
    private bool isTeamWarnShow, isResourcesWarnShow;

    private float triggerWarnTime;
    private uint triggerWarStartTime, warnStartTime;

    /// <param name="time_">Milliseconds until something is placed on the map.</param>
    public void handleWarnTrigger(float time_)
    {
        isTriggerWarnTime = true;
        triggerWarnTime = time_;
        triggerWarStartTime = RakNetManager.currentTime;
        ShowTriggerTip();
    }

    protected override void OnResourcePointsChanged(long enemyNeeds)
    {
        if (isResourcesWarnShow || enemyNeeds < 0 || enemyNeeds > GlobalVarCfgMgr.WARNING_CONTROLMODE)
            return;
        isResourcesWarnShow = true;
        Warn("CUIBattleInfo_ResourcesWarn", GlobalVarCfgMgr.WARNING_CONTROLMODE);
    }

    private void CheckKillWarning(int enemyScore)
    {
        if (isTeamWarnShow || HudRoom.Map?.MatchKNum - enemyScore != GlobalVarCfgMgr.WARNING_KILLMODE)
            return;
        isTeamWarnShow = true;
        Warn("CUIBattleInfo_TeamWran", GlobalVarCfgMgr.WARNING_KILLMODE);
    }

    private void Warn(string key, uint figure)
    {
        isWarningVisible = true;
        warnStartTime = RakNetManager.currentTime;
        ShowTip(HudText.Format(key, figure));
    }

    private void StepWarnings()
    {
        var now = RakNetManager.currentTime;
        if (isTriggerWarnTime && triggerWarnTime <= 0)
        {
            isTriggerWarnTime = false;
            battleEndTipsObj.SetActive(false);
        }
        else if (isTriggerWarnTime && now - triggerWarStartTime >= 1000)
        {
            triggerWarnTime = Math.Max(triggerWarnTime - 1000, 0);
            triggerWarStartTime += 1000;
            ShowTriggerTip();
        }
        if (!isWarningVisible || now - warnStartTime < globalWarnShowTime)
            return;
        isWarningVisible = false;
        battleEndTipsObj.SetActive(false);
    }

    private void ShowTriggerTip() =>
        ShowTip(Language.GetValue("CUIBattleInfo_TriggerWarnTips") + (triggerWarnTime / 1000).ToString(CultureInfo.InvariantCulture));

    private void ShowTip(string text, bool isUrgent = true)
    {
        battleEndTipsTxt.Text = text;
        battleEndTipsTxt.Color = isUrgent ? UiTheme.Accent : UiTheme.QuietText;
        urgentGround.SetActive(isUrgent);
        calmGround.SetActive(!isUrgent);
        battleEndTipsObj.SetActive(true);
    }
}
