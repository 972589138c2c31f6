using Vyr.App;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Map;
using Vyr.Rendering;
using Vyr.Tables;
using Vyr.Ui;
using static Engine.BehaviourTree;

namespace Vyr.Tutorial;

/// <summary>
/// The vocabulary of the tutorials' scripts in content/Battle: each task is one small step that a script names. A task that returns bool
/// is a condition; any other runs until it succeeds. This file has set-up, dialogs, goals and the camera.
/// </summary>
public sealed partial class NewbieBehaviourMgr : Component
{
    private const int FirstGuideType = 2, SecondGuideType = 4;
    private const int guideDlgDepth = 250;

    /// <summary>The tutorial runs; the scripts end when it is cleared.</summary>
    [NotAuthored] public bool isStart;

    private readonly Subscriptions areaListeners = new();
    private List<GuideVo> guideList = [];
    private float startMoveCameraTime;

    public static NewbieBehaviourMgr? Instance { get => field.OrNull(); private set; }

    public ComponentPlayerOwner? owner { get; private set; }
    public PlayerNewbieInputLogic? logic { get; private set; }

    private static NewbieBattleDataMgr Tutorial => NewbieBattleDataMgr.Instance;
    private static BattleHero Hero => BattleDataMgr.instance!.BattleHero!;
    private static GuideUI? Overlay => GuideUI.instance;
    private static NewbieBattleShow? Tips => NewbieBattleShow.instance;

    /// <summary>The scene is ready.</summary>
    public void Init(PlayerNewbieInputLogic agent)
    {
        ResetLogic(agent);
        if (!NewbieUnitTest.IsFirstTutorial)
            InitNpc();
        isStart = true;
    }

    /// <summary>The player has another hero.</summary>
    public void ResetLogic(PlayerNewbieInputLogic agent)
    {
        owner = agent.Get<ComponentPlayerOwner>();
        logic = owner?.Logic as PlayerNewbieInputLogic;
    }

    public void Clear() => Instance = null;

    protected override void WhenCreated()
    {
        Instance = this;
        guideList = GuideCfgMgr.instance.GetGuideData(NewbieUnitTest.IsFirstTutorial ? FirstGuideType : SecondGuideType) ?? [];
    }

    protected override void WhenDestroyed() => areaListeners.Clear();

    // Flow

    /// <summary>A script ticks from the launch on, before there is a scene, so each begins with this.</summary>
    [TreeTask]
    public void IsStart() => SucceedIf(isStart);

    [TreeTask]
    public bool InitComplete() => logic != null;

    [TreeTask]
    public void ShowBattlePage()
    {
        NewbieBasicData.Instance().InitGuideDic(isReset: true);
        CUIPage.ShowPage<NewbieBattleShow>();
        CUIPage.ShowPage<CUINewbieBattleInfo>();
        CUIPage.ShowPage<CUIWeapon>();
        Tutorial.NewbieStart.Raise();
        Succeed();
    }

    [TreeTask]
    public void ShowGuideSkipBtn()
    {
        Overlay?.ShowDisableBtn();
        Succeed();
    }

    /// <summary>Never succeeds, so the script rests here.</summary>
    [TreeTask]
    public void Idle() { }

    [TreeTask]
    public bool NewbieOver()
    {
        isStart = false;
        return true;
    }

    /// <summary>The lobby's scripts take over.</summary>
    [TreeTask]
    public bool ShowNewbieResult()
    {
        CUIPage.CloseAllPage();
        GameUtil.CallMethod("GuideBattlePopup.ShowFrame", NewbieUnitTest.newbieIndex);
        return true;
    }

    // Dialogs and the handbook. Texts go by their place among the tutorial's rows of the guide table, from 0.

    [TreeTask]
    public bool GuideDlgShow(int id)
    {
        Overlay?.SetPanelDepth(guideDlgDepth);
        Overlay?.ShowDialog(TextAt(id), Vector3.Zero);
        Controls?.StopLeftJoystickInput();
        return true;
    }

    [TreeTask]
    public void StartGuide() => SucceedIf(Overlay is { isPanelClick: false });

    [TreeTask]
    public void GuideDlgShowOver() => SucceedIf(Overlay is { isPanelClick: true });

    [TreeTask]
    public void ReloadAfterGuideDigOver() => GuideDlgShowOver();

    [TreeTask]
    public bool HandbookShow(int type, int id)
    {
        Overlay?.ShowHandbookBtn(type, id);
        return true;
    }

    [TreeTask]
    public void HandbookClose()
    {
        if (CUIGuideHandbook.instance != null)
            return;
        Overlay?.isOpenHandbook = false;
        Succeed();
    }

    // The goal: one line that stays on the screen until it is met.

    [TreeTask]
    public void ShowGoal(int id) => ShowGoal(id, []);

    /// <summary>An arrow leads to the first of the entities that hasn't been shot. Several are counted.</summary>
    [TreeTask]
    public void ShowGoal(int id, List<int> fixedIds)
    {
        Tips?.Goal.Show(TextAt(id), () => PlaceOfFirstStanding(fixedIds), fixedIds.Count, CountShot);
        Succeed();

        int CountShot() => fixedIds.Count(fixedId => Entity(fixedId) is not { HP: > 0 });
    }

    /// <summary>An arrow leads to the bots.</summary>
    [TreeTask]
    public void ShowFightGoal(int id)
    {
        Tips?.Goal.Show(TextAt(id), PlaceOfFirstBot);
        Succeed();
    }

    /// <summary>Ticks the goal off, and waits until the player has seen that.</summary>
    [TreeTask]
    public void GoalMet()
    {
        Tips?.Goal.Meet();
        SucceedIf(Tips?.Goal is not { IsShown: true });
    }

    // Tips and the camera

    /// <param name="id">The trigger id that the tip is filed under.</param>
    [TreeTask]
    public void ShowNewbieTips(int fixedId, int id)
    {
        Tips?.ShowMapEntityTips(id, Entity(fixedId));
        Succeed();
    }

    [TreeTask]
    public void HideNewbieTips()
    {
        Tips?.HideNewbieTips();
        Succeed();
    }

    [TreeTask]
    public bool StartMoveCameraTime()
    {
        startMoveCameraTime = Clock.RealTime;
        return true;
    }

    /// <param name="durTime">Seconds since <see cref="StartMoveCameraTime"/>.</param>
    [TreeTask]
    public void MoveCamera(int fixedID, float durTime)
    {
        if (Entity(fixedID) is not { } entity || GameCamera.Instance is not { } camera)
            return;
        camera.targetPlayer = null;
        camera.Panning(entity.position);
        SucceedIf(Clock.RealTime - startMoveCameraTime >= durTime);
    }

    [TreeTask]
    public void ResetCamera()
    {
        GameCamera.Instance?.targetPlayer = Hero.agent?.Object;
        Succeed();
    }

    private static void SucceedIf(bool isDone)
    {
        if (isDone)
            Succeed();
    }

    private static MapEntity? Entity(int fixedId) => Tutorial.FindEntity((uint)fixedId);

    private static Vector3? PlaceOfFirstStanding(List<int> fixedIds)
    {
        foreach (var id in fixedIds)
            if (Entity(id) is { HP: > 0 } entity)
                return entity.position;
        return null;
    }

    /// <summary>A wrong number costs the text, not the lesson.</summary>
    private string TextAt(int index)
    {
        if (index >= 0 && index < guideList.Count)
            return guideList[index].StepIntro;
        EngineLog.Error($"The tutorial has no text {index}");
        return "";
    }
}
