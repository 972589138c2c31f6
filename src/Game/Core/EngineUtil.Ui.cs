// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr;

public static partial class EngineUtil
{
    public static void SetIcon(Button ob, string name) => SetIcon(ob.Object, name);

    /// <summary>Sets the sprite and resets the widget to its native size.</summary>
    public static void SetIcon(SceneObject ob, string name)
    {
        var icon = ob.Get<Sprite>()!;
        icon.SpriteName = name;
        icon.MakePixelPerfect();
    }

    /// <summary>The screen size in units of the first UI root.</summary>
    public static Vector2 GetUIScreenSize() => GetUIScreenSize(UiRoot.All.FirstOrDefault());

    public static Vector2 GetUIScreenSize(SceneObject go) => ScreenSize * UiRoot.PixelSizeAt(go);

    public static Vector2 GetUIScreenSize(UiRoot? root) => ConvertScreenSizeToUIScreenSize(root, ScreenSize);

    /// <summary>Without a UI root the size stays in pixels.</summary>
    public static Vector2 ConvertScreenSizeToUIScreenSize(UiRoot? root, Vector2 size) => size * (root.OrNull()?.PixelSize ?? 1);

    private static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    /// <summary>The camera that shows the world.</summary>
    public static Camera? MainCamera()
    {
        foreach (var camera in Camera.All)
            if (camera.Object.Tag == "MainCamera" && camera.Get<UiCamera>() == null)
                return camera;
        return null;
    }
}
