/*
 * Four scenes that each try one camera feature in an arena. They open the arena first, because it
 * supplies the main camera and the light that the effects are then hung on or read from. Fog,
 * night vision and shadows also send a squad running through the picture; the boss scene leaves
 * the movement to a template.
 */
namespace Showcase.Scenes;

public sealed class HeightFog : IShowcaseScene
{
    public string About => "height fog: the plaza knee-deep in mist, with a ripple now and then";

    public void Open()
    {
        Arena.Open(Arena.OldHarbour, new(3.5f, 0, 1.5f));
        Squad.Run();
        var fog = Camera.Main!.Object.Add<PostFXHeightFog>();
        fog.criticalHeight = 1.1f;
        fog.heightScale = 1.5f;
        fog.fogColor = Color.Hex("DCE6EE");
        // Called after the fields are set, so that the material gets these values.
        fog.UpdateMaterial();
        fog.CallEvery(2, 2, () => fog.EmitExplosionWave(new(0.5f), BlastWaves.Wave));
    }
}

public sealed class NightVision : IShowcaseScene
{
    private const int NoiseSize = 128;

    public string About => "night vision: the plaza in green, with fighters by their heat";

    public void Open()
    {
        Arena.Open(Arena.OldHarbour, new(3.5f, 0, 1.5f));
        Squad.Run();
        // The filter works only without MSAA.
        var samples = Quality.Samples;
        Quality.Samples = 1;
        var vision = Camera.Main!.Object.Add<PostFXNightVision>();
        // It sits on the camera's object and so goes away with it, which is the moment when the
        // old sampling comes back.
        vision.Object.Add<RestoreSamples>().Samples = samples;
        vision.brightness = 0.75f;
        vision.contrast = 0.7f;
        vision.nightVisionColor = Color.Hex("58FF70");
        vision.thermalColorHot = Color.Hex("FFF4B0");
        vision.thermalColorCold = Color.Hex("FF5A1E");
        var noise = new uint[NoiseSize * NoiseSize];
        // The loop variable is a reference into the array, so the assignment fills the texels
        // themselves, with greys from 70 to 100 percent.
        foreach (ref var texel in noise.AsSpan())
            texel = (Color.White * Rand.Range(0.7f, 1)).ToRgba8();
        vision.nightVisionNoise = new(NoiseSize, NoiseSize, noise);
        vision.UpdateMaterial();
    }

    private sealed class RestoreSamples : Component
    {
        public int Samples;

        protected override void WhenDestroyed() => Quality.Samples = Samples;
    }
}

public sealed class BossEntrance : IShowcaseScene
{
    public string About => "the camera's flight around a boss, and its hand-over to the battle's camera";

    public void Open()
    {
        Arena.Open(Arena.DryDock, new(-18, 0, 0));
        // The yaw of -90 turns the boss towards negative x, where the arena was opened at -18.
        Assets.Find<ModelAsset>("Models/Monster/boss_crane")!.Instantiate().SetPose(new(10, 0, 0), Mathx.Euler(0, -90, 0));
        Asset.Load<Template>("SceneEntities/Scene_Boss_Brush_SceneCamera")!.Instantiate();
    }
}

public sealed class SilhouetteShadows : IShowcaseScene
{
    public string About => "a camera's own blurred and tinted shadow map, with the bloom filter over it";

    public void Open()
    {
        Arena.Open(Arena.OldHarbour, new(3.5f, 0, 1.5f));
        // The camera's own shadow map is to be seen alone, without the usual one.
        Arena.SwitchShadowMapOff();
        Squad.Run();
        SceneView.Add(new(90, 70, 90));
        var eye = Camera.Main!.Object;
        var shadow = eye.Add<FullscreenShadow>();
        // Takes the first light in the scene, so the arena has to be open by now.
        shadow.SunLight = Scene.First<Light>();
        shadow.CastShadowLayers = CollisionUtil.Actor | CollisionUtil.Default;
        shadow.TextureSize = FullscreenShadow.Dimension.x1024;
        shadow.ShadowDistance = 34;
        shadow.NearPlaneOffset = 0.5f;
        shadow.ShadowOpacity = 0.55f;
        shadow.SoftShadow = true;
        shadow.ShowDebug = true;
        shadow.TintShadow = true;
        shadow.ShadowColor = Color.Hex("30205A");

        // The receiver lies 4 cm above height 0, so that it does not flicker against a floor at
        // that height.
        var floor = new SceneObject("Receiver") { Position = new(0, 0.04f, 0) }.Add<MeshRenderer>();
        floor.Mesh = new(Shapes.Quad(60, 40));
        floor.SharedMaterial = new(Shader.Find("Hidden/MobileShadowReceiver"));

        // The battle's filter is removed at once and not at the end of the frame, so that it is
        // gone before the bloom filter is added.
        SceneObject.DestroyNow(SSVGBasedPostFX.Instance);
        eye.Add<PostFXBloom>();
    }
}
