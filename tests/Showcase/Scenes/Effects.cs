namespace Showcase.Scenes;

/// <summary>Particles, trails, lines and point lights in the evening.</summary>
public sealed class Effects : IShowcaseScene
{
    public string About => "fire, smoke, sparks, a trail, a beam and point lights";

    private static Material Material(string name) => Assets.Find<Material>("Materials/Effects/" + name)!;

    public void Open()
    {
        var eye = new SceneObject("Eye") { Tag = "MainCamera", Position = new(0, 2.4f, -8) };
        eye.LookAt(new(0, 1.4f, 0));
        eye.Add<Camera>();
        var air = new SceneObject("Evening").Add<Atmosphere>();
        (air.SkyLight, air.GroundLight, air.Ambient) = (Color.Hex("6F86C8"), Color.Hex("5A4A60"), 0.45f);
        (air.Zenith, air.Horizon, air.FogColor) = (Color.Hex("22345F"), Color.Hex("D58A6A"), Color.Hex("8C6E7E"));
        var sun = new SceneObject("Sun") { Forward = new(-0.8f, -0.3f, -0.2f) }.Add<Light>();
        (sun.Color, sun.Intensity) = (Color.Hex("FF9E66"), 0.9f);
        Blocks.Add("Floor", new(0, -0.5f, 0), new(60, 0.5f, 60), Color.Hex("8E8578"));
        for (var i = -3; i <= 3; i++)
            Blocks.Add("Post", new(i * 2.2f, 0, 3), new(0.6f, 2.6f + i % 2, 0.6f), Color.Hex("C9B48E"));

        Fire(new(-3.4f, 0.1f, 0));
        Sparks(new(0, 0.3f, 0));
        Lamp(new(3.4f, 1.4f, 0.5f), Color.Hex("57BEFF"));
        Lamp(new(-3.4f, 0.9f, -0.4f), Color.Hex("FF8A2A"));

        var flyer = new SceneObject("Flyer");
        flyer.Add<Flyer>();
        var trail = flyer.Add<TrailRenderer>();
        (trail.StartWidth, trail.EndWidth, trail.LifeTime) = (0.25f, 0, 0.8f);
        (trail.StartColor, trail.EndColor) = (Color.Hex("9CF0FF"), Color.Hex("2A6BFF00"));
        trail.SharedMaterial = Material("Additive");

        var beam = new SceneObject("Beam").Add<LineRenderer>();
        beam.Points = [new(1.6f, 0.4f, 2), new(2.6f, 2.2f, 1.6f), new(4.4f, 2.4f, 2)];
        (beam.StartWidth, beam.EndWidth, beam.StartColor, beam.EndColor) = (0.05f, 0.12f, Color.Hex("FF5A5A"), Color.Hex("FFB826"));
        beam.SharedMaterial = Material("Additive");
    }

    private static ParticleSystem Add(string name, Vector3 at, Material look)
    {
        var o = new SceneObject(name) { Position = at, Euler = new(-90, 0, 0) };
        o.SetActive(false);
        var system = o.Add<ParticleSystem>();
        system.IsLooping = true;
        system.SharedMaterial = look;
        return system;
    }

    private static void Fire(Vector3 at)
    {
        var smoke = Add("Smoke", at + new Vector3(0, 0.5f, 0), Material("Soft"));
        (smoke.Rate, smoke.LifeTime, smoke.Speed, smoke.Size, smoke.Radius) = (14, new(2, 3), new(0.9f, 1.3f), new(0.6f, 1), 0.2f);
        (smoke.Color, smoke.Turbulence, smoke.Spin) = (Color.Hex("2C2A33"), 0.5f, new(-40, 40));
        (smoke.SizeOverLife, smoke.ColorOverLife) = (Curve.Linear(0, 0.5f, 1, 2), new((0, Color.White.WithAlpha(0)), (0.2f, Color.White.WithAlpha(0.5f)), (1, Color.White.WithAlpha(0))));
        var flames = Add("Flames", at, Material("SoftAdditive"));
        (flames.Rate, flames.LifeTime, flames.Speed, flames.Size, flames.Radius) = (60, new(0.4f, 0.8f), new(1.2f, 2.2f), new(0.35f, 0.7f), 0.25f);
        (flames.Color, flames.OtherColor, flames.Turbulence) = (Color.Hex("FF7A1A"), Color.Hex("FFC04A"), 2);
        (flames.SizeOverLife, flames.ColorOverLife) = (Curve.Linear(0, 1, 1, 0.2f), new((0, Color.White), (1, Color.Hex("FF300000"))));
        smoke.Object.SetActive(true);
        flames.Object.SetActive(true);
    }

    private static void Sparks(Vector3 at)
    {
        var sparks = Add("Sparks", at, Material("SoftAdditive"));
        (sparks.Rate, sparks.LifeTime, sparks.Speed, sparks.Size, sparks.Angle) = (90, new(0.7f, 1.2f), new(5, 8), new(0.07f, 0.12f), 22);
        (sparks.Color, sparks.Gravity, sparks.Facing, sparks.Stretch) = (Color.Hex("FFD27A"), 0.6f, ParticleFacing.Stretched, 0.06f);
        sparks.ColorOverLife = new((0, Color.White), (0.7f, Color.White), (1, Color.Hex("FF400000")));
        sparks.Object.SetActive(true);
    }

    private static void Lamp(Vector3 at, Color color)
    {
        var lamp = Blocks.Add("Lamp", at - new Vector3(0, 0.1f, 0), new(0.2f, 0.2f, 0.2f), color, mark: 2).Add<Light>();
        (lamp.Type, lamp.Color, lamp.Intensity, lamp.Range) = (LightType.Point, color, 3, 6);
    }

    private sealed class Flyer : Component
    {
        protected override void EachFrame()
        {
            var t = Clock.GameTime * 2.2f;
            Object.Position = new(MathF.Sin(t) * 2.2f, 2 + MathF.Sin(t * 1.7f) * 0.7f, MathF.Cos(t) * 1.5f);
        }
    }
}
