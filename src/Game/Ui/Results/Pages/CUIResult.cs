// The game itself never runs this: content/Lua/Results shows its results. See "Names that are fixed" in docs/architecture.md.
using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Battle.Flow;

namespace Vyr.Ui;

/// <summary>The result of two camps. It stays hidden while the win or lose effect plays.</summary>
public sealed class CUIResult() : ResultPage("UI_Result")
{
    private const string winSpriteName = "Result_icon_win", loseSpriteName = "Result_icon_lose";

    private readonly Dictionary<string, ResultPlayerRender> resultPlayerRenderDic = [];
    private bool isShowNormalData;
    private float showTime;
    private bool isShowUIEffect;

    private static bool CountsResources => BattleDataMgr.battleRoomData?.MapMode == BattleMode.ResourcesMode;

    public override void Awake(SceneObject go)
    {
        resultPlayerRenderDic.Clear();
        base.Awake(go);
        Child("Shade").SetActive(true);
        Child("Score/ResourceScore").SetActive(CountsResources);
        Child("Score/NormalScore").SetActive(!CountsResources);
        CUIBattleStats.NameColumns(go);
        Translate("ChangeDataShow/ChangeViewType", "ResultUI_01");
        Translate("BtnReturnHall/Content", "TangledResult_QuitBattleTitle");
        OnClick("ChangeDataShow", ChangeDataShow);
        OnClick("BtnReturnHall", ReturnBattleHall);
    }

    public override void Active()
    {
        gameObject!.SetActive(false);
        Child<Sprite>("Title").SpriteName = ResultUIMgr.IsWin(winCamp) ? winSpriteName : loseSpriteName;
        if (resultPlayerRenderDic.Count == 0)
            ShowPlayers();
        ShowAwards();
        Write("Time/Content", Duration);
        ShowScores();
        showTime = ResultUIMgr.SequenceLength;
        isShowUIEffect = false;

        // Not through ListenToFrames: the sequence closes all pages, this one too, and must run on.
        CUIRoot.instance!.OnUpdate -= OnUpdate;
        CUIRoot.instance.OnUpdate += OnUpdate;
    }

    /// <summary>Switches all rows between their kills and their damage.</summary>
    public void ChangeDataShow(SceneObject go)
    {
        ShowIcon(isShowNormalData);
        Translate("ChangeDataShow/ChangeViewType", isShowNormalData ? "ResultUI_01" : "ResultUI_02");
        isShowNormalData = !isShowNormalData;
    }

    public override void ReturnBattleHall(SceneObject go)
    {
        resultPlayerRenderDic.Clear();
        base.ReturnBattleHall(go);
    }

    private void ShowIcon(bool showsData)
    {
        foreach (var camp in (ReadOnlySpan<string>)["Red", "Blue"])
        {
            Child(camp + "DataIcon").SetActive(showsData);
            Child(camp + "OverviewsIcon").SetActive(!showsData);
        }
        foreach (var row in resultPlayerRenderDic.Values)
            row.ChangeDataShow(showsData);
    }

    private void ShowPlayers()
    {
        foreach (var entry in balanceList)
        {
            var id = (string?)entry["PlayerOnlyId"] ?? "";
            if (!resultPlayerRenderDic.TryGetValue(id, out var row))
            {
                var camp = BattleDataMgr.SeenCamp(entry["Camp"].AsUint) == HudRoom.RedCamp ? "Red" : "Blue";
                resultPlayerRenderDic[id] = row = AddRow<ResultPlayerRender>("PlayerItem", camp + "PlayerItemList/ScrollView/Grid");
            }
            row.data = entry;
        }
    }

    private void ShowAwards()
    {
        foreach (var award in Awards)
        {
            var row = AddRow<ResultAwardItemRender>("AwardItem", "Award/RewardItemGrid");
            row.data = award;
            if (award["type"].AsInt != (int)GoodsType.Gold || row.awardCount != 0)
                continue;
            Child("MaxExp").SetActive(true);
            Translate("MaxExp", NoGoldTip);
        }
    }

    private void ShowScores()
    {
        int blue = (int)BattleDataMgr.SeenCamp(HudRoom.BlueCamp), red = (int)BattleDataMgr.SeenCamp(HudRoom.RedCamp);
        if (CountsResources)
        {
            var points = BattleDataMgr.instance?.ResourceModeData?.CampScores;
            Write("Score/ResourceScore/BlueResource/Score", $"{points?.GetValueOrDefault((CAMP_ENUM)blue) ?? 0}");
            Write("Score/ResourceScore/RedResource/Score", $"{points?.GetValueOrDefault((CAMP_ENUM)red) ?? 0}");
        }
        else if (Result["Score"] is JArray { Count: >= 2 } scores)
        {
            Write("Score/NormalScore/BlueScore", scores.ElementAtOrDefault(blue - 1)?.ToString());
            Write("Score/NormalScore/RedScore", scores.ElementAtOrDefault(red - 1)?.ToString());
        }
    }

    private void OnUpdate()
    {
        showTime -= Clock.FrameTime;
        if (showTime <= ResultUIMgr.EffectEnd)
        {
            ResultUIMgr.StopEffect(winCamp);
            gameObject.OrNull()?.SetActive(true);
            showTime = 0;
            CUIRoot.instance!.OnUpdate -= OnUpdate;
        }
        else if (showTime < ResultUIMgr.EffectStart && !isShowUIEffect)
        {
            isShowUIEffect = true;
            CloseAllPage();
            ResultUIMgr.PlayEffect(winCamp);
        }
    }
}
