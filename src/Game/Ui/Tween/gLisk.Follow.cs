/*
 * Moves, scales, turns, recolours and adjusts the sound of an object by one damped step per call,
 * keeping nothing between calls. The short overloads pack their values with Hash and call the
 * dictionary overloads, which read the current state, work out a goal, damp towards it and write
 * the result back. Channels missing from the arguments take their current value as goal and so
 * stay put. Facing is shared with the look tweens, and the colour and sound helpers with the
 * tweens of those kinds. The plain value updates at the end of the public methods use a simple
 * proportional step instead.
 */
namespace Vyr.Ui;

// Smoothed steps towards a moving goal. The caller repeats them every frame; no tween is created.
// The arguments are not cleaned, so their keys must be lower case.
public sealed partial class gLisk
{
    public static void MoveUpdate(SceneObject target, Vector3 position, float time) =>
        MoveUpdate(target, Hash("position", position, "time", time)!);
    /// <summary>
    /// Turning comes before moving, because TurnTowards measures the direction from the object's
    /// present position. After the move, the next point would be the object's own position and give
    /// no direction. "orienttopath" takes precedence over "looktarget".
    /// </summary>
    public static void MoveUpdate(SceneObject target, gLiskDictionary args)
    {
        var isLocal = args.Get("islocal", false);
        var now = isLocal ? target.LocalPosition : target.Position;
        var next = Damp(now, Goal(args, "position", now, static ob => ob.Position), args);
        // Damping ran in the parent's space if "islocal" is set, but looking and the rigid body
        // need a world position.
        var inWorld = isLocal && target.Parent is { } parent ? parent.ToWorld(next) : next;
        if (args.Get("orienttopath", false))
            TurnTowards(target, inWorld, args);
        else if (PointOf(args["looktarget"]) is { } point)
            TurnTowards(target, point, args);
        // With a rigid body the physics makes the move, and the object's position is not written
        // directly.
        if (target.Get<RigidBody>() is { } body)
            body.MovePosition(inWorld);
        else
            target.Position = inWorld;
    }

    public static void ScaleUpdate(SceneObject target, Vector3 scale, float time) =>
        ScaleUpdate(target, Hash("scale", scale, "time", time)!);
    public static void ScaleUpdate(SceneObject target, gLiskDictionary args) =>
        target.LocalScale = Damp(target.LocalScale, Goal(args, "scale", target.LocalScale, static ob => ob.LocalScale), args);

    public static void RotateUpdate(SceneObject target, Vector3 rotation, float time) =>
        RotateUpdate(target, Hash("rotation", rotation, "time", time)!);
    /// <summary>
    /// With a rigid body, the angles are written to the object only to turn them into a world
    /// rotation, which also covers local angles under a rotated parent. The old rotation is then
    /// restored, so that the body makes the turn itself.
    /// </summary>
    public static void RotateUpdate(SceneObject target, gLiskDictionary args)
    {
        var isLocal = args.Get("islocal", false);
        var now = isLocal ? target.LocalEuler : target.Euler;
        var next = DampAngles(now, Goal(args, "rotation", now, static ob => ob.Euler), Smoothing(args));
        var before = target.Rotation;
        if (isLocal)
            target.LocalEuler = next;
        else
            target.Euler = next;
        if (target.Get<RigidBody>() is not { } body)
            return;
        body.MoveRotation(target.Rotation);
        target.Rotation = before;
    }

    public static void LookUpdate(SceneObject target, Vector3 looktarget, float time) =>
        LookUpdate(target, Hash("looktarget", looktarget, "time", time)!);
    public static void LookUpdate(SceneObject target, gLiskDictionary args)
    {
        if (PointOf(args["looktarget"]) is { } point)
            TurnTowards(target, point, args);
        else
            EngineLog.Error("gLisk Error: LookUpdate needs a 'looktarget' property!");
    }

    public static void AudioUpdate(SceneObject target, float volume, float pitch, float time) =>
        AudioUpdate(target, Hash("volume", volume, "pitch", pitch, "time", time)!);
    /// <summary>
    /// A missing volume or pitch has its present value as goal and doesn't change.
    /// </summary>
    public static void AudioUpdate(SceneObject target, gLiskDictionary args)
    {
        if (SourceOf(target, args) is not { } source)
        {
            EngineLog.Error("gLisk Error: AudioUpdate requires an AudioSource.");
            return;
        }
        source.Volume = Damp(source.Volume, args.Get("volume", source.Volume), Smoothing(args));
        source.Pitch = Damp(source.Pitch, args.Get("pitch", source.Pitch), Smoothing(args));
    }

    public static void ColorUpdate(SceneObject target, Color color, float time) => ColorUpdate(target, Hash("color", color, "time", time)!);
    public static void ColorUpdate(SceneObject target, gLiskDictionary args)
    {
        // Children are handled before the object's own colour is looked up, so an object without
        // any still passes the change on. They are included unless "includechildren" is false.
        if (args.Get("includechildren", true))
        {
            foreach (var child in target.Children)
                ColorUpdate(child, args);
        }
        // Just the first colour is updated: on a renderer with several materials, that of the
        // first material. ColorStep, by contrast, changes them all.
        if (PaintsOf(target, args).FirstOrDefault() is not { } paint)
            return;
        var now = paint.Get();
        var goal = ColorOf(args, paint.Get());
        var smoothing = Smoothing(args);
        paint.Set(new(Channel(now.R, goal.R), Channel(now.G, goal.G), Channel(now.B, goal.B), Channel(now.A, goal.A)));

        float Channel(float from, float to) => Damp(from, to, smoothing);
    }

