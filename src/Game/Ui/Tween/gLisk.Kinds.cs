/*
 * Turns a tween's type, method and arguments into a function that applies one point of its run,
 * where 0 is the start and 1 the end. GenerateTargets picks a step builder, which reads the start
 * state at once, works out the end, may set the duration from a speed, and returns a closure over
 * these values. Move, rotate and scale steps either set absolute values or add the difference
 * since the last call. Steps that move or turn the object are mostly wrapped so that a rigid body
 * carries them out. A null result means that there is nothing to apply, be it a failure, an
 * unknown kind or a stab.
 */
namespace Vyr.Ui;

// The kinds of tween. Each captures its start and end values and returns the function that applies a point between them.
public sealed partial class gLisk
{
    private SceneObject? lookObject;
    private Vector3? lookPoint;

    /// <summary>The point that the object faces while it moves.</summary>
    private Vector3? LookPoint => lookObject != null ? lookObject.OrNull()?.Position : lookPoint;

    private Vector3 Place
    {
        get => isLocal ? gameObject!.LocalPosition : gameObject!.Position;
        set
        {
            if (isLocal)
                gameObject!.LocalPosition = value;
            else
                gameObject!.Position = value;
        }
    }

    private Vector3 Angles
    {
        get => isLocal ? gameObject!.LocalEuler : gameObject!.Euler;
        set
        {
            if (isLocal)
                gameObject!.LocalEuler = value;
            else
                gameObject!.Euler = value;
        }
    }

    /// <summary>
    /// Missing axes count as 0 and so leave that axis alone. Scaling "by" needs 1 instead and reads
    /// the argument itself.
    /// </summary>
    private Vector3 Amount => tweenArguments.Axes("amount", Vector3.Zero);

    /// <summary>
    /// The builders read the object's state right away, so this must run when the tween is to
    /// begin: a later change of position or colour is not taken into account as the start.
    /// </summary>
    private ApplyTween? GenerateTargets()
    {
        // This must come before the builders run, because those that orient the object along its
        // way overwrite these fields.
        if (type is "move" or "shake" or "punch")
        {
            lookObject = tweenArguments["looktarget"] as SceneObject;
            lookPoint = tweenArguments["looktarget"] as Vector3?;
        }
        // The order matters: a case with a named method stands before the open case of its type.
        // The open cases take the remaining methods, such as "add" and "by" for "move" and
        // "rotate".
        return (type, method) switch
        {
            ("value", _) => ValueStep(),
            ("color", _) => ColorStep(),
            ("audio", _) => AudioStep(),
            ("move", "to") => ByBody(tweenArguments.Contains("path") ? PathStep() : MoveStep()),
            ("move", _) => ByBody(ShiftStep()),
            ("scale", _) => ScaleStep(),
            ("rotate", "to") => TurnedByBody(AnglesStep(tweenArguments.Axes("rotation", Angles))),
            ("rotate", _) => TurnedByBody(SpinStep()),
            ("look", _) => LookStep(),
            ("shake", "position") => ByBody(ShakeStep(Place, at => Place = at)),
            ("shake", "scale") => ShakeStep(gameObject!.LocalScale, scale => gameObject!.LocalScale = scale),
            ("shake", _) => TurnedByBody(ShakeTurnStep()),
            ("punch", "position") => ByBody(Shift(PunchWay(Amount))),
            ("punch", "scale") => PunchScaleStep(),
            ("punch", _) => TurnedByBody(Spin(PunchWay(Amount))),
            ("stab", _) => PrepareStab(),
            _ => null,
        };
    }

    /// <summary>Some curves only approach 1, but the last step must land exactly.</summary>
    private float Eased(float part) => part == 1 ? 1 : ease(part);

    /// <summary>
    /// The end is returned as it is at 1, which also avoids rounding errors from adding the
    /// difference to the start.
    /// </summary>
    private Vector3 Between(Vector3 start, Vector3 end, float part) => part == 1 ? end : start + (end - start) * ease(part);

    /// <summary>
    /// Gives the whole offset since the start, not a step. Shift and Spin take the differences.
    /// </summary>
    private Func<float, Vector3> EasedWay(Vector3 whole) => part => whole * Eased(part);
    /// <summary>
    /// The punch curve replaces the tween's own easing, so the ease type has no effect here.
    /// </summary>
    private static Func<float, Vector3> PunchWay(Vector3 whole) => part => whole * exEase.Punch(1, part);

