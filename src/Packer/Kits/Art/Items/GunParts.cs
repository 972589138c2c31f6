/*
 * Models six kinds of gun part, each in three finishes. All calls Each once per kind, and Each
 * pairs that kind's build method with every entry of Makes. The build methods take their main
 * paints from the Make they are given, so the shape stays the same from one finish to the next.
 * Barrel, Scope and Muzzle lie along z with their front at +z, while Core stands upright along y.
 */
namespace Packer.Art;

/// <summary>Parts that improve a gun. Plain ones are steel, fine ones blue, master's ones gold.</summary>
internal static class GunParts
{
    private readonly record struct Make(Paint Metal, Paint Trim, Paint Light);

    private static readonly Paint Dark = new(Color.Hex("2A303C"), 0.4f);
    /// <summary>
    /// The position sets the number in the names, so a new order would give existing names other
    /// finishes. It has to stay above All: static fields are set from top to bottom, and All reads
    /// it at once.
    /// </summary>
    private static readonly Make[] Makes =
    [
        new(Paint.Metal("A3AEBB"), Paint.Metal("6F7A88"), Paint.Metal("DDE4EC")),
        new(Paint.Metal("4E8FD0"), Paint.Metal("D5E2F0"), Paint.Glow("8FE0FF")),
        new(Paint.Metal("EDB13E"), Paint.Metal("7A3B24"), Paint.Glow("FFE28A")),
    ];

    public static readonly Prop[] All =
    [
        .. Each("barrel", new(-24, 58, 0), Barrel),
        .. Each("scope", new(14, 48, 0), Scope),
        .. Each("muzzle", new(-16, 50, 0), Muzzle),
        .. Each("clip", new(10, 62, 0), Clip),
        .. Each("stock", new(6, 66, 0), Stock),
        .. Each("core", new(12, 0, -32), Core),
    ];

    /// <summary>
    /// For "barrel" the first finish gets the names part_barrel_1 and Item_part_barrel_1. The parts
    /// are only built later, when the prop's function is called.
    /// </summary>
    private static IEnumerable<Prop> Each(string part, Vector3 turn, Action<Sculpt, Make> build) =>
        Makes.Select((make, i) => new Prop($"part_{part}_{i + 1} Item_part_{part}_{i + 1}", turn, s => build(s, make)));

    private static void Barrel(Sculpt s, Make m)
    {
        s.Barrel(m.Trim, 20, (0.10f, -0.80f), (0.13f, -0.78f), (0.13f, -0.50f), (0.11f, -0.47f));
        // The last two points turn back inside, from 0.86 to 0.70, and form the hollow of the
        // bore.
        s.Barrel(m.Metal, 20, (0.095f, -0.48f), (0.095f, 0.62f), (0.12f, 0.64f),
            (0.12f, 0.84f), (0.10f, 0.86f), (0.055f, 0.86f), (0.05f, 0.70f));
        // Each ring is 0.10 long and they start 0.18 apart, which leaves gaps of 0.08.
        foreach (var z in (ReadOnlySpan<float>)[-0.30f, -0.12f, 0.06f])
            s.Barrel(m.Trim, 20, (0.10f, z), (0.125f, z + 0.02f), (0.125f, z + 0.08f), (0.10f, z + 0.10f));
        s.Barrel(m.Light, 20, (0.10f, 0.40f), (0.108f, 0.41f), (0.108f, 0.48f), (0.10f, 0.49f));
    }

    private static void Scope(Sculpt s, Make m)
    {
        s.Barrel(m.Metal, 24, (0.17f, -0.62f), (0.19f, -0.60f), (0.19f, -0.36f),
            (0.12f, -0.26f), (0.12f, 0.20f), (0.23f, 0.36f), (0.23f, 0.64f), (0.20f, 0.66f), (0.19f, 0.60f));
        // The lens starts where the tube's profile ends, at radius 0.19 and z = 0.60, and bulges
        // forward to 0.635, still behind the rim at 0.66.
        s.Barrel(Paint.Glow("7FD4FF"), 24, (0.19f, 0.60f), (0.19f, 0.615f), (0.10f, 0.63f), (0.001f, 0.635f));
        s.Barrel(m.Light, 24, (0.23f, 0.42f), (0.242f, 0.43f), (0.242f, 0.47f), (0.23f, 0.48f));
        s.Lathe(m.Trim, 16, (0.08f, 0.05f), (0.08f, 0.22f), (0.065f, 0.24f));
        // The feet reach from the rail up into the tube, whose underside is at -0.12, so nothing
        // hangs free.
        s.Box(new(0, -0.19f, -0.10f), new(0.10f, 0.16f, 0.12f), m.Trim, 0.02f);
        s.Box(new(0, -0.19f, 0.16f), new(0.10f, 0.16f, 0.12f), m.Trim, 0.02f);
        s.Box(new(0, -0.28f, 0.03f), new(0.18f, 0.07f, 0.62f), Dark, 0.02f);
    }

