/*
 * Works out each frame whether the bound skill can be used. EachFrame calls UpdateStatus, which
 * first tests whether the skill is forbidden and otherwise takes one of four routes: charges,
 * grenades, a step inside a combo, or a plain cooldown. The routes write the status properties,
 * whose setters call a refresh method only on a change, so icon, marker and aim react once while
 * the progress bars keep moving. The cover is set last, from the statuses just computed.
 */
using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using Vyr.Controls;
using Vyr.Tutorial;

namespace Vyr.Ui;

// Whether the skill can be used, and how long that takes: cooldown, charges, a combo's window, the hero's mute states.
public sealed partial class SkillBtnItemRender
{
    private const float ReadyMarkerSeconds = 1;

    /// <summary>Covers an unusable skill and takes its clicks.</summary>
    public SceneObject SkillLoadingMask = null!;

    /// <summary>1 is fully covered.</summary>
    public ProgressBar skillLoadingMaskSlider = null!;

    /// <summary>The filling charge, or how much of a combo's window has passed.</summary>
    public ProgressBar skillLoadingSlider = null!;

    public SceneObject chargeLoadingBg = null!;
    public Label ChargeTimesTxt = null!;

    /// <summary>The ready marker.</summary>
    public SceneObject LoadFinish = null!;

    private float finishShowTime;

    /// <summary>It cools down, no grenade is left, or the combo's previous step still runs.</summary>
    public bool CdStatus
    {
        get;
        set
        {
            if (field == value)
                return;
            // Stored before the refresh, because refreshCdStatus reads the property to choose
            // between covering and finishing.
            field = value;
            refreshCdStatus();
        }
    }