    /// <summary>Derives the duration from the "speed" argument, if there is one.</summary>
    private void ApplySpeed(float distance)
    {
        if (tweenArguments.Get<float>(gLiskX.speed) is not { } speed)
            return;
        // The unit is that of the distance per second: 10 units at speed 4 take 2.5 s, and for
        // rotations the distance is in degrees. This overrides a duration set before.
        if (speed > 0)
            time = distance / speed;
        else
            Fail("A tween needs a 'speed' above 0!");
    }

    // Values

    private ApplyTween? ValueStep()
    {
        var args = tweenArguments;
        // The type of the start value picks the interpolation, and a missing end equals the start.
        // An int or double matches no case; CleanArgs turns both into floats. Colours and
        // rectangles have no distance here, so "speed" doesn't change their duration.
        switch (args[gLiskX.from])
        {
            case float from:
                var to = args.Get(gLiskX.to, from);
                ApplySpeed(Math.Abs(to - from));
                return Value(from, to, static (a, b, t) => a + (b - a) * t);
            case Vector2 from:
                var to2 = args.Get(gLiskX.to, from);
                ApplySpeed(Vector2.Distance(from, to2));
                return Value(from, to2, static (a, b, t) => a + (b - a) * t);
            case Vector3 from:
                var to3 = args.Get(gLiskX.to, from);
                ApplySpeed(Vector3.Distance(from, to3));
                return Value(from, to3, static (a, b, t) => a + (b - a) * t);
            case Color from:
                return Value(from, args.Get(gLiskX.to, from), Mix);
            case Rect from:
                return Value(from, args.Get(gLiskX.to, from), Mix);
            default:
                return null;
        }
    }

    private static Rect Mix(Rect a, Rect b, float t) =>
        new(a.X + (b.X - a.X) * t, a.Y + (b.Y - a.Y) * t, a.Width + (b.Width - a.Width) * t, a.Height + (b.Height - a.Height) * t);

    /// <summary>The value is sent with the update callback, without boxing.</summary>
    private ApplyTween Value<T>(T from, T to, Func<T, T, float, T> mix)
    {
        // Both closures share this variable: the step writes it and the update callback reads it.
        // Sent before the first step, the callback gets the start value.
        var current = from;
        sendUpdate = () => onUpdate?.Send(this, current);
        return part => current = part == 1 ? to : mix(from, to, ease(part));
    }

    // Colours

    private static Color Mix(Color a, Color b, float part) => a * (1 - part) + b * part;

    /// <summary>Access to the colour of a widget, of one of a renderer's materials, or of a light.</summary>
    private sealed record Paint(Func<Color> Get, Action<Color> Set);

    /// <summary>
    /// The first match wins, in the order widget, renderer, light; an object with none yields an
    /// empty sequence. Materials are fetched lazily, as the caller enumerates them.
    /// </summary>
    private static IEnumerable<Paint> PaintsOf(SceneObject ob, gLiskDictionary args)
    {
        if (ob.Get<Widget>() is { } widget)
            return [new(() => widget.Color, color => widget.Color = color)];
        if (ob.Get<Renderer>() is { } renderer)
        {
            var property = Shader.PropertyId(args.Choice("namedcolorvalue", Defaults.namedColorValue, "namedcolorvalue").ToString());
            return Enumerable.Range(0, renderer.MaterialCount).Select(renderer.OwnMaterial)
                .Select(material => new Paint(() => material.GetColor(property), color => material.Set(property, color)));
        }
        return ob.Get<Light>() is { } light ? [new(() => light.Color, color => light.Color = color)] : [];
    }

    private ApplyTween ColorStep()
    {
        // ToArray runs Fade once per colour now, which fixes the start and end colours. Left lazy,
        // the query would run again at each step and start from the colour already reached.
        var fades = PaintsOf(gameObject!, tweenArguments).Select(Fade).ToArray();
        return part =>
        {
            foreach (var fade in fades)
                fade(part);
        };
    }

    private ApplyTween Fade(Paint paint)
    {
        // Each material has its own start, so materials of different colours fade separately and
        // keep their own values in channels that aren't given.
        var start = paint.Get();
        var end = ColorOf(tweenArguments, start);
        return part => paint.Set(part == 1 ? end : Mix(start, end, ease(part)));
    }

    /// <summary>The "color" argument or single channels; a separate alpha overrides both.</summary>
    private static Color ColorOf(gLiskDictionary args, Color others)
    {
        var color = args.Get<Color>("color")
            ?? new(args.Get("r", others.R), args.Get("g", others.G), args.Get("b", others.B), args.Get("a", others.A));
        // "amount" comes before "alpha", and that before the colour's own alpha. CameraFadeTo
        // passes its opacity as "amount".
        return color.WithAlpha(args.Get<float>("amount") ?? args.Get("alpha", color.A));
    }

