namespace Showcase.Scenes;

/// <summary>A piece of a harbour in the sun: the look of the world in one view.</summary>
public sealed class SunnyYard : IShowcaseScene
{
    public string About => "light, shadow, fog and camp colours on plain blocks";

    public void Open()
    {
        var eye = new SceneObject("Eye") { Tag = "MainCamera", Position = new(0.6f, 2.3f, -4.6f) };
        eye.LookAt(new(0.3f, 1.35f, 3));
        eye.Add<Camera>();

        Color stone = Color.Hex("CDBFA4"), line = Color.Hex("BCAD92"), cream = Color.Hex("E6D3AC"), ochre = Color.Hex("D9963F"),
            teal = Color.Hex("3F8F93"),
            brick = Color.Hex("B9563E"), wood = Color.Hex("A9743F"), steel = Color.Hex("5E6E80");
        for (var x = -10; x < 10; x++)
        {
            for (var z = -4; z < 16; z++)
                Blocks.Add("Slab", new(x * 3 + 1.5f, -0.5f, z * 3 + 1.5f), new(2.97f, 0.5f, 2.97f),
                    (x * 7 + z * 13) % 5 == 0 ? line : stone);
        }
        House(new(-11, 0, 13), new(8, 5.4f, 7), cream, teal);
        House(new(10.5f, 0, 12), new(8, 6.4f, 9), ochre, brick);
        House(new(0, 0, 27), new(14, 7, 6), Color.Hex("C9746A"), steel);
        House(new(-20, 0, 25), new(10, 8, 6), teal, cream);
        House(new(18, 0, 27), new(10, 6, 6), cream, ochre);
        Blocks.Add("Container", new(5.2f, 0, 5.5f), new(2.4f, 2.5f, 5), brick, 12);
        Blocks.Add("Container", new(-6.4f, 0, 5.5f), new(5, 2.5f, 2.4f), teal, -8);
        Blocks.Add("Crate", new(-2.6f, 0, 3), new(1.1f, 1.1f, 1.1f), wood, 12);
        Blocks.Add("Crate", new(-3.9f, 0, 3.2f), new(1.1f, 1.1f, 1.1f), wood, -5);
        Blocks.Add("Crate", new(-3.2f, 1.1f, 3.1f), new(0.9f, 0.9f, 0.9f), wood, 30);
        Blocks.Add("Wall", new(1.5f, 0, 9), new(6, 1.1f, 0.6f), cream);

        const string ours = "57BEFF", theirs = "FF5A5A";
        Fighters.Guard(0, new(0, 0, -0.4f), 4, ours);
        Fighters.Guard(4, new(-1.8f, 0, 6.5f), 40, ours);
        Fighters.Guard(1, new(3, 0, 7.4f), 200, theirs);
        Fighters.Guard(6, new(-4, 0, 15), 170, theirs);
    }

    private static void House(Vector3 foot, Vector3 size, Color wall, Color trim)
    {
        Blocks.Add("House", foot, size, wall);
        Blocks.Add("Roof", foot + new Vector3(0, size.Y, 0), new(size.X + 0.5f, 0.35f, size.Z + 0.5f), trim);
        Blocks.Add("Base", foot, new(size.X + 0.16f, 0.6f, size.Z + 0.16f), Color.Hex("8F8474"));
        for (var x = -size.X / 2 + 1.2f; x < size.X / 2 - 0.8f; x += 2)
        {
            for (var y = 1.6f; y < size.Y - 1.4f; y += 2)
            {
                var at = foot + new Vector3(x, y, -size.Z / 2 - 0.02f);
                Blocks.Add("Frame", at, new(1.1f, 1.3f, 0.12f), trim);
                Blocks.Add("Pane", at + new Vector3(0, 0.12f, -0.04f), new(0.85f, 1.05f, 0.1f), Color.Hex("39506A"));
            }
        }
    }
}
