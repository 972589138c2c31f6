// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Controls;

/// <summary>W, A, S and D walk, R reloads and Space rolls. It can't aim or fire, and the adapter doesn't register it by itself.</summary>
public sealed class PlayerKeyboardInput : PlayerInputDevice
{
    private const InputDevice Kind = InputDevice.Keyboard;

    private PolledStick moveKeys;

    protected override void EachFrame()
    {
        var forward = Amount(Key.W) - Amount(Key.S);
        var right = Amount(Key.D) - Amount(Key.A);
        if (moveKeys.Poll(forward, right, Kind, LeftStopDelegate))
            LeftMoveDelegate.Raise(Kind, PolledStick.Direction(forward, right));
        if (Input.WentDown(Key.R))
            BtnReloadDelegate.Raise(Kind);
        if (Input.WentDown(Key.Space))
            BtnRollDelegate.Raise(Kind);
    }

    private static int Amount(Key key) => Input.IsHeld(key) ? 1 : 0;
}
