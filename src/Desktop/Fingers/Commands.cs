using Vyr.Controls;

namespace Vyr.Desktop;

/// <summary>This frame's battle commands, merged from keyboard, mouse and controller.</summary>
internal sealed class Commands
{
    public const float StickDeadZone = 0.25f;

    private const float TriggerPress = 0.4f;
    private const float TriggerRelease = 0.3f;

    private static readonly BattleCommand[] All = Enum.GetValues<BattleCommand>();

    private readonly bool[] held = new bool[All.Length];
    private readonly bool[] wentDown = new bool[All.Length];
    private bool isLeftTriggerDown;
    private bool isRightTriggerDown;
    private bool wasLeftStickTilted;

    /// <summary>The way to walk, y up the screen: of length 1, or zero.</summary>
    public Vector2 Walk { get; private set; }

    /// <summary>A walking key went down, or the stick left its centre.</summary>
    public bool WalkBegan { get; private set; }

    /// <summary>The right stick, from 0 at the edge of its dead zone to 1 at its rim.</summary>
    public Vector2 Tilt { get; private set; }

    public static bool UsesController => UiCamera.Scheme == ControlScheme.Controller;

    public bool IsHeld(BattleCommand command) => held[(int)command];
    public bool WentDown(BattleCommand command) => wentDown[(int)command];

    public void Read()
    {
        isLeftTriggerDown = IsPulled(Pad.LeftTrigger, isLeftTriggerDown);
        isRightTriggerDown = IsPulled(Pad.RightTrigger, isRightTriggerDown);
        foreach (var command in All)
        {
            var binding = KeyBindings.Of(command);
            var isHeld = Input.IsHeld(binding.Key) || IsButtonHeld(binding.Button);
            wentDown[(int)command] = isHeld && !held[(int)command];
            held[(int)command] = isHeld;
        }
        var leftStick = OutsideDeadZone(Pad.Stick(Pad.LeftStick));
        var keys = new Vector2(Amount(Key.D) - Amount(Key.A), Amount(Key.W) - Amount(Key.S));
        var isLeftStickTilted = leftStick != Vector2.Zero;
        Walk = Mathx.Normalize(keys != Vector2.Zero ? keys : leftStick);
        WalkBegan = isLeftStickTilted && !wasLeftStickTilted || Input.FirstDown is Key.W or Key.A or Key.S or Key.D;
        wasLeftStickTilted = isLeftStickTilted;
        Tilt = OutsideDeadZone(Pad.Stick(Pad.RightStick));
        NoteDevice(isLeftStickTilted || Tilt != Vector2.Zero || isLeftTriggerDown || isRightTriggerDown);
    }

    /// <summary>Key caps and the crosshair follow the device that was used last.</summary>
    private static void NoteDevice(bool isPadMoved)
    {
        if (isPadMoved || Input.FirstDown >= Key.Button0)
            UiCamera.Scheme = ControlScheme.Controller;
        else if (Input.AnyWentDown || Input.MouseDelta != Vector2.Zero)
            UiCamera.Scheme = ControlScheme.Mouse;
    }

    /// <summary>A trigger is also reported as a button, but one that flutters at the lightest touch.</summary>
    private bool IsButtonHeld(Key button) => button switch
    {
        Pad.LT => isLeftTriggerDown,
        Pad.RT => isRightTriggerDown,
        _ => Input.IsHeld(button),
    };

    private static bool IsPulled(int trigger, bool wasDown) => Input.PadAxis(trigger) >= (wasDown ? TriggerRelease : TriggerPress);

    private static Vector2 OutsideDeadZone(Vector2 stick) => Mathx.Normalize(stick) * Mathx.InverseLerp(StickDeadZone, 1, stick.Length());

    private static int Amount(Key key) => Input.IsHeld(key) ? 1 : 0;
}
