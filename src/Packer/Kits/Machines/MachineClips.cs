using Packer.Characters;

namespace Packer.Machines;

/// <summary>
/// Clips of machines, from each joint's rotation in degrees and its offset from the rest pose.
/// Legs hang on the bone "body", and IK keeps their feet on the ground.
/// </summary>
internal sealed class MachineClips(Skeleton bones, params string[] legs)
{
    public sealed record Joint(string Bone, Func<float, Vector3>? Turn = null, Func<float, Vector3>? Move = null);

    // The game turns a turret's head itself, a little in each frame; a track would put it back every time.
    private readonly string[] all = [.. bones.Bones.Where(bone => bone is not ("root" or "dummyRotation"))];

    /// <summary>
    /// Joints that are not named stay at rest, so that no clip leaves another one's pose behind. A leg's offset moves its foot.
    /// </summary>
    public AnimationClip Make(string name, float length, bool loops, Joint[] joints, ClipEvent[]? events = null, Curve? yaw = null)
    {
        Dictionary<string, Func<float, Quaternion>> steps = [];
        foreach (var leg in legs)
        {
            steps["leg_" + leg] = time => Step(leg, time, joints).Leg;
            steps["knee_" + leg] = time => Step(leg, time, joints).Knee;
            steps["foot_" + leg] = time => Step(leg, time, joints).Foot;
        }
        var tracks = all.Select(bone =>
        {
            var joint = Array.Find(joints, joint => joint.Bone == bone);
            var move = steps.TryGetValue(bone, out var step) ? null : joint?.Move;
            var rest = bones[bone] - bones[bones.ParentOf(bone)!];
            return new NodeTrack(bone)
            {
                Rotations = ClipMaker.RotationTrack(length, step ?? (time => Mathx.Euler(joint?.Turn?.Invoke(time) ?? Vector3.Zero))),
                Positions = ClipMaker.PositionTrack(length, time => rest + (move?.Invoke(time) ?? Vector3.Zero)),
            };
        });
        return new(name, length, loops, [.. tracks], events, yaw);
    }

    private (Quaternion Leg, Quaternion Knee, Quaternion Foot) Step(string leg, float time, Joint[] joints)
    {
        string upper = "leg_" + leg, knee = "knee_" + leg, foot = "foot_" + leg;
        var body = Array.Find(joints, joint => joint.Bone == "body");
        var turn = Mathx.Euler(body?.Turn?.Invoke(time) ?? Vector3.Zero);
        var hip = bones["body"] + (body?.Move?.Invoke(time) ?? Vector3.Zero) + turn.Rotate(bones[upper] - bones["body"]);
        var target = bones[foot] + (Array.Find(joints, joint => joint.Bone == upper)?.Move?.Invoke(time) ?? Vector3.Zero);
        var side = bones[knee] - (bones[upper] + bones[foot]) / 2;
        var limb = Limb.Reach(hip, target, bones[knee] - bones[upper], bones[foot] - bones[knee], side, side);
        return (Quaternion.Conjugate(turn) * limb.Upper, Quaternion.Conjugate(limb.Upper) * limb.Lower, Quaternion.Conjugate(limb.Lower));
    }
}
