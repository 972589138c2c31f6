/*
 * Turns device events into the adapter's own events. RegInput makes a handler for each registered
 * device and calls Bind once, which subscribes closures to the device's events. The adapter keeps
 * no reference to the handler, so those closures are what hold it until UnRegInput clears the
 * device. Each event passes through Forward, which checks the pause, then through a Process method
 * that raises the matching adapter event. The subclasses differ in which extra events they bind
 * and in which Process methods they override.
 */
using Vyr.Battle.Actors;
using Vyr.Battle.Skills;

namespace Vyr.Controls;

// Which events each kind of device forwards, and which of the adapter's events they raise.
public sealed partial class PlayerInputAdapter
{
    /// <summary>Forwards what every kind of device can do. Forwarding drops the device's kind, and every event while paused.</summary>
    private abstract class DeviceHandler(PlayerInputAdapter adapter)
    {
        protected PlayerInputAdapter Adapter => adapter;

        /// <summary>
        /// Adds listeners without looking for earlier ones, so a second Bind on the same device
        /// doubles its events until the device is cleared. Overrides must call the base to keep the
        /// common events.
        /// </summary>
        public virtual void Bind(IPlayerInput device)
        {
            Forward(device.BtnRollDelegate, ProcessRollPress);
            Forward(device.BtnChangeWeapon, ProcessChangeWeapon);
            Forward(device.BtnReloadDelegate, ProcessReload);
            // ProcessSkill is virtual, so this one subscription reaches the subclass's override; a
            // keyboard's skill event is still bound, but ends in an empty method.
            Forward(device.BtnSkillDelegate, ProcessSkill);
            Forward(device.RightStartDelegate, ProcessRightStart);
            Forward(device.RightMoveDelegate, ProcessRightMove);
            Forward(device.RightStopDelegate, ProcessRightStop);
            Forward(device.LeftStartDelegate, ProcessLeftStart);
            Forward(device.LeftMoveDelegate, ProcessLeftMove);
            Forward(device.LeftStopDelegate, ProcessLeftStop);
        }

        protected virtual void ProcessSkill(SkillData? skill) => adapter.castSkill.Raise(skill);

        private void ProcessRollPress() => adapter.startRolling.Raise();
        private void ProcessChangeWeapon(int gunEffectId) => adapter.changeWeapon.Raise(gunEffectId);
        private void ProcessReload() => adapter.reload.Raise();
        private void ProcessRightStart(Vector3 dir) => adapter.prepareToAim.Raise(dir);
        private void ProcessRightMove(Vector3 dir) => adapter.aimingAt.Raise(dir);
        private void ProcessRightStop(Vector3 dir) => adapter.stopAiming.Raise(dir);
        private void ProcessLeftStart(Vector3 dir) => adapter.startMoving.Raise(dir);
        private void ProcessLeftMove(Vector3 dir) => adapter.moveTowards.Raise(dir);
        private void ProcessLeftStop(Vector3 dir) => adapter.stopMoving.Raise(dir);

        /// <summary>
        /// The pause is read when an event arrives, not when it is bound, so pausing and resuming
        /// need no new subscription. A dropped event is not replayed: a stick released during a
        /// pause raises no stop afterwards. Pause raises the stops itself, directly on the
        /// adapter's events, and so gets past this check.
        /// </summary>
        protected void Forward(OnVoidHandler<InputDevice> source, Action process) => source.Add(_ =>
        {
            if (!adapter.isPaused)
                process();
        });

        protected void Forward<T>(OnVoidHandler<InputDevice, T> source, Action<T> process) => source.Add((_, value) =>
        {
            if (!adapter.isPaused)
                process(value);
        });

        /// <summary>
        /// Skill stick events carry two values besides the kind, which the overload for one value
        /// can't take.
        /// </summary>
        protected void Forward(OnVoidHandler<InputDevice, Vector3, SkillData?> source, Action<Vector3, SkillData?> process) =>
            source.Add((_, dir, skill) =>
            {
                if (!adapter.isPaused)
                    process(dir, skill);
            });
    }

    private sealed class KeyboardHandler(PlayerInputAdapter adapter) : DeviceHandler(adapter)
    {
        /// <summary>A keyboard casts no skills.</summary>
        protected override void ProcessSkill(SkillData? skill) { }
    }

