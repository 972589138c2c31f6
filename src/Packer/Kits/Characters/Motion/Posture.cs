using System.Runtime.InteropServices;

namespace Packer;

/// <summary>
/// How a person stands at one moment, in the terms an animator thinks in; <see cref="Puppet"/> finds the joints for it.
/// Turns are pitch, yaw and roll in degrees. All of it is numbers, so that postures can be mixed.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public record struct Posture
{
    /// <summary>Away from where the hips are at rest.</summary>
    public Vector3 Hips, HipsTurn;

    /// <summary>Of the upper body and the head in model space, whatever the hips do.</summary>
    public Vector3 Chest, Head;

    /// <summary>Degrees by which the shoulders stand across: the left one to the front.</summary>
    public float Blade;

    /// <summary>Degrees by which a shot throws the chest back above the upper body's joint. The gun does not follow.</summary>
    public float Flinch;

    /// <summary>The ankle, away from where it stands at rest; toes bend up by degrees.</summary>
    public Vector3 RightFoot, RightFootTurn, LeftFoot, LeftFootTurn;
    public float RightToe, LeftToe;

    /// <summary>The gun's grip, from the upper body's joint and in its space before it stands across.</summary>
    public Vector3 Gun, GunTurn;

    /// <summary>The left hand when it is free, like the gun; 1 holds the gun, 0 is free.</summary>
    public Vector3 LeftHand, LeftHandTurn;
    public float LeftOnGun;

    /// <summary>Metres by which the left hand slides along the gun.</summary>
    public float LeftSlide;

    /// <summary>Degrees by which the elbows swing outwards.</summary>
    public float RightElbow, LeftElbow;

    public static Posture Mix(Posture a, Posture b, float t)
    {
        var to = Numbers(ref a);
        var other = Numbers(ref b);
        for (var i = 0; i < to.Length; i++)
            to[i] += (other[i] - to[i]) * t;
        return a;
    }

    public static Span<float> Numbers(ref Posture posture) => MemoryMarshal.Cast<Posture, float>(new Span<Posture>(ref posture));
}
