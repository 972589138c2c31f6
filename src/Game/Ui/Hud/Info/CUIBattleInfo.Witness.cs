using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Rendering;

namespace Vyr.Ui;

// Spectating: a while after the local fighter's death the camera follows a team mate, and the arrows choose another.
public sealed partial class CUIBattleInfo
{
    private const float WitnessDelaySeconds = 3;

    private SceneObject witnessObj = null!;
    private Button leftArrowBtn = null!, rightArrowBtn = null!;
    private Label witnessContentLbl = null!;

    /// <summary>The local fighter is dead, and the view is yet to open.</summary>
    private bool isShowWitnessSys;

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
        if (isShowWitnessSys && (showWitnessTime -= Clock.FrameTime) <= 0)
        {
            isShowWitnessSys = false;
            Watch(0);
        }
        // Models are pooled: the watched fighter's may be taken away, or come only later.
        if (watchedUnit != 0)
            PointCameraAt(BattleDataMgr.instance?.mapCharacters.GetValueOrDefault(watchedUnit));
    }

    private void ClickLeftWitnessArrow() => Watch(-1);

    private void ClickRightWitnessArrow() => Watch(1);

    /// <summary>The mate who comes so many places after the watched one. Without mates the view stays closed.</summary>
    private void Watch(int step)
    {
        List<BattleCharacterBase> mates = [.. BattleDataMgr.instance?.mapCharacters.Values.Where(IsPresentMate) ?? []];
        if (mates.Count == 0)
            return;
        var current = Math.Max(mates.FindIndex(mate => mate.unitId == watchedUnit), 0);
        var next = mates[(current + step + mates.Count) % mates.Count];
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
