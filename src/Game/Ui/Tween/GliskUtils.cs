/*
 * Opens and closes windows with ready-made tweens, and offers scaling, shaking and control of an
 * object's tweens. Each opening preset animates the panel's scale or position while Appear runs a
 * value from 0 to 1 on the frame; its closing twin stops both objects, reverses the motion and
 * lets Vanish run the value from 1 to 0. The completion callback comes from a delayed call on the
 * frame, except in PopupEnd, where the shrinking panel's own tween sends it. The frame's method
 * has to apply the alpha itself, as nothing here changes it.
 */
using static Vyr.Ui.gLisk;

namespace Vyr.Ui;

/// <summary>
/// Tween presets for screens and scripts. A callback is the name of a method on the object's components. A script function's name is
/// passed along with it, and the object's script panel calls that function. Null arguments are omitted.
/// </summary>
public static partial class GliskUtils
{
    // Windows: the panel is animated; the frame receives the alpha and completion callbacks.

    public static void PopupFrame(
        SceneObject frame, SceneObject panel, string? alphaCallBack, string? endCallBack, string? alphaCallbackLuaFun,
        string? endCallbackLuaFun) =>
        Popup(frame, panel, 0.2f, 0.15f, alphaCallBack, endCallBack, alphaCallbackLuaFun, endCallbackLuaFun);

    public static void PopupFrameEnd(
        SceneObject frame, SceneObject panel, string? alphaCallBack, string? endCallBack, string? alphaCallbackLuaFun,
        string? endCallbackLuaFun) =>
        PopupEnd(frame, panel, 0.2f, alphaCallBack, endCallBack, alphaCallbackLuaFun, endCallbackLuaFun);

    /// <summary>
    /// Takes half the time of PopupFrame. The alpha needs 0.08 and so is full before the panel
    /// reaches its size at 0.1.
    /// </summary>
    public static void PopupSmallFrame(
        SceneObject frame, SceneObject panel, string? alphaCallBack, string? endCallBack, string? alphaCallbackLuaFun,
        string? endCallbackLuaFun) =>
        Popup(frame, panel, 0.1f, 0.08f, alphaCallBack, endCallBack, alphaCallbackLuaFun, endCallbackLuaFun);

    public static void PopupSmallFrameEnd(
        SceneObject frame, SceneObject panel, string? alphaCallBack, string? endCallBack, string? alphaCallbackLuaFun,
        string? endCallbackLuaFun) =>
        PopupEnd(frame, panel, 0.1f, alphaCallBack, endCallBack, alphaCallbackLuaFun, endCallbackLuaFun);

    /// <summary>Slides the panel down by the height of the screen.</summary>
    public static void PullDownFrame(
        SceneObject frame, SceneObject panel, string? alphaCallBack, string? endCallBack, string? alphaCallbackLuaFun,
        string? endCallbackLuaFun)
    {
        // The goal is relative to where the panel stands, so it must wait one screen height above
        // its open place: with a height of 640, y goes from 640 to 0.
        MoveTo(panel, panel.LocalPosition - new Vector3(0, Screen.Height, 0), EaseType.easeOutBack, 0.3f);
        Appear(frame, 0.2f, alphaCallBack, alphaCallbackLuaFun);
        // The callback runs on its own timer, not on the move's completion, so 0.3f has to match
        // the time of the move above.
        ScheduleCallback(frame, 0.3f, endCallBack, endCallbackLuaFun);
    }

    public static void PullDownFrameEnd(
        SceneObject frame, SceneObject panel, string? alphaCallBack, string? endCallBack, string? alphaCallbackLuaFun,
        string? endCallbackLuaFun)
    {
        // Comes first, because Stop ends the tweens of both objects and, placed later, would end
        // the new ones too.
        StopBoth(frame, panel);
        MoveTo(panel, panel.LocalPosition + new Vector3(0, Screen.Height, 0), EaseType.easeInSine, 0.25f);
        Vanish(frame, 0.25f, alphaCallBack, alphaCallbackLuaFun);
        ScheduleCallback(frame, 0.25f, endCallBack, endCallbackLuaFun);
    }

