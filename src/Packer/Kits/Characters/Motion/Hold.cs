namespace Packer.Characters;

/// <summary>The kick of one shot.</summary>
/// <param name="Loop">Seconds from one shot to the next at normal speed.</param>
/// <param name="Back">Metres by which the gun comes back.</param>
/// <param name="Up">Degrees by which it climbs.</param>
public sealed record Recoil(float Loop = 0.16f, float Back = 0.085f, float Up = 5);

public enum Loading { Magazine, Pump, Bolt, Drum, Pair, None }

/// <summary>How a family of guns is held. Places are those of the grip, seen from the upper body.</summary>
public sealed record Hold(string Prefix)
{
    public Vector3 AimPlace { get; init; } = new(0.07f, 0.25f, 0.27f);
    public Vector3 ReadyPlace { get; init; } = new(0.13f, 0.02f, 0.24f);
    public Vector3 ReadyTurn { get; init; } = new(24, -48, 8);
    public Vector3 RunPlace { get; init; } = new(0.14f, 0.06f, 0.22f);
    public Vector3 RunTurn { get; init; } = new(4, -58, 10);

    /// <summary>Degrees by which the aiming stance is bladed: the left shoulder turns to the front.</summary>
    public float Blade { get; init; } = 32;
    public float HeadTilt { get; init; } = -9;
    public float Elbow { get; init; } = 28;

    /// <summary>Where and how the left hand takes the gun, in the gun's space.</summary>
    public Vector3 ForeGrip { get; init; } = new(0, 0.040f, 0.26f);
    public Quaternion ForeGripTurn { get; init; } = FromBelow;

    /// <summary>A gun in each hand; the left one mirrors the right one.</summary>
    public bool IsPair { get; init; }

    /// <summary>The left hand stays free.</summary>
    public bool IsOneHanded { get; init; }
    public Recoil Recoil { get; init; } = new();
    public Loading Loading { get; init; } = Loading.Magazine;

    /// <summary>The palm carries the gun.</summary>
    public static Quaternion FromBelow { get; } = Mathx.LookRotation(new(0.70f, 0.35f, 0.60f), new(-0.62f, 0.1f, 0.75f));

    /// <summary>Around a second grip that stands upright.</summary>
    public static Quaternion Upright { get; } = Mathx.LookRotation(new(0.55f, 0.1f, 0.83f), Vector3.UnitY);

    /// <summary>Around a handle on top.</summary>
    public static Quaternion FromAbove { get; } = Mathx.LookRotation(new(0.62f, -0.45f, 0.62f), new(0.70f, 0.1f, -0.70f));

    public static Hold Rifle { get; } = new("Rifles");

    public static Hold Sniper { get; } = new("Lens")
    {
        AimPlace = new(0.055f, 0.285f, 0.25f),
        HeadTilt = -13,
        Blade = 36,
        ForeGrip = new(0, 0.045f, 0.28f),
        Recoil = new(1.25f, 0.15f, 14),
        Loading = Loading.Bolt,
        ReadyTurn = new(30, -42, 6),
    };

    public static Hold Shotgun { get; } = new("Shotgun")
    {
        AimPlace = new(0.09f, 0.20f, 0.25f),
        ForeGrip = new(0, 0.030f, 0.29f),
        Recoil = new(0.85f, 0.16f, 20),
        Loading = Loading.Pump,
    };

    /// <summary>A machine gun that hangs at the hip, carried by a handle on top.</summary>
    public static Hold Hip { get; } = new("Guns")
    {
        AimPlace = new(0.24f, -0.04f, 0.15f),
        Blade = 26,
        HeadTilt = -2,
        Elbow = 10,
        ForeGrip = new(0, 0.20f, 0.26f),
        ForeGripTurn = FromAbove,
        ReadyPlace = new(0.25f, -0.10f, 0.16f),
        ReadyTurn = new(20, -34, 4),
        RunPlace = new(0.24f, -0.06f, 0.16f),
        RunTurn = new(6, -42, 6),
        Recoil = new(0.14f, 0.075f, 3),
    };

    public static Hold Flame { get; } = Hip with
    {
        Prefix = "Fire",
        AimPlace = new(0.20f, 0.02f, 0.18f),
        ForeGrip = new(0, 0.035f, 0.30f),
        ForeGripTurn = FromBelow,
        Recoil = new(0.30f, 0.025f, 1.5f),
        ReadyPlace = new(0.20f, -0.08f, 0.18f),
        RunPlace = new(0.20f, -0.04f, 0.18f),
    };

    /// <summary>Something short with two grips, before the chest.</summary>
    public static Hold Compact { get; } = new("Guns")
    {
        AimPlace = new(0.07f, 0.23f, 0.30f),
        Blade = 16,
        HeadTilt = -5,
        Elbow = 18,
        ForeGrip = new(0, 0.020f, 0.19f),
        ForeGripTurn = Upright,
        ReadyPlace = new(0.09f, 0.03f, 0.25f),
        ReadyTurn = new(30, -30, 4),
        RunPlace = new(0.10f, 0.08f, 0.22f),
        RunTurn = new(0, -40, 8),
        Recoil = new(0.14f, 0.065f, 5),
    };

    public static Hold Electric { get; } = Compact with
    {
        Prefix = "Electric",
        ForeGrip = new(0, 0.035f, 0.16f),
        ForeGripTurn = FromBelow,
        Recoil = new(0.30f, 0.05f, 3),
        Loading = Loading.Drum
    };

    public static Hold Launcher { get; } = new("Shrapnel")
    {
        AimPlace = new(0.10f, 0.17f, 0.24f),
        ForeGrip = new(0, 0.030f, 0.30f),
        Recoil = new(0.80f, 0.16f, 18),
        Loading = Loading.Drum
    };

    public static Hold Crossbow { get; } = new("Crossbow")
    {
        ForeGrip = new(0, 0.040f, 0.27f),
        Recoil = new(0.90f, 0.09f, 8),
        Loading = Loading.Pump,
    };

    public static Hold Pair { get; } = new("Double")
    {
        IsPair = true,
        AimPlace = new(0.150f, 0.235f, 0.42f),
        Blade = 0,
        HeadTilt = 0,
        Elbow = 14,
        ReadyPlace = new(0.24f, -0.08f, 0.20f),
        ReadyTurn = new(38, -10, 0),
        RunPlace = new(0.23f, 0.02f, 0.16f),
        RunTurn = new(-18, -16, 0),
        Recoil = new(0.34f, 0.10f, 22),
        Loading = Loading.Pair,
    };

    /// <summary>Empty hands, which point where the floating guns aim.</summary>
    public static Hold Funnel { get; } = Pair with
    {
        Prefix = "Funnel",
        AimPlace = new(0.205f, 0.20f, 0.38f),
        ReadyTurn = new(60, -8, 0),
        Recoil = new(0.34f, -0.06f, 0),
        Loading = Loading.None
    };

    /// <summary>A walker's gun is its right arm. It aims side-on and low, or its shots would pass beside and over their target.</summary>
    public static Hold Cannon { get; } = new("Guns")
    {
        IsOneHanded = true,
        AimPlace = new(0.14f, -0.19f, 0.56f),
        Blade = -48,
        HeadTilt = 0,
        Elbow = 6,
        ReadyPlace = new(0.68f, -0.22f, 0.30f),
        ReadyTurn = new(24, -4, 0),
        RunPlace = new(0.66f, -0.16f, 0.30f),
        RunTurn = new(14, -4, 0),
        Recoil = new(0.16f, 0.09f, 2),
        Loading = Loading.Drum,
    };
}
