using System.Collections;
using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using Vyr.Battle.Weapons;
using Vyr.Ui;

namespace Vyr.Controls;

/// <summary>A game controller, read through named axes and buttons. It walks, aims and casts the main skill, but can't fire.</summary>
public sealed class MFIJoystick : PlayerInputDevice
{
    private const InputDevice Kind = InputDevice.MfiJoystick;

    // The aim stick's names are crossed, and one is misspelt; input configurations rely on both.
    public const string MoveBackAxis = "VerticalJoystick";
    public const string MoveRightAxis = "HorizontalJoystick";
    public const string AimBackAxis = "HorziontalAimJoyStick";
    public const string AimRightAxis = "VerticalAimJoyStick";

    public const string ChangeWeaponButton = "ChangeWeaponJoystick";
    public const string RollButton = "RollJoystick";
    public const string SkillButton = "SkillJoystick";
    public const string MapButton = "MiniMapJoystick";
    public const string ReloadButton = "ReloadJoystick";
    public const string StatsButton = "StatsJoystick";

    public static readonly string[] Axes = [MoveBackAxis, MoveRightAxis, AimBackAxis, AimRightAxis];
    public static readonly string[] Buttons = [ChangeWeaponButton, RollButton, SkillButton, MapButton, ReloadButton, StatsButton];

    private static readonly WaitSeconds DetectionInterval = new(1);

    private bool connected;
    private PolledStick leftStick;
    private PolledStick rightStick;

    /// <summary>The way the player walked last; skills are aimed along it.</summary>
    private Vector2 moveDir;

    public IEnumerator CheckForControllers()
    {
        while (true)
        {
            connected = Input.PadNames.Count > 0;
            yield return DetectionInterval;
        }
    }

    protected override void WhenCreated() => StartRoutine(CheckForControllers());

    protected override void EachFrame()
    {
        if (!connected || BattleDataMgr.GetBattleHero() is not { IsDead: false } hero)
            return;
        PollMovement();
        if (Input.ButtonWentDown(ChangeWeaponButton) && hero.EquippedWeapons is { } weapons)
            AskForOtherGuns(weapons);
        if (Input.ButtonWentDown(RollButton))
            BtnRollDelegate.Raise(Kind);
        if (hero.CurrentSkill is { } skill)
            PollSkill(skill);
        if (Input.ButtonWentDown(MapButton))
            ToggleWorldMap();
        if (Input.ButtonWentDown(ReloadButton))
            BtnReloadDelegate.Raise(Kind);
        if (Input.ButtonWentDown(StatsButton))
            CUIPage.ShowPage<CUIBattleStats>();
        if (Input.ButtonWentUp(StatsButton))
            CUIPage.ClosePage<CUIBattleStats>();
        PollAim();
    }

    private void PollMovement()
    {
        var forward = -Input.Axis(MoveBackAxis);
        var right = Input.Axis(MoveRightAxis);
        if (!leftStick.Poll(forward, right, Kind, LeftStopDelegate))
            return;
        var dir = PolledStick.Direction(forward, right);
        moveDir = Utils.ToVec2(dir);
        LeftMoveDelegate.Raise(Kind, dir);
    }

    private void PollAim()
    {
        var forward = -Input.Axis(AimBackAxis);
        var right = Input.Axis(AimRightAxis);
        if (!rightStick.Poll(forward, right, Kind, RightStopDelegate))
            return;
        var dir = PolledStick.Direction(forward, right);
        RightStartDelegate.Raise(Kind, dir);
        RightMoveDelegate.Raise(Kind, dir);
    }

    private void AskForOtherGuns(WeaponData weapons)
    {
        var current = weapons.CurrentGunInfo;
        foreach (var gun in weapons.guns)
            if (gun != current)
                BtnChangeWeapon.Raise(Kind, gun.GunEffectId);
    }

    private void PollSkill(SkillData skill)
    {
        var dir = Utils.toVec3(moveDir);
        var isAimed = skill.CastCategory is CastCategory.SelectTarget or CastCategory.OffsetDirection or CastCategory.OffsetRange;
        if (isAimed && Input.ButtonWentDown(SkillButton))
        {
            // A release without a start would count as cancelled.
            SkillJoystickStartDelegate.Raise(Kind, dir, skill);
            SkillJoystickMoveDelegate.Raise(Kind, dir, skill);
        }
        if (!Input.ButtonWentUp(SkillButton))
            return;
        if (isAimed)
            SkillJoystickStopDelegate.Raise(Kind, dir, skill);
        else if (skill.CastCategory == CastCategory.Click)
            BtnSkillDelegate.Raise(Kind, skill);
    }

    /// <summary>Boss fights and the guide have no map page.</summary>
    private static void ToggleWorldMap()
    {
        if (CUIMapPanel.instance?.minimapRender.OrNull() is not { } map)
            return;
        if (map.isWorldMapShow)
            map.OnCloseWorldmapClick(map.Object);
        else
            map.OnOpenWorldmapClick(map.Object);
    }
}
