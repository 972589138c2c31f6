/*
 * Builds position and rotation tweens from typed arguments and hands them to gLisk as tables of
 * names and values. The overloads of MoveTo, MoveToSpeed and MoveToPingPong differ in the options
 * they add; all end in Move, which files a Vector3 goal under "position" and an array under "path"
 * and adds the space and the easing. A move gets either a "time" or a "speed". The rotation
 * methods skip Move and call RotateBy, RotateTo or LookTo. Nothing here stops an earlier tween, so
 * a caller that needs a fresh start calls Stop first.
 */
using static Vyr.Ui.gLisk;

namespace Vyr.Ui;

public static partial class GliskUtils
{
    // To a local position

    public static void MoveTo(
        SceneObject ob, Vector3 point, EaseType easeType, float time, string? callback = null, string? callbackLuaFun = null) =>
        Move(ob, point, isLocal: true, easeType, "time", time, "onComplete", callback, "luaFun", callbackLuaFun);

    /// <summary>
    /// A param typed as string, or a bare null, picks the overload above and goes in as "luaFun".
    /// Cast it to object to send it as "onCompleteParams".
    /// </summary>
    public static void MoveTo(SceneObject ob, Vector3 point, EaseType easeType, float time, string? callback, object? param) =>
        Move(ob, point, isLocal: true, easeType, "time", time, "onComplete", callback, "onCompleteParams", param);

    /// <summary>
    /// The callback is looked for on targetobject instead of the moving object, so targetobject
    /// must carry the method.
    /// </summary>
    public static void MoveTo(SceneObject ob, Vector3 point, EaseType easeType, float time, SceneObject? targetobject, string? callback) =>
        Move(ob, point, isLocal: true, easeType, "time", time, "onCompleteTarget", targetobject, "onComplete", callback);

    public static void MoveTo(
        SceneObject ob, Vector3 point, EaseType easeType, float time, float delay, string? callback = null,
        string? callbackLuaFun = null) =>
        Move(ob, point, isLocal: true, easeType, "time", time, "delay", delay, "onComplete", callback, "luaFun", callbackLuaFun);

    /// <summary>
    /// Takes the next overload with a null target; the omitted entry leaves the callback with ob.
    /// </summary>
    public static void MoveTo(SceneObject ob, Vector3 point, EaseType easeType, float time, float delay, string? callback, object? param) =>
        MoveTo(ob, point, easeType, time, delay, null, callback, param);

    public static void MoveTo(
        SceneObject ob, Vector3 point, EaseType easeType, float time, float delay, SceneObject? targetobject, string? callback,
        object? param = null) =>
        Move(ob, point, isLocal: true, easeType,
            "time", time, "delay", delay, "onCompleteTarget", targetobject, "onComplete", callback, "onCompleteParams", param);

    // To a local or a world position

    public static void MoveTo(SceneObject ob, Vector3 point, bool isLocal, EaseType easeType, float time, string? callback = null) =>
        Move(ob, point, isLocal, easeType, "time", time, "onComplete", callback);

    /// <summary>
    /// With isLocal false, point is a world position; the overloads without this flag fix it to
    /// local.
    /// </summary>
    public static void MoveTo(
        SceneObject ob, Vector3 point, bool isLocal, EaseType easeType, float time, float delay, string? callback = null) =>
        Move(ob, point, isLocal, easeType, "time", time, "delay", delay, "onComplete", callback);

    public static void MoveTo(
        SceneObject ob, Vector3 point, bool isLocal, EaseType easeType, float time, SceneObject? targetobject, string? callback) =>
        Move(ob, point, isLocal, easeType, "time", time, "onCompleteTarget", targetobject, "onComplete", callback);

    // Along a path

    public static void MoveTo(SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, float time, string? callback = null) =>
        Move(ob, path, isLocal, easeType, "time", time, "onComplete", callback);

    public static void MoveTo(
        SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, float time, float delay, string? callback = null) =>
        Move(ob, path, isLocal, easeType, "time", time, "delay", delay, "onComplete", callback);

    public static void MoveTo(
        SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, float time, SceneObject? targetobject, string? callback) =>
        Move(ob, path, isLocal, easeType, "time", time, "onCompleteTarget", targetobject, "onComplete", callback);

