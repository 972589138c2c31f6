using Vyr.Content;
using Vyr.Tutorial;

namespace Vyr.Lobby;

// What draws the player's eye to a control: glowing effects by name, and the overlay's pointing hands.
public static partial class GuideM
{
    private const string mFingerPath = "UIs/Effects/UI_effect_honeycomb";

    private static readonly Dictionary<string, SceneObject> mEffects = [];

    public static Dictionary<string, SceneObject> effects => mEffects;

    public static Vector2 GetUIPos(SceneObject? ob) => ob.IsAlive() ? ob.Position.AsVector2() : default;

    public static Vector2 GetDragUIPos(SceneObject? ob) =>
        ob.IsAlive() && (UiCamera.For(ob.Layer) ?? UiCamera.Current) is { } camera ? camera.WorldToScreen(ob.Position) : default;

    /// <summary>The scale that cancels the interface's own above the object.</summary>
    public static Vector3 GetUIScale(SceneObject ob) => ob.GetInParents<UiRoot>() is { } root
        ? new(root.Height / 2f, root.Height / 2f, 1)
        : new(1 / ob.Scale.X, 1 / ob.Scale.Y, 1);

    public static SceneObject? ShowEffect(string name, SceneObject? parent, bool arrow = false, bool circle = false)
    {
        if (mEffects.GetValueOrDefault(name).OrNull() is { } shown)
            return shown;
        if (Asset.Instantiate(mFingerPath, parent) is not { } effect)
            return null;
        effect.SetLocalPose(Vector3.Zero, Quaternion.Identity, Vector3.One);
        return mEffects[name] = effect;
    }

    public static void HideEffect(string name)
    {
        if (!mEffects.Remove(name, out var effect) || !effect.IsAlive())
            return;
        effect.SetParent(null);
        SceneObject.Destroy(effect);
    }

    public static void EffectActive(string name, bool isHidden) => mEffects.GetValueOrDefault(name).OrNull()?.SetActive(!isHidden);

    public static void ShowGestureTips(SceneObject target)
    {
        if (GuideUI.instance is not { } overlay)
            return;
        // Moved first: reading the hint turns its hand away from the screen's nearer edge.
        overlay.gestureTips.Position = target.Position;
        overlay.GestureTips.SetActive(true);
        overlay.gestureDynamicsTips.SetActive(false);
    }

    public static void HideGestureTips()
    {
        Log.Write(LogLevel.DEBUG, "HideGestureTips");
        GuideUI.instance?.gestureTips.SetActive(false);
    }

    /// <summary>Makes room for <see cref="GuideUI.ShowAnimation(GuideTypeEnum, SceneObject)"/>.</summary>
    public static void ShowGestureDynamicsTips(SceneObject? target) => GuideUI.instance?.gestureTips.SetActive(false);

    public static void HideGestureDynamicsTips()
    {
        Log.Write(LogLevel.DEBUG, "HideGestureTips");
        GuideUI.instance?.gestureDynamicsTips.SetActive(false);
    }

    private static void KeepSize(SceneObject? effect)
    {
        if (effect.OrNull()?.Parent is { } parent)
            effect!.LocalScale = GetUIScale(parent);
    }
}
