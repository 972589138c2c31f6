using System.Collections;
using Vyr.Tutorial;

namespace Vyr.Lobby;

// The steps of a guide. The overlay takes the player's tap, and the step passes it on only when it was near the highlighted control.
public static partial class GuideM
{
    private const float WaitSecondsLimit = 10;

    /// <summary>A tap this soon after a step began was meant for the step before.</summary>
    private const float LeadInSeconds = 0.3f;

    private const float FadeSeconds = 0.3f;
    private const float ClickRadiusUnits = 120;
    private const float DragRadiusPixels = 50;

    /// <summary>Where the step's target is now: in world space for a click, in screen pixels for a drag.</summary>
    public delegate Vector2 PosCB();

    public delegate void ClickCB();

    public delegate void DragCB();

    /// <summary>Waits for an active object. After ten seconds, whatever the time-out, it skips the guide instead.</summary>
    public static IEnumerator WaitUI(string path, float timeOut, ScriptFunction? callback)
    {
        Log.Write(LogLevel.DEBUG, "等待UI {0}", path);
        var waited = 0f;
        while (Scene.Find(path) == null)
        {
            waited += Clock.FrameTime;
            yield return null;
            if (waited < WaitSecondsLimit)
                continue;
            Log.Write(LogLevel.ERROR, "引导等待 {0} 超时", path);
            GuideUI.Skip();
            yield break;
        }
    }

    public static IEnumerator WaitAndClickUI(string path, ScriptFunction? callback) => WaitAndClickUI(path, 3, callback);

    public static IEnumerator WaitAndClickUI(string path, float timeOut, ScriptFunction? callback)
    {
        yield return DispatchService(WaitUI(path, timeOut, callback));
        if (Scene.Find(path) is { } target)
            yield return DispatchService(ClickUI(target, callback));
    }

    public static IEnumerator? ClickUI(SceneObject? target, ScriptFunction? callback)
    {
        if (GuideUI.instance is not { } overlay || !target.IsAlive())
            return null;
        overlay.SetClickCB(static () => false);
        return ClickUI(target, target, callback);
    }

    public static IEnumerator? ClickUI(SceneObject? target, SceneObject? effectParent, ScriptFunction? callback) =>
        ClickOn(target, () => GetUIPos(target), callback);

    public static IEnumerator? ClickUI(PosCB position, SceneObject? target) => ClickOn(target, position, null);

    public static IEnumerator? ClickUI(PosCB position, SceneObject? target, SceneObject? effectParent) => ClickOn(target, position, null);

    public static IEnumerator Click(PosCB position, ClickCB done) => Click(position, done, null);

    private static IEnumerator Click(PosCB position, ClickCB done, SceneObject? target)
    {
        var effect = mEffects.GetValueOrDefault("click");
        yield return null;
        for (var left = LeadInSeconds; (left -= Clock.FrameTime) > 0;)
        {
            KeepSize(effect);
            yield return null;
        }
        if (GuideUI.instance is not { } overlay)
            yield break;
        var isWaiting = true;
        overlay.SetClickCB(() =>
        {
            if (!IsTapNear(overlay, position()) && !IsTapOn(target))
                return false;
            isWaiting = false;
            HideGestureTips();
            return true;
        });
        while (isWaiting)
        {
            KeepSize(effect);
            yield return null;
        }
        yield return Complete(done.Invoke);
    }

    public static IEnumerator? DragUI(SceneObject? target, ScriptFunction? callback) => DragUI(target, target, callback);

    public static IEnumerator? DragUI(SceneObject? target, SceneObject? effectParent, ScriptFunction? callback)
    {
        if (!target.IsAlive())
        {
            Log.Write(LogLevel.DEBUG, $"{target}dragObj<<<<<<");
            Log.Write(LogLevel.ERROR, "root或dragObj为空");
            return null;
        }
        return Drag(() => GetDragUIPos(target), () =>
        {
            Simulate(target, static control => control.Send("OnDrag", Vector2.Zero));
            callback?.Call();
        });
    }

    public static IEnumerator Drag(PosCB position, DragCB done)
    {
        // The finger has to reach the real control below the overlay.
        if (GuideUI.instance is not { } overlay)
            yield break;
        overlay.SetBoxCollider(false);
        yield return null;
        for (var left = LeadInSeconds; (left -= Clock.FrameTime) > 0;)
            yield return null;
        if (!overlay.IsAlive())
            yield break;
        var isWaiting = true;
        overlay.SetDragCB(() =>
        {
            if (UiCamera.CurrentTouch is not { } touch)
                return false;
            var finger = EngineUtil.ConvertScreenSizeToUIScreenSize(overlay.Object.Get<UiRoot>(), touch.Position);
            if (Vector2.Distance(finger, position()) > DragRadiusPixels)
                return false;
            isWaiting = false;
            HideGestureDynamicsTips();
            overlay.SetBoxCollider(true);
            return true;
        });
        while (isWaiting)
            yield return null;
        yield return Complete(done.Invoke);
    }

    private static IEnumerator? ClickOn(SceneObject? target, PosCB position, ScriptFunction? callback)
    {
        if (!target.IsAlive())
        {
            Log.Write(LogLevel.ERROR, "root或clickObj 为空");
            return null;
        }
        return Click(position, () =>
        {
            Simulate(target, static control => control.Send("OnClick"));
            callback?.Call();
        }, target);
    }

    /// <summary>A wide button reaches beyond the radius.</summary>
    private static bool IsTapOn(SceneObject? target)
    {
        if (target.OrNull()?.Get<TouchArea>() is not { } area || UiCamera.CurrentTouch is not { Camera: { } camera } touch)
            return false;
        return area.Edges.Contains(area.Object.ToLocal(camera.ScreenToWorld(touch.Position)).AsVector2());
    }

    private static bool IsTapNear(GuideUI overlay, Vector2 worldPoint)
    {
        if (UiCamera.CurrentTouch is not { } touch || UiCamera.For(overlay.Object.Layer) is not { } camera)
            return false;
        var pixels = Vector2.Distance(touch.Position, camera.WorldToScreen(new(worldPoint, 0)));
        return pixels * UiRoot.PixelSizeAt(overlay.Object) <= ClickRadiusUnits;
    }

    private static void Simulate(SceneObject target, Action<SceneObject> notify)
    {
        if (!target.IsAlive())
            return;
        var scheme = UiCamera.Scheme;
        var touch = UiCamera.CurrentTouch = UiCamera.ControllerTouch;
        UiCamera.Scheme = ControlScheme.Controller;
        touch.Current = target;
        notify(target);
        touch.Current = null;
        // Key caps and hints follow the scheme, and the player has not changed the device.
        UiCamera.Scheme = scheme;
    }

    /// <summary>Runs a step's action and gives the wait in which the mask fades.</summary>
    private static WaitSeconds Complete(Action action)
    {
        try
        {
            action();
        }
        catch (Exception error)
        {
            EngineLog.Exception(error, nameof(GuideM));
        }
        GuideUI.instance?.maskCircle.UnattentionCenter(FadeSeconds);
        return new(FadeSeconds);
    }
}
