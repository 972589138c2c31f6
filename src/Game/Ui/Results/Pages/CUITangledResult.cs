// The game itself never runs this: content/Lua/Results shows its results. See "Names that are fixed" in docs/architecture.md.
using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Content;

namespace Vyr.Ui;

/// <summary>The result of a free-for-all: the players by place, or the crews, which unfold into their members.</summary>
public sealed class CUITangledResult() : ResultPage("UI_TangledResult")
{
    private const string goldItem = "Textures/Items/Award_1", expItem = "Textures/Items/Award_101";
    private const string List = "ResultItemList/Panel/ResultItemGrid";

    /// <summary>Written by the local player's row.</summary>
    public uint selfRankNum;

    /// <summary>The page that its rows belong to.</summary>
    public static CUITangledResult? instance { get; private set; }

    public override void Awake(SceneObject go)
    {
        base.Awake(go);
        instance = this;
        Child<TextureWidget>("SelfInfo/ExpImg").Picture = Asset.Load<Texture>(expItem);
        Child<TextureWidget>("SelfInfo/GoldImg").Picture = Asset.Load<Texture>(goldItem);
        Translate("TopBg/Content", "TangledResult_Title");
        Translate("Title/RankTxt", "TangledResult_RankTitle");
        Translate("Title/PlayerTxt", "TangledResult_PlayerNameTitle");
        Translate("Title/KillTxt", "TangledResult_KillTitle");
        Translate("Title/DeathTxt", "TangledResult_DeathTitle");
        Translate("SelfInfo/RankTxt", "TangledResult_SelfInfoRankTitle");
        Translate("QuitBattle/Content", "TangledResult_QuitBattleTitle");
        Translate("SelfInfo/MaxExpTips", NoGoldTip);
        Translate("OnceAgain/Content", "TangledResult_OnceAgainTitle");
        OnClick("QuitBattle", ReturnBattleHall);
        OnClick("OnceAgain", OnceAgainBattle);
    }

    public override void Active()
    {
        base.Active();
        var room = BattleDataMgr.battleRoomData;
        var isSolo = room?.MapMode is BattleMode.IOMode or BattleMode.NewbieMode;
        Child("Title").SetActive(isSolo);
        Child("TeamTitle").SetActive(!isSolo);
        Child("SelfInfo/RankTxt").SetActive(isSolo);
        Child("SelfInfo/RankNum").SetActive(isSolo);
        if (isSolo)
            ShowPlayers();
        else
            ShowTeams();
        Child("SelfInfo").SetActive(room?.IsMatch == true);
        ShowOwnInfo();
    }

    public void OnceAgainBattle(SceneObject go) => ResultUIMgr.Leave(playsAgain: true);

    public void RefreshUITable() => Child<Table>(List).Reposition();

    private void ShowPlayers()
    {
        foreach (var player in balanceList.Select(PlayerRenderData.From).OrderBy(player => player.Rank))
            AddRow<ResultTangledPlayerRender>("ResultItem", List).data = player;
    }

    private void ShowTeams()
    {
        var teams = balanceList.Select(PlayerRenderData.From)
            .GroupBy(player => player.Camp, (camp, members) => new StatsTeamData
            {
                campId = camp,
                score = (uint)members.Sum(member => member.Exp),
                killsCount = (uint)members.Sum(member => member.KillNum),
                deathsCount = (uint)members.Sum(member => member.DeadNum),
                assistCount = (uint)members.Sum(member => member.AssistsTimes),
                isIncludeSelf = members.Any(member => member.CheckIsSelfShow()),
            })
            .Order(Comparer<StatsTeamData>.Create(CUIRankListPanel.CalcRankItem));
        foreach (var (index, team) in teams.Index())
        {
            var row = AddRow<ResultTangledTeamRender>("ResultTeamItem", List);
            row.OrderNum = index + 1;
            row.data = team;
            row.onClickDetailSignal.Add(RefreshUITable);
        }
    }

    private void ShowOwnInfo()
    {
        var drop = Awards.LastOrDefault(award => award["type"].AsInt == (int)GoodsType.Item);
        Child("SelfInfo/DropItem").SetActive(drop != null);
        if (drop != null)
            Child<Sprite>("SelfInfo/DropItem").SpriteName = ItemSprite(drop);
        Write("SelfInfo/RankNum", $"{selfRankNum}");
        Write("SelfInfo/ExpNum", $"+ {CountOf(GoodsType.Experience)}");
        Write("SelfInfo/GoldNum", $"+{CountOf(GoodsType.Gold)}");
        Child("SelfInfo/MaxExpTips").SetActive(CountOf(GoodsType.Gold) == 0);
    }

    private int CountOf(GoodsType kind) => Awards.LastOrDefault(award => award["type"].AsInt == (int)kind)?["count"].AsInt ?? 0;
}
