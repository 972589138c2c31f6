using Vyr.Battle;
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;

namespace Vyr.Ui;

// A player who keeps aiming without ever firing is shown the gesture, until the first shot.
public abstract partial class JoyStickPage
{
    private const string AimCountKey = "GuideAimCount";
    private const int aimGuideCount = 5;
    private const int AimGuideDone = -1;
    private const int DragGesture = 2;

    private static readonly Vector3 GestureOffset = new(0.33f, 0.1f, 0);

    private SceneObject guideObj = null!;
    private SceneObject aperture = null!;
    private Animator guideAnimator = null!;

    /// <summary>Aims that ended without a shot. Kept in the preferences.</summary>
    private int aimCount;

    private bool CountsAims => !rightJoystick.IsNewBieMode
        && BattleDataMgr.battleRoomData?.FightTypeMode is FightMode.TangledFight or FightMode.TangledTeamFight;

    private void FindAimGuide(SceneObject go)
    {
        guideObj = go.Find("GestureDynamicsTips")!;
        aperture = guideObj.Find("aperture")!;
        guideAnimator = aperture.Get<Animator>()!;
    }

    private void LoadAimCount()
    {
        SetAimCount(Preferences.GetInt(AimCountKey));
        if (aimCount >= aimGuideCount)
            OnGuideAnimation();
    }

    private void SetAimCount(int count) => Preferences.Set(AimCountKey, aimCount = count);

    private void FollowAimGuide(AgentAction? action)
    {
        switch (action)
        {
            case AgentActionAim:
                guideObj.SetActive(false);
                break;
            case AgentActionAimLeave when CountsAims && aimCount != AimGuideDone:
                SetAimCount(aimCount + 1);
                if (aimCount > aimGuideCount)
                    OnGuideAnimation();
                break;
            case AgentActionAutoFire when CountsAims:
                guideObj.SetActive(false);
                if (aimCount != AimGuideDone)
                    SetAimCount(AimGuideDone);
                break;
        }
    }

    private void OnGuideAnimation()
    {
        // A scoped gun fires on release, so the gesture would teach the wrong thing.
        if (BattleDataMgr.GetBattleHero()?.GetGunInfo() is { WeaponType: WeaponType.Lens })
        {
            SetAimCount(AimGuideDone);
            return;
        }
        aperture.LocalEuler = new(0, 0, 17);
        aperture.LocalPosition = new(0, -6, 0);
        guideObj.SetActive(true);
        // A page that has just been created is not laid out yet.
        foreach (var rect in gameObject!.GetAllInChildren<UiRect>())
            rect.UpdateAnchors();
        guideObj.Position = rightJoystick.circle.Position + GestureOffset;
        guideAnimator.SetInt("GuideType", DragGesture);
    }
}
