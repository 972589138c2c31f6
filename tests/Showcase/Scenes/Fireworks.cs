namespace Showcase.Scenes;

public sealed class Fireworks : IShowcaseScene
{
    private static readonly Color[] Colors =
        [Color.Hex("FFB826"), Color.Hex("57BEFF"), Color.Hex("FF5A5A"), Color.Hex("6EE28C"), Color.Hex("FF8AE0"), Color.Hex("FFE9B0")];

    public string About => "Two hundred particle effects at once, over the harbour at night";

    public void Open()
    {
        UiKit.AddPages();
        var eye = new SceneObject("Eye") { Tag = "MainCamera", Position = new(0, 2.2f, -34) };
        eye.LookAt(new(0, 11, 0));
        eye.Add<Camera>().FieldOfView = 60;
        var air = new SceneObject("Night").Add<Atmosphere>();
        air.SkyLight = Color.Hex("3A4C8C");
        air.GroundLight = Color.Hex("5A4660");
        air.Ambient = 0.35f;
        air.Zenith = Color.Hex("0A1230");
        air.Horizon = Color.Hex("2C3A6B");
        air.FogColor = Color.Hex("1B2650");
        var moon = new SceneObject("Moon") { Forward = new(0.4f, -0.6f, 0.5f) }.Add<Light>();
        moon.Color = Color.Hex("9DB4FF");
        moon.Intensity = 0.5f;
        Blocks.Add("Quay", new(0, -0.5f, 0), new(120, 0.5f, 80), Color.Hex("54607A"));
        for (var i = -9; i <= 9; i++)
            House(i * 5.2f, 14 + i % 3, 4 + i * i * 7 % 5, lit: i * i % 4);

        Rand.Seed(7);
        var template = Assets.Find<Template>("Pages/Firework")!;
        for (var i = 0; i < 200; i++)
        {
            var rocket =
                template.Instantiate(new Vector3(Rand.Range(-26f, 26f), Rand.Range(8f, 24f), Rand.Range(-6f, 8f)), Quaternion.Identity);
            var stars = rocket.Get<ParticleSystem>()!;
            stars.Color = Colors[i % Colors.Length];
            stars.Delay = Rand.Range(0f, 2.4f);
            rocket.SetActive(true);
        }
    }

    private static void House(float x, float z, float height, int lit)
    {
        Blocks.Add("House", new(x, 0, z), new(4.6f, height, 4), Color.Hex("3D4664"));
        for (var floor = 0; floor < (int)((height - 0.8f) / 1.5f); floor++)
            Blocks.Add("Window", new(x - 1.2f + (lit + floor) % 3 * 1.2f, 1.2f + floor * 1.5f, z - 2.02f), new(0.5f, 0.8f, 0.1f),
                Color.Hex("FFC873"), mark: 2);
    }
}
