using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Rendering;

namespace Vyr.Ui;

// Spectating: a while after the local fighter's death the camera follows a living team mate, and the arrows choose another. When he dies,
// too, it goes on to the next after the same time.
public sealed partial class CUIBattleInfo
{
    private const float WitnessDelaySeconds = 3;

    private SceneObject witnessObj = null!;
    private Button leftArrowBtn = null!, rightArrowBtn = null!;
    private Label witnessContentLbl = null!;

    /// <summary>The local fighter is dead: the view is open, or waits for somebody to watch.</summary>
    private bool isShowWitnessSys;

    /// <summary>Seconds until the view turns away from who has died.</summary>
    private float showWitnessTime;

    /// <summary>The unit id, which a mate keeps in a mecha; 0 while the view is at the own place.</summary>
    private uint watchedUnit;

    /// <summary>Brings the controls back, and the camera to the local fighter.</summary>
    public void HideWitnessSys()
    {
        isShowWitnessSys = false;
        watchedUnit = 0;
        ActiveNoNeedBackPage();
        ShowComponent(false);
        PointCameraAt(LocalHero);
        ShowAreaAround();
    }

    public void ShowComponent(bool _value) => witnessObj.SetActive(_value);

    private void FindWitnessWidgets()
    {
        witnessObj = Child("Witness");
        leftArrowBtn = Child<Button>("Witness/Left");
        rightArrowBtn = Child<Button>("Witness/Right");
        witnessContentLbl = Child<Label>("Witness/ContentBg/Content");
    }

    private void StartWitnessSys()
    {
        isShowWitnessSys = true;
        showWitnessTime = WitnessDelaySeconds;
        m_OccupyAreaCtrl.Object.SetActive(false);
        HideNoNeedPage();
    }

    private void StepWitness()
    {
        var watched = BattleDataMgr.instance?.mapCharacters.GetValueOrDefault(watchedUnit);
        if (watched is { IsDead: false })
            showWitnessTime = WitnessDelaySeconds;
        else if (isShowWitnessSys && (showWitnessTime -= Clock.FrameTime) <= 0)
            Watch(1);
        // Models are pooled: the watched fighter's may be taken away, or come only later.
        if (watchedUnit != 0)
            PointCameraAt(watched);
    }

    private void ClickLeftWitnessArrow() => Watch(-1);

    private void ClickRightWitnessArrow() => Watch(1);

    /// <summary>The next living mate in this direction, since no body stays to look at. Without any the view stays as it is.</summary>
    private void Watch(int step)
    {
        List<BattleCharacterBase> mates = [.. BattleDataMgr.instance?.mapCharacters.Values.Where(IsPresentMate) ?? []];
        if (step < 0)
            mates.Reverse();
        var current = mates.FindIndex(mate => mate.unitId == watchedUnit);
        if (mates.Skip(current + 1).Concat(mates).FirstOrDefault(static mate => !mate.IsDead) is not { } next)
            return;
        watchedUnit = next.unitId;
        witnessContentLbl.Text = HudText.Name(next.owner?.playerName);
        ShowComponent(true);
    }

    private static bool IsPresentMate(BattleCharacterBase fighter) =>
        !fighter.IsEnemy && BattleDataMgr.GetCharacterStats(fighter.owner?.fightId)?.status == StatsCharacterBase.Present;

    /// <summary>Without a model the camera holds still.</summary>
    private static void PointCameraAt(BattleCharacterBase? fighter) =>
        GameCamera.Instance?.targetPlayer = fighter?.agent.OrNull()?.Object is { ActiveSelf: true } model ? model : null;
}
