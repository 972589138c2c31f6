/*
 * Animates a number or a colour from one value to another and hands each step to a method by name,
 * or calls a method once after a wait. The ValueTo overloads, ValueToSpeed, ValueToPingPong and
 * ValueToColor reach Interpolate, which puts the two ends and the easing in front of the options
 * and passes the table to gLisk. ValueToOne and ValueToZero go through Run first, which fixes
 * their list of options. CallBackLater skips both and calls gLisk directly.
 */
using static Vyr.Ui.gLisk;

namespace Vyr.Ui;

// Value tweens, which send each step to a callback, and delayed callbacks.
public static partial class GliskUtils
{
    public static void ValueTo(SceneObject ob, float oldValue, float newValue, float time, string? callback) =>
        ValueTo(ob, oldValue, newValue, EaseType.linear, time, callback);

    /// <summary>
    /// Steps go to targetobject through "onUpdateTarget", while the tween itself belongs to ob, so
    /// Stop has to be given ob.
    /// </summary>
    public static void ValueTo(SceneObject ob, float oldValue, float newValue, float time, SceneObject? targetobject, string? callback) =>
        Interpolate(ob, oldValue, newValue, EaseType.linear, "time", time, "onUpdateTarget", targetobject, "onupdate", callback);

    public static void ValueTo(SceneObject ob, float oldValue, float newValue, float time, float delay, string? callback) =>
        ValueTo(ob, oldValue, newValue, EaseType.linear, time, delay, callback);

    public static void ValueTo(
        SceneObject ob, float oldValue, float newValue, float time, float delay, SceneObject? targetobject, string? callback) =>
        Interpolate(ob, oldValue, newValue, EaseType.linear,
            "time", time, "delay", delay, "onUpdateTarget", targetobject, "onupdate", callback);

    public static void ValueTo(SceneObject ob, float oldValue, float newValue, EaseType easeType, float time, string? callback) =>
        Interpolate(ob, oldValue, newValue, easeType, "time", time, "onupdate", callback);

    public static void ValueTo(
        SceneObject ob, float oldValue, float newValue, EaseType easeType, float time, float delay, string? callback) =>
        Interpolate(ob, oldValue, newValue, easeType, "time", time, "delay", delay, "onupdate", callback);

    /// <summary>
    /// callback gets each step and complete is called at the end. A bare null for callback does not
    /// compile, as it also fits the SceneObject of the overload with a target.
    /// </summary>
    public static void ValueTo(SceneObject ob, float oldValue, float newValue, float time, string? callback, string? complete) =>
        Interpolate(ob, oldValue, newValue, EaseType.linear, "time", time, "onupdate", callback, "onComplete", complete);

    /// <summary>
    /// With a speed the duration depends on the distance: from 0 to 100 takes twice as long as from
    /// 0 to 50.
    /// </summary>
    public static void ValueToSpeed(
        SceneObject ob, float oldValue, float newValue, float speed, SceneObject? targetobject, string? callback) =>
        Interpolate(ob, oldValue, newValue, EaseType.linear, "speed", speed, "onUpdateTarget", targetobject, "onupdate", callback);

    public static void ValueToSpeed(SceneObject ob, float oldValue, float newValue, float speed, float delay, string? callback) =>
        Interpolate(ob, oldValue, newValue, EaseType.linear, "speed", speed, "delay", delay, "onupdate", callback);

    /// <summary>
    /// The null delay is dropped, so this overload starts without a wait. luaFun goes with the
    /// update callback here, not with a completion.
    /// </summary>
    public static void ValueToOne(SceneObject ob, float time, string? callback, string? luaFun = null) =>
        Run(ob, 0, 1, EaseType.linear, time, null, callback, luaFun);
    public static void ValueToOne(SceneObject ob, float time, float delay, string? callback, string? luaFun) =>
        Run(ob, 0, 1, EaseType.linear, time, delay, callback, luaFun);
    public static void ValueToOne(SceneObject ob, EaseType easeType, float time, string? callback, string? luaFun) =>
        Run(ob, 0, 1, easeType, time, null, callback, luaFun);
    public static void ValueToOne(SceneObject ob, EaseType easeType, float time, float delay, string? callback, string? luaFun) =>
        Run(ob, 0, 1, easeType, time, delay, callback, luaFun);