    /// <summary>
    /// looktime stands before time here, and before speed in MoveToSpeed. Both are floats, so a
    /// swapped pair compiles and only shows in the motion.
    /// </summary>
    public static void MoveTo(
        SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, bool isTopath, float looktime, float time,
        string? callback = null) =>
        Move(ob, path, isLocal, easeType, "orienttopath", isTopath, "looktime", looktime, "time", time, "onComplete", callback);

    public static void MoveTo(
        SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, bool isTopath, float looktime, float time, float delay,
        string? callback) =>
        Move(ob, path, isLocal, easeType,
            "orienttopath", isTopath, "looktime", looktime, "time", time, "delay", delay, "onComplete", callback);

    // Along a path, facing a target

    public static void MoveTo(SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, SceneObject? lookTarget, float time) =>
        Move(ob, path, isLocal, easeType, "looktarget", lookTarget, "time", time);

    public static void MoveTo(
        SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, float time, Vector3 lookTarget, SceneObject? targetobject,
        string? callback) =>
        Move(ob, path, isLocal, easeType, "time", time, "looktarget", lookTarget, "onCompleteTarget", targetobject, "onComplete", callback);

    /// <summary>
    /// Of the two objects, the first is faced and the second receives the callback. They have the
    /// same type, so the compiler accepts them in the wrong order.
    /// </summary>
    public static void MoveTo(
        SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, float time, SceneObject? lookTarget, SceneObject? targetobject,
        string? callback) =>
        Move(ob, path, isLocal, easeType, "time", time, "looktarget", lookTarget, "onCompleteTarget", targetobject, "onComplete", callback);

    // At a speed

    public static void MoveToSpeed(SceneObject ob, Vector3 point, EaseType easeType, float speed) =>
        Move(ob, point, isLocal: true, easeType, "speed", speed);

    /// <summary>
    /// A speed replaces the time, so a longer path takes longer: at the same speed, 600 units need
    /// twice as long as 300.
    /// </summary>
    public static void MoveToSpeed(
        SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, float speed, string? callback = null, object? param = null) =>
        Move(ob, path, isLocal, easeType, "speed", speed, "onComplete", callback, "onCompleteParams", param);

    /// <summary>
    /// No looktime is sent here, so the choice is left to gLisk. callback has no default, and null
    /// must be written out when there is none.
    /// </summary>
    public static void MoveToSpeed(
        SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, bool isTopath, float speed, string? callback) =>
        Move(ob, path, isLocal, easeType, "orienttopath", isTopath, "speed", speed, "onComplete", callback);

    public static void MoveToSpeed(
        SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, bool isTopath, float looktime, float speed,
        string? callback = null) =>
        Move(ob, path, isLocal, easeType, "orienttopath", isTopath, "looktime", looktime, "speed", speed, "onComplete", callback);

    public static void MoveToSpeed(
        SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, bool isTopath, float looktime, float speed, float delay,
        string? callback) =>
        Move(ob, path, isLocal, easeType,
            "orienttopath", isTopath, "looktime", looktime, "speed", speed, "delay", delay, "onComplete", callback);

    /// <summary>
    /// Adds LoopType.loop and takes no callback; the tween runs on until something such as Stop
    /// ends it.
    /// </summary>
    public static void MoveToSpeedLoop(SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, float speed) =>
        Move(ob, path, isLocal, easeType, "speed", speed, "loopType", LoopType.loop);

    public static void MoveToSpeedLoop(
        SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, bool isTopath, float looktime, float speed) =>
        Move(ob, path, isLocal, easeType, "orienttopath", isTopath, "looktime", looktime, "speed", speed, "loopType", LoopType.loop);

    /// <summary>Begins on the path's first point, wherever the object was.</summary>
    public static void MoveToSpeedImmediately(
        SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, float speed, string? callback = null) =>
        Move(ob, path, isLocal, easeType, "moveToPath", false, "speed", speed, "onComplete", callback);

    // Ping-pong until stopped

    public static void MoveToPingPong(SceneObject ob, Vector3 point, EaseType easeType, float time) =>
        Move(ob, point, isLocal: true, easeType, "time", time, "loopType", LoopType.pingPong);

    /// <summary>
    /// Unlike the overload for a point, which is fixed to local space, the path may be in world
    /// space.
    /// </summary>
    public static void MoveToPingPong(SceneObject ob, Vector3[] path, bool isLocal, EaseType easeType, float time) =>
        Move(ob, path, isLocal, easeType, "time", time, "loopType", LoopType.pingPong);

