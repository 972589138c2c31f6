using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Net;
using Vyr.Lobby;

namespace Vyr.Ui;

/// <summary>The score page of a room battle: kills, rounds, the clock, warnings, quick chat and spectating.</summary>
public sealed partial class CUIBattleInfo() : BattleInfoPage("UI_BattleInfo")
{
    private CUIFastCommand teamFastCommandWord = null!;
    private bool isRoundOver;

    public override void Awake(SceneObject go)
    {
        base.Awake(go);
        teamFastCommandWord = Child<CUIFastCommand>("TeamFastCommandWord");
        FindScoreWidgets();
        FindClockWidgets();
        FindWitnessWidgets();
        battleEndTipsObj = Child("BattleEnd");
        urgentGround = Child("BattleEnd/Urgent");
        calmGround = Child("BattleEnd/Calm");
        battleEndTipsTxt = Child<Label>("BattleEnd/Count");
    }

    public override void Active()
    {
        base.Active();
        Subscribe();
        GetRoomRoundTime();
        var battle = BattleDataMgr.instance;
        var mode = HudRoom.Mode;
        scoreBtn.SetActive(mode is BattleMode.HeadMode or BattleMode.TeamMode or BattleMode.RoomBombMode);
        m_ResourceScoreBtn.SetActive(mode == BattleMode.ResourcesMode);
        if (mode == BattleMode.RoomBombMode)
        {
            ShowRoomBombTime(battle?.roomBombData);
            ShowRoomBombProcess(battle?.roomBombData);
        }
        else if (mode == BattleMode.ResourcesMode)
        {
            refreshResourcesPoints();
            FixDataInited();
        }
        ShowBattleScore(battle?.CurrentScores, battle?.CurrentSubScores);
        FollowHero();
        if (LocalHero is { IsDead: true })
            StartWitnessSys();
    }

    public override void Hide()
    {
        base.Hide();
        isCalRoomBombTime = false;
        isInitBombTime = false;
        teamFastCommandWord.RemoveData();
    }

    protected override void registerHeroRelated(BattleHero hero)
    {
        base.registerHeroRelated(hero);
        ListenToHero(hero.ActionHandler, HandleAction);
    }

    protected override void handleChangeHero(BattleHero? preHero)
    {
        base.handleChangeHero(preHero);
        HideWitnessSys();
    }

    private void Subscribe()
    {
        var model = Model.instance();
        Listen(model.UpdateBattleScore, UpdateBattleScore);
        Listen(model.ShowTeamFastCommandTitleWord, UpdateTeamFastCommand);
        Listen(model.RoomBombStatusUpdate, ShowRoomBombTime);
        Listen(model.RoomBombStatusUpdate, ShowRoomBombProcess);
        Listen(model.UpdateRoundTime, SaveRealBattleTime);
        Listen(model.BattleInfo, ShowBattleInfo);
        Listen(model.BattleRoundEnd, onBattleRoundEnd);
        ListenToFrames(OnUpdate);
        if (BattleDataMgr.instance is { } battle)
            Listen(battle.WarnTrigger, handleWarnTrigger);
        Listen(UiEvents.Of(scoreBtn).Press, showStatsFrame);
        Listen(UiEvents.Of(m_ResourceScoreBtn).Press, showStatsFrame);
        Listen(leftArrowBtn.Clicked, ClickLeftWitnessArrow);
        Listen(rightArrowBtn.Clicked, ClickRightWitnessArrow);
    }

    private void HandleAction(AgentAction action)
    {
        switch (action)
        {
            case AgentActionRoundStart:
                onBattleRoundStart();
                break;
            // The death that ends a round is played after its end.
            case AgentActionDeath when !isRoundOver:
                StartWitnessSys();
                break;
            // The living have nothing to come back from, and it would open the bomb's page in a count-down.
            case AgentActionReborn or AgentActionResetStatus when isShowWitnessSys:
                HideWitnessSys();
                break;
        }
    }

    private void OnUpdate()
    {
        if (!isActived)
            return;
        StepBombBar();
        StepClock();
        StepWitness();
        StepBombBanner();
        if (m_ResourceScoreBtn.ActiveSelf)
            refreshResourcesPoints();
        StepWarnings();
    }

    private void onBattleRoundStart()
    {
        isRoundOver = false;
        ShowKills(0, 0);
        roundResultObj.SetActive(false);
        isNormalCountDown = false;
        isInitBombTime = false;
        currentRoundTime = totalRoundTime;
        lastRoundCountTime = RakNetManager.currentTime;
        battleEndTipsObj.SetActive(false);
    }

    /// <param name="winCamp_">0 for a draw, which counts for both sides.</param>
    private void onBattleRoundEnd(byte winCamp_)
    {
        isRoundOver = true;
        var winner = BattleDataMgr.SeenCamp(winCamp_);
        if (winner is 0 or HudRoom.BlueCamp)
            roundLeftScore++;
        if (winner is 0 or HudRoom.RedCamp)
            roundRightScore++;
        SetRoundItemSprite();
        if (winCamp_ != 0)
            ShowRoundResult(winCamp_);
        battleEndTipsObj.SetActive(false);
        StopClock();
        isCalRoomBombTime = false;
        roomBombBuff.SetActive(false);
        HideWitnessSys();
    }

    private static void showStatsFrame(SceneObject go, bool isPress_)
    {
        if (isPress_)
            ShowPage<CUIBattleStats>();
        else
            ClosePage<CUIBattleStats>();
    }

    private void UpdateTeamFastCommand(int fastCommandId, string sendOnlyId) =>
        teamFastCommandWord.AddToShow(new() { senderFightId = sendOnlyId, fastCommandInfoTxtId = fastCommandId });
}