    /// <summary>A charge is filling.</summary>
    public bool ChargeCdStatus
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            refreshChargeCdStatus();
        }
    }

    public bool ForbiddenStatus
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            refreshForbiddenStatus();
        }
    }

    /// <summary>Milliseconds until the skill can be used again; 0 when it can, or when time won't help.</summary>
    public int TimeLeftMs { get; private set; }

    public bool checkSkillForbidden() => BattleDataMgr.GetBattleHero() is { } hero && m_Data != null && m_Data.IsForbiddenFor(hero);

    /// <summary>
    /// A missing previous step gives a null phase, which matches neither case, so the first step of
    /// a combo is not blocked here.
    /// </summary>
    public bool checkComboSkillCdStatus() => m_PreComboSkill?.CurrentSkillPhase is E_SkillActionPhase.StartUp or E_SkillActionPhase.Active;

    protected override void EachFrame()
    {
        UpdateStatus();
        SkillLoadingMask.SetActive(IsCovered);
    }

    private void UpdateStatus()
    {
        // Without a bound skill, a hero or its timer, the statuses and the time left keep their
        // last values.
        if (m_Data is not { } skill || BattleDataMgr.GetBattleHero() is not { AgentHumanCtrl.Timer: { } timer } hero)
            return;
        var now = timer.GetCurrentTime();
        // Cleared before the routes, since only charges and plain cooldowns write it; a forbidden
        // skill therefore reports 0.
        TimeLeftMs = 0;
        ForbiddenStatus = checkSkillForbidden();
        if (ForbiddenStatus)
        {
            // CdStatus and ChargeCdStatus stay frozen while the skill is forbidden; only the bar
            // goes on moving.
            ShowProgressWhileForbidden(skill, now);
            return;
        }
        if (skill.IsChargeSkill)
            UpdateCharge(skill);
        else if (skill.IsItemSkill)
            CdStatus = hero.owner?.CurrentBombInfo is not { remained: > 0 };
        else if (IsInsideCombo(skill))
            UpdateComboStep(now);
        else
            UpdateCooldown(skill, now);
        // A plain cooldown leaves ChargeCdStatus false, so the marker's clock runs on during it.
        // ShowFinishEffect sets the clock back to 0, and once it passes 1 second the marker is
        // hidden.
        if (CdStatus && ChargeCdStatus)
            return;
        finishShowTime += Clock.FrameTime;
        if (finishShowTime > ReadyMarkerSeconds)
            LoadFinish.SetActive(false);
    }

    /// <summary>Charges that are left can be used while the next one fills.</summary>
    private bool IsCovered => m_Data is null or { IsChargeSkill: true, CurrentChargeTimes: < 1 } || ForbiddenStatus || CdStatus;

    private static bool IsManualCombo(SkillData skill) => skill is { IsManualComboSkill: true, isActionSkill: true };

    private bool IsInsideCombo(SkillData skill) => IsManualCombo(skill) && m_CurrentComboSkill is { IsMainCombo: false };

    /// <summary>
    /// The remainder drops the charges that are already complete: with a CdTime of 8000 and a
    /// ChargedTime of 10000, 2000 / 8000 gives 0.25. A CdTime of 0 gives 0 instead of a division by
    /// zero.
    /// </summary>
    private static float ChargeProgress(SkillData skill) => skill.CdTime > 0 ? (float)(skill.ChargedTime % skill.CdTime) / skill.CdTime : 0;

    /// <summary>
    /// Measured from the start of the previous step: 200 ms into a window of 500 gives 0.4. Without
    /// a step or a positive window it is 0.
    /// </summary>
    private float ComboProgress(uint now) =>
        m_PreComboSkill is { isActionSkill: true, ConfigData.NextTime: > 0 and var windowMs } step
            ? (float)(now - step.startCdTime) / windowMs
            : 0;

    private void ShowProgressWhileForbidden(SkillData skill, uint now)
    {
        if (skill.IsChargeSkill && ChargeCdStatus)
            skillLoadingSlider.Value = ChargeProgress(skill);
        else if (IsManualCombo(skill))
            skillLoadingSlider.Value = IsInsideCombo(skill) ? ComboProgress(now) : 0;
    }

    private void UpdateCharge(SkillData skill)
    {
        var progress = ChargeProgress(skill);
        // Progress is exactly 0 when no charge is partly filled, and that change to false is what
        // brings up the ready marker.
        ChargeCdStatus = progress > 0;
        if (ChargeCdStatus)
            skillLoadingSlider.Value = progress;
        // Only an empty skill has to wait: with a CdTime of 8000 and a ChargedTime of 3000, 5000
        // ms are left.
        if (skill.CurrentChargeTimes < 1)
            TimeLeftMs = skill.CdTime - skill.ChargedTime;
    }

    private void UpdateComboStep(uint now)
    {
        if (m_PreComboSkill is not { isActionSkill: true })
            return;
        skillLoadingSlider.Value = ComboProgress(now);
        // When this turns false, ShowFinishEffect puts the bar back to 0, and the next frame shows
        // the combo's window again.
        CdStatus = checkComboSkillCdStatus();
    }

    private void UpdateCooldown(SkillData skill, uint now)
    {
        if (IsManualCombo(skill))
            skillLoadingSlider.Value = 0;
        TimeLeftMs = skill.CdTime > 0 ? skill.GetCdLeft(now) : 0;
        CdStatus = TimeLeftMs > 0;
        // Has to follow the status change, whose refresh sets the bar to 1. With 2000 of 8000 ms
        // left it ends at 0.25.
        if (CdStatus)
            skillLoadingMaskSlider.Value = (float)TimeLeftMs / skill.CdTime;
    }

    private void refreshCdStatus()
    {
        if (m_Data is not { } skill)
            return;
        // A grenade that becomes available leaves the cover's bar as it is; any other change sets
        // it to full.
        if (CdStatus || !skill.IsItemSkill)
            skillLoadingMaskSlider.Value = 1;
        if (CdStatus)
        {
            // Lets go of a held stick, so that a skill that has just become unusable is not aimed
            // any further.
            ResetStatus();
            ShowIconUsable(false);
            return;
        }
        // A lesson first flies the picked-up grenade to its button.
        var awaitsTip = skill.IsItemSkill && !NewbieBasicData.Instance().CheckFinish(NewbieBasicData.pickUpGrenade);
        if (awaitsTip)
            CallLater(NewbieBasicData.InvokeTime, ShowFinishEffect);
        else
            ShowFinishEffect();
    }

    private void refreshChargeCdStatus()
    {
        if (m_Data == null)
            return;
        if (ChargeCdStatus)
            skillLoadingSlider.Value = 0;
        else
            ShowFinishEffect();
    }

    private void refreshForbiddenStatus()
    {
        // Leaving the forbidden state needs no step here: UpdateStatus goes on to the normal
        // routes in the same frame.
        if (!ForbiddenStatus)
            return;
        ResetStatus();
        skillLoadingMaskSlider.Value = 1;
    }

    private void handleMainSkillChargeTime(SkillData skill)
    {
        ChargeTimesTxt.Text = $"{skill.CurrentChargeTimes}";
        // At 0 charges the icon is gray; a single one is enough to give it its color back.
        ShowIconUsable(skill.CurrentChargeTimes > 0);
    }

    private void ShowIconUsable(bool isUsable)
    {
        if (!isUsable)
        {
            Gray.StartGray(SkillDragIcon.Object);
            return;
        }
        Gray.StopGray(SkillDragIcon.Object);
        SkillDragIcon.Color = iconGray;
    }

    public void ShowFinishEffect()
    {
        ShowIconUsable(true);
        // Restarts the marker's second, also when the marker of an earlier finish is still
        // showing.
        finishShowTime = 0;
        LoadFinish.SetActive(true);
        skillLoadingSlider.Value = 0;
        // A page that is being hidden resets its buttons too, perhaps while the battle's cache is torn down.
        if (Object.ActiveInTree)
            BattleUIEffectManager.Play(ResBattleUIEffectConst.BattleUIEffectEnum.LoadSkill, Object);
    }
}
