using Newtonsoft.Json.Linq;
using Vyr.App;
using Vyr.Battle;
using Vyr.Battle.Flow;
using Vyr.Lobby;
using Vyr.Tables;
using static Vyr.Battle.Flow.ResBattleUIEffectConst;

namespace Vyr.Ui;

/// <summary>
/// Leads from the end of a battle to its result: closes the HUD, plays the win or lose effect, and opens the scripts' views.
/// </summary>
public sealed class ResultUIMgr : Component
{
    /// <summary>The sequence counts down, in seconds: the effect starts below the second mark and ends at the third.</summary>
    internal const float SequenceLength = 6, EffectStart = 4, EffectEnd = 1;

    private static JObject? m_Data;
    private static bool isNormalResult;
    private static bool isTangledResult;
    private static bool isBossResult;

    private int winCamp;
    private float resultTime;
    private bool isShowResult;

    /// <summary>The lobby's "RoomBattleEnd". Writing starts the sequence.</summary>
    public JObject? Data
    {
        get => m_Data;
        set
        {
            m_Data = value;
            commitData();
        }
    }

    private static SceneObject? PopupLayer => CUIRoot.instance?.popupRoot;

    public static void ShowResult()
    {
        var view = isNormalResult ? "NormalResultView" : isTangledResult ? "TangledResultView" : isBossResult ? "BossResultView" : null;
        if (view == null)
            return;
        GameRoot.luaScriptMgr?.CallLuaFunction(view + ".ShowFrame", m_Data, PopupLayer, (object?)null, Model.instance().player?.Id ?? 0);
    }

    public static void ReturnBattleHall()
    {
        ClearData();
        Leave(playsAgain: false);
    }

    public static void OnceAgainBattle()
    {
        ClearData();
        Leave(playsAgain: true);
    }

    public static void ClearData() => isNormalResult = isTangledResult = isBossResult = false;

    public void ShowBattleResultEffect() => PlayEffect(winCamp);

    public void HideBattleResultEffect() => StopEffect(winCamp);

    /// <summary>The lobby's scripts read both marks when they open.</summary>
    internal static void Leave(bool playsAgain)
    {
        Model.instance().isJoinedBattle = true;
        Model.instance().isOnceAgainBattle = playsAgain;
        NScene.Load<MainScene>();
    }

    internal static bool IsWin(int winCamp) => winCamp != 0 && winCamp == BattleDataMgr.GetBattleHero()?.campId;

    internal static void PlayEffect(int winCamp)
    {
        if (CUIRoot.instance is { } root)
            BattleUIEffectManager.Play(EffectOf(winCamp), root.fixedRoot);
    }

    internal static void StopEffect(int winCamp) => BattleUIEffectManager.Stop(EffectOf(winCamp));

    protected override void EachFrame()
    {
        if (resultTime == 0 || !(isNormalResult || isBossResult))
            return;

        // A countdown that lands exactly on 0 would read as idle before its last step has run.
        resultTime -= Clock.FrameTime;
        if (resultTime == 0)
            resultTime = -float.Epsilon;

        if (isBossResult ? resultTime < EffectEnd : isShowResult && resultTime <= EffectEnd)
        {
            resultTime = 0;
            HideBattleResultEffect();
            ShowRankChange();
        }
        else if (isNormalResult && !isShowResult && resultTime < EffectStart)
        {
            isShowResult = true;
            CUIPage.CloseAllPage();
            ShowBattleResultEffect();
        }
    }

    private static BattleUIEffectEnum EffectOf(int winCamp) => IsWin(winCamp) ? BattleUIEffectEnum.Winner : BattleUIEffectEnum.Loser;

    private static void ShowRankChange() =>
        GameRoot.luaScriptMgr?.CallLuaFunction("RankChangeView.ShowFrame", PopupLayer, (object?)null, m_Data);

    private void commitData()
    {
        if (m_Data == null)
            return;
        MsgM.NoticeLuaFun?.Call(Opcode.LuaBattleEnd, m_Data);

        var result = m_Data["result"];
        var fightType = (BattleMode)(MapCfgMgr.instance.GetConfig((int?)result?["MapId"] ?? 0)?.ModeType ?? 0);
        isNormalResult = fightType is BattleMode.HeadMode or BattleMode.RoomBombMode or BattleMode.ResourcesMode;
        isTangledResult = fightType is BattleMode.IOMode or BattleMode.NewbieMode or BattleMode.TeamIOMode;
        isBossResult = fightType is BattleMode.BossMode;

        winCamp = isNormalResult ? (int?)result?["WinCamp"] ?? 0 : 0;
        resultTime = isNormalResult || isBossResult ? SequenceLength : 0;
        isShowResult = false;
        if (isTangledResult || isBossResult)
            CUIPage.CloseAllPage();
        if (isTangledResult)
            ShowRankChange();
    }
}
