namespace Engine;

/// <summary>A game controller's numbered buttons and axes, by the names that are printed on most of them.</summary>
public static class Pad
{
    public const Key A = Key.Button0, B = Key.Button1, X = Key.Button2, Y = Key.Button3;
    public const Key Up = Key.Button4, Right = Key.Button5, Down = Key.Button6, Left = Key.Button7;
    public const Key LB = Key.Button8, RB = Key.Button9, LT = Key.Button10, RT = Key.Button11;
    public const Key Back = Key.Button12, Start = Key.Button13;

    /// <summary>The first of each stick's two axes: x to the right, then y downwards.</summary>
    public const int LeftStick = 0, RightStick = 2;

    /// <summary>From 0 to 1.</summary>
    public const int LeftTrigger = 4, RightTrigger = 5;

    /// <summary>A stick's raw deflection, with y up.</summary>
    public static Vector2 Stick(int stick) => new(Input.PadAxis(stick), -Input.PadAxis(stick + 1));
}
