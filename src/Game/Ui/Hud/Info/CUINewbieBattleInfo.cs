using Vyr.Battle.Map;
using Vyr.Lobby;
using Vyr.Tutorial;
using static Vyr.Battle.Map.OccupyAreaData;

namespace Vyr.Ui;

/// <summary>The score page of the offline tutorial, which reveals its parts one by one. Its clock counts up.</summary>
public sealed class CUINewbieBattleInfo() : BattleInfoPage("UI_NewbieBattleInfo")
{
    private const int MaxClockSeconds = 99 * 60 + 59;

    /// <summary>The first kills fly to the score, to show the newcomer where it is.</summary>
    private const int GuidedKills = 2;

    private SceneObject scoreObj = null!, leftRound = null!, rightRound = null!, scoreEffect = null!;

    /// <summary>Hints: the area is held; at the capture bar; at the points.</summary>
    private SceneObject occupiedEffect = null!, occupyEffect = null!, occupyingEffect = null!;

    private Label leftScoreTxt = null!, timeTxt = null!;
    private float lastRoundCountTime;
    private int totalScore, shownSeconds = -1;

    public override void Awake(SceneObject go)
    {
        base.Awake(go);
        scoreObj = Child("Score");
        leftScoreTxt = Child<Label>("Score/LeftScore");
        leftRound = Child("Score/LeftRound");
        rightRound = Child("Score/RightRound");
        scoreEffect = Child("Score/Guide_Resource_Kills");
        timeTxt = Child<Label>("RoundTime/Time");
        occupiedEffect = Child("ResourceMode/Guide_Resource_Integral_Loop");
        occupyEffect = Child("ResourceMode/Guide_Resource_Bar");
        occupyingEffect = Child("ResourceMode/Guide_Resource_Integral");
        totalScore = 0;
        scoreObj.SetActive(false);
    }

    public override void Active()
    {
        base.Active();
        var tutorial = NewbieBattleDataMgr.Instance;
        ListenToFrames(OnUpdate);
        Listen(Model.instance().RoomBombStatusUpdate, ShowRoomBombProcess);
        Listen(tutorial.ShowScoreObj, ShowScoreObj);
        Listen(tutorial.ShowScoreRoundObj, ShowRoundObj);
        Listen(tutorial.ShowResourceObj, ShowResourceObj);
        Listen(tutorial.UpdateScore, UpdateScore);
        FollowHero();
        lastRoundCountTime = Clock.RealTime;
    }

    public void ShowScoreObj(bool value)
    {
        scoreObj.SetActive(value);
        leftScoreTxt.Text = "0";
    }

    public void ShowRoundObj(bool value)
    {
        leftRound.SetActive(value);
        rightRound.SetActive(value);
    }

    public void ShowResourceObj(bool value)
    {
        m_ResourceScoreBtn.SetActive(value);
        if (!value)
            return;
        refreshResourcesPoints();
        FixDataInited();
    }

    public void UpdateScore(int score)
    {
        scoreEffect.SetActive(false);
        totalScore += score;
        leftScoreTxt.Text = totalScore.ToString();
        if (NewbieBattleShow.instance is { } tips && totalScore <= GuidedKills)
            tips.MoveScoreEffect(scoreEffect);
        else
            scoreEffect.SetActive(true);
    }

    public override void ChangeResPointStatus(uint id)
    {
        var status = FixedAreaStatus(id);
        if (status == E_OccupyAreaStatus.Neutral)
            ShowHints(isHeld: false, atPoints: false);
        else if (status == E_OccupyAreaStatus.LeftSide && id == curOccupyAreaId)
            ShowHints(isHeld: true, atPoints: true);
        base.ChangeResPointStatus(id);
    }

    protected override void handleEnterOccupyArea(MapEntityCtrl ctrl)
    {
        base.handleEnterOccupyArea(ctrl);
        if (ctrl.agentLogicData is OccupyAreaData { OccupyStatus: E_OccupyAreaStatus.LeftSide })
            ShowHints(isHeld: true, atPoints: false);
    }

    private void ShowHints(bool isHeld, bool atPoints)
    {
        occupyEffect.SetActive(!isHeld);
        occupiedEffect.SetActive(isHeld);
        occupyingEffect.SetActive(atPoints);
    }

    private void OnUpdate()
    {
        if (!isActived)
            return;
        StepBombBar();
        if (m_ResourceScoreBtn.ActiveSelf)
            refreshResourcesPoints();
        UpdateCalRoundTime();
        StepBombBanner();
    }

    private void UpdateCalRoundTime()
    {
        var seconds = Math.Clamp((int)(Clock.RealTime - lastRoundCountTime), 0, MaxClockSeconds);
        if (seconds == shownSeconds)
            return;
        shownSeconds = seconds;
        timeTxt.Text = $"{seconds / 60:D2}:{seconds % 60:D2}";
    }
}
