using System.Runtime.InteropServices;

namespace Packer.Characters;

/// <summary>
/// How a person stands at one moment, in the terms an animator thinks in; <see cref="IkSolver"/> finds the joints for it.
/// Turns are pitch, yaw and roll in degrees. Every field is a float channel, so that postures can be blended.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public record struct Posture
{
    /// <summary>The offset from the rest pose.</summary>
    public Vector3 Hips, HipsTurn;

    /// <summary>Of the upper body and the head in model space, whatever the hips do.</summary>
    public Vector3 Chest, Head;

    /// <summary>Degrees by which the stance is bladed: the left shoulder to the front.</summary>
    public float Blade;

    /// <summary>Degrees by which a shot throws the chest back above the upper body's joint. The gun does not follow.</summary>
    public float Flinch;

    /// <summary>The ankle's offset from the rest pose; toes bend up by degrees.</summary>
    public Vector3 RightFoot, RightFootTurn, LeftFoot, LeftFootTurn;
    public float RightToe, LeftToe;

    /// <summary>The gun's grip, from the upper body's joint and in its space before blading.</summary>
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
