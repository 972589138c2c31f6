namespace Vyr;

/// <summary>The motions that windows share.</summary>
public static class GliskUtils
{
    /// <summary>The panel grows from nothing; then the frame gets the message.</summary>
    public static void PopupFrame(SceneObject frame, SceneObject panel, string? alphaCallBack, string? endCallBack, string? alphaCallbackLuaFun, string? endCallbackLuaFun)
    {
        panel.LocalScale = new(0.0001f);
        Scale(frame, panel, Vector3.One, TweenEase.OutBack, endCallBack);
    }

    /// <summary>The panel shrinks from where it is; then the frame gets the message.</summary>
    public static void PopupFrameEnd(SceneObject frame, SceneObject panel, string? alphaCallBack, string? endCallBack, string? alphaCallbackLuaFun, string? endCallbackLuaFun) =>
        Scale(frame, panel, Vector3.Zero, TweenEase.In, endCallBack);

    private static void Scale(SceneObject frame, SceneObject panel, Vector3 to, TweenEase ease, string? message)
    {
        var tween = TweenScale.Start(panel, to, 0.2f);
        tween.Ease = ease;
        if (!string.IsNullOrEmpty(message)) tween.Then(() => frame.OrNull()?.Send(message));
    }
}