    private static void Muzzle(Sculpt s, Make m)
    {
        s.Barrel(m.Trim, 20, (0.15f, -0.60f), (0.17f, -0.58f), (0.17f, -0.30f), (0.15f, -0.28f));
        // Only 8 sides, which gives this part flat faces next to the round collar behind it.
        s.Barrel(m.Metal, 8, (0.20f, -0.30f), (0.26f, -0.24f), (0.26f, 0.44f), (0.22f, 0.52f), (0.11f, 0.52f), (0.10f, 0.30f));
        foreach (var z in (ReadOnlySpan<float>)[-0.10f, 0.10f, 0.30f])
        {
            // The dark bars run right through the body and end at 0.27, just past its radius of
            // 0.26, so they look like slots on all four sides.
            s.Box(new(0, 0, z), new(0.54f, 0.16f, 0.09f), Dark, 0.02f);
            s.Box(new(0, 0, z), new(0.16f, 0.54f, 0.09f), Dark, 0.02f);
        }
        s.Barrel(m.Light, 20, (0.17f, -0.48f), (0.185f, -0.47f), (0.185f, -0.41f), (0.17f, -0.40f));
    }

    private static void Clip(Sculpt s, Make m)
    {
        s.Slab(m.Metal, 0.22f, 0.03f, (-0.20f, 0.42f), (0.20f, 0.42f), (0.22f, 0.0f), (0.34f, -0.46f), (-0.06f, -0.56f), (-0.18f, -0.10f));
        // The slabs from here on are thicker than the body's 0.22, otherwise they would be hidden
        // inside it.
        s.Slab(m.Trim, 0.26f, 0.02f, (0.36f, -0.44f), (-0.08f, -0.55f), (-0.11f, -0.65f), (0.37f, -0.54f));
        s.Slab(m.Light, 0.24f, 0.01f, (-0.12f, 0.26f), (0.12f, 0.26f), (0.12f, 0.21f), (-0.12f, 0.21f));
        s.Slab(m.Trim, 0.24f, 0.01f, (-0.11f, 0.08f), (0.14f, 0.10f), (0.145f, 0.05f), (-0.105f, 0.03f));
        s.Slab(m.Trim, 0.24f, 0.01f, (-0.09f, -0.12f), (0.17f, -0.07f), (0.18f, -0.12f), (-0.08f, -0.17f));
        // The cartridge's underside is at 0.40, slightly below the clip's upper edge at 0.42, so
        // it seems held by it.
        s.Within(new Vector3(0, 0.47f, 0), Vector3.Zero, () =>
            s.Barrel(Paint.Metal("E0A24A"), 14, (0.05f, -0.19f), (0.07f, -0.18f),
                (0.07f, 0.06f), (0.05f, 0.10f), (0.035f, 0.18f), (0.004f, 0.24f)));
    }

    private static void Stock(Sculpt s, Make m)
    {
        s.Slab(m.Metal, 0.15f, 0.03f, (0.62f, 0.16f), (0.62f, 0.0f), (0.30f, -0.04f),
            (-0.30f, -0.34f), (-0.58f, -0.34f), (-0.58f, 0.18f), (-0.20f, 0.20f));
        // The butt pad begins at -0.58, exactly where the body ends. Move both together.
        s.Slab(Dark, 0.17f, 0.02f, (-0.58f, -0.37f), (-0.66f, -0.35f), (-0.66f, 0.20f), (-0.58f, 0.21f));
        // The inlays differ from the body's 0.15 by as little as 0.01 in thickness, and that is
        // all that makes them visible.
        s.Slab(Dark, 0.16f, 0.012f, (0.06f, 0.07f), (-0.40f, 0.06f), (-0.40f, -0.18f), (-0.24f, -0.17f));
        s.Slab(m.Light, 0.165f, 0.01f, (0.52f, 0.13f), (0.52f, 0.04f), (0.44f, 0.035f), (0.44f, 0.135f));
        s.Slab(m.Trim, 0.17f, 0.02f, (-0.10f, 0.19f), (-0.46f, 0.18f), (-0.44f, 0.27f), (-0.14f, 0.27f));
    }

    private static void Core(Sculpt s, Make m)
    {
        s.Lathe(Paint.Metal("D9A24A"), 24, (0.16f, -0.62f), (0.19f, -0.60f), (0.19f, -0.54f),
            (0.155f, -0.51f), (0.155f, -0.47f), (0.18f, -0.44f), (0.18f, 0.10f));
        // The band lies 0.003 to 0.008 outside the case, whose radius is 0.18.
        s.Lathe(m.Light, 24, (0.183f, -0.08f), (0.188f, -0.06f), (0.188f, 0.02f), (0.183f, 0.04f));
        // The tip starts at 0.17, a little narrower than the case, so the case's mouth shows as a
        // step.
        s.Lathe(m.Metal, 24, (0.17f, 0.10f), (0.168f, 0.24f), (0.145f, 0.40f), (0.10f, 0.55f), (0.045f, 0.66f), (0.004f, 0.70f));
    }
}
