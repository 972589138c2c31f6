using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Net;
using Vyr.Tables;

namespace Vyr.Ui;

// The parts of the bar that run for a while: the reload ring, the time left to a mecha or summon, and the sniper's charge.
public sealed partial class BloodBarCtrl
{
    private const float ReloadPopSeconds = 0.2f, ReloadPopScale = 1.2f;

    private static readonly Color reloadGreen = new(0.498f, 0.992f, 0.122f), reloadRed = new(1, 0, 0);

    public SceneObject reloadTween = null!, reloadObj = null!, durationObj = null!, chargeObj = null!;
    public Sprite reloadFrameObj = null!, reloadIconObj = null!;
    public ProgressBar durationSld = null!, chargeSld = null!;

    private float reloadStartTime, reloadTotalTime;
    private int durationTime, totalDurationTime, lastChargeTime;
    private uint lastDurationTime;
    private bool isCharge;

    private ProgressBar ReloadSlider => field ??= reloadFrameObj.Get<ProgressBar>()!;
    private TweenScale ReloadPop => field ??= reloadTween.Get<TweenScale>()!;

    public bool CheckForbidden() => data != null && data.CheckForbidden(E_InterruptActionType.Reload);

    /// <summary>Only for the local fighter: a ring beside every fighter is clutter.</summary>
    public void UpdateReloadTime()
    {
        if (data is not BattleHero)
            return;
        ResetReloadPara();
        reloadIconObj.SpriteName = data.GetGunInfo()?.WeaponType == WeaponType.FlameProjector ? "Main_icon_rfire" : "Main_icon_rbullet";
        reloadTotalTime = data.CurrentRSpd;
        reloadStartTime = Clock.RealTime;
        TintReload(reloadRed);
        reloadObj.SetActive(true);
    }

    public void OnTweenReloadIconScale()
    {
        ReloadSlider.Value = 1;
        reloadTotalTime = 0;
        ReloadPop.From = Vector3.One;
        ReloadPop.To = new(ReloadPopScale);
        ReloadPop.Duration = ReloadPopSeconds;
        ReloadPop.SetFinished(ResetReloadPara);
        ReloadPop.Restart();
    }

    public void ResetReloadPara()
    {
        ReloadSlider.Value = 0;
        ReloadPop.SetFinished(null);
        ReloadPop.Enabled = false;
        reloadTween.LocalScale = Vector3.One;
        reloadObj.SetActive(false);
    }

    public void Reset()
    {
        reloadTotalTime = 0;
        ResetReloadPara();
        BloodDelayResetShow();
    }

    /// <param name="time">Milliseconds that have passed already.</param>
    public void ShowDurationTime(uint time)
    {
        if (data == null || durationTime != 0)
            return;
        totalDurationTime = (data is Npc npc ? npc.NpcConfigData?.VehicleTime : data.configData?.VehicleTime) ?? 0;
        if (totalDurationTime > 0)
            durationObj.SetActive(true);
        durationTime = totalDurationTime - (int)time;
        lastDurationTime = RakNetManager.currentTime;
    }

    public void HideDurationTime()
    {
        durationTime = 0;
        durationObj.SetActive(false);
        durationSld.Value = 1;
    }

    public void ShowChargeSld()
    {
        if (data is not BattleHero || isCharge)
            return;
        chargeObj.SetActive(true);
        isCharge = true;
        lastChargeTime = (int)Clock.RealTime;
        chargeSld.Value = 0;
    }

    public void HideChargeSld()
    {
        isCharge = false;
        chargeObj.SetActive(false);
        chargeSld.Value = 0;
    }

    private void StepReload()
    {
        if (reloadTotalTime <= 0)
            return;
        var reloadTime = Clock.RealTime - reloadStartTime;
        ReloadSlider.Value = reloadTime / reloadTotalTime;
        if (reloadTime <= reloadTotalTime)
            return;
        TintReload(reloadGreen);
        OnTweenReloadIconScale();
    }

    private void TintReload(Color color)
    {
        reloadFrameObj.Color = color;
        reloadIconObj.Color = color;
    }

    private void StepDuration()
    {
        if (durationTime <= 0)
            return;
        var now = RakNetManager.currentTime;
        durationTime -= (int)(now - lastDurationTime);
        lastDurationTime = now;
        // Exactly 0 means "not started", and the next refresh would fill the bar again.
        if (durationTime == 0)
            durationTime = -1;
        durationSld.Value = (float)durationTime / totalDurationTime;
    }

    private void StepCharge()
    {
        if (!isCharge)
            return;
        var seconds = (int)Clock.RealTime - lastChargeTime;
        chargeSld.Value = seconds * GlobalVarCfgMgr.SNIPER_AIM_TIME_PARAM / GlobalVarCfgMgr.SNIPER_AIM_MAX_PARAM;
    }
}
