using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Net;
using Vyr.Lobby;

namespace Vyr.Ui;

/// <summary>The score page of a boss fight: the round clock and the boss's HP bar. It hides while the player is dead.</summary>
public sealed class CUIBossBattleInfo() : HudPage(UIType.Fixed, UIMode.NoNeedBack, UICollider.Normal, "UI_BossBattleInfo")
{
    private const uint SecondMs = 1000;

    private Label timeTxt = null!;
    private BossBloodBarCtrl bossBloodBarCtrl = null!;
    private float totalRoundTime, currentRoundTime;
    private uint lastRoundCountTime;

    /// <summary>The count-down before the round holds the clock still.</summary>
    private bool isNormalCountDown;

    public override void Awake(SceneObject go)
    {
        timeTxt = Child<Label>("Info/TimeTxt");
        bossBloodBarCtrl = Child<BossBloodBarCtrl>("Info/BossInfo");
        // The guide battle has this page for its clock alone.
        bossBloodBarCtrl.Object.SetActive(BattleDataMgr.battleRoomData?.FightTypeMode != FightMode.NewcomerGuide);
        totalRoundTime = HudRoom.RoundLengthMs;
        timeTxt.Text = HudText.Clock(totalRoundTime);
    }

    public override void Active()
    {
        base.Active();
        ListenToFrames(OnUpdate);
        FollowHero();
        Listen(Model.instance().UpdateRoundTime, SaveRealBattleTime);
        Listen(Model.instance().BattleInfo, ShowBattleInfo);
        Listen(Model.instance().Boss, SetBossInfo);
        if (HudRoom.CountDownLeftMs >= SecondMs)
            isNormalCountDown = true;
        SaveRealBattleTime();
    }

    public void ShowBattleInfo(int num, CountDownType countDownType)
    {
        if (countDownType == CountDownType.normalCountDown)
            isNormalCountDown = num != 0;
    }

    // The time since the server's report counts too, or the clock would jump back at every respawn.
    public void SaveRealBattleTime()
    {
        if (BattleDataMgr.instance is { roundTime: not 0 })
            isNormalCountDown = false;
        lastRoundCountTime = RakNetManager.currentTime;
        var hasReport = BattleDataMgr.instance is { roundBeginTimeStamp: not 0 };
        currentRoundTime = totalRoundTime - (hasReport && !isNormalCountDown ? HudRoom.RoundElapsedMs : 0);
        timeTxt.Text = HudText.Clock(currentRoundTime);
    }

    public void SetBossInfo(Npc boss) => bossBloodBarCtrl.SetBossInfo(boss);

    protected override void registerHeroRelated(BattleHero hero) => ListenToHero(hero.ActionHandler, HandleAction);

    private void HandleAction(AgentAction action)
    {
        switch (action)
        {
            case AgentActionRoundStart:
                onBattleRoundStart();
                break;
            case AgentActionDeath:
                HideNoNeedPage();
                break;
            case AgentActionReborn:
                ActiveNoNeedBackPage();
                break;
        }
    }

    private void onBattleRoundStart()
    {
        isNormalCountDown = false;
        currentRoundTime = totalRoundTime;
        lastRoundCountTime = RakNetManager.currentTime;
    }

    private void OnUpdate()
    {
        if (!isNormalCountDown)
            UpdateCalRoundTime();
    }

    /// <summary>After a stall it catches up a second per frame.</summary>
    private void UpdateCalRoundTime()
    {
        if ((int)(RakNetManager.currentTime - lastRoundCountTime) < SecondMs)
            return;
        currentRoundTime = Math.Max(currentRoundTime - SecondMs, 0);
        lastRoundCountTime += SecondMs;
        timeTxt.Text = HudText.Clock(currentRoundTime);
    }
}
