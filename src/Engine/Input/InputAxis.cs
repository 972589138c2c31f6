namespace Engine;

public enum AxisSource { Keys, Pad, MouseX, MouseY, Wheel }

/// <summary>One binding of a named axis. Of several bindings with one name, the largest deflection wins.</summary>
public sealed class InputAxis(string name, AxisSource source)
{
    public string Name { get; } = name;
    public AxisSource Source { get; } = source;

    public Key Negative { get; init; }
    public Key Positive { get; init; }

    /// <summary>The controller's axis, by number.</summary>
    public int PadAxis { get; init; }
    public bool Inverted { get; init; }

    /// <summary>A smaller deflection reads as exactly 0.</summary>
    public float DeadZone { get; init; } = 0.15f;

    /// <summary>For keys, the smoothing rate per second. For mouse axes, the value of one pixel or notch.</summary>
    public float Speed { get; init; } = source is AxisSource.Keys or AxisSource.Pad ? 5 : source == AxisSource.Wheel ? 0.1f : 0.05f;

    internal float Raw { get; private set; }
    internal float Smooth { get; private set; }

    internal void Update(float seconds)
    {
        Raw = Source switch
        {
            AxisSource.Keys => (Input.IsHeld(Positive) ? 1 : 0) - (Input.IsHeld(Negative) ? 1 : 0),
            AxisSource.Pad => OutsideDeadZone(Input.PadAxis(PadAxis)),
            AxisSource.MouseX => Input.MouseDelta.X * Speed,
            AxisSource.MouseY => Input.MouseDelta.Y * Speed,
            _ => Input.Wheel * Speed,
        };
        if (Inverted)
            Raw = -Raw;
        if (Source != AxisSource.Keys)
        {
            Smooth = Raw;
            return;
        }
        // A reversal snaps to the centre first, or the first frames would still go the old way.
        var from = Raw * Smooth < 0 ? 0 : Smooth;
        Smooth = Mathx.MoveTowards(from, Raw, Speed * seconds);
    }

    private float OutsideDeadZone(float value)
    {
        var pushed = Math.Abs(value) - DeadZone;
        return pushed <= 0 ? 0 : MathF.CopySign(Math.Min(pushed / (1 - DeadZone), 1), value);
    }
}
