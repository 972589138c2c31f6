/*
 * Times how long a skill's control is held and then fills and shows a panel. SkillBtnItemRender
 * raises onItemSkillTips on press and release; a press starts the timing in EachFrame, a release
 * hides the panel. The onShow signal goes back to the button, which then ignores the click that
 * ends the hold.
 */
using Vyr.Battle.Actors;
using Vyr.Battle.Skills;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>Describes a skill whose button has been held still for a while.</summary>
public sealed class SkillTipsItemRender : Component
{
    public SkillBtnItemRender skillBtnItemRender = null!;
    public SceneObject skillTipsObj = null!;
    public Sprite skillTipsBg = null!;
    public Label skillName = null!;
    public Label skillCd = null!;
    public Label skillLv = null!;
    public Label skillIntro = null!;

    /// <summary>Seconds of holding.</summary>
    public float skillTipsShowTime = 4;

    /// <summary>With an empty description.</summary>
    public int skillTipsBgHeight = 130;

    private SkillData? m_Data;
    private float skillTipsReadyShowTime;

    /// <summary>A hold is being timed.</summary>
    private bool readyShowSkillTips;

    private string intro1 = "";

    public OnVoidHandler<bool> onShow { get; } = new();

    protected override void WhenStarted() => skillBtnItemRender.onItemSkillTips.Add(OnSkillPress);
    protected override void WhenDestroyed() => skillBtnItemRender.onItemSkillTips.Remove(OnSkillPress);

    protected override void EachFrame()
    {
        if (!readyShowSkillTips)
            return;
        skillTipsReadyShowTime += Clock.FrameTime;
        if (skillTipsReadyShowTime < skillTipsShowTime)
            return;
        // Cleared first, so that one hold opens the panel once, however long it goes on.
        readyShowSkillTips = false;
        ShowSkillTips(true);
    }

    public void OnSkillPress(bool pressed, SkillData? data)
    {
        m_Data = data;
        readyShowSkillTips = pressed;
        if (!pressed)
            ShowSkillTips(false);
    }

    public void ShowSkillTips(bool isActive)
    {
        // Hidden before the check below, so the panel goes even when there is no skill or no row
        // to describe.
        skillTipsObj.SetActive(false);
        if (m_Data is not { ConfigData: { } row } skill)
            return;
        skillIntro.Text = "";
        if (!isActive)
        {
            HideSkillTips();
            return;
        }
        skillTipsObj.SetActive(true);
        // Taken while the text is still empty, as the base for the panel's growth. If the empty
        // label is 20 high and the filled one 60, the background becomes 130 + 60 - 20 = 170.
        var emptyHeight = skillIntro.Height;
        skillName.Text = row.Name;
        skillLv.Text = $"Lv.{skill.Level}";
        skillCd.Text = string.Format(Language.GetValue("RoleConfigUI_57"), row.CdTime / 1000);
        ShowIntro();
        skillIntro.Text = string.Format(Language.GetValue("RoleConfigUI_58"), intro1, "");
        skillTipsBg.Height = skillTipsBgHeight + skillIntro.Height - emptyHeight;
        onShow.Raise(true);
    }

    public void ShowIntro() =>
        intro1 = m_Data?.ConfigData is { } row ? SkillCfgMgr.instance.GetConfig(row.SkillId, m_Data.Level)?.Intro2 ?? "" : "";

    /// <summary>Ends the hold; the panel's object stays as it is.</summary>
    public void HideSkillTips()
    {
        // The held time is put back to 0 here alone, so the release has to come through this
        // method before the next hold is timed.
        skillTipsReadyShowTime = 0;
        onShow.Raise(false);
    }
}
