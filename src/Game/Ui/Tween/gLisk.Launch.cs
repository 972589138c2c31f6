/*
 * Turns a call into a table of arguments and hands it to Launch, which builds, registers and
 * starts the tween. A short overload packs its parameters with Hash and calls the overload with a
 * table; that one prepares the table and names the kind of tween by a type and, mostly, a method
 * string. The From variants read the present value, put the object into the given state during the
 * call, even when a delay is set, and launch a tween back to the value they read. Nothing is
 * returned: where a needed argument is found missing, an error is logged and no tween starts.
 */
namespace Vyr.Ui;

// Starting tweens. The overloads with a table take every argument; the short ones cover the common case.
public sealed partial class gLisk
{
    /// <summary>Interpolates a number, vector, colour or rectangle and sends each step to "onupdate".</summary>
    public static void ValueTo(SceneObject target, gLiskDictionary? args)
    {
        args = CleanArgs(args);
        // All three keys must be there, since a value tween has no property of its own to read a
        // start from or to write to.
        if (!args.Contains(gLiskX.onUpdate) || !args.Contains(gLiskX.from) || !args.Contains(gLiskX.to))
        {
            EngineLog.Error("gLisk Error: ValueTo() requires an 'onupdate' callback function and a 'from' and 'to' property.  "
                + "The supplied 'onupdate' callback must accept a single argument "
                + "that is the same type as the supplied 'from' and 'to' properties!");
            return;
        }
        // The runtime type of 'from' alone picks the method; the type of 'to' is not compared
        // here. A Vector2 gives "vector2", while a string falls through to null and is refused
        // below.
        var method = args[gLiskX.from] switch
        {
            Vector2 => "vector2",
            Vector3 => "vector3",
            Rect => "rect",
            float => "float",
            Color => "color",
            _ => null,
        };
        if (method == null)
        {
            EngineLog.Error("gLisk Error: ValueTo() only works with interpolating Vector3s, Vector2s, floats, ints, Rects and Colors!");
            return;
        }
        // Linear steps in when the caller chose no easing, so a plain number changes at an even
        // rate instead of with the easeOutExpo of Defaults.
        Launch(target, Linear(args), "value", method);
    }

    public static void MoveTo(SceneObject target, Vector3 position, float time) => MoveTo(target, Hash("position", position, "time", time));
    /// <summary>
    /// A SceneObject is accepted as 'position' and read once, now: the tween goes to where that
    /// object stands at the call and does not follow it later.
    /// </summary>
    public static void MoveTo(SceneObject target, gLiskDictionary? args) =>
        Launch(target, ResolveGoal(CleanArgs(args), "position", ob => ob.Position), "move", "to");

    public static void MoveAdd(SceneObject target, Vector3 amount, float time) => MoveAdd(target, Hash("amount", amount, "time", time));
    public static void MoveAdd(SceneObject target, gLiskDictionary? args) => Launch(target, CleanArgs(args), "move", "add");

    public static void MoveBy(SceneObject target, Vector3 amount, float time) => MoveBy(target, Hash("amount", amount, "time", time));
    public static void MoveBy(SceneObject target, gLiskDictionary? args) => Launch(target, CleanArgs(args), "move", "by");

    /// <summary>Moves from the given position to the object's present one.</summary>
    public static void MoveFrom(SceneObject target, Vector3 position, float time) =>
        MoveFrom(target, Hash("position", position, "time", time));
    public static void MoveFrom(SceneObject target, gLiskDictionary? args)
    {
        args = ResolveGoal(CleanArgs(args), "position", ob => ob.Position);
        var isLocal = args.Get("islocal", false);
        // Home has to be read before the object is moved below, and in the same space as that
        // write, for it becomes the goal.
        var home = isLocal ? target.LocalPosition : target.Position;
        Vector3 start;
        if (args["path"] is { } path)
        {
            // The object jumps to the first point, and the path is made to end at home. With
            // points A, B and home H it becomes A, B, H; a path that already ends at H is kept,
            // since a doubled last point would add a section from home to home. A single point A
            // is enough, as it becomes A, H.
            var points = PointsOf(path);
            start = points[0];
            args["path"] = points[^1] == home ? points : [.. points, home];
        }
        else
        {
            // The caller's 'position' is used up as the start before the key is overwritten with
            // the goal.
            start = args.Axes("position", home);
            args["position"] = home;
        }
        if (isLocal)
            target.LocalPosition = start;
        else
            target.Position = start;
        Launch(target, args, "move", "to");
    }

