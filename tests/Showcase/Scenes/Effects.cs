/*
 * Builds an evening scene in code and fills it with a fire, sparks, two lamps, a flying trail and
 * a beam. Open sets up camera, air and sun first, then the things. Particle systems come from Add,
 * which hands them over switched off; Fire and Sparks finish the settings and then switch them on.
 * The only thing moved by a script here is the flyer, which draws the trail behind it.
 */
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
        air.SkyLight = Color.Hex("6F86C8");
        air.GroundLight = Color.Hex("5A4A60");
        air.Ambient = 0.45f;
        air.Zenith = Color.Hex("22345F");
        air.Horizon = Color.Hex("D58A6A");
        air.FogColor = Color.Hex("8C6E7E");
        // A low sun: its direction falls by 0.3 while it goes about 0.8 sideways, which gives long
        // shadows.
        var sun = new SceneObject("Sun") { Forward = new(-0.8f, -0.3f, -0.2f) }.Add<Light>();
        sun.Color = Color.Hex("FF9E66");
        sun.Intensity = 0.9f;
        // Foot -0.5 and height 0.5 bring the floor's upper side to 0.
        Blocks.Add("Floor", new(0, -0.5f, 0), new(60, 0.5f, 60), Color.Hex("8E8578"));
        // The remainder keeps the sign of i, so the posts have three heights: 1.6 for -3 and -1,
        // 2.6 for even numbers, 3.6 for 1 and 3.
        for (var i = -3; i <= 3; i++)
            Blocks.Add("Post", new(i * 2.2f, 0, 3), new(0.6f, 2.6f + i % 2, 0.6f), Color.Hex("C9B48E"));

        Fire(new(-3.4f, 0.1f, 0));
        Sparks(new(0, 0.3f, 0));
        Lamp(new(3.4f, 1.4f, 0.5f), Color.Hex("57BEFF"));
        Lamp(new(-3.4f, 0.9f, -0.4f), Color.Hex("FF8A2A"));

        var flyer = new SceneObject("Flyer");
        flyer.Add<Flyer>();
        var trail = flyer.Add<TrailRenderer>();
        trail.StartWidth = 0.25f;
        trail.EndWidth = 0;
        trail.LifeTime = 0.8f;
        trail.StartColor = Color.Hex("9CF0FF");
        // The last two digits are the alpha: the tail fades to nothing while it narrows to zero
        // width.
        trail.EndColor = Color.Hex("2A6BFF00");
        trail.SharedMaterial = Material("Additive");

        var beam = new SceneObject("Beam").Add<LineRenderer>();
        beam.Points = [new(1.6f, 0.4f, 2), new(2.6f, 2.2f, 1.6f), new(4.4f, 2.4f, 2)];
        beam.StartWidth = 0.05f;
        beam.EndWidth = 0.12f;
        beam.StartColor = Color.Hex("FF5A5A");
        beam.EndColor = Color.Hex("FFB826");
        beam.SharedMaterial = Material("Additive");
    }

    /// <summary>
    /// Makes a looping system that is still switched off. The caller has to activate its object
    /// after the last setting, or nothing appears.
    /// </summary>
    private static ParticleSystem Add(string name, Vector3 at, Material look)
    {
        // The turn of -90 degrees about x points the object's forward axis straight up, so the
        // particles rise.
        var o = new SceneObject(name) { Position = at, Euler = new(-90, 0, 0) };
        o.SetActive(false);
        var system = o.Add<ParticleSystem>();
        system.IsLooping = true;
        system.SharedMaterial = look;
        return system;
    }

    private static void Fire(Vector3 at)
    {
        // Smoke starts half a metre above the flames, so that it does not hide their foot.
        var smoke = Add("Smoke", at + new Vector3(0, 0.5f, 0), Material("Soft"));
        smoke.Rate = 14;
        smoke.LifeTime = new(2, 3);
        smoke.Speed = new(0.9f, 1.3f);
        smoke.Size = new(0.6f, 1);
        smoke.Radius = 0.2f;
        smoke.Color = Color.Hex("2C2A33");
        smoke.Turbulence = 0.5f;
        smoke.Spin = new(-40, 40);
        // Each puff grows from half its size to double.
        smoke.SizeOverLife = Curve.Linear(0, 0.5f, 1, 2);
        // Fades in over the first fifth of its life and out over the rest, never more than half
        // opaque, so puffs neither pop up nor vanish suddenly.
        smoke.ColorOverLife = new((0, Color.White.WithAlpha(0)), (0.2f, Color.White.WithAlpha(0.5f)), (1, Color.White.WithAlpha(0)));
        var flames = Add("Flames", at, Material("SoftAdditive"));
        flames.Rate = 60;
        flames.LifeTime = new(0.4f, 0.8f);
        flames.Speed = new(1.2f, 2.2f);
        flames.Size = new(0.35f, 0.7f);
        flames.Radius = 0.25f;
        flames.Color = Color.Hex("FF7A1A");
        flames.OtherColor = Color.Hex("FFC04A");
        flames.Turbulence = 2;
        flames.SizeOverLife = Curve.Linear(0, 1, 1, 0.2f);
        // Ends in red with alpha 0, so flames die away while they shrink to a fifth.
        flames.ColorOverLife = new((0, Color.White), (1, Color.Hex("FF300000")));
        smoke.Object.SetActive(true);
        flames.Object.SetActive(true);
    }

    private static void Sparks(Vector3 at)
    {
        var sparks = Add("Sparks", at, Material("SoftAdditive"));
        sparks.Rate = 90;
        sparks.LifeTime = new(0.7f, 1.2f);
        sparks.Speed = new(5, 8);
        sparks.Size = new(0.07f, 0.12f);
        sparks.Angle = 22;
        sparks.Color = Color.Hex("FFD27A");
        // Pulls the sparks back down, so that they fly in arcs.
        sparks.Gravity = 0.6f;
        sparks.Facing = ParticleFacing.Stretched;
        sparks.Stretch = 0.06f;
        // Full brightness for 70 percent of the life, then a quick fade to transparent red.
        sparks.ColorOverLife = new((0, Color.White), (0.7f, Color.White), (1, Color.Hex("FF400000")));
        sparks.Object.SetActive(true);
    }

    private static void Lamp(Vector3 at, Color color)
    {
        // The cube is 0.2 high and stands 0.1 lower than the given place, so its centre, and with
        // it the light, is exactly there. The mark goes into the mesh's second texture coordinate,
        // where ordinary blocks have 0.
        var lamp = Blocks.Add("Lamp", at - new Vector3(0, 0.1f, 0), new(0.2f, 0.2f, 0.2f), color, mark: 2).Add<Light>();
        lamp.Type = LightType.Point;
        lamp.Color = color;
        lamp.Intensity = 3;
        lamp.Range = 6;
    }

    private sealed class Flyer : Component
    {
        protected override void EachFrame()
        {
            // One lap takes 2π / 2.2, about 2.9 seconds, so a trail of 0.8 seconds covers over a
            // quarter of it.
            var t = Clock.GameTime * 2.2f;
            // An ellipse of 2.2 by 1.5 metres, with the height between 1.3 and 2.7. The height
            // runs 1.7 times as fast as the lap, so successive laps differ.
            Object.Position = new(MathF.Sin(t) * 2.2f, 2 + MathF.Sin(t * 1.7f) * 0.7f, MathF.Cos(t) * 1.5f);
        }
    }
}
