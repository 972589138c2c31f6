using System.Collections;

namespace Vyr.Controls;

/// <summary>
/// A pad whose right stick moves the knob of the on-screen aim stick. It is none of the adapter's devices and raises no input of its own;
/// its left side is only tracked.
/// </summary>
public sealed class PXNJoystick : Component
{
    public const string LeftXAxis = "LeftHorizontal";
    public const string LeftZAxis = "LeftVertical";
    public const string RightXAxis = "RightHorizontal";
    public const string RightZAxis = "RightVertical";

    public static readonly string[] Axes = [LeftXAxis, LeftZAxis, RightXAxis, RightZAxis];

    /// <summary>The direction pad, in the order of <see cref="leftDir"/>: left, right, up, down.</summary>
    private static readonly (Key Button, Vector2 Unit)[] Directions =
        [(Key.Button7, -Vector2.UnitX), (Key.Button5, Vector2.UnitX), (Key.Button4, Vector2.UnitY), (Key.Button6, -Vector2.UnitY)];

    private static readonly WaitSeconds DetectionInterval = new(1);
    private static PXNJoystick? _singleton_;

    /// <summary>The dead zone of both sticks, on each axis.</summary>
    public float diredge = 0.3f;

    /// <summary>A right axis below this snaps to 0.</summary>
    public float rightdiredge = 0.1f;

    public RightJoystick? rightJoystick;

    private Vector2 leftPad;
    private Vector2 leftStick;
    private Vector2 rightStick;

    public static PXNJoystick? instance => _singleton_;

    public bool moving { get; private set; }
    public bool facing { get; private set; }
    public bool connected { get; private set; }

    protected override void WhenCreated() => _singleton_ = this;

    protected override void EachFrame()
    {
        for (var dir = 0; dir < Directions.Length; dir++)
            if (Input.WentDown(Directions[dir].Button))
                leftDir(dir, pressing: true);
        for (var dir = 0; dir < Directions.Length; dir++)
            if (Input.WentUp(Directions[dir].Button))
                leftDir(dir, pressing: false);
        leftCtrl(Input.Axis(LeftXAxis), Input.Axis(LeftZAxis));
        rightCtrl(Input.RawAxis(RightXAxis), Input.RawAxis(RightZAxis));
        if (moving)
            Log.Write("====PXNJoystick====::Moving::::");
        if (facing)
            Log.Write("====PXNJoystick====::RMoving::::");
        if (isctrlactive(isleft: false))
            syncRightJoystick();
    }

    public void leftDir(int dir, bool pressing)
    {
        leftPad += pressing ? Directions[dir].Unit : -Directions[dir].Unit;
        if (isctrlactive(isleft: true))
            return;
        if (isPadactive())
            startMove();
        else
            stopMove();
    }

    public void leftCtrl(float x, float y)
    {
        leftStick = new(x, y);
        if (isPadactive())
            return;
        if (isctrlactive(isleft: true))
            startMove();
        else
            stopMove();
    }

    public void rightCtrl(float x, float y)
    {
        rightStick = new(Math.Abs(x) < rightdiredge ? 0 : x, Math.Abs(y) < rightdiredge ? 0 : y);
        if (isctrlactive(isleft: false))
            startFace();
        else
            stopFace();
    }

    public void startMove()
    {
        if (!moving)
            Log.Write("====PXNJoystick====::Start::::");
        moving = true;
    }

    public void stopMove()
    {
        if (moving)
            Log.Write("====PXNJoystick====::Stop::::");
        moving = false;
    }

    public void startFace()
    {
        if (!facing)
            Log.Write("====PXNJoystick====::RStart::::");
        facing = true;
    }

    public void stopFace()
    {
        if (!facing)
            return;
        rightStick = default;
        facing = false;
        rightJoystick.OrNull()?.ReleaseThumb();
        Log.Write("====PXNJoystick====::RStop::::");
    }

    public void syncRightJoystick()
    {
        if (rightJoystick.OrNull() is not { } stick)
            return;
        if (rightStick == Vector2.Zero)
            stick.ReleaseThumb();
        else if (UiCamera.Current is { } camera)
            stick.MoveThumb(camera.WorldToScreen(stick.Object.Position) + rightStick * stick.circleRadius);
    }

    public Vector3 getDir() => Mathx.Normalize(Utils.toVec3(isctrlactive(isleft: true) ? leftStick : leftPad));
    public Vector3 getRightCtrlDir() => Mathx.Normalize(Utils.toVec3(rightStick));
    public Vector3 getRealDir(Vector3 dir) => PolledStick.Direction(dir.Z, dir.X);
    public bool isPadactive() => leftPad != Vector2.Zero;
    public Key getKeyDownCode() => Input.FirstDown;

    public bool isctrlactive(bool isleft)
    {
        var stick = Vector2.Abs(isleft ? leftStick : rightStick);
        return stick.X >= diredge || stick.Y >= diredge;
    }

    // The pad's other buttons and its triggers have no function.
    public void btnPress(int btnIdx) { }
    public void trigPress(int idx, float deep) { }

    public IEnumerator CheckForControllers()
    {
        while (true)
        {
            var isConnected = Input.PadNames.Count > 0;
            if (connected != isConnected)
                Log.Write(isConnected ? "Connected" : "Disconnected");
            connected = isConnected;
            yield return DetectionInterval;
        }
    }
}