    public static void FadeUpdate(SceneObject target, float alpha, float time) => FadeUpdate(target, Hash("alpha", alpha, "time", time)!);
    /// <summary>
    /// With only "alpha" given, ColorOf keeps red, green and blue as they are, so the colour update
    /// changes nothing but the opacity.
    /// </summary>
    public static void FadeUpdate(SceneObject target, gLiskDictionary args) => ColorUpdate(target, args);

    /// <summary>
    /// The step is the remaining gap times speed times frame time: from 0 to 10 at speed 5 and a
    /// frame of 0.02 s, it is 10 * 5 * 0.02 = 1. The steps shrink as the goal gets near.
    /// </summary>
    public static float FloatUpdate(float currentValue, float targetValue, float speed) =>
        currentValue + (targetValue - currentValue) * speed * Clock.FrameTime;
    public static Vector2 Vector2Update(Vector2 currentValue, Vector2 targetValue, float speed) =>
        currentValue + (targetValue - currentValue) * speed * Clock.FrameTime;
    public static Vector3 Vector3Update(Vector3 currentValue, Vector3 targetValue, float speed) =>
        currentValue + (targetValue - currentValue) * speed * Clock.FrameTime;
    public static Rect RectUpdate(Rect currentValue, Rect targetValue, float speed) => new(
        FloatUpdate(currentValue.X, targetValue.X, speed), FloatUpdate(currentValue.Y, targetValue.Y, speed),
        FloatUpdate(currentValue.Width, targetValue.Width, speed), FloatUpdate(currentValue.Height, targetValue.Height, speed));

    private static void TurnTowards(SceneObject target, Vector3 point, gLiskDictionary args)
    {
        // "looktime" comes first, then 0.15 of "time", then 1. A "time" of 2 without "looktime"
        // gives 0.3 before the percentage is applied.
        var smoothing = (args.Get<float>("looktime") ?? args.Get<float>("time") * 0.15f ?? 1) * Defaults.updateTimePercentage;
        target.Euler = DampAngles(target.Euler, Facing(target, point, args, isLocal: false), smoothing);
    }

    /// <summary>The angles with which an object looks at a point; about one axis alone if the arguments say so.</summary>
    private static Vector3 Facing(SceneObject target, Vector3 point, gLiskDictionary args, bool isLocal)
    {
        var now = isLocal ? target.LocalEuler : target.Euler;
        // The direction is always taken in world space; isLocal affects only the angles that are
        // read and returned.
        var way = point - target.Position;
        // Closer than about 0.0001 units there is no usable direction, so the present angles are
        // kept.
        if (way.LengthSquared() < 1e-8f)
            return now;
        var rotation = Mathx.LookRotation(way, args.Get("up", Defaults.up));
        // The conjugate of a unit quaternion is its inverse, so this takes the parent's rotation
        // out of the world rotation.
        if (isLocal && target.Parent is { } parent)
            rotation = Quaternion.Conjugate(parent.Rotation) * rotation;
        var then = Mathx.ToEuler(rotation);
        // The match is exact: a missing axis, or any value but these three lower-case letters,
        // turns the object about all axes.
        return args["axis"] switch
        {
            "x" => now with { X = then.X },
            "y" => now with { Y = then.Y },
            "z" => now with { Z = then.Z },
            _ => then,
        };
    }

    /// <summary>
    /// The key may hold another object, which is read through the given function, or a vector. With
    /// neither, single "x", "y" and "z" values replace those of now: "x" = 5 alone gives (5, now.Y,
    /// now.Z).
    /// </summary>
    private static Vector3 Goal(gLiskDictionary args, string key, Vector3 now, Func<SceneObject, Vector3> of) =>
        args[key] is SceneObject other ? of(other) : args.Axes(key, now);

    /// <summary>
    /// A missing "time" makes the product null, and the default takes over.
    /// </summary>
    private static float Smoothing(gLiskDictionary args) => args.Get<float>("time") * Defaults.updateTimePercentage ?? Defaults.updateTime;

    /// <summary>
    /// The velocity starts at zero and is dropped afterwards, so calls share no state, and a target
    /// can be changed between frames without any reset.
    /// </summary>
    private static float Damp(float now, float goal, float smoothing)
    {
        var velocity = 0f;
        return Mathx.SmoothDamp(now, goal, ref velocity, smoothing, Clock.FrameTime);
    }

    private static Vector3 Damp(Vector3 now, Vector3 goal, gLiskDictionary args)
    {
        var velocity = Vector3.Zero;
        return Mathx.SmoothDamp(now, goal, ref velocity, Smoothing(args), Clock.FrameTime);
    }

    /// <summary>
    /// Each axis is damped as an angle, since Euler angles wrap around: 350 and 10 are 20 degrees
    /// apart, not 340.
    /// </summary>
    private static Vector3 DampAngles(Vector3 now, Vector3 goal, float smoothing)
    {
        return new(Damp(now.X, goal.X), Damp(now.Y, goal.Y), Damp(now.Z, goal.Z));

        float Damp(float from, float to)
        {
            var velocity = 0f;
            return Mathx.SmoothDampAngle(from, to, ref velocity, smoothing, Clock.FrameTime);
        }
    }
}
