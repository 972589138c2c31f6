using Vyr.Battle.Map;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The capture panel: a marker that moves towards the side that is taking the area.</summary>
public sealed class OccupyAreaUICtrl : Component
{
    /// <summary>The two halves of the bar. Each is filled as far as the area counts as held by that side.</summary>
    public ProgressBar leftProcess = null!, rightProcess = null!;

    public SceneObject processIndicator = null!, resourceTipsObj = null!;
    public Label tipsContent = null!, tipsContentSymbol = null!;
    public Typewriter tipsContentSymbolEffect = null!;

    private float m_SliderTotalLength;
    private Vector3 m_IndicatorOriginPos;

    public OccupyAreaData? Data
    {
        get;
        set
        {
            field = value;
            commitData();
        }
    }

    protected override void WhenCreated()
    {
        m_IndicatorOriginPos = processIndicator.LocalPosition;
        m_SliderTotalLength = leftProcess.Get<Sprite>()!.Width;
        tipsContent.Text = Language.GetValue("CUIBattleInfo_ResourceModeTips");
        tipsContentSymbol.Text = Language.GetValue("CUIBattleInfo_ResourceModeTipsSymbol");
    }

    protected override void EachFrame()
    {
        if (Data is not { } area)
            return;
        var total = area.IsTemporary ? ModeResourcemodeVo.TemporaryAreaPoints : area.TotalPointsNeedToOccupy;
        var progress = total > 0 ? (float)area.SeenProgress / total : 0;
        var isTaken = progress == 1;
        resourceTipsObj.SetActive(!isTaken);
        if (!isTaken && !tipsContentSymbolEffect.IsTyping)
            tipsContentSymbolEffect.Restart();
        if (!area.IsActive)
            Object.SetActive(false);
        var place = m_IndicatorOriginPos with { X = -progress * m_SliderTotalLength };
        if (place != processIndicator.LocalPosition)
            processIndicator.LocalPosition = place;
    }

    private void commitData()
    {
        ClearData();
        if (Data == null)
            return;
        leftProcess.Value = 1 - Data.NeutralPercent;
        rightProcess.Value = 1 - Data.NeutralPercent;
    }

    private void ClearData()
    {
        // The origin is measured when the panel first shows.
        if (m_SliderTotalLength > 0)
            processIndicator.LocalPosition = m_IndicatorOriginPos;
    }
}
