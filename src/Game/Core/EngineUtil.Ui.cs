using Vyr.Content;

namespace Vyr;

public static partial class EngineUtil
{
    public static void SetIcon(Button ob, string name) => SetIcon(ob.Object, name);

    /// <summary>Shows another sprite, in its own size.</summary>
    public static void SetIcon(SceneObject ob, string name)
    {
        var icon = ob.Get<Sprite>()!;
        icon.SpriteName = name;
        icon.MakePixelPerfect();
    }

    /// <summary>Shows a picture; its bundle isn't needed any more.</summary>
    public static Texture? Load(string resPath, TextureWidget sprite)
    {
        sprite.Picture = Asset.Load<Texture>(resPath);
        Asset.Unload(resPath);
        return sprite.Picture;
    }

    /// <summary>A copy of a template below a parent.</summary>
    public static SceneObject? Load(string resPath, SceneObject? parent) => Asset.Instantiate(resPath, parent);

    /// <summary>The screen in units of the first interface.</summary>
    public static Vector2 GetUIScreenSize() => GetUIScreenSize(UiRoot.All.FirstOrDefault());

    public static Vector2 GetUIScreenSize(SceneObject go) => ScreenSize * UiRoot.PixelSizeAt(go);

    public static Vector2 GetUIScreenSize(UiRoot? root) => ConvertScreenSizeToUIScreenSize(root, ScreenSize);

    /// <summary>Without an interface, pixels stay pixels.</summary>
    public static Vector2 ConvertScreenSizeToUIScreenSize(UiRoot? root, Vector2 size) => size * (root.OrNull()?.PixelSize ?? 1);

    private static Vector2 ScreenSize => new(Screen.Width, Screen.Height);

    /// <summary>The camera that shows the world.</summary>
    public static Camera? MainCamera()
    {
        foreach (var camera in Camera.All)
            if (camera.Object.Tag == "MainCamera" && camera.Get<UiCamera>() == null) return camera;
        return null;
    }
}