    /// <summary>A controller also aims skills.</summary>
    private class ControllerHandler(PlayerInputAdapter adapter) : DeviceHandler(adapter)
    {
        /// <summary>
        /// Leaves the device's skill cancel event unbound, so here a controller can start, move and
        /// stop an aimed skill but not cancel it.
        /// </summary>
        public override void Bind(IPlayerInput device)
        {
            base.Bind(device);
            Forward(device.SkillJoystickStartDelegate, ProcessSkillJoystickStart);
            Forward(device.SkillJoystickMoveDelegate, ProcessSkillJoystickMove);
            Forward(device.SkillJoystickStopDelegate, ProcessSkillJoystickStop);
        }

        protected virtual void ProcessSkillJoystickStart(Vector3 dir, SkillData? skill) => Adapter.skillJoystickStart.Raise(dir, skill);
        protected virtual void ProcessSkillJoystickMove(Vector3 dir, SkillData? skill) => Adapter.skillJoystickMove.Raise(dir, skill);

        private void ProcessSkillJoystickStop(Vector3 dir, SkillData? skill) => Adapter.skillJoystickStop.Raise(dir, skill);
    }

    /// <summary>Only the on-screen device fires, cancels, and handles bomb and mecha. Its aimed skill is remembered for a pause.</summary>
    private sealed class JoystickHandler(PlayerInputAdapter adapter) : ControllerHandler(adapter)
    {
        public override void Bind(IPlayerInput device)
        {
            base.Bind(device);
            Forward(device.RightCancelDelegate, ProcessRightCancel);
            Forward(device.RightEnterRangeDelegate, ProcessRightEnterRange);
            Forward(device.RightLeaveRangeDelegate, ProcessRightLeaveRange);
            Forward(device.SkillJoystickCancelDelegate, ProcessSkillJoystickCancel);
            Forward(device.PutCFourBombDelegate, ProcessPutCFourBomb);
            Forward(device.DigCFourBombDelegate, ProcessDigCFourBomb);
            Forward(device.ThrowCFourBombDelegate, ProcessThrowCFourBomb);
            Forward(device.RideMechaDelegate, ProcessRideMecha);
            Forward(device.DiscardMechaDelegate, ProcessDiscardMecha);
        }

        /// <summary>
        /// The assignment runs before the event is raised, so a listener that pauses the adapter
        /// already finds this skill in lastSkillData. A null skill overwrites the previous one as
        /// well.
        /// </summary>
        protected override void ProcessSkillJoystickStart(Vector3 dir, SkillData? skill) =>
            base.ProcessSkillJoystickStart(dir, Adapter.lastSkillData = skill);

        /// <summary>
        /// Stores the skill again because a start that came during a pause was dropped: the first
        /// move after resuming then records it. A stop doesn't clear the field, so a later pause
        /// can raise skillJoystickStop for a skill whose aim is already over.
        /// </summary>
        protected override void ProcessSkillJoystickMove(Vector3 dir, SkillData? skill) =>
            base.ProcessSkillJoystickMove(dir, Adapter.lastSkillData = skill);

        private void ProcessRightCancel(bool status) => Adapter.cancelAiming.Raise(status);
        private void ProcessRightEnterRange(Vector3 dir) => Adapter.startFire.Raise(dir);
        private void ProcessRightLeaveRange(Vector3 dir) => Adapter.stopFire.Raise(dir);
        /// <summary>
        /// Passes on both values: true marks the aim as cancelled and false takes that back, so the
        /// last one before the stop decides.
        /// </summary>
        private void ProcessSkillJoystickCancel(bool status) => Adapter.skillJoystickCancel.Raise(status);
        private void ProcessPutCFourBomb() => Adapter.putCFourBomb.Raise();
        private void ProcessDigCFourBomb() => Adapter.digCFourBomb.Raise();
        private void ProcessThrowCFourBomb() => Adapter.throwCFourBomb.Raise();
        private void ProcessRideMecha(int mechaId) => Adapter.rideMecha.Raise(mechaId);
        private void ProcessDiscardMecha() => Adapter.discardMecha.Raise();
    }
}
