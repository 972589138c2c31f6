/*
 * Builds two ready-made worlds of coloured boxes and fighters for pages that show an interface.
 * Both methods put up their boxes first, then the fighters, and end by returning the camera that
 * Fighters.Look makes, so a caller gets a complete picture from one call.
 */
namespace Showcase.Scenes;

/// <summary>A few boxes in the sun, so that an interface is seen over a world and not over nothing.</summary>
internal static class Backdrop
{
    public static Camera Street()
    {
        // The ground is one metre thick and centred at -0.5, which puts its upper face at height
        // 0, where the fighters stand.
        Box(new(0, -0.5f, 20), new(120, 1, 120), "B7A98C");
        Box(new(-14, 3, 26), new(9, 6, 8), "C9A98A");
        Box(new(-6.5f, 2.2f, 30), new(6, 4.4f, 6), "5D93A3");
        Box(new(1, 1.4f, 34), new(4, 2.8f, 4), "E08A43");
        Box(new(12, 3.2f, 24), new(10, 6.4f, 7), "CDB196");
        Box(new(19, 2.6f, 17), new(6, 5.2f, 7), "6FA0A4");
        Fighters.Guard(7, new(-4.2f, 0, 17), 160, "57BEFF");
        Fighters.Guard(1, new(4.6f, 0, 17), 200, "FF5A5A");
        Fighters.Guard(0, new(0, 0, 6.2f), 4, "57BEFF");
        return Fighters.Look(new(0, 2.1f, 0), new(0, 1.55f, 10), 50);
    }

    public static Camera Hall()
    {
        Box(new(0, -0.5f, 10), new(60, 1, 60), "3A4A66");
        Box(new(0, 5, 16), new(60, 14, 1), "41557A");
        // Seven ribs from -9.6 to 9.6. They are centred one metre in front of the wall, so their
        // backs just touch its face at 15.5.
        for (var x = -3; x <= 3; x++)
            Box(new(x * 3.2f, 5, 15), new(0.4f, 14, 1), "4F6690");
        Box(new(0, 0.1f, 7), new(3.4f, 0.2f, 2.6f), "1C2536");
        // The plinth is 0.2 high and centred at 0.1, so the fighter's feet go at 0.2.
        Fighters.Add(0, false, new(0, 0.2f, 7), 172);
        return Fighters.Look(new(0, 1.5f, 0), new(0, 1.15f, 7), 34);
    }

    private static void Box(Vector3 at, Vector3 size, string color)
    {
        var box = new SceneObject("Box") { Position = at }.Add<MeshRenderer>();
        box.Mesh = new(Shapes.Box(size, Color.Hex(color)));
        box.SharedMaterial = Assets.Find<Material>("Materials/Solid");
    }
}
