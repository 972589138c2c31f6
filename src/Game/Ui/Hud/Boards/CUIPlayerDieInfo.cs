using Vyr.Protocol;

namespace Vyr.Ui;

/// <summary>The summary of the life that has just ended in a free-for-all. Its page data is the server's message.</summary>
public sealed class CUIPlayerDieInfo() : HudPage(UIType.PopUp, UIMode.DoNothing, UICollider.None, "UI_PlayerDieInfoPanel")
{
    private Label m_LifeTimeLabel = null!, m_KillCountLabel = null!, m_AttackAmountLabel = null!, m_DamageAmountLabel = null!;

    public override void Awake(SceneObject go)
    {
        m_LifeTimeLabel = Child<Label>("Container/Txt_LifeTime");
        m_KillCountLabel = Child<Label>("Container/Txt_KillCount");
        m_AttackAmountLabel = Child<Label>("Container/Txt_AttackAmount");
        m_DamageAmountLabel = Child<Label>("Container/Txt_DamageAmount");
    }

    public override void Active()
    {
        base.Active();
        if (data is not OutPlayerStatistInfoExt life)
            return;
        m_LifeTimeLabel.Text = HudText.Format("CUIPlayerDieInfo_SurviveTime", life.survivalTime);
        m_KillCountLabel.Text = HudText.Format("CUIPlayerDieInfo_KillCount", life.killTimes);
        m_AttackAmountLabel.Text = HudText.Format("CUIPlayerDieInfo_AttackAmount", life.dam);
        m_DamageAmountLabel.Text = HudText.Format("CUIPlayerDieInfo_DamageAmount", life.bearDam);
    }

    public override void Hide()
    {
        base.Hide();
        foreach (var label in (ReadOnlySpan<Label>)[m_LifeTimeLabel, m_KillCountLabel, m_AttackAmountLabel, m_DamageAmountLabel])
            label.OrNull()?.Text = "";
    }
}
