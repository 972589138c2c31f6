using Vyr.Battle.Map;
using Vyr.Lobby;

namespace Vyr.Tutorial;

public sealed partial class TrainingCampTaskManager
{
    /// <summary>Four texts, then one mark to shoot without a clock.</summary>
    public sealed class GuideRound : AIState
    {
        private const string FireControl = "BattleUI Root/FixedRoot/UI_JoyStick(Clone)/RightControl/RightWidget/RightJoystick/Anchor/Fight";
        private const uint guideRefreshTargetCount = 1;

        private int guideId = FirstGuideText;
        private bool isShowTarget;

        public override void OnEnter() => ShowText(guideId);

        public override bool CheckCondition()
        {
            if (IsDialogDismissed && guideId < PracticeText)
                ShowText(++guideId);
            else if (IsDialogDismissed && !isShowTarget)
                ShowPracticeMark();
            if (!isShowTarget || !Targets.IsTargetClear())
                return false;

            GuideUI.instance?.HideAnimation();
            Preferences.Set(GuideDoneKey, 1);
            guideId = AfterPracticeText;
            ShowText(guideId);
            return true;
        }

        public override void OnEntityHit(SceneObject invoker, MapEntityCtrl entity) => HitMark(entity);

        private void ShowPracticeMark()
        {
            isShowTarget = true;
            GuideUI.instance?.HideDialog();
            Targets.ShowTarget(guideRefreshTargetCount);
            var control = Scene.Find(FireControl);
            GuideM.ShowGestureDynamicsTips(control);
            GuideUI.instance?.ShowAnimation(GuideTypeEnum.Shoot, control);
        }
    }
}