    // Sounds

    private static AudioSource? SourceOf(SceneObject ob, gLiskDictionary args) =>
        (args["audiosource"] as AudioSource).OrNull() ?? ob.Get<AudioSource>();

    private ApplyTween? AudioStep()
    {
        if (SourceOf(gameObject!, tweenArguments) is not { } source)
        {
            Fail("AudioTo requires an AudioSource.");
            return null;
        }
        // Volume and pitch travel together as X and Y, so one interpolation serves both.
        var start = new Vector2(source.Volume, source.Pitch);
        var end = new Vector2(tweenArguments.Get("volume", start.X), tweenArguments.Get("pitch", start.Y));
        return part =>
        {
            var now = part == 1 ? end : start + (end - start) * ease(part);
            source.Volume = now.X;
            source.Pitch = now.Y;
        };
    }

    /// <summary>The sound is played at the start of each run, which lasts as long as it.</summary>
    private ApplyTween? PrepareStab()
    {
        var source = SourceOf(gameObject!, tweenArguments) ?? gameObject!.Add<AudioSource>();
        source.Pitch = tweenArguments.Get("pitch", source.Pitch);
        source.Volume = tweenArguments.Get("volume", source.Volume);
        var clip = tweenArguments["audioclip"] as AudioClip ?? source.Clip;
        // Pitch also sets the playing speed, so a clip of 3 s at pitch 1.5 lasts 2 s. The new
        // pitch must be set before this line. Without a clip the length counts as 0.
        time = (clip?.Length ?? 0) / source.Pitch;
        stab = () => source.PlayOnce(clip);
        // Null is no failure here: the sound is started through the stab action, and no value
        // changes during the run.
        return null;
    }

    // Position

    private ApplyTween MoveStep()
    {
        // Both ends are in the space that Place uses, the parent's or the world's. Axes without a
        // value keep their start.
        var start = Place;
        var end = tweenArguments.Axes("position", start);
        ApplySpeed(Vector3.Distance(start, end));
        if (tweenArguments.Get("orienttopath", false))
            FaceAlongTheWay(end);
        return part => Place = Between(start, end, part);
    }

    private ApplyTween? PathStep()
    {
        var points = PointsOf(tweenArguments["path"]!);
        if (points.Length < 2)
        {
            Fail("Attempting a path movement with MoveTo requires an array of more than 1 entry!");
            return null;
        }
        // Unless "movetopath" is false, the present place becomes the first point, so the object
        // travels to the path instead of jumping there. It is left out when the object already
        // stands there, which would make two points coincide.
        if (tweenArguments.Get("movetopath", true) && Vector3.Distance(Place, points[0]) > 1e-4f)
            points = [Place, .. points];
        var path = new CRSpline(ControlPoints(points));
        ApplySpeed(PathLength(path.pts));
        var ahead = tweenArguments.Get("lookahead", Defaults.lookAhead);
        var looksAhead = tweenArguments.Get("orienttopath", false);
        return part =>
        {
            // The object faces a point slightly further on: at 0.5 with a look-ahead of 0.1, the
            // one for 0.6. Near the end this is capped at 1.
            if (looksAhead)
                FaceAlongTheWay(At(Math.Min(1, part + ahead)));
            Place = At(part);
        };

        // Curves that overshoot are held within 0 to 1, because the spline has no points beyond
        // its ends.
        Vector3 At(float part) => path.Interp(Math.Clamp(Eased(part), 0, 1));
    }

    private void FaceAlongTheWay(Vector3 point)
    {
        // LookPoint prefers the object, so it must be cleared for the point to count. The point is
        // stored in world space, like an object's position.
        lookObject = null;
        lookPoint = isLocal && gameObject!.Parent is { } parent ? parent.ToWorld(point) : point;
    }

    private ApplyTween ShiftStep()
    {
        var amount = Amount;
        ApplySpeed(amount.Length());
        // The point looked at is where the move will end, with the amount turned by the present
        // rotation unless it is given in world space.
        if (tweenArguments.Get("orienttopath", false))
            lookPoint = gameObject!.Position + (space == Space.world ? amount : gameObject.Rotation.Rotate(amount));
        return Shift(EasedWay(amount));
    }

    /// <summary>Applies deltas, so that other code may move the object at the same time.</summary>
    private ApplyTween Shift(Func<float, Vector3> way)
    {
        // Holds the offset applied so far. With an offset of 3 and then 5, the second step adds 2.
        // When a loop starts again at 0, the difference is negative and takes the object back.
        var done = Vector3.Zero;
        var facing = gameObject!.Rotation;
        return part =>
        {
            var now = way(part);
            // An object that turns towards a target keeps moving along its initial axes.
            var axes = space == Space.world ? Quaternion.Identity : LookPoint != null ? facing : gameObject.Rotation;
            gameObject.Position += axes.Rotate(now - done);
            done = now;
        };
    }

