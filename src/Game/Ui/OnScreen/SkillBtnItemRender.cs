using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using Vyr.Controls;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>
/// One skill of the local hero on the screen: a button for a skill that is clicked, a drag stick for one that is aimed. It never casts by
/// itself, but tells its page what the finger does and which skill is meant.
/// </summary>
public sealed partial class SkillBtnItemRender : Component
{
    public Button SkillBtn = null!;
    public Sprite SkillIcon = null!;
    public RightJoystick Joystick = null!;
    public Sprite SkillDragIcon = null!;
    public SkillTipsItemRender? skillTipsItemRender;

    /// <summary>The drag icon's tint while the skill is usable.</summary>
    public Color iconGray = Color.FromBytes(210, 197, 168);

    private readonly Subscriptions listeners = new();

    /// <summary>For a manual combo, its first step.</summary>
    private SkillData? m_Data;

    /// <summary>The step before the current one; null while that is the first.</summary>
    private SkillData? m_PreComboSkill;

    private SkillData? m_CurrentComboSkill;

    /// <summary>What the held stick aims. A combo may reach its next step meanwhile.</summary>
    private SkillData? aimedSkill;

    /// <summary>Off from the moment a hold opens the tips, so that its release casts nothing.</summary>
    private bool isClickActive;

    public OnVoidHandler<Vector2, SkillData?> onJoystickStart { get; } = new();
    public OnVoidHandler<Vector2, SkillData?> onJoystickMove { get; } = new();
    public OnVoidHandler<Vector2, SkillData?> onJoystickStop { get; } = new();
    public OnVoidHandler<bool> onJoystickCancel { get; } = new();
    public OnVoidHandler<SkillData?> BtnClickHandler { get; } = new();

    /// <summary>Whether the control is being held still, for the tips.</summary>
    public OnVoidHandler<bool, SkillData?> onItemSkillTips { get; } = new();

    public SkillData? Data
    {
        get => m_Data;
        set
        {
            // While the old skill is still bound, so that it is the one whose aim ends.
            clearData();
            m_Data = value;
            commitData();
        }
    }

    /// <summary>What the next press casts: of a manual combo, the step that is due.</summary>
    public SkillData? SkillInUse => m_Data is { IsManualComboSkill: true } ? m_CurrentComboSkill : m_Data;

    protected override void WhenCreated()
    {
        Joystick.IsCancelAreaActive = true;
        Joystick.CheckAreaCancel = false;
        chargeLoadingBg.SetActive(false);
    }

    protected override void WhenDestroyed() => listeners.Clear();

    /// <summary>Drops an aim without casting.</summary>
    public void ResetStatus()
    {
        if (m_Data == null)
            return;
        Joystick.ReleaseThumb();
    }

    public void Reset()
    {
        ResetStatus();
        CdStatus = false;
        ChargeCdStatus = false;
        ChargeTimesTxt.Text = "";
        onItemSkillTips.Raise(false, m_Data);
    }

    private void clearData()
    {
        Reset();
        listeners.Clear();
    }

    private void commitData()
    {
        if (m_Data is not { } skill)
        {
            chargeLoadingBg.SetActive(false);
            ShowIconUsable(false);
            return;
        }
        ListenToWidgets();
        skillLoadingSlider.Object.SetActive(false);
        LoadFinish.SetActive(false);
        if (skill.IsManualComboSkill)
        {
            m_PreComboSkill = m_CurrentComboSkill = skill.CurrentActiveComboSkill;
            listeners.Add(skill.ActiveComboSkillChangeTrigger, handleActiveComboSkillChange);
        }
        if (skill.IsChargeSkill)
            listeners.Add(skill.CurrentChargeTimesTrigger, handleMainSkillChargeTime);
        setSkillRelated(SkillInUse ?? skill);
    }

    private void ListenToWidgets()
    {
        listeners.Add(Joystick.onStart, onStart);
        listeners.Add(Joystick.onMove, onMove);
        listeners.Add(Joystick.onStop, onStop);
        listeners.Add(Joystick.onCancel, onCancel);
        listeners.Add(Joystick.onSkillTips, OnSkillPress);
        listeners.Add(UiEvents.Of(SkillBtn.Object).Click, onClick);
        listeners.Add(UiEvents.Of(SkillBtn.Object).Press, onPress);
        listeners.Add(UiEvents.Of(SkillLoadingMask).Click, SkillLoadTips);
        if (skillTipsItemRender != null)
            listeners.Add(skillTipsItemRender.onShow, OnSkillTipsShow);
    }

    private void setSkillRelated(SkillData skill)
    {
        var isClicked = skill.CategoryType == SkillCatagory.Click_Release;
        SkillBtn.Object.SetActive(isClicked);
        Joystick.Object.SetActive(!isClicked);
        SkillIcon.SpriteName = SkillDragIcon.SpriteName = $"Skill_{skill.ConfigData?.ImgId}";
        ShowIconUsable(!CdStatus);
        chargeLoadingBg.SetActive(skill.IsChargeSkill);
        if (skill.IsChargeSkill)
            ChargeTimesTxt.Text = $"{skill.CurrentChargeTimes}";
        if (!skill.IsChargeSkill && !skill.IsManualComboSkill)
            return;
        skillLoadingSlider.Object.SetActive(true);
        skillLoadingSlider.Value = 0;
    }

    private void handleActiveComboSkillChange()
    {
        if (m_Data?.CurrentActiveComboSkill is not { } step)
            return;
        if (aimedSkill != null && aimedSkill != step)
            ResetStatus();
        m_PreComboSkill = step.IsMainCombo ? null : m_CurrentComboSkill;
        m_CurrentComboSkill = step;
        setSkillRelated(step);
    }

    private void onStart(Vector2 dir) => onJoystickStart.Raise(dir, aimedSkill = SkillInUse);
    private void onMove(Vector2 dir) => onJoystickMove.Raise(dir, aimedSkill);

    private void onStop(Vector2 dir)
    {
        if (aimedSkill is not { } skill)
            return;
        aimedSkill = null;
        onJoystickStop.Raise(dir, skill);
    }

    /// <summary>A stick that is reset at rest must not cancel the aim of another.</summary>
    private void onCancel(bool status)
    {
        if (aimedSkill != null)
            onJoystickCancel.Raise(status);
    }

    private void onPress(SceneObject go, bool pressed) => OnSkillPress(pressed);

    private void OnSkillPress(bool isPress)
    {
        isClickActive |= isPress;
        onItemSkillTips.Raise(isPress, m_Data);
    }

    private void onClick(SceneObject go)
    {
        if (isClickActive)
            BtnClickHandler.Raise(SkillInUse);
        isClickActive = true;
    }

    private void OnSkillTipsShow(bool isShow)
    {
        if (isShow)
            isClickActive = false;
        Joystick.SkillTipsShow(isShow);
    }

    /// <summary>Says why the cover is there. A skill that is only forbidden gives no reason.</summary>
    private void SkillLoadTips(SceneObject go)
    {
        if (!CdStatus && !ChargeCdStatus || BattleDataMgr.GetBattleHero()?.AgentHumanCtrl is not { } agent)
            return;
        var tip = Language.GetValue(m_Data is { IsItemSkill: true } ? "FlyTextTips_NoProp" : "FlyTextTips_SkillLoading");
        Model.instance().BattleHeroTipsUpdate.Dispatch(agent.Object, E_FlyTextType.tips, tip, default);
    }
}
