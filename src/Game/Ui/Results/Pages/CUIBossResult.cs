// The game itself never runs this: content/Lua/Results shows its results. See "Names that are fixed" in docs/architecture.md.
using Vyr.Battle;
using Vyr.Tables;

namespace Vyr.Ui;

/// <summary>The result of a boss fight, with each player's grade. It appears after the boss has had time to fall.</summary>
public sealed class CUIBossResult() : ResultPage("UI_BossResult")
{
    private const string GradeKey = "BossBattleResult_Score";
    private const int PlayersCamp = (int)CAMP_ENUM.CAMP_ATTACK;
    private const float DelaySeconds = 5;

    private float showTime;

    public override void Awake(SceneObject go)
    {
        base.Awake(go);
        Translate("Title/ScoreTxt", GradeKey);
        Translate("Title/PlayerTxt", "BossBattleResult_Player");
        Translate("Title/DamageRatioTxt", "BossBattleResult_DamageRatio");
        Translate("Title/DeathTxt", "BossBattleResult_Death");
        Translate("AwardInfo/AwardTitle", "BossBattleResult_DropItem");
        Translate("QuitBattle/Content", "TangledResult_QuitBattleTitle");
        OnClick("QuitBattle", ReturnBattleHall);
    }

    public override void Active()
    {
        base.Active();
        gameObject!.SetActive(false);
        ShowPlayers();
        ShowOutcome(isWin: winCamp == PlayersCamp);
        ShowAwards();
        Write("Time/Content", Duration);
        showTime = DelaySeconds;
        CUIRoot.instance!.OnUpdate -= OnUpdate;
        CUIRoot.instance.OnUpdate += OnUpdate;
    }

    /// <summary>A letter; the grade's number is the end of its text key.</summary>
    internal static string GradeOf(PlayerRenderData player) => Language.GetValue(GradeKey + player.FightScoreLv);

    private void ShowPlayers()
    {
        var players = balanceList.Select(PlayerRenderData.From)
            .OrderBy(player => player.FightScoreLv)
            .ThenByDescending(player => player.DamagePercent)
            .ThenBy(player => player.DeadNum);
        foreach (var player in players)
        {
            if (player.Camp == PlayersCamp)
                AddRow<ResultBossPlayerRender>("ResultItem", "ResultItemList/Panel/ResultItemGrid").data = player;
            if (player.CheckIsSelfShow())
                Write("SelfScore/Content", GradeOf(player));
        }
    }

    private void ShowOutcome(bool isWin)
    {
        Translate("TopBg/Content", isWin ? "BossBattleResult_Win" : "BossBattleResult_Lose");
        var banner = isWin ? "Result_bg_wintop" : "Result_bg_losetop";
        Child<Sprite>("TopBg").SpriteName = banner;
        Child<Sprite>("TopBg1").SpriteName = banner + "1";
        Child<Sprite>("TopBg2").SpriteName = banner + "1";
    }

    private void ShowAwards()
    {
        Child("AwardInfo").SetActive(Awards.Any());
        Child("SelfInfo").SetActive(Awards.Any());
        foreach (var award in Awards)
        {
            var count = award["count"].AsInt;
            switch ((GoodsType)award["type"].AsInt)
            {
                case GoodsType.Gold:
                    Write("SelfInfo/GoldNum", $"+{count}");
                    if (count != 0)
                        break;
                    Child("SelfInfo/MaxExpTips").SetActive(true);
                    Translate("SelfInfo/MaxExpTips", NoGoldTip);
                    break;
                case GoodsType.Experience:
                    Write("SelfInfo/ExpNum", $"+{count}");
                    break;
                default:
                    var row = AddRow<ResultAwardItemRender>("AwardItem", "AwardInfo/Award/AwardItemGrid");
                    row.data = award;
                    row.Object.SetActive(row.awardCount != 0);
                    break;
            }
        }
    }

    private void OnUpdate()
    {
        showTime -= Clock.FrameTime;
        if (showTime > 0)
            return;
        showTime = 0;
        gameObject.OrNull()?.SetActive(true);
        CUIRoot.instance!.OnUpdate -= OnUpdate;
    }
}
