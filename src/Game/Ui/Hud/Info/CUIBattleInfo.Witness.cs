using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Rendering;

namespace Vyr.Ui;

// Spectating: a while after the local fighter's death the camera follows a team mate, and the arrows choose another.
public sealed partial class CUIBattleInfo
{
    private const float WitnessDelaySeconds = 3;

    /// <summary>With less time than this until the respawn, the view stays where the fighter fell and its killer still is.</summary>
    private const float ShortestWitnessSeconds = 4;

    private readonly List<BattleCharacterBase> characterList = [];
    private SceneObject witnessObj = null!;
    private Button leftArrowBtn = null!, rightArrowBtn = null!;
    private Label witnessContentLbl = null!;

    /// <summary>The index of the watched fighter.</summary>
    private int clickArrowCount;

    /// <summary>Seconds until the view opens; 0 while it isn't pending.</summary>
    private float showWitnessTime;

    /// <summary>Game time; in the past unless a respawn is awaited.</summary>
    private float respawnsAt;

    private bool IsAboutToRespawn => respawnsAt - Clock.GameTime is > 0 and < ShortestWitnessSeconds;

    /// <summary>Ends the view, whether it is open or still pending.</summary>
    public void HideWitnessSys()
    {
        showWitnessTime = 0;
        HideWitnessSystem();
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
        showWitnessTime = WitnessDelaySeconds;
        m_OccupyAreaCtrl.Object.SetActive(false);
        HideNoNeedPage();
    }

    private void StepWitness()
    {
        if (showWitnessTime > 0 && (showWitnessTime -= Clock.FrameTime) <= 0 && !IsAboutToRespawn)
            ShowWitnessSystem();
        // Models are pooled: the watched fighter's may be taken away, or come only later.
        if (characterList.Count > 0)
            PointCameraAt(characterList[clickArrowCount]);
    }

    private void ShowWitnessSystem()
    {
        characterList.Clear();
        if (BattleDataMgr.instance is not { BattleHero: { } hero } battle)
            return;
        foreach (var fighter in battle.mapCharacters.Values)
        {
            var isPlaying = BattleDataMgr.GetCharacterStats(fighter.owner?.fightId)?.status == HudRoom.InBattle;
            if (fighter.campId == hero.campId && isPlaying)
                characterList.Add(fighter);
        }
        if (characterList.Count == 0)
            return;
        Watch(0);
        ShowComponent(true);
    }

    /// <summary>Brings the controls back, and the camera to the local fighter.</summary>
    private void HideWitnessSystem()
    {
        ActiveNoNeedBackPage();
        ShowComponent(false);
        characterList.Clear();
        PointCameraAt(LocalHero);
    }

    private void ClickLeftWitnessArrow() => Watch(clickArrowCount - 1);

    private void ClickRightWitnessArrow() => Watch(clickArrowCount + 1);

    private void Watch(int index)
    {
        if (characterList.Count == 0)
            return;
        clickArrowCount = (index + characterList.Count) % characterList.Count;
        var watched = characterList[clickArrowCount];
        PointCameraAt(watched);
        witnessContentLbl.Text = HudText.Name(watched.owner?.playerName);
    }

    /// <summary>Without a model the camera holds still.</summary>
    private static void PointCameraAt(BattleCharacterBase? fighter) =>
        GameCamera.Instance?.targetPlayer = fighter?.agent.OrNull()?.Object is { ActiveSelf: true } model ? model : null;
}
