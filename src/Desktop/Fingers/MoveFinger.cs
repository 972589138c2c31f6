using Vyr.Controls;

namespace Vyr.Desktop;

/// <summary>Drives the movement stick for W, A, S, D and the left stick.</summary>
internal sealed class MoveFinger(Commands commands, Situation situation)
{
    /// <summary>In the stick's units: beyond its dead zone, and within its rim, so that a floating ring stays put.</summary>
    private const float Reach = 50;

    private readonly VirtualFinger finger = new();
    private bool hasDragged;
    private bool awaitsNewPress;

    /// <summary>The page has released its sticks, and with them the movement that this finger began.</summary>
    private bool WasReleased => hasDragged && !PlayerInputAdapter.GetInstance().GetMoveBtnStatus(out _);

    /// <summary>Stands still until a walking key is pressed anew.</summary>
    public void Interrupt() => awaitsNewPress = true;

    public void Update()
    {
        if (commands.WalkBegan)
            awaitsNewPress = false;
        var isWanted = situation.CanAct && commands.Walk != Vector2.Zero && !awaitsNewPress;
        if (!finger.IsDown)
        {
            hasDragged = false;
            if (isWanted)
                finger.TryPress(situation.Page!.leftSpecialJoystick.Object);
        }
        else if (!isWanted || finger.HasLostControl || WasReleased)
        {
            finger.Lift();
        }
        else
        {
            // The stick reports only drags: without a tremble the fighter would stay standing after a stun or a cast.
            finger.Drag(commands.Walk * (Reach + Clock.FrameNumber % 2));
            hasDragged = true;
        }
    }
}