    /// <summary>Slides the panel to its open position.</summary>
    public static void PullLeftFrame(
        SceneObject frame, SceneObject panel, Vector3 vec3, string? alphaCallBack, string? endCallBack, string? alphaCallbackLuaFun,
        string? endCallbackLuaFun)
    {
        MoveTo(panel, vec3, EaseType.easeOutSine, 0.4f);
        Appear(frame, 0.4f, alphaCallBack, alphaCallbackLuaFun);
        ScheduleCallback(frame, 0.4f, endCallBack, endCallbackLuaFun);
    }

    /// <summary>Slides the panel from its open position off the right edge.</summary>
    public static void PullLeftFrameEnd(
        SceneObject frame, SceneObject panel, Vector3 vec3, string? alphaCallBack, string? endCallBack, string? alphaCallbackLuaFun,
        string? endCallbackLuaFun)
    {
        StopBoth(frame, panel);
        // Counts from vec3 and not from the panel's present place, so closing during the opening
        // slide still ends at the same spot: an open x of 0 and a width of 960 give 960.
        MoveTo(panel, vec3 + new Vector3(Screen.Width, 0, 0), EaseType.easeInSine, 0.4f);
        Vanish(frame, 0.4f, alphaCallBack, alphaCallbackLuaFun);
        ScheduleCallback(frame, 0.4f, endCallBack, endCallbackLuaFun);
    }

    public static void MoveFrame(SceneObject frame, SceneObject panel, Vector3 vec3, float time) =>
        MoveTo(panel, vec3, EaseType.easeOutSine, time);

    private static void Popup(
        SceneObject frame, SceneObject panel, float time, float alphaTime, string? alphaCallBack, string? endCallBack,
        string? alphaCallbackLuaFun, string? endCallbackLuaFun)
    {
        // A scale of 0 would leave nothing to measure the panel's contents by.
        panel.LocalScale = new(0.0001f);
        // easeOutBack runs a little past the full scale of 1 and settles back, which gives the
        // pop.
        Extend(panel, EaseType.easeOutBack, time);
        Appear(frame, alphaTime, alphaCallBack, alphaCallbackLuaFun);
        ScheduleCallback(frame, time, endCallBack, endCallbackLuaFun);
    }

    private static void PopupEnd(
        SceneObject frame, SceneObject panel, float time, string? alphaCallBack, string? endCallBack, string? alphaCallbackLuaFun,
        string? endCallbackLuaFun)
    {
        StopBoth(frame, panel);
        // The callback is attached to the shrink, with the frame as its target because the tween
        // runs on the panel. An empty name becomes null so that it is omitted like a missing one.
        Shrink(panel, EaseType.easeInSine, time, frame, string.IsNullOrEmpty(endCallBack) ? null : endCallBack, endCallbackLuaFun);
        Vanish(frame, time, alphaCallBack, alphaCallbackLuaFun);
    }

    /// <summary>
    /// Both are needed: the frame holds the alpha tween and the delayed callback, the panel its
    /// move or scale.
    /// </summary>
    private static void StopBoth(SceneObject frame, SceneObject panel)
    {
        Stop(frame);
        Stop(panel);
    }

    /// <summary>
    /// The callback's name decides: without it no tween starts, even if luaFun is given. Vanish and
    /// ScheduleCallback keep the same rule.
    /// </summary>
    private static void Appear(SceneObject frame, float time, string? callback, string? luaFun)
    {
        if (!string.IsNullOrEmpty(callback))
            ValueToOne(frame, time, callback, luaFun);
    }

    private static void Vanish(SceneObject frame, float time, string? callback, string? luaFun)
    {
        if (!string.IsNullOrEmpty(callback))
            ValueToZero(frame, time, callback, luaFun);
    }