    /// <summary>
    /// Each step is set from the fixed start, so the random offsets don't add up, but any other
    /// movement of the same value is overwritten. At 1 the offset is zero and the start value
    /// returns.
    /// </summary>
    private ApplyTween ShakeStep(Vector3 start, Action<Vector3> set)
    {
        var amount = Amount;
        return part => set(start + Tremble(amount, part));
    }

    /// <summary>A random offset that decays to zero.</summary>
    private static Vector3 Tremble(Vector3 amount, float part) =>
        amount * (1 - part) * new Vector3(Rand.Range(-1f, 1), Rand.Range(-1f, 1), Rand.Range(-1f, 1));

    // Scale

    private ApplyTween ScaleStep()
    {
        var start = gameObject!.LocalScale;
        // "to" sets the scale, "by" multiplies it and other methods add to it. A scale of (2, 2,
        // 2) "by" x = 3 becomes (6, 2, 2).
        var end = method switch
        {
            "to" => tweenArguments.Axes("scale", start),
            "by" => start * tweenArguments.Axes("amount", Vector3.One),
            _ => start + Amount,
        };
        ApplySpeed(Vector3.Distance(start, end));
        return part => gameObject!.LocalScale = Between(start, end, part);
    }

    private ApplyTween PunchScaleStep()
    {
        var start = gameObject!.LocalScale;
        var way = PunchWay(Amount);
        return part => gameObject!.LocalScale = start + way(part);
    }

    // Rotation

    private ApplyTween AnglesStep(Vector3 goal)
    {
        var start = Angles;
        // The end may leave the range of 0 to 360 so that plain interpolation goes the short way:
        // from 350 to 10 it becomes 370, and from 10 to 350 it becomes -10.
        var end = clerp(start, goal);
        ApplySpeed(Vector3.Distance(start, end));
        return part => Angles = Between(start, end, part);
    }

    private ApplyTween? LookStep()
    {
        // The angles are worked out once, so the tween doesn't follow a target that moves during
        // the run.
        if (PointOf(tweenArguments["looktarget"]) is { } point)
            return AnglesStep(Facing(gameObject!, point, tweenArguments, isLocal));
        Fail("LookTo needs a 'looktarget' property!");
        return null;
    }

    private ApplyTween SpinStep()
    {
        // "by" counts full turns, so 0.25 means 90 degrees; other methods take degrees. A speed is
        // in degrees in both cases.
        var amount = method == "by" ? Amount * 360 : Amount;
        ApplySpeed(amount.Length());
        return Spin(EasedWay(amount));
    }

    private ApplyTween Spin(Func<float, Vector3> way)
    {
        var done = Vector3.Zero;
        var first = gameObject!.LocalRotation;
        return part =>
        {
            // The restart relies on each loop beginning with a step at exactly 0. The offset is
            // cleared along with the rotation, or the next difference would undo a turn that is
            // already gone.
            if (part == 0)
            {
                // Rotations about several axes don't commute, so each loop restarts from the initial rotation.
                gameObject!.LocalRotation = first;
                done = Vector3.Zero;
            }
            var now = way(part);
            gameObject!.Rotate(now - done, space == Space.world);
            done = now;
        };
    }

    private ApplyTween ShakeTurnStep()
    {
        var start = gameObject!.LocalRotation;
        var amount = Amount;
        return part =>
        {
            // Going back to the start first keeps the random turns from adding up, and at 1 leaves
            // the initial rotation.
            gameObject!.LocalRotation = start;
            gameObject.Rotate(Tremble(amount, part), space == Space.world);
        };
    }

    // A rigid body takes the same step through the physics, so that it pushes what it meets.

    private ApplyTween? ByBody(ApplyTween? step) => body == null || step == null ? step : part =>
    {
        var before = gameObject!.Position;
        step(part);
        var after = gameObject.Position;
        gameObject.Position = before;
        body.MovePosition(after);
    };

    /// <summary>
    /// Does the same for rotations; the position is left alone.
    /// </summary>
    private ApplyTween? TurnedByBody(ApplyTween? step) => body == null || step == null ? step : part =>
    {
        var before = gameObject!.Rotation;
        step(part);
        var after = gameObject.Rotation;
        gameObject.Rotation = before;
        body.MoveRotation(after);
    };
}
