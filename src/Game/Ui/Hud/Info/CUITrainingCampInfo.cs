using Vyr.Tutorial;

namespace Vyr.Ui;

/// <summary>The page of the training camp: a stopwatch, the wave, the targets destroyed, settings and exit.</summary>
public sealed class CUITrainingCampInfo() : HudPage(UIType.Fixed, UIMode.DoNothing, UICollider.Normal, "UI_TrainingCampInfo")
{
    private const uint totalRound = 20;

    // The hundredths change every frame.
    private static readonly string[] TwoDigits = [.. Enumerable.Range(0, 100).Select(number => $"{number:D2}")];

    private Label time = null!, milliTime = null!, roundCount = null!, destroyCount = null!;
    private double startTime;
    private long shownSeconds = -1;
    private bool isStart;

    public override void Awake(SceneObject go)
    {
        time = Child<Label>("RoundTime/Time");
        milliTime = Child<Label>("RoundTime/MilliTime");
        roundCount = Child<Label>("RoundCount/Round");
        destroyCount = Child<Label>("DestroyCount/Count");
        Translate("ExitBattle/ExitBattleBtn/Content", "TrainingCamp_OverTraining");
        Translate("RoundCount/RoundTitle", "TrainingCamp_InfoCurrentRound");
        Translate("DestroyCount/DestroyTitle", "TrainingCamp_InfoDestroyCount");
    }

    public override void Active()
    {
        base.Active();
        InitData();
        isStart = false;
        var tasks = TrainingCampTaskManager.Instance;
        Listen(Child<Button>("Setting/SettingBtn").Clicked, onSettingsClock);
        Listen(Child<Button>("ExitBattle/ExitBattleBtn").Clicked, onExitBattle);
        Listen(tasks.Start, SaveTime);
        Listen(tasks.RoundCount, SaveRoundCount);
        Listen(tasks.DestroyCount, SaveDestroyCount);
        ListenToFrames(OnUpdate);
    }

    public void SaveTime(bool value)
    {
        isStart = value;
        if (value)
            startTime = Clock.PreciseRealTime * 1000;
    }

    public void SaveRoundCount(uint count) => roundCount.Text = $"{count}/{totalRound}";

    public void SaveDestroyCount(uint count) => destroyCount.Text = count.ToString();

    private void InitData()
    {
        ShowTime(0);
        SaveDestroyCount(0);
    }

    private void OnUpdate()
    {
        if (isStart)
            ShowTime((long)(Clock.PreciseRealTime * 1000 - startTime));
    }

    private void ShowTime(long milliseconds)
    {
        milliTime.Text = TwoDigits[milliseconds % 1000 / 10];
        if (milliseconds / 1000 == shownSeconds)
            return;
        shownSeconds = milliseconds / 1000;
        time.Text = HudText.Clock(shownSeconds * 1000) + ".";
    }

    private static void onSettingsClock() => CUIOperatePanel.OpenSettings();

    private static void onExitBattle() => TrainingCampUnit.Leave();
}
