namespace Packer;

// Harbour halls.
internal static partial class Buildings
{
    /// <summary>A harbour hall: boards on a stone foot, a sliding gate on either long side, a low tin roof.</summary>
    public static void Warehouse(Site site)
    {
        var size = site.Size(9, 5, 5);
        var wall = site.Paint("CE9440", 0.12f);
        var shape = site.Shape;
        site.Block(size);
        const float foot = 0.55f;
        var top = size.Y - 0.75f;
        shape.Box(new(0, top / 2, 0), new(size.X - 0.16f, top, size.Z - 0.16f), wall.Dark(0.93f), 0.02f);
        shape.Box(new(0, foot / 2, 0), new(size.X, foot, size.Z), DarkStone, 0.05f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Boards(site, wall, size.X - 0.5f, foot, top, Matrix4x4.CreateTranslation(0, 0, size.Z / 2 - 0.06f) * Matrix4x4.CreateRotationY(side > 0 ? 0 : MathF.PI));
            Boards(site, wall, size.Z - 0.5f, foot, top, Matrix4x4.CreateTranslation(0, 0, size.X / 2 - 0.06f) * Matrix4x4.CreateRotationY(side * MathF.PI / 2));
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
                shape.Box(new(side * (size.X / 2 - 0.12f), (foot + top) / 2, end * (size.Z / 2 - 0.12f)), new(0.3f, top - foot, 0.3f), wall.Dark(0.72f), 0.03f);
            shape.Within(Vector3.Zero, new Vector3(0, side > 0 ? 0 : 180, 0), () => Gate(site, size, wall));
        }
        shape.Box(new(0, top + 0.02f, 0), new(size.X + 0.1f, 0.18f, size.Z + 0.1f), wall.Dark(0.65f), 0.03f);
        Roof(site, new(size.X, top + 0.1f, size.Z), 1.15f, site.Text("roofing", "8D9A97"), 0.35f);
    }

    private static void Boards(Site site, Paint paint, float length, float from, float to, Matrix4x4 place)
    {
        var count = (int)(length / 0.55f);
        site.Shape.Within(place, () =>
        {
            for (var i = 0; i < count; i++)
                site.Shape.Panel(new((i + 0.5f - count / 2f) * length / count, (from + to) / 2, 0), new(length / count - 0.035f, to - from, 0.05f), site.Vary(paint, 0.045f), hasEnds: false);
        });
    }

    private static void Gate(Site site, Vector3 size, Paint wall)
    {
        var shape = site.Shape;
        var z = size.Z / 2 - 0.02f;
        var paint = site.Paint("E6DCC6", 0.1f, "gate");
        const float width = 1.5f, height = 2.7f;
        shape.Box(new(0, height + 0.2f, z), new(width * 4.2f, 0.14f, 0.1f), Iron, 0.02f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side * width * 0.52f;
            shape.Panel(new(x, height / 2 + 0.06f, z), new(width, height, 0.07f), wall.Dark(0.6f));
            foreach (var end in (ReadOnlySpan<int>)[-1, 1])
            {
                shape.Panel(new(x + end * (width / 2 - 0.08f), height / 2 + 0.06f, z + 0.03f), new(0.16f, height, 0.06f), paint);
                shape.Panel(new(x, height / 2 + 0.06f + end * (height / 2 - 0.08f), z + 0.03f), new(width, 0.16f, 0.06f), paint);
            }
            shape.Panel(new(x, height / 2 + 0.06f, z + 0.03f), new(width, 0.14f, 0.055f), paint);
            shape.Within(new Vector3(x, height * 0.27f + 0.06f, z + 0.025f), new Vector3(0, 0, side * 38), () =>
                shape.Panel(Vector3.Zero, new(width * 1.12f, 0.12f, 0.05f), paint));
            // High windows beside the gate.
            for (var i = 0; i < 2; i++)
            {
                var at = new Vector3(side * (size.X / 2 - 0.9f - i * 1.1f), size.Y - 1.75f, z + 0.01f);
                shape.Panel(at, new(0.85f, 0.6f, 0.06f), wall.Dark(0.6f));
                shape.Panel(at + new Vector3(0, 0, 0.025f), new(0.68f, 0.44f, 0.04f), Glass);
                shape.Panel(at + new Vector3(0, 0, 0.04f), new(0.05f, 0.44f, 0.04f), wall.Dark(0.6f));
            }
        }
    }
}