    /// <param name="goal">A point or a path.</param>
    /// <param name="options">Further tween arguments, as pairs of name and value.</param>
    private static void Move(SceneObject ob, object goal, bool isLocal, EaseType easeType, params object?[] options) =>
        gLisk.MoveTo(ob, Hash([goal is Vector3 ? "position" : "path", goal, "islocal", isLocal, "easeType", easeType, .. options]));

    // Rotations. Amounts are whole turns; only RotateTo takes degrees.

    /// <summary>Faces the target at once.</summary>
    public static void Look(SceneObject ob, SceneObject target) => LookTo(ob, Hash("looktarget", target, "time", 0));

    /// <summary>
    /// Turns about z only. A z of 0.25f with time 2 is a quarter turn, 90 degrees, in 2 seconds.
    /// </summary>
    public static void Rotate(SceneObject ob, float z, float time, float? delay = null) => Rotate(ob, new Vector3(0, 0, z), time, delay);

    /// <summary>
    /// RotateBy comes from gLisk through the using static line; a method of that name added to this
    /// class would hide it.
    /// </summary>
    public static void Rotate(SceneObject ob, float z, EaseType easeType, float time) =>
        RotateBy(ob, Hash("amount", new Vector3(0, 0, z), "time", time, "easeType", easeType));

    /// <summary>
    /// The default null for delay is dropped, so "delay" is sent only when the caller gives one.
    /// Without an easing argument the turn is linear, at an even speed.
    /// </summary>
    public static void Rotate(SceneObject ob, Vector3 rotate, float time, float? delay = null) =>
        RotateBy(ob, Hash("amount", rotate, "time", time, "delay", delay, "easeType", EaseType.linear));

    public static void Rotate(SceneObject ob, Vector3 rotate, float time, float delay, EaseType easeType) =>
        RotateBy(ob, Hash("amount", rotate, "time", time, "delay", delay, "easeType", easeType));

    /// <summary>
    /// The null is the callback's target, so the method is sought on ob. The easing is linear, as
    /// the next overload fixes it.
    /// </summary>
    public static void Rotate(SceneObject ob, Vector3 rotate, float time, float delay, string? callback) =>
        Rotate(ob, rotate, time, delay, null, callback);

    public static void Rotate(SceneObject ob, Vector3 rotate, float time, float delay, SceneObject? targetobject, string? callback) =>
        RotateBy(ob, Hash("amount", rotate, "time", time, "delay", delay, "easeType", EaseType.linear,
            "onCompleteTarget", targetobject, "onComplete", callback));

    public static void RotateLoop(SceneObject ob, float z, float time) => RotateLoop(ob, new Vector3(0, 0, z), time);

    /// <summary>
    /// Each round turns by rotate: (0, 0, 1) with time 2 makes one full turn every 2 seconds.
    /// Linear easing keeps the pace even, where one that slows at its ends would show in each
    /// round.
    /// </summary>
    public static void RotateLoop(SceneObject ob, Vector3 rotate, float time, float? delay = null) =>
        RotateBy(ob, Hash("amount", rotate, "time", time, "delay", delay, "easeType", EaseType.linear, "loopType", LoopType.loop));

    /// <summary>
    /// r is the rotation to end at, not an amount to add: 90 here matches 0.25f in Rotate only from
    /// a start at 0.
    /// </summary>
    public static void RotateTo(SceneObject ob, Vector3 r, float time) => gLisk.RotateTo(ob, r, time);
    /// <summary>
    /// The easing goes to gLisk.RotateTo as an argument of its own, not inside the table. The gLisk
    /// prefix is needed, since the bare name would mean this class's RotateTo.
    /// </summary>
    public static void RotateTo(SceneObject ob, Vector3 r, float time, EaseType easeType) =>
        gLisk.RotateTo(ob, Hash("rotation", r, "time", time), easeType);

    /// <summary>
    /// Turns about y. The delay defaults to 0 rather than null, so "delay" is always in the table.
    /// </summary>
    public static void Turn(SceneObject ob, float y, float time, float delay = 0, EaseType easeType = EaseType.linear) =>
        Rotate(ob, new Vector3(0, y, 0), time, delay, easeType);
    /// <summary>
    /// Lets a caller give an easing without a delay, by filling in 0 for it.
    /// </summary>
    public static void Turn(SceneObject ob, float y, float time, EaseType easeType) => Turn(ob, y, time, 0, easeType);
}
