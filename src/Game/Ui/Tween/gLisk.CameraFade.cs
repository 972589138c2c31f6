// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Ui;

// A full-screen overlay for camera fades. It is destroyed with its scene.
public sealed partial class gLisk
{
    private static SceneObject? cameraFade;

    public static SceneObject? CameraFadeAdd() => CameraFadeAdd(Texture.Black);

    /// <summary>The new layer, invisible at first; null while there is one already.</summary>
    public static SceneObject? CameraFadeAdd(Texture texture, int depth = Defaults.cameraFadeDepth)
    {
        if (cameraFade.IsAlive())
            return null;
        var root = UiRoot.Create("gLisk Camera Fade", SceneLayer.DeveloperUI, depth);
        // It must not block touches, and lies outside every other camera's view.
        SceneObject.DestroyNow(root.Object.GetInChildren<UiCamera>());
        root.Object.Position = new(0, -2000, 0);
        var picture = new SceneObject("Picture", root.Object).Add<TextureWidget>();
        picture.Picture = texture;
        picture.Color = Color.White.WithAlpha(0);
        picture.AnchorTo(root.Object);
        return cameraFade = root.Object;
    }

    public static void CameraFadeSwap(Texture texture)
    {
        if (cameraFade.IsAlive())
            cameraFade.GetInChildren<TextureWidget>()!.Picture = texture;
    }

    public static void CameraFadeDepth(int depth)
    {
        if (cameraFade.IsAlive())
            cameraFade.GetInChildren<Camera>()!.Depth = depth;
    }

    public static void CameraFadeDestroy() => SceneObject.Destroy(cameraFade);

    public static void CameraFadeTo(float amount, float time) => CameraFadeTo(Hash("amount", amount, "time", time));
    public static void CameraFadeTo(gLiskDictionary? args) => Fade(ColorTo, args);

    public static void CameraFadeFrom(float amount, float time) => CameraFadeFrom(Hash("amount", amount, "time", time));
    public static void CameraFadeFrom(gLiskDictionary? args) => Fade(ColorFrom, args);

    private static void Fade(Action<SceneObject, gLiskDictionary?> launch, gLiskDictionary? args)
    {
        const string NoOverlay =
            "gLisk Error: You must first add a camera fade object with CameraFadeAdd() before atttempting to use camera fading.";
        if (cameraFade.IsAlive())
            launch(cameraFade, args);
        else
            EngineLog.Error(NoOverlay);
    }

    /// <summary>A solid-colour texture of the size of the screen.</summary>
    public static Texture CameraTexture(Color color)
    {
        var pixels = new uint[Screen.Width * Screen.Height];
        Array.Fill(pixels, color.ToRgba8());
        return new(Screen.Width, Screen.Height, pixels);
    }
}
