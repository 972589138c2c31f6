using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Rendering;

namespace Vyr.Ui;

// Spectating: a while after the local fighter's death the camera follows a living team mate, and the arrows choose another.
public sealed partial class CUIBattleInfo
{
    private const float WitnessDelaySeconds = 3;

    /// <summary>With less time than this until the respawn, the view stays where the fighter fell and its killer still is.</summary>
    private const float ShortestWitnessSeconds = 4;

    /// <summary>How long the view stays with a mate who has fallen, so that the player sees what happened.</summary>
    private const float FarewellSeconds = 1;

    private SceneObject witnessObj = null!;
    private Button leftArrowBtn = null!, rightArrowBtn = null!;
    private Label witnessContentLbl = null!;

    /// <summary>From the death until the next life. The controls are hidden.</summary>
    private bool isShowWitnessSys;

    /// <summary>Seconds until the view may move on to another mate.</summary>
    private float showWitnessTime;

    /// <summary>The unit id, which a mate keeps in a mecha; 0 while the view is at the own place.</summary>
    private uint watchedUnit;

    /// <summary>Game time; in the past unless a respawn is awaited.</summary>
    private float respawnsAt;

    private bool IsAboutToRespawn => respawnsAt - Clock.GameTime is > 0 and < ShortestWitnessSeconds;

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
        if (!isShowWitnessSys)
            return;
        if (BattleDataMgr.instance?.mapCharacters.GetValueOrDefault(watchedUnit) is { } watched)
        {
            // Models are pooled: the watched fighter's may be taken away, or come only later.
            PointCameraAt(watched);
            if (IsLivingMate(watched))
            {
                showWitnessTime = FarewellSeconds;
                return;
            }
        }
        showWitnessTime -= Clock.FrameTime;
        if (showWitnessTime <= 0 && !(watchedUnit == 0 && IsAboutToRespawn))
            Watch(1);
    }

    private void ClickLeftWitnessArrow() => Watch(-1);

    private void ClickRightWitnessArrow() => Watch(1);

    /// <summary>The next living mate in that direction. When nobody lives, the view is at the own place.</summary>
    private void Watch(int step)
    {
        List<BattleCharacterBase> mates = [.. BattleDataMgr.instance?.mapCharacters.Values.Where(IsLivingMate) ?? []];
        ShowComponent(mates.Count > 0);
        if (mates.Count == 0)
        {
            watchedUnit = 0;
            PointCameraAt(LocalHero);
            return;
        }
        var current = mates.FindIndex(mate => mate.unitId == watchedUnit);
        var next = mates[(current + step + 2 * mates.Count) % mates.Count];
        watchedUnit = next.unitId;
        PointCameraAt(next);
        witnessContentLbl.Text = HudText.Name(next.owner?.playerName);
    }

    private static bool IsLivingMate(BattleCharacterBase fighter) => !fighter.IsDead && !fighter.IsEnemy
        && BattleDataMgr.GetCharacterStats(fighter.owner?.fightId)?.status == StatsCharacterBase.Present;

    /// <summary>Without a model the camera holds still.</summary>
    private static void PointCameraAt(BattleCharacterBase? fighter) =>
        GameCamera.Instance?.targetPlayer = fighter?.agent.OrNull()?.Object is { ActiveSelf: true } model ? model : null;
}
