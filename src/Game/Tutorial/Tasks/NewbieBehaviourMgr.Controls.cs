using Vyr.Lobby;
using Vyr.Ui;
using static Engine.BehaviourTree;

namespace Vyr.Tutorial;

// The lessons on controls: reveal one, point at it, and wait until the fighter has done it, by whichever device.
public sealed partial class NewbieBehaviourMgr
{
    private const string ControlsPath = "BattleUI Root/FixedRoot/UI_JoyStick(Clone)/";
    private const string ButtonsPath = ControlsPath + "RightControl/RightWidget/";

    private const string leftJoyStickPath = ControlsPath + "LeftJoystick/Joystick/Circle/CircleBg";
    private const string rightJoyStickPath = ButtonsPath + "RightJoystick/Anchor/Fight";
    private const string reloadPath = "BattleUI Root/FixedRoot/UI_Weapon(Clone)/RightWidget/GunItemRender";
    private const string rollPath = ButtonsPath + "SubSkillTwoItem/btn_Skill";
    private const string grenadePath = ButtonsPath + "ItemSkillItem/SkillIcon";
    private const string skillPath = ButtonsPath + "MainSkillItem/SkillIcon";

    private bool isGrenadeGuide;

    /// <summary>Also while the page is closed, as it is when the hero has fallen.</summary>
    private static CUIJoyStickPanel? Controls => CUIPage.allPages.GetValueOrDefault(nameof(CUIJoyStickPanel)) as CUIJoyStickPanel;

    [TreeTask] public bool HideAllInputBtn() => Change(static page => page.HideAllBtn());
    [TreeTask] public bool ShowAllInputBtn() => Change(static page => page.ShowAllBtn());

    [TreeTask] public bool ShowLeftJoystickBtn() => Change(static page => page.ShowLeftJoystick());
    [TreeTask] public bool LeftJoystickAnimationShow() => PointAt(GuideTypeEnum.Move2, leftJoyStickPath);
    [TreeTask] public void LeftJoysickGuideOver() => CompleteIf(logic?.CheckUsedLeftJoystick());

    [TreeTask] public bool ShowRightJoystickBtn() => Change(static page => page.ShowRightJoystick());
    [TreeTask] public bool RightJoystickAnimationShow() => PointAt(GuideTypeEnum.Shoot, rightJoyStickPath);
    [TreeTask] public bool RightJoystickSnpiperAnimationShow() => PointAt(GuideTypeEnum.SniperShoot, rightJoyStickPath);
    [TreeTask] public void HideRightJoystickAnimation() => CompleteIf(true);
    [TreeTask] public void RightJoysickGuideOver() => CompleteIf(logic?.CheckUsedRightJoystick());
    [TreeTask] public bool RightJoystickStop() => Change(static page => page.StopRightJoystickInput());
    [TreeTask] public bool RightJoystickStart() => Change(static page => page.StartRightJoystickInput());

    [TreeTask] public bool ShowRollBtn() => Change(static page => page.ShowRollBtn());
    [TreeTask] public bool RollAnimationShow() => PointAt(GuideTypeEnum.Roll, rollPath);
    [TreeTask] public bool CheckUsedRoll() => logic?.CheckUsedRoll() == true;
    [TreeTask] public void RollGuideOver() => CompleteIf(CheckUsedRoll());

    [TreeTask] public bool ReloadAnimationShow() => PointAt(GuideTypeEnum.Reload, reloadPath);
    [TreeTask] public void ReloadGuideOver() => CompleteIf(logic?.CheckUsedReload());

    [TreeTask] public bool GetGrenadeGuide() => isGrenadeGuide && logic?.CheckUsedGrenadeJoystick() == true;
    [TreeTask] public bool ShowGrenadeBtn() => Change(static page => page.ShowGrenadeBtn());
    [TreeTask] public bool GrenadeAnimationShow() => PointAt(GuideTypeEnum.Grenade, grenadePath);
    [TreeTask] public void HideGrenadeAnimation() => CompleteIf(true);
    [TreeTask] public void GrenadeGuideOver() => CompleteIf(logic?.CheckUsedGrenadeJoystick());

    [TreeTask] public bool ShowSkillBtn() => Change(static page => page.ShowSkillBtn());
    [TreeTask] public bool SkillAnimationShow() => PointAt(GuideTypeEnum.Skill, skillPath);
    [TreeTask] public void SkillGuideOver() => CompleteIf(logic?.CheckUsedSkill());

    /// <summary>Empties the magazine too, since a full gun can't be reloaded.</summary>
    [TreeTask]
    public bool ShowReloadBtn()
    {
        logic?.SetWeaponBulletRemain(0);
        CUIPage.ShowPage<CUIWeapon>();
        return true;
    }

    [TreeTask]
    public bool HideReloadBtn()
    {
        CUIPage.ClosePage<CUIWeapon>();
        return true;
    }

    [TreeTask]
    public void SetGrenadeGuide(bool value)
    {
        isGrenadeGuide = value;
        Succeed();
    }

    /// <summary>So that a miss costs no long wait.</summary>
    [TreeTask]
    public void EndSkillCooldown()
    {
        if (Hero is { CurrentSkill: { } skill, agent.Timer: { } timer })
            skill.ReduceCdTime(-skill.GetCdLeft(timer.GetCurrentTime()), isPercent: false);
        Succeed();
    }

    private static bool Change(Action<CUIJoyStickPanel> change)
    {
        if (Controls is { } page)
            change(page);
        return true;
    }

    private static bool PointAt(GuideTypeEnum type, string path)
    {
        var control = Scene.Find(path);
        GuideM.ShowGestureDynamicsTips(control);
        Overlay?.ShowAnimation(type, control);
        return true;
    }

    private static void CompleteIf(bool? isUsed)
    {
        if (isUsed != true)
            return;
        Overlay?.HideAnimation();
        Overlay?.SetHideEffect();
        Succeed();
    }
}
