namespace Packer.Characters;

/// <summary>Two-bone IK: the rotations with which a limb reaches a target.</summary>
public readonly record struct Limb(Quaternion Upper, Vector3 Joint, Quaternion Lower)
{
    /// <param name="upper">The upper bone at rest, from its start to the joint.</param>
    /// <param name="lower">The lower bone at rest.</param>
    /// <param name="side">The pole vector: where the joint points.</param>
    /// <param name="restSide">Where it points at rest.</param>
    public static Limb Reach(Vector3 from, Vector3 target, Vector3 upper, Vector3 lower, Vector3 side, Vector3 restSide)
    {
        float a = upper.Length(), b = lower.Length();
        var way = target - from;
        var distance = Math.Clamp(way.Length(), Math.Abs(a - b) + 0.01f, (a + b) * 0.998f);
        way = Vector3.Normalize(way);
        var across = Vector3.Normalize(side - way * Vector3.Dot(side, way));
        var along = (a * a - b * b + distance * distance) / (2 * distance);
        var joint = from + way * along + across * MathF.Sqrt(Math.Max(a * a - along * along, 0));
        return new(Turn(upper, joint - from), joint, Turn(lower, from + way * distance - joint));

        Quaternion Turn(Vector3 rest, Vector3 posed) =>
            Quaternion.Normalize(Mathx.LookRotation(posed, across) * Quaternion.Conjugate(Mathx.LookRotation(rest, restSide)));
    }
}
