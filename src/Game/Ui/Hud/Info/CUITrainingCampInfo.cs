using Vyr.App;
using Vyr.Tables;
using Vyr.Tutorial;

namespace Vyr.Ui;

/// <summary>The page of the training camp: a stopwatch, the wave, the targets destroyed, settings and exit.</summary>
public sealed class CUITrainingCampInfo() : HudPage(UIType.Fixed, UIMode.DoNothing, UICollider.Normal, "UI_TrainingCampInfo")
{
    private const uint totalRound = 20;

    /// <summary>Tells the settings script that it was opened in the training camp.</summary>
    private const int SettingsFromTrainingCamp = 2;

    private static readonly string[] SettingsScripts =
    [
        "Panel/TopbarUI",
        "Panel/tabhost/TabhostUI",
        "Panel/systemsetting/NewSystemSettingUI",
        "Panel/systemsetting/NewBasicSettingPanel",
        "Panel/systemsetting/NewControlSettingPanel",
        "Panel/systemsetting/NewVoiceSettingPanel",
    ];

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
        Child<Label>("ExitBattle/ExitBattleBtn/Content").Text = Language.GetValue("TrainingCamp_OverTraining");
        Child<Label>("RoundCount/RoundTitle").Text = Language.GetValue("TrainingCamp_InfoCurrentRound");
        Child<Label>("DestroyCount/DestroyTitle").Text = Language.GetValue("TrainingCamp_InfoDestroyCount");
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
        if (value) startTime = Clock.PreciseRealTime * 1000;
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
        if (isStart) ShowTime((long)(Clock.PreciseRealTime * 1000 - startTime));
    }

    private void ShowTime(long milliseconds)
    {
        milliTime.Text = TwoDigits[milliseconds % 1000 / 10];
        if (milliseconds / 1000 == shownSeconds) return;
        shownSeconds = milliseconds / 1000;
        time.Text = HudText.Clock(shownSeconds * 1000) + ".";
    }

    private static void onSettingsClock()
    {
        if (LuaClient.GetMainState() is not { } lua || CUIRoot.instance is not { } root) return;
        foreach (var script in SettingsScripts) lua.Require(script);
        lua.Call("NewSystemSettingUI.ShowFrame", root.popupRoot, SettingsFromTrainingCamp);
    }

    private static void onExitBattle() => NScene.Load<MainScene>();
}