    private static void ScheduleCallback(SceneObject frame, float time, string? callback, string? luaFun)
    {
        if (!string.IsNullOrEmpty(callback))
            CallBackLater(frame, time, callback, luaFun);
    }

    // Scale

    public static void Extend(SceneObject ob, EaseType easeType, float time, float? delay = null) =>
        Scale(ob, Vector3.One, easeType, time, delay);
    public static void Extend(SceneObject ob, Vector3 vector, EaseType easeType, float time) => Scale(ob, vector, easeType, time);
    /// <summary>
    /// Brings x to 1 and keeps the y scale read at the call: (0, 0.5, 1) becomes (1, 0.5, 1). z is
    /// set to 1 as well.
    /// </summary>
    public static void HorizontalExtend(SceneObject ob, EaseType easeType, float time) =>
        Scale(ob, new(1, ob.LocalScale.Y, 1), easeType, time);
    public static void VerticalExtend(SceneObject ob, EaseType easeType, float time) =>
        Scale(ob, new(ob.LocalScale.X, 1, 1), easeType, time);

    public static void Shrink(SceneObject ob, EaseType easeType, float time, float? delay = null) =>
        Scale(ob, Vector3.Zero, easeType, time, delay);

    /// <summary>
    /// Builds its own table, since Scale has no overload that takes a script function.
    /// </summary>
    public static void Shrink(
        SceneObject ob, EaseType easeType, float time, SceneObject? targetobject, string? callback, string? callbackLuaFun) =>
        ScaleTo(ob, Hash("scale", Vector3.Zero, "easeType", easeType, "time", time,
            "onCompleteTarget", targetobject, "onComplete", callback, "luaFun", callbackLuaFun));

    public static void Scale(SceneObject ob, Vector3 scale, EaseType easeType, float time, float? delay = null) =>
        ScaleTo(ob, Hash("scale", scale, "easeType", easeType, "time", time, "delay", delay));

    public static void Scale(SceneObject ob, Vector3 scale, EaseType easeType, float time, SceneObject? targetobject, string? callback) =>
        ScaleTo(ob, Hash("scale", scale, "easeType", easeType, "time", time, "onCompleteTarget", targetobject, "onComplete", callback));

    public static void ScalePingPong(SceneObject ob, Vector3 scale, EaseType easeType, float time) =>
        ScaleTo(ob, Hash("scale", scale, "easeType", easeType, "time", time, "loopType", LoopType.pingPong));

    // Loops

    public static void ShakePositionLoop(SceneObject ob, float x, float y, float z, float time) =>
        ShakePosition(ob, Hash("x", x, "y", y, "z", z, "easeType", EaseType.linear, "loopType", LoopType.loop, "time", time));

    /// <summary>
    /// value acts about z only, and the loop goes on until stopped. Without the gLisk prefix the
    /// name would mean this method.
    /// </summary>
    public static void ShakeRotation(SceneObject ob, float value, float time, float delay) =>
        gLisk.ShakeRotation(ob, Hash("z", value, "time", time, "easeType", EaseType.linear, "loopType", LoopType.loop, "delay", delay));

    // All tweens of an object

    public static void Pause(SceneObject ob) => gLisk.Pause(ob);
    public static void Resume(SceneObject ob) => gLisk.Resume(ob);
    public static void Stop(SceneObject ob) => gLisk.Stop(ob);

    /// <summary>Stops the tweens of one kind, such as "move" or "scaleto".</summary>
    public static void Stop(SceneObject ob, string type) => gLisk.Stop(ob, type);
    /// <summary>
    /// Takes no object, so the call cannot be limited to the tweens of one.
    /// </summary>
    public static void StopByName(string name) => gLisk.StopByName(name);
    public static bool Has(SceneObject ob) => gLiskRoot.GetgLisks(ob).Count > 0;
}