    public static void ScaleTo(SceneObject target, Vector3 scale, float time) => ScaleTo(target, Hash("scale", scale, "time", time));
    public static void ScaleTo(SceneObject target, gLiskDictionary? args) =>
        Launch(target, ResolveGoal(CleanArgs(args), "scale", ob => ob.LocalScale), "scale", "to");

    public static void ScaleAdd(SceneObject target, Vector3 amount, float time) => ScaleAdd(target, Hash("amount", amount, "time", time));
    public static void ScaleAdd(SceneObject target, gLiskDictionary? args) => Launch(target, CleanArgs(args), "scale", "add");

    public static void ScaleBy(SceneObject target, Vector3 amount, float time) => ScaleBy(target, Hash("amount", amount, "time", time));
    public static void ScaleBy(SceneObject target, gLiskDictionary? args) => Launch(target, CleanArgs(args), "scale", "by");

    public static void ScaleFrom(SceneObject target, Vector3 scale, float time) => ScaleFrom(target, Hash("scale", scale, "time", time));
    public static void ScaleFrom(SceneObject target, gLiskDictionary? args)
    {
        args = ResolveGoal(CleanArgs(args), "scale", ob => ob.LocalScale);
        // Read before the next line changes the scale; this old value is what the tween returns
        // to.
        var home = target.LocalScale;
        target.LocalScale = args.Axes("scale", home);
        args["scale"] = home;
        Launch(target, args, "scale", "to");
    }

    public static void RotateTo(SceneObject target, Vector3 rotation, float time) =>
        RotateTo(target, Hash("rotation", rotation, "time", time));
    public static void RotateTo(SceneObject target, gLiskDictionary? args) =>
        Launch(target, ResolveGoal(CleanArgs(args), "rotation", ob => ob.Euler), "rotate", "to");

    /// <summary>
    /// Writes the easing into the caller's own table, where it stays after the call. With a null
    /// table there is nothing to write to, and the easing is ignored.
    /// </summary>
    public static void RotateTo(SceneObject target, gLiskDictionary? args, EaseType easeType)
    {
        args?["easetype"] = easeType;
        RotateTo(target, args);
    }

    public static void RotateAdd(SceneObject target, Vector3 amount, float time) => RotateAdd(target, Hash("amount", amount, "time", time));
    public static void RotateAdd(SceneObject target, gLiskDictionary? args) => Launch(target, CleanArgs(args), "rotate", "add");

    /// <summary>Amounts in whole turns.</summary>
    public static void RotateBy(SceneObject target, Vector3 amount, float time) => RotateBy(target, Hash("amount", amount, "time", time));
    public static void RotateBy(SceneObject target, gLiskDictionary? args) => Launch(target, CleanArgs(args), "rotate", "by");

    public static void RotateFrom(SceneObject target, Vector3 rotation, float time) =>
        RotateFrom(target, Hash("rotation", rotation, "time", time));
    public static void RotateFrom(SceneObject target, gLiskDictionary? args)
    {
        args = ResolveGoal(CleanArgs(args), "rotation", ob => ob.Euler);
        // Must be in the same space that TurnBack writes to, or the object would end in another
        // rotation than it had.
        var home = args.Get("islocal", false) ? target.LocalEuler : target.Euler;
        TurnBack(target, args, args.Axes("rotation", home), home);
    }

    public static void LookTo(SceneObject target, Vector3 looktarget, float time) =>
        LookTo(target, Hash("looktarget", looktarget, "time", time));
    public static void LookTo(SceneObject target, gLiskDictionary? args) => Launch(target, CleanArgs(args), "look", "to");

    public static void LookFrom(SceneObject target, Vector3 looktarget, float time) =>
        LookFrom(target, Hash("looktarget", looktarget, "time", time));
    public static void LookFrom(SceneObject target, gLiskDictionary? args)
    {
        args = CleanArgs(args);
        // PointOf gives null for an absent target; a SceneObject counts with its position at this
        // moment.
        if (PointOf(args["looktarget"]) is not { } point)
        {
            EngineLog.Error("gLisk Error: LookTo needs a 'looktarget' property!");
            return;
        }
        var isLocal = args.Get("islocal", false);
        // The arguments are evaluated before the call, so Facing and home both see the rotation
        // the object has now. The resulting tween has type "rotate", so it competes with RotateTo
        // and not with LookTo.
        TurnBack(target, args, Facing(target, point, args, isLocal), isLocal ? target.LocalEuler : target.Euler);
    }

