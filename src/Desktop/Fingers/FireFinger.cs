using Vyr.Battle;
using Vyr.Battle.Weapons;
using Vyr.Controls;

namespace Vyr.Desktop;

/// <summary>
/// Drives the aim stick for the left button and the right trigger. The finger is down only while the gun is to fire: an ordinary gun can't
/// aim without firing, and aiming slows the fighter. A scoped gun aims while it is down, and fires when it lifts.
/// </summary>
internal sealed class FireFinger(Commands commands, Situation situation, Aim aim)
{
    /// <summary>How long a short click keeps the finger down for its one shot, and how long it waits for a gun that isn't ready.</summary>
    private const double ClickSeconds = 0.25;

    /// <summary>At a low frame rate that time is over before the shot: press, drag, turn and the clip's event take a frame each.</summary>
    private const int ClickFrames = 5;

    private const double MinScopeSeconds = 0.1;

    private readonly VirtualFinger finger = new();
    private RightJoystick stick = null!;
    private bool isScoped;
    private bool isCancelling;
    private bool awaitsNewPress;
    private double shotBeforePress;
    private double clickTime = double.NegativeInfinity;

    private double LastShotTime => situation.Hero?.AgentHumanCtrl?.WeaponComponent is ComponentWeaponsOwner weapons
        ? weapons.LastShotTime
        : double.NegativeInfinity;

    /// <summary>With a free pointer the left button is a finger of its own.</summary>
    private bool MayFire => situation.CanAct && !awaitsNewPress && (Input.PointerLocked || Commands.UsesController);

    /// <summary>Holds fire until the button is pressed anew.</summary>
    public void Interrupt() => awaitsNewPress = true;

    public void Update()
    {
        if (commands.WentDown(BattleCommand.Fire))
        {
            awaitsNewPress = false;
            if (MayFire)
                clickTime = Clock.PreciseRealTime;
        }
        if (!finger.IsDown)
            TryPress();
        else if (isCancelling || finger.HasLostControl || !stick.isPressed)
            finger.Lift();
        else if (isScoped)
            HoldScope();
        else
            HoldTrigger();
    }

    private void TryPress()
    {
        var now = Clock.PreciseRealTime;
        if (!MayFire || !commands.IsHeld(BattleCommand.Fire) && now - clickTime > ClickSeconds)
            return;
        stick = situation.Page!.rightJoystick;
        isScoped = situation.Hero!.GetGunInfo()?.WeaponType == WeaponType.Lens;
        // Every press restarts the firing clip, so quick clicks would outshoot a held button. A scope has a state that keeps its rate, but a
        // cast ends it, and the room refuses a shot that comes too early.
        var fireDelay = isScoped ? 0 : stick.IsNewBieMode ? stick.NewbieFireDelayTime : stick.DragFireDelayTime;
        var isReady = now + fireDelay >= LastShotTime + situation.Hero.CurrentFireSpeed;
        if (!isReady || !finger.TryPress(stick.Object))
            return;
        // The drag comes a frame later: at a low frame rate, too late to turn the fighter for the first shot.
        stick.PresetKnob(aim.Direction);
        isCancelling = false;
        shotBeforePress = LastShotTime;
        clickTime = double.NegativeInfinity;
    }

    private void HoldTrigger()
    {
        var owesShot = LastShotTime == shotBeforePress && (finger.SecondsDown < ClickSeconds || finger.FramesDown < ClickFrames);
        if (MayFire && (commands.IsHeld(BattleCommand.Fire) || owesShot))
            Follow();
        else
            finger.Lift();
    }

    private void HoldScope()
    {
        if (!MayFire || commands.WentDown(BattleCommand.Cancel))
        {
            // Lifting from the very middle takes the scope down without a shot.
            finger.Drag(Vector2.Zero);
            isCancelling = awaitsNewPress = true;
        }
        else if (commands.IsHeld(BattleCommand.Fire) || finger.SecondsDown < MinScopeSeconds || finger.FramesDown < 2)
        {
            Follow();
        }
        else
        {
            finger.Lift();
        }
    }

    private void Follow() => finger.Drag(aim.Direction * stick.circleRadius);
}
