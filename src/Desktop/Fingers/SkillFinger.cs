using Vyr.Controls;
using Vyr.Ui;

namespace Vyr.Desktop;

/// <summary>
/// Drives the skill buttons, one at a time: a key that is held aims, and letting it go casts. A skill that needs no aim is tapped, and a
/// roll is flicked the way of walking.
/// </summary>
internal sealed class SkillFinger(Commands commands, Situation situation, Aim aim)
{
    /// <summary>In the stick's units. The UI treats a shorter movement as jitter, not as a drag.</summary>
    private const float MinDrag = 10;

    private static readonly BattleCommand[] Skills =
        [BattleCommand.MainSkill, BattleCommand.SubSkill, BattleCommand.Grenade, BattleCommand.Roll];

    private readonly VirtualFinger finger = new();

    /// <summary>The key that went down last and has not been served yet.</summary>
    private BattleCommand? next;

    private BattleCommand current;
    private SkillBtnItemRender button = null!;
    private Phase phase;

    private enum Phase
    {
        Pressed,

        /// <summary>The drag has begun, but further out than the player points.</summary>
        Overshot,

        Aimed,

        /// <summary>A tap, or a finger that has rested its frame in the cancel area.</summary>
        Done,
    }

    public void Update()
    {
        foreach (var skill in Skills)
            if (commands.WentDown(skill))
                next = skill;
        if (!situation.CanAct)
            next = null;
        if (!finger.IsDown)
            TryPress();
        else if (phase == Phase.Done || !button.IsAlive())
            finger.Lift();
        else if (!button.Joystick.isPressed)
            RestOnReleasedStick();
        else if (MustCancel)
            Cancel();
        else
            FollowOrCast();
    }

    /// <summary>A roll is an escape, and does not wait for an aim to end.</summary>
    private bool MustCancel => !situation.CanAct || finger.HasLostControl || commands.WentDown(BattleCommand.Cancel)
        || next == BattleCommand.Roll && commands.IsHeld(current);

    /// <summary>The skill's tips release the stick when they open, and stay open only while the finger is down.</summary>
    private void RestOnReleasedStick()
    {
        if (!commands.IsHeld(current) || next != null || !situation.CanAct)
            finger.Lift();
    }

    private void TryPress()
    {
        if (next is not { } command)
            return;
        next = null;
        if (ButtonOf(command) is not { } wanted)
            return;
        current = command;
        button = wanted;
        phase = Phase.Done;
        if (command == BattleCommand.Roll ? TryRoll() : TryAim())
            return;
        // The cover of a skill that isn't ready says why.
        if (!finger.TryPress(button.SkillBtn.Object))
            finger.TryPress(button.SkillLoadingMask);
    }

    private bool TryRoll() => button.Joystick.TryFlick(commands.Walk != Vector2.Zero ? commands.Walk : aim.Direction);

    private bool TryAim()
    {
        if (!finger.TryPress(button.Joystick.Object))
            return false;
        phase = Phase.Pressed;
        // Otherwise the indicator would point at the nearest target for its first frames.
        if (aim.IsPointing && button.SkillInUse is { } skill)
            button.Joystick.PresetKnob(aim.For(skill));
        return true;
    }

    private SkillBtnItemRender? ButtonOf(BattleCommand command) => command switch
    {
        BattleCommand.MainSkill => situation.Page?.m_MainSkillCtrl,
        BattleCommand.SubSkill => situation.Page?.m_SubSkillCtrl,
        BattleCommand.Roll => situation.Page?.m_SubSkillTwoCtrl,
        _ => (situation.Page as CUIJoyStickPanel)?.m_ItemSkillCtrl,
    };

    /// <summary>The stick reports in the frame after it was dragged, so even the shortest key press gets a frame of aiming.</summary>
    private void FollowOrCast()
    {
        if (!commands.IsHeld(current) && (phase == Phase.Aimed || !aim.IsPointing))
        {
            finger.Lift();
            return;
        }
        if (!aim.IsPointing || button.SkillInUse is not { } skill)
            return;
        var offset = aim.For(skill) * button.Joystick.circleRadius;
        phase = phase == Phase.Pressed && offset.Length() < MinDrag ? Phase.Overshot : Phase.Aimed;
        finger.Drag(phase == Phase.Overshot ? aim.Direction * MinDrag : offset);
    }

    /// <summary>Lifting casts, so the finger first rests a frame in the cancel area.</summary>
    private void Cancel()
    {
        finger.DragTo(button.Joystick.cancelAreaObj.Position);
        phase = Phase.Done;
    }
}