    /// <summary>
    /// Turns the object to 'from' at once and leaves a "rotate to" tween to bring it home. A
    /// 'rotation' in the table is overwritten, so callers must have used it before.
    /// </summary>
    private static void TurnBack(SceneObject target, gLiskDictionary args, Vector3 from, Vector3 home)
    {
        if (args.Get("islocal", false))
            target.LocalEuler = from;
        else
            target.Euler = from;
        args["rotation"] = home;
        Launch(target, args, "rotate", "to");
    }

    public static void ShakePosition(SceneObject target, Vector3 amount, float time) =>
        ShakePosition(target, Hash("amount", amount, "time", time));
    public static void ShakePosition(SceneObject target, gLiskDictionary? args) => Launch(target, CleanArgs(args), "shake", "position");

    public static void ShakeScale(SceneObject target, Vector3 amount, float time) =>
        ShakeScale(target, Hash("amount", amount, "time", time));
    public static void ShakeScale(SceneObject target, gLiskDictionary? args) => Launch(target, CleanArgs(args), "shake", "scale");

    public static void ShakeRotation(SceneObject target, Vector3 amount, float time) =>
        ShakeRotation(target, Hash("amount", amount, "time", time));
    public static void ShakeRotation(SceneObject target, gLiskDictionary? args) => Launch(target, CleanArgs(args), "shake", "rotation");

    public static void PunchPosition(SceneObject target, Vector3 amount, float time) =>
        PunchPosition(target, Hash("amount", amount, "time", time));
    public static void PunchPosition(SceneObject target, gLiskDictionary? args) => Launch(target, Punching(args), "punch", "position");

    public static void PunchRotation(SceneObject target, Vector3 amount, float time) =>
        PunchRotation(target, Hash("amount", amount, "time", time));
    public static void PunchRotation(SceneObject target, gLiskDictionary? args) => Launch(target, Punching(args), "punch", "rotation");

    public static void PunchScale(SceneObject target, Vector3 amount, float time) =>
        PunchScale(target, Hash("amount", amount, "time", time));
    public static void PunchScale(SceneObject target, gLiskDictionary? args) => Launch(target, Punching(args), "punch", "scale");

    /// <summary>The colour of a widget, of a renderer's materials or of a light; of direct children as well.</summary>
    public static void ColorTo(SceneObject target, Color color, float time) => ColorTo(target, Hash("color", color, "time", time));
    public static void ColorTo(SceneObject target, gLiskDictionary? args)
    {
        args = Linear(CleanArgs(args));
        // Children go first, while the table is still free of what Launch writes. A copy made
        // afterwards would carry this tween's generated id, and Launch would keep it for the
        // children instead of generating new ones. An id given by the caller is passed on to them.
        WithChildren(target, args, ColorTo);
        Launch(target, args, "color", "to");
    }

    public static void ColorFrom(SceneObject target, Color color, float time) => ColorFrom(target, Hash("color", color, "time", time));
    public static void ColorFrom(SceneObject target, gLiskDictionary? args)
    {
        args = Linear(CleanArgs(args));
        // This must come before 'color' is replaced by home below, or the children would start
        // from this object's old colour instead of the caller's.
        WithChildren(target, args, ColorFrom);
        // The first paint alone supplies home and receives the start colour. Without a paint the
        // table goes to Launch as it is.
        if (PaintsOf(target, args).FirstOrDefault() is { } paint)
        {
            var home = paint.Get();
            paint.Set(ColorOf(args, home));
            // These keys described the start. They go so that 'color' alone gives the goal;
            // FadeFrom with alpha 0 would otherwise carry its 0 into the way back.
            args.Remove("amount");
            args.Remove("alpha");
            args["color"] = home;
        }
        Launch(target, args, "color", "to");
    }

    public static void FadeTo(SceneObject target, float alpha, float time) => FadeTo(target, Hash("alpha", alpha, "time", time));
    /// <summary>
    /// A fade is a colour tween whose table holds 'alpha' in place of 'color'. Both have type
    /// "color" and method "to", so ConflictCheck treats a fade and a colour change on one object as
    /// the same kind.
    /// </summary>
    public static void FadeTo(SceneObject target, gLiskDictionary? args) => ColorTo(target, args);
    public static void FadeFrom(SceneObject target, float alpha, float time) => FadeFrom(target, Hash("alpha", alpha, "time", time));
    public static void FadeFrom(SceneObject target, gLiskDictionary? args) => ColorFrom(target, args);

