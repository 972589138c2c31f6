/*
 * Turns a Posture into positions and rotations in model space for the bones of a humanoid. Pose
 * works from the root outwards: hips, spine and head come by forward kinematics, then Leg and Arm
 * let Limb.Reach bend two bones towards a foot or hand target. The steps share the posed
 * dictionary, and a bone can be placed only after its parent. Local reads the same dictionary, so
 * it needs a Pose call first.
 */
namespace Packer.Characters;

/// <summary>Finds the joint rotations that put the feet and hands of a humanoid where a posture wants them.</summary>
public sealed class IkSolver(Skeleton bones)
{
    private readonly Dictionary<string, (Vector3 Position, Quaternion Rotation)> posed = [];

    /// <summary>Where the left hand takes the gun, in the gun's space.</summary>
    public Vector3 ForeGrip { get; set; } = new(0, 0.02f, 0.32f);

    /// <summary>How the left hand lies there.</summary>
    public Quaternion ForeGripTurn { get; set; } = Hold.FromBelow;

    /// <summary>Position and rotation of every bone in model space.</summary>
    public IReadOnlyDictionary<string, (Vector3 Position, Quaternion Rotation)> Pose(in Posture posture)
    {
        posed.Clear();
        Put("root", Vector3.Zero, Quaternion.Identity);
        var hips = Mathx.Euler(posture.HipsTurn);
        Put("hips", bones["hips"] + posture.Hips * bones.Scale, hips);
        var facing = Mathx.Euler(posture.Chest);
        var chest = facing * Mathx.Euler(0, posture.Blade, 0);
        Follow("spine", Quaternion.Slerp(hips, chest, 0.5f));
        Follow("upperBody", chest);
        // Flinch turns only the chest bone and what hangs on it: 10 degrees give a pitch of -10
        // and a yaw of 6. The variable chest stays as it was, so the gun and the rotations of neck
        // and head ignore the recoil.
        Follow("chest", Mathx.Euler(-posture.Flinch, posture.Flinch * 0.6f, 0) * chest);
        var head = Mathx.Euler(posture.Head);
        Follow("neck", Quaternion.Slerp(chest, head, 0.5f));
        Follow("head", head);

        Leg("R", posture.RightFoot, posture.RightFootTurn, posture.RightToe);
        Leg("L", posture.LeftFoot, posture.LeftFootTurn, posture.LeftToe);

        var center = posed["upperBody"].Position;
        // Blade is not part of facing, so blading turns the shoulders behind a gun that keeps its
        // aim.
        var gunTurn = facing * Mathx.Euler(posture.GunTurn);
        var gun = center + facing.Rotate(posture.Gun * bones.Scale);
        Arm("R", "rightHandHook", gun, gunTurn, posture.RightElbow);
        var free = (Position: center + facing.Rotate(posture.LeftHand * bones.Scale), Rotation: facing * Mathx.Euler(posture.LeftHandTurn));
        var held = (Position: gun + gunTurn.Rotate(ForeGrip + new Vector3(0, 0, posture.LeftSlide)), Rotation: gunTurn * ForeGripTurn);
        var left = Vector3.Lerp(free.Position, held.Position, posture.LeftOnGun);
        var leftTurn = Quaternion.Slerp(free.Rotation, held.Rotation, posture.LeftOnGun);
        Arm("L", "leftHandHook", left, leftTurn, posture.LeftElbow);
        // The caller gets the live dictionary, not a copy: the next Pose clears and refills it, so
        // values that must outlast it have to be copied.
        return posed;
    }

    /// <summary>A bone's rotation in the last pose, in its parent's space.</summary>
    public Quaternion Local(string bone) => bones.ParentOf(bone) is { } parent && posed.TryGetValue(parent, out var above)
        ? Quaternion.Normalize(Quaternion.Conjugate(above.Rotation) * posed[bone].Rotation)
        : posed[bone].Rotation;

