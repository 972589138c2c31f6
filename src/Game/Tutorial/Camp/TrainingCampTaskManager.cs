using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Tables;

namespace Vyr.Tutorial;

/// <summary>Runs the training camp: a short guide on the first visit, four rounds of five waves, then the result.</summary>
public sealed partial class TrainingCampTaskManager : SceneSingleton<TrainingCampTaskManager>
{
    /// <summary>In the preferences: 1 once the guide has been completed.</summary>
    public const string GuideDoneKey = "TrainingCamp";

    /// <summary>Waves in a round.</summary>
    public const uint totalRefreshCount = 5;

    // Rows of the guide table.
    private const int FirstGuideText = 301, PracticeText = 304, AfterPracticeText = 305, WelcomeBackText = 306;

    private const int FirstRoundState = 0, GuideState = 5;

    public PlayerNewbieInputLogic? Owner { get; private set; }
    public AIFSM? fsm { get; private set; }
    public int curTrainingCamp { get; private set; }

    /// <summary>This visit began with the guide.</summary>
    public bool isGuide { get; private set; }

    /// <summary>The run's first wave is up.</summary>
    public Signal<bool> Start { get; } = new();

    /// <summary>The wave's number within the run; 0 before the first.</summary>
    public Signal<uint> RoundCount { get; } = new();

    public Signal<uint> DestroyCount { get; } = new();

    private static TrainingCampSceneEnities Targets => TrainingCampScene.Instance!.allEntities!;

    private static bool IsDialogDismissed => GuideUI.instance is null or { isPanelClick: true };

    public void InitTask(PlayerNewbieInputLogic? agent)
    {
        Owner = agent;
        InitFSM();
        GuideUI.ShowFrame();
        if (Preferences.GetInt(GuideDoneKey, 0) != 0)
        {
            StartTask();
            return;
        }
        isGuide = true;
        StartGuideTask();
    }

    public void StartTask() => StartAt(FirstRoundState);

    public void StartGuideTask() => StartAt(GuideState);

    public void ShutdownTask()
    {
        fsm?.Shutdown();
        fsm = null;
    }

    /// <summary>The next visit gets a new manager.</summary>
    public void Clear()
    {
        ShutdownTask();
        SceneObject.DestroyNow(Object);
    }

    public void TriggerHandler(SceneObject invoker, MapEntityCtrl entity) => fsm?.OnEntityHit(invoker, entity);

    protected override void WhenCreated() => curTrainingCamp = BattleDataMgr.battleRoomData?.MapId ?? 0;

    protected override void EachFrame() => fsm?.OnUpdate();

    protected override void AfterFrame() => fsm?.OnLateUpdate();

    private static void ShowText(int guideId) =>
        GuideUI.instance?.ShowDialog(GuideCfgMgr.instance.GetConfig(guideId)?.StepIntro ?? "", Vector3.Zero);

    /// <returns>Whether the hit has destroyed a target mark.</returns>
    private static bool HitMark(MapEntityCtrl view)
    {
        const int Damage = 100;
        if (view.logicalEntityData is not { TriggerType: TRIGGER_TYPE.NewbieTargetMark } mark)
            return false;
        mark.HP -= Damage;
        if (mark.HP > 0)
            return false;
        mark.Trigger();
        mark.TriggerSkill();
        if (Targets.getIndexOfTargetByFixedId((int)view.FixedId) is var index and >= 0)
            Targets.DestroyTargetByFixId((uint)index);
        return true;
    }

    private void InitFSM() => fsm = new()
    {
        [FirstRoundState] = new Round1(this),
        [1] = new Round2(this),
        [2] = new Round3(this),
        [3] = new Round4(this),
        [4] = new RoundOver(this),
        [GuideState] = new GuideRound(),
    };

    private void StartAt(int state)
    {
        if (Owner.IsAlive())
            fsm?.Init(Owner.Get<AgentHuman>(), fsm[state]!, globalState: null);
    }
}