    public static void AudioTo(SceneObject target, float volume, float pitch, float time) =>
        AudioTo(target, Hash("volume", volume, "pitch", pitch, "time", time));
    public static void AudioTo(SceneObject target, gLiskDictionary? args) => Launch(target, Linear(CleanArgs(args)), "audio", "to");

    public static void AudioFrom(SceneObject target, float volume, float pitch, float time) =>
        AudioFrom(target, Hash("volume", volume, "pitch", pitch, "time", time));
    public static void AudioFrom(SceneObject target, gLiskDictionary? args)
    {
        args = Linear(CleanArgs(args));
        if (SourceOf(target, args) is not { } source)
        {
            EngineLog.Error("gLisk Error: AudioFrom requires an AudioSource.");
            return;
        }
        // Volume 0 on a source at 0.8 starts at 0 and rises to 0.8. A key the caller left out
        // falls back to the present value, so its start and goal are equal and it stays constant.
        var volume = source.Volume;
        var pitch = source.Pitch;
        source.Volume = args.Get("volume", volume);
        source.Pitch = args.Get("pitch", pitch);
        args["volume"] = volume;
        args["pitch"] = pitch;
        Launch(target, args, "audio", "to");
    }

    /// <summary>Plays a sound once, after an optional delay.</summary>
    public static void Stab(SceneObject target, AudioClip audioclip, float delay) =>
        Stab(target, Hash("audioclip", audioclip, "delay", delay));
    /// <summary>
    /// This type has no method, so Launch writes no 'method' key.
    /// </summary>
    public static void Stab(SceneObject target, gLiskDictionary? args) => Launch(target, CleanArgs(args), "stab");

    /// <summary>A timer: changes nothing and sends "oncomplete" when its time is over.</summary>
    public static void CallBackLater(SceneObject target, gLiskDictionary? args)
    {
        args = CleanArgs(args);
        // The message at the end is the whole point of a timer, so a table without one is refused.
        // An absent 'time' means 1 second, on top of any 'delay'.
        if (args.Contains(gLiskX.onComplete))
            Launch(target, args, "callback");
        else
            EngineLog.Error("gLisk Error: CallBackLater() requires 'onComplete'");
    }

    /// <summary>Warms the system up with a tween that does nothing.</summary>
    public static void Init(SceneObject target) => MoveBy(target, Vector3.Zero, 0);

    /// <summary>
    /// Fills in the easing before the constructor would fall back to Defaults.easeType; one given
    /// by the caller wins. The table is changed in place and returned for chaining.
    /// </summary>
    private static gLiskDictionary Linear(gLiskDictionary args)
    {
        if (!args.Contains(gLiskX.easeType))
            args[gLiskX.easeType] = EaseType.linear;
        return args;
    }

    /// <summary>
    /// Sets the punch curve even over an easing the caller chose, unlike Linear, which only fills a
    /// gap.
    /// </summary>
    private static gLiskDictionary Punching(gLiskDictionary? args)
    {
        args = CleanArgs(args);
        args[gLiskX.easeType] = EaseType.punch;
        return args;
    }

    /// <summary>Replaces an object given as the goal by that object's present value.</summary>
    private static gLiskDictionary ResolveGoal(gLiskDictionary args, string key, Func<SceneObject, Vector3> value)
    {
        // A vector, or no entry at all, passes through untouched, so callers need not tell the
        // forms apart.
        if (args[key] is SceneObject other)
            args[key] = value(other);
        return args;
    }

    /// <summary>
    /// The delegates passed in are ColorTo and ColorFrom, which call WithChildren again for the
    /// child. As the copy keeps 'includechildren', the colour reaches the whole subtree and not
    /// just one level; false limits it to the target.
    /// </summary>
    private static void WithChildren(SceneObject target, gLiskDictionary args, Action<SceneObject, gLiskDictionary?> launch)
    {
        if (!args.Get("includechildren", true))
            return;
        // The 'ischild' mark makes Callback.Read return null, so callbacks are sent by the tween
        // of the topmost object and not again for each child. Working on a copy keeps the mark out
        // of the parent's table.
        var forChild = new gLiskDictionary(args) { ["ischild"] = true };
        // ToArray takes a snapshot, so a change to the children while their tweens start cannot
        // break the loop.
        foreach (var child in target.Children.ToArray())
            launch(child, forChild);
    }
}