    /// <summary>
    /// One callback can serve ValueToOne and ValueToZero, since it receives the value itself, such
    /// as 0.25, and not the progress.
    /// </summary>
    public static void ValueToZero(SceneObject ob, float time, string? callback, string? callbackLuaFun) =>
        Run(ob, 1, 0, EaseType.linear, time, null, callback, callbackLuaFun);
    public static void ValueToZero(SceneObject ob, float time, float delay, string? callback, string? callbackLuaFun) =>
        Run(ob, 1, 0, EaseType.linear, time, delay, callback, callbackLuaFun);
    public static void ValueToZero(SceneObject ob, EaseType easeType, float time, string? callback, string? callbackLuaFun) =>
        Run(ob, 1, 0, easeType, time, null, callback, callbackLuaFun);
    public static void ValueToZero(SceneObject ob, EaseType easeType, float time, float delay, string? callback, string? callbackLuaFun) =>
        Run(ob, 1, 0, easeType, time, delay, callback, callbackLuaFun);

    /// <summary>
    /// from and to are floats so that the literals 0 and 1 are converted before Interpolate boxes
    /// them. Handed straight to its object parameters, they would arrive as ints.
    /// </summary>
    private static void Run(
        SceneObject ob, float from, float to, EaseType easeType, float time, float? delay, string? callback, string? luaFun) =>
        Interpolate(ob, from, to, easeType, "time", time, "delay", delay, "onupdate", callback, "luaFun", luaFun);

    public static void ValueToPingPong(SceneObject ob, float oldValue, float newValue, EaseType easeType, float time, string? callback) =>
        ValueToPingPong(ob, oldValue, newValue, easeType, time, null, callback);

    /// <summary>
    /// Swings between the two values until stopped, so there is no parameter for a completion
    /// callback.
    /// </summary>
    public static void ValueToPingPong(
        SceneObject ob, float oldValue, float newValue, EaseType easeType, float time, SceneObject? targetobject, string? callback) =>
        Interpolate(ob, oldValue, newValue, easeType,
            "time", time, "onUpdateTarget", targetobject, "onupdate", callback, "loopType", LoopType.pingPong);

    /// <summary>
    /// Color fits because Interpolate takes both ends as object; the callback must accept a Color
    /// instead of a float.
    /// </summary>
    public static void ValueToColor(SceneObject ob, Color oldValue, Color newValue, float time, string? callback) =>
        Interpolate(ob, oldValue, newValue, EaseType.linear, "time", time, "onupdate", callback);

    /// <param name="options">Further tween arguments, as pairs of name and value.</param>
    private static void Interpolate(SceneObject ob, object from, object to, EaseType easeType, params object?[] options) =>
        gLisk.ValueTo(ob, Hash(["from", from, "to", to, "easeType", easeType, .. options]));

    public static void CallBackLater(SceneObject ob, float time, string? callback, string? callbackLuaFun = null) =>
        gLisk.CallBackLater(ob, Hash("time", time, "onComplete", callback, "luaFun", callbackLuaFun));

    /// <summary>
    /// A string or a bare null as param picks the overload above and is sent as "luaFun"; cast it
    /// to object to reach this one.
    /// </summary>
    public static void CallBackLater(SceneObject ob, float time, string? callback, object? param) =>
        gLisk.CallBackLater(ob, Hash("time", time, "onComplete", callback, "onCompleteParams", param));

    public static void CallBackLater(SceneObject ob, float time, SceneObject? targetobject, string? callback, object? param = null) =>
        gLisk.CallBackLater(ob, Hash("time", time, "onCompleteTarget", targetobject, "onComplete", callback, "onCompleteParams", param));
}