    private void Put(string bone, Vector3 position, Quaternion rotation) => posed[bone] = (position, rotation);

    /// <summary>Forward kinematics: places a bone by its posed parent.</summary>
    private void Follow(string bone, Quaternion rotation)
    {
        var parent = bones.ParentOf(bone)!;
        var (position, turn) = posed[parent];
        // The parent's rotation carries the rest offset, while the bone's own rotation is in model
        // space and is not added to the parent's.
        Put(bone, position + turn.Rotate(bones[bone] - bones[parent]), rotation);
    }

    private void Leg(string side, Vector3 offset, Vector3 turn, float toe)
    {
        string thigh = "thigh_" + side, shin = "shin_" + side, foot = "foot_" + side;
        var footTurn = Mathx.Euler(turn);
        Follow(thigh, posed["hips"].Rotation);
        // Knees go where hips and toes point.
        var front =
            Quaternion.Slerp(posed["hips"].Rotation, Mathx.Euler(0, turn.Y, 0), 0.6f).Rotate(new(side == "R" ? 0.08f : -0.08f, 0, 1));
        // The target starts from the foot's rest position in model space, not from the hips, so a
        // foot stays planted while the hips sink or sway.
        Bend(thigh, shin, foot, bones[foot] + offset * bones.Scale, front, Vector3.UnitZ);
        // The foot hangs on the end of the shin, so with a target out of reach it stops short and
        // stays on the leg.
        Follow(foot, footTurn);
        Follow("toe_" + side, footTurn * Mathx.Euler(-toe, 0, 0));
    }

    private void Arm(string side, string hook, Vector3 target, Quaternion rotation, float elbowOut)
    {
        string clavicle = "clavicle_" + side, arm = "arm_" + side, forearm = "forearm_" + side, hand = "hand_" + side;
        var sign = side == "R" ? 1 : -1;
        // Solved so that handTurn times the hook's rest rotation gives the wanted rotation. The
        // target is meant for the hook, so the wrist is then set back from it by the hook's turned
        // offset.
        var handTurn = Quaternion.Normalize(rotation * Quaternion.Conjugate(bones.RotationOf(hook)));
        var wrist = target - handTurn.Rotate(bones[hook] - bones[hand]);

        // The clavicle follows the hand a little.
        var chest = posed["chest"].Rotation;
        Follow(clavicle, chest);
        var rest = bones[arm] - bones[clavicle];
        var reach = Vector3.Normalize(Quaternion.Conjugate(chest).Rotate(wrist - posed[clavicle].Position));
        // Works in chest space. A hand hanging straight down, reach (0, -1, 0), adds nothing; one
        // straight ahead, (0, 0, 1), adds 0.07 up and 0.30 forward.
        var lifted =
            Vector3.Normalize(Vector3.Normalize(rest) + new Vector3(0, Math.Max(reach.Y + 0.2f, 0) * 0.35f, Math.Max(reach.Z, 0) * 0.30f));
        // Has to happen before the arm's Follow, which takes the shoulder's place from the lifted
        // clavicle.
        Put(clavicle, posed[clavicle].Position, Quaternion.Normalize(chest * Mathx.FromTo(rest, lifted)));
        Follow(arm, chest);

        var pole = chest.Rotate(Mathx.Euler(0, 0, elbowOut * sign).Rotate(new(0.35f * sign, -1, -0.35f)));
        Bend(arm, forearm, hand, wrist, pole, -Vector3.UnitZ);
        Follow(hand, handTurn);
    }

    /// <summary>Bends two bones so that the third reaches a target, with the joint towards the pole vector.</summary>
    private void Bend(string upper, string lower, string end, Vector3 target, Vector3 side, Vector3 restSide)
    {
        var from = posed[upper].Position;
        var limb = Limb.Reach(from, target, bones[lower] - bones[upper], bones[end] - bones[lower], side, restSide);
        Put(upper, from, limb.Upper);
        Put(lower, limb.Joint, limb.Lower);
    }
}
