/*
 * Models the item, currency and award icons as small 3D props. Each entry of All joins a string of
 * names separated by spaces, a turn for the whole object and a function that builds it on a Sculpt
 * when called. Simple things are put together in place, while coins, shells, stars, cogs, books
 * and swatches come from the helpers below. The front faces +z: Lathe profiles are pairs of radius
 * and height along y, Barrel profiles pairs of radius and position along z.
 */
namespace Packer.Art;

/// <summary>Item icons: currencies, materials, papers and equipment.</summary>
internal static class Belongings
{
    /// <summary>
    /// Shared by many props, so a change of tone here shows in all of them. Paints used by a single
    /// prop are made inside its function.
    /// </summary>
    private static readonly Paint
        Dark = new(Color.Hex("2A303C"), 0.4f), Steel = Paint.Metal("A3AEBB"),
            Gold = Paint.Metal("F2B53A"), DeepGold = Paint.Metal("C07A1E"),
        Pearl = new(Color.Hex("F4ECF6"), 0.9f), Page = new(Color.Hex("F3E8CE"), 0.1f);

    public static readonly Prop[] All =
    [
        new("grenade Item_grenade", new(8, 24, -12), s =>
        {
            s.Ball(Vector3.Zero, new(0.48f, 0.56f, 0.48f), new Paint(Color.Hex("5B7A40"), 0.4f), 24, 16);
            // The body has a radius of 0.48. The band swells to 0.495 in its middle, while its
            // ends at 0.475 sink into the body and leave no gap.
            s.Lathe(Paint.Glow("FFB42E"), 28, (0.475f, -0.05f), (0.495f, 0), (0.475f, 0.05f));
            s.Lathe(Steel, 18, (0.20f, 0.50f), (0.20f, 0.74f), (0.13f, 0.82f));
            s.Tube(Steel, 0.07f, 0.06f,
                [new(0, 0.78f, 0), new(0.24f, 0.76f, 0.10f), new(0.46f, 0.52f, 0.18f), new(0.56f, 0.16f, 0.20f)], 8, 0.5f);
            s.Tube(Steel, 0.035f, 0.035f,
                [new(-0.18f, 0.68f, 0), new(-0.34f, 0.80f, 0), new(-0.46f, 0.68f, 0), new(-0.36f, 0.54f, 0), new(-0.20f, 0.62f, 0)], 8);
        }),
        new("flash Item_flash", new(10, 30, -14), s =>
        {
            s.Lathe(Steel, 24, (0.26f, -0.64f), (0.32f, -0.60f), (0.32f, 0.44f), (0.25f, 0.52f));
            // The glowing bands start at 0.325, just outside the tin's 0.32, as they would be
            // buried at the same radius.
            s.Lathe(Paint.Glow("E6F6FF"), 24, (0.325f, -0.36f), (0.335f, -0.34f), (0.335f, -0.14f), (0.325f, -0.12f));
            s.Lathe(Paint.Glow("E6F6FF"), 24, (0.325f, 0.06f), (0.335f, 0.08f), (0.335f, 0.28f), (0.325f, 0.30f));
            s.Lathe(Dark, 18, (0.19f, 0.48f), (0.19f, 0.72f), (0.12f, 0.78f));
            s.Tube(Dark, 0.06f, 0.05f, [new(0, 0.72f, 0), new(0.28f, 0.68f, 0.08f), new(0.42f, 0.20f, 0.14f)], 8, 0.5f);
        }),
        new("fire Item_fire", new(8, 24, -10), s =>
        {
            s.Lathe(new Paint(Color.Hex("D0562E"), 0.95f), 24, (0.30f, -0.74f), (0.36f, -0.68f),
                (0.36f, 0.02f), (0.27f, 0.26f), (0.13f, 0.40f), (0.13f, 0.64f));
            s.Lathe(new Paint(Color.Hex("F2E6C8"), 0.1f), 24, (0.365f, -0.46f), (0.37f, -0.44f), (0.37f, -0.10f), (0.365f, -0.08f));
            s.Tube(new Paint(Color.Hex("EFE9DC"), 0), 0.11f, 0.06f, [new(0, 0.60f, 0), new(0.05f, 0.76f, 0), new(0.16f, 0.84f, 0)], 10);
            s.Lathe(Paint.Glow("FF9A2E"), 14, (0.02f, 0.74f), (0.13f, 0.84f), (0.11f, 0.96f), (0.05f, 1.10f), (0.004f, 1.22f));
        }),
        new("ammo Item_ammo", new(16, 32, 0), s =>
        {
            var green = new Paint(Color.Hex("64804E"), 0.35f);
            s.Box(Vector3.Zero, new(1.1f, 0.66f, 0.62f), green, 0.05f);
            s.Box(new(0, 0.38f, 0), new(1.16f, 0.13f, 0.68f), green.Dark(0.8f), 0.03f);
            s.Tube(Dark, 0.035f, 0.035f, [new(-0.22f, 0.42f, 0), new(-0.20f, 0.56f, 0), new(0.20f, 0.56f, 0), new(0.22f, 0.42f, 0)], 8);
            s.Box(new(0, -0.02f, 0.31f), new(0.66f, 0.36f, 0.03f), "F1E6C6", 0.01f);
            // Three cartridges at x = -0.17, 0 and 0.17. Their axes lie at z = 0.34, close to the
            // label's front at 0.325, so a bit less than half of each is sunk into it.
            for (var i = -1; i <= 1; i++)
                s.Within(new Vector3(i * 0.17f, -0.02f, 0.34f), Vector3.Zero, () =>
                    s.Lathe(Gold, 12, (0.055f, -0.13f), (0.055f, 0.03f), (0.035f, 0.10f), (0.004f, 0.14f)));
        }),

        new("scrap Item_scrap", new(30, 20, 0), s =>
        {
            s.Within(new Vector3(-0.22f, 0.08f, 0), new Vector3(-30, 0, 12), () => Cog(s, Paint.Metal("B9825A"), 0.46f, 0.14f, 9));
            s.Within(new Vector3(0.34f, -0.12f, 0.22f), new Vector3(-50, 20, -10), () => Cog(s, Steel, 0.32f, 0.13f, 8));
            s.Within(new Vector3(0.30f, 0.36f, -0.12f), new Vector3(10, 10, 40), () =>
                s.Box(Vector3.Zero, new(0.62f, 0.06f, 0.30f), Paint.Metal("8796A8"), 0.015f));
            s.Within(new Vector3(-0.42f, -0.42f, 0.26f), new Vector3(0, 0, 62), () =>
            {
                s.Lathe(Steel, 12, (0.06f, -0.30f), (0.06f, 0.16f));
                // With only 6 sides the turned shape becomes a hexagonal bolt head, on a shaft of
                // 12 sides.
                s.Lathe(Steel, 6, (0.13f, 0.16f), (0.13f, 0.28f));
            });
        }),
        new("alloy Item_alloy", new(24, 30, 0), s =>
        {
            var ingot = Paint.Metal("8FC2D8");
            s.Box(new(-0.34f, -0.2f, 0), new(0.58f, 0.28f, 1.0f), ingot, 0.04f, 0.8f);
            s.Box(new(0.34f, -0.2f, 0), new(0.58f, 0.28f, 1.0f), ingot, 0.04f, 0.8f);
            s.Box(new(0, 0.09f, 0), new(0.58f, 0.28f, 1.0f), Paint.Metal("BCE2F0"), 0.04f, 0.8f);
            s.Box(new(0, 0.235f, 0), new(0.16f, 0.02f, 0.34f), Paint.Metal("5F93AC"), 0.005f);
        }),
        new("cloth Item_cloth", new(20, 56, 0), s =>
        {
            Paint canvas = Paint.Cloth("F0E6D0"), stripe = Paint.Cloth("4F86C0"), rope = Paint.Cloth("B98A4E");
            // Two rolls below and one on top. Only the top one has y above 0, and that test gives
            // it the striped cloth.
            foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(-0.24f, -0.2f), (0.24f, -0.2f), (0, 0.2f)])
                s.Within(new Vector3(x, y, 0), Vector3.Zero, () =>
                {
                    // The last points step back from 0.62 to 0.59 and out again, which cuts a
                    // ring-shaped groove into the front end and makes it look rolled up.
                    s.Barrel(y > 0 ? stripe : canvas, 20, (0.02f, -0.62f), (0.20f, -0.62f), (0.23f, -0.58f),
                        (0.23f, 0.58f), (0.20f, 0.62f), (0.16f, 0.62f), (0.15f, 0.59f), (0.09f, 0.59f), (0.08f, 0.62f), (0.01f, 0.62f));
                    // The cloth's radius is 0.23, so the rope stands out by about 0.02. The lower
                    // rolls are 0.48 apart, and their ropes close the narrow gap between them.
                    s.Barrel(rope, 20, (0.235f, -0.06f), (0.252f, -0.03f), (0.252f, 0.03f), (0.235f, 0.06f));
                });
        }),
        new("manual Item_manual", new(22, 28, -8), s => Book(s, new(Color.Hex("3F78B8"), 0.3f), Steel, 0.26f)),
        new("manual_big Item_manual_big", new(22, 28, -8), s =>
        {
            Book(s, new(Color.Hex("9A2F3A"), 0.35f), Gold, 0.42f);
            s.Box(new(0.12f, -0.62f, 0.02f), new(0.13f, 0.30f, 0.03f), Paint.Cloth("FFB826"), 0.008f);
        }),
        new("ticket Item_ticket", new(8, 24, -14), s =>
        {
            var paper = new Paint(Color.Hex("FFDFA0"), 0.15f);
            // The ticket is a stack of thin layers, each reaching a little further forward than
            // the last: the fronts lie at 0.025, 0.0345 and 0.046. Keep that order when changing a
            // thickness, or a layer vanishes inside the one below.
            s.Box(Vector3.Zero, new(1.3f, 0.68f, 0.05f), paper, 0.015f);
            s.Box(new(0, 0, 0.022f), new(1.18f, 0.56f, 0.025f), new Paint(Color.Hex("2F6F9E"), 0.2f), 0.006f);
            s.Box(new(-0.16f, 0, 0.036f), new(0.78f, 0.46f, 0.02f), paper, 0.006f);
            // A ferry on a wave.
            s.Slab2(new(-0.16f, 0, 0.05f), new(Color.Hex("2F6F9E"), 0.2f), 0.02f,
                (-0.28f, -0.02f), (0.28f, -0.02f), (0.20f, -0.15f), (-0.20f, -0.15f));
            s.Slab2(new(-0.16f, 0, 0.05f), new(Color.Hex("D8503A"), 0.2f), 0.02f, (-0.12f, 0.0f),
                (0.10f, 0.0f), (0.10f, 0.08f), (0.0f, 0.08f), (0.0f, 0.17f), (-0.07f, 0.17f), (-0.07f, 0.08f), (-0.12f, 0.08f));
            s.Box(new(0.43f, 0, 0.04f), new(0.22f, 0.06f, 0.02f), paper, 0.004f);
            s.Box(new(0.43f, 0.13f, 0.04f), new(0.22f, 0.06f, 0.02f), paper, 0.004f);
            s.Box(new(0.43f, -0.13f, 0.04f), new(0.22f, 0.06f, 0.02f), paper, 0.004f);
        }),
        new("rename Item_rename", new(10, 20, -8), s =>
        {
            s.Box(Vector3.Zero, new(1.24f, 0.80f, 0.06f), new Paint(Color.Hex("F3F6FA"), 0.3f), 0.02f);
            s.Box(new(0, 0.27f, 0.02f), new(1.24f, 0.26f, 0.05f), new Paint(Color.Hex("57BEFF"), 0.3f), 0.015f);
            s.Box(new(-0.12f, -0.02f, 0.035f), new(0.78f, 0.07f, 0.02f), new Paint(Color.Hex("39465C"), 0.1f), 0.005f);
            s.Box(new(-0.24f, -0.18f, 0.035f), new(0.54f, 0.06f, 0.02f), new Paint(Color.Hex("96A4BC"), 0.1f), 0.005f);
            // The pencil is built upright with its tip down, then leaned by 38 degrees as a whole.
            // Its three pieces share the radius 0.075 where they meet, so the joints are flush.
            s.Within(new Vector3(0.34f, -0.10f, 0.14f), new Vector3(0, 0, 38), () =>
            {
                s.Lathe(new Paint(Color.Hex("FFB826"), 0.4f), 6, (0.075f, -0.26f), (0.075f, 0.40f));
                s.Lathe(Page, 6, (0.004f, -0.46f), (0.075f, -0.26f));
                s.Lathe(new Paint(Color.Hex("E0556A"), 0.3f), 6, (0.075f, 0.40f), (0.075f, 0.52f), (0.05f, 0.55f));
            });
        }),
        new("skin_shard Item_skin_shard Award_skin", new(14, 26, -10), s =>
        {
            // The two swatches lean in opposite ways and lie 0.14 apart in depth, so the red one
            // clearly covers part of the violet one.
            s.Within(new Vector3(0.12f, -0.10f, -0.08f), new Vector3(0, 0, -16), () =>
                Swatch(s, Paint.Cloth("7A5AC8"), Paint.Cloth("C7B2F5")));
            s.Within(new Vector3(-0.10f, 0.06f, 0.06f), new Vector3(0, 0, 10), () =>
                Swatch(s, Paint.Cloth("E8604A"), Paint.Cloth("FFD27A")));
        }),
        new("season_token Item_season_token UI_shop_icon_cha1", new(8, 20, 0), s =>
        {
            // The ribbon tails sit at z = -0.06, behind the medal's face, and only their upper
            // ends show above its rim.
            s.Box(new(-0.16f, 0.52f, -0.06f), new(0.26f, 0.52f, 0.05f), Paint.Cloth("3F8BD8"), 0.01f);
            s.Box(new(0.16f, 0.52f, -0.06f), new(0.26f, 0.52f, 0.05f), Paint.Cloth("F0F5FC"), 0.01f);
            s.Barrel(DeepGold, 32, (0.46f, -0.07f), (0.52f, -0.03f), (0.52f, 0.04f), (0.48f, 0.08f));
            s.Barrel(Gold, 32, (0.42f, 0.05f), (0.42f, 0.085f), (0.40f, 0.09f));
            Star(s, new(0, 0, 0.11f), 0.33f, Pearl, 0.06f);
        }),

        new("Currency_1 UI_goldicon", new(6, 24, 0), s => Coin(s)),
        new("Currency_2 UI_diamondicon", new(10, 0, 0), s =>
        {
            Shell(s);
            s.Ball(new(0, -0.02f, 0.22f), new(0.30f), Pearl, 28, 18);
        }),
        new("UI_shop_icon_pkpoint1", new(8, 22, 0), s =>
        {
            s.Barrel(Paint.Metal("C8455A"), 6, (0.52f, -0.07f), (0.58f, -0.03f), (0.58f, 0.04f), (0.52f, 0.08f));
            Star(s, new(0, 0, 0.11f), 0.36f, Gold, 0.07f);
        }),
        new("Award_1", new(14, 24, 0), s =>
        {
            // Coin builds a coin that faces the front. A pitch of about -70 degrees lays these
            // three almost flat, and the last one stays upright behind them.
            s.Within(new Vector3(-0.46f, -0.26f, 0.10f), new Vector3(-70, 0, 0), () => Coin(s));
            s.Within(new Vector3(0.44f, -0.24f, 0.06f), new Vector3(-74, 10, 0), () => Coin(s));
            s.Within(new Vector3(0.40f, -0.09f, 0.02f), new Vector3(-70, 10, 0), () => Coin(s));
            s.Within(new Vector3(0, 0.24f, -0.04f), new Vector3(0, 0, 0), () => Coin(s));
        }),
        new("Award_2", new(10, 0, 0), s =>
        {
            Shell(s);
            s.Ball(new(-0.20f, -0.12f, 0.24f), new(0.22f), Pearl, 24, 16);
            s.Ball(new(0.23f, -0.10f, 0.24f), new(0.20f), Pearl, 24, 16);
            s.Ball(new(0.02f, 0.22f, 0.20f), new(0.19f), Pearl, 24, 16);
        }),
        new("Award_101", new(8, 22, 0), s =>
        {
            Star(s, Vector3.Zero, 0.66f, new(Color.Hex("46C9A0"), 0.7f), 0.20f);
            Star(s, new(0, 0, 0.10f), 0.46f, new(Color.Hex("A8F5D8"), 0.8f), 0.12f);
        }),
    ];

    /// <summary>
    /// The gold face ends at 0.055, lower than the rim at 0.08, so the coin has a raised edge. The
    /// star at 0.07 rests in the hollow.
    /// </summary>
    private static void Coin(Sculpt s)
    {
        s.Barrel(DeepGold, 36, (0.54f, -0.08f), (0.60f, -0.05f), (0.60f, 0.05f), (0.54f, 0.08f), (0.48f, 0.08f));
        s.Barrel(Gold, 36, (0.48f, -0.05f), (0.48f, 0.05f), (0.46f, 0.055f));
        Star(s, new(0, 0, 0.07f), 0.32f, Paint.Metal("FFD873"), 0.05f);
    }

    /// <summary>
    /// Nine ribs fan out from the hinge at (0, -0.48), 19 degrees apart from -76 to 76. The middle
    /// one ends at (0, 0.42), the outermost at about x = 0.60, y = -0.26 on either side.
    /// </summary>
    private static void Shell(Sculpt s)
    {
        var shell = new Paint(Color.Hex("57A8D8"), 0.6f);
        for (var i = -4; i <= 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 19 * Mathx.Deg2Rad);
            // Even ribs are light and odd ones dark. The remainder of a negative odd number is -1,
            // which isn't 0 either, so both halves match.
            var paint = i % 2 == 0 ? shell : shell.Dark(0.75f);
            s.Tube(paint, 0.05f, 0.135f,
                [new(0, -0.48f, 0), new(sin * 0.34f, -0.48f + cos * 0.46f, -0.04f), new(sin * 0.62f, -0.48f + cos * 0.90f, 0.02f)], 10);
            // Closes the open end of the rib with a ball slightly wider than the tube's final
            // 0.135.
            s.Ball(new(sin * 0.62f, -0.48f + cos * 0.90f, 0.02f), new(0.138f), paint, 12, 8);
        }
        // Covers the spot where all the ribs run into each other.
        s.Ball(new(0, -0.48f, 0), new(0.20f, 0.12f, 0.12f), shell.Dark(0.7f), 14, 8);
    }

    /// <summary>
    /// Ten corners, 36 degrees apart, alternate between the full radius and 0.48 of it. Sine gives
    /// x and cosine y, so corner 0 points straight up: for a radius of 0.32 it is (0, 0.32), and
    /// the next is about (0.09, 0.12).
    /// </summary>
    private static void Star(Sculpt s, Vector3 at, float radius, Paint paint, float thickness)
    {
        var outline = new (float, float)[10];
        for (var i = 0; i < 10; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 36 * Mathx.Deg2Rad);
            var r = i % 2 == 0 ? radius : radius * 0.48f;
            outline[i] = (sin * r, cos * r);
        }
        // Slab by itself has its thickness along x. Slab2 turns it to face the front, so that the
        // corners can be given as plain x and y.
        s.Slab2(at, paint, thickness, outline);
    }

    private static void Cog(Sculpt s, Paint paint, float radius, float thickness, int teeth)
    {
        // The disc ends at 0.84 of the radius to leave room for the teeth. The dark hub is longer
        // than the disc is thick, 1.2 against 1, so it sticks out on both faces.
        s.Barrel(paint, 24, (radius * 0.40f, -thickness / 2), (radius * 0.80f, -thickness / 2),
            (radius * 0.84f, 0), (radius * 0.80f, thickness / 2), (radius * 0.40f, thickness / 2));
        s.Barrel(Dark, 16, (radius * 0.30f, -thickness * 0.6f), (radius * 0.30f, thickness * 0.6f));
        // A tooth spans 0.73 to 1.03 of the radius, so its root is sunk into the disc and the
        // finished cog is slightly larger than the radius asked for. Nine teeth stand 40 degrees
        // apart.
        for (var i = 0; i < teeth; i++)
            s.Within(Vector3.Zero, new Vector3(0, 0, i * 360f / teeth), () =>
                s.Box(new(0, radius * 0.88f, 0), new(radius * 0.30f, radius * 0.30f, thickness * 0.9f), paint, 0.02f, 0.75f));
    }

    /// <summary>
    /// Covers, spine and emblem are placed from the thickness, so one method serves both the thin
    /// and the thick manual.
    /// </summary>
    private static void Book(Sculpt s, Paint cover, Paint metal, float thickness)
    {
        // The pages end at x = 0.45 and the covers at 0.47, which leaves the covers a small
        // overhang opposite the spine.
        s.Box(new(0.02f, 0, 0), new(0.86f, 1.14f, thickness * 0.78f), Page, 0.01f);
        s.Box(new(0, 0, thickness / 2), new(0.94f, 1.24f, 0.05f), cover, 0.015f);
        s.Box(new(0, 0, -thickness / 2), new(0.94f, 1.24f, 0.05f), cover, 0.015f);
        s.Box(new(-0.45f, 0, 0), new(0.06f, 1.24f, thickness), cover.Dark(0.8f), 0.02f);
        // The cover's front is at thickness / 2 + 0.025. The emblem starts 0.005 below that, so it
        // can't float above the book. For a thickness of 0.26 it starts at 0.15, under a front at
        // 0.155.
        s.Barrel(metal, 24, (0.25f, thickness / 2 + 0.02f), (0.25f, thickness / 2 + 0.045f),
            (0.19f, thickness / 2 + 0.05f), (0.19f, thickness / 2 + 0.03f));
        s.Box(new(0, 0, thickness / 2 + 0.035f), new(0.06f, 0.62f, 0.03f), metal, 0.008f);
        s.Box(new(0, 0, thickness / 2 + 0.035f), new(0.62f, 0.06f, 0.03f), metal, 0.008f);
    }

    /// <summary>
    /// Walks the four edges of a square clockwise from the upper left and makes a zigzag of them,
    /// 56 points in all.
    /// </summary>
    private static void Swatch(Sculpt s, Paint ground, Paint stripe)
    {
        const int teeth = 7;
        List<(float, float)> outline = [];
        foreach (var (from, to) in (ReadOnlySpan<(Vector2, Vector2)>)[(new(-1, 1), new(1, 1)),
            (new(1, 1), new(1, -1)), (new(1, -1), new(-1, -1)), (new(-1, -1), new(-1, 1))])
        {
            for (var i = 0; i < teeth; i++)
            {
                // The point halfway along a tooth is pulled in to 0.90, the one at its end stays
                // on the edge. The first two are about (-0.34, 0.40) and (-0.31, 0.44). An edge
                // adds its end corner but not its start, so no corner comes twice.
                var p = Vector2.Lerp(from, to, (i + 0.5f) / teeth) * 0.44f;
                outline.Add((p.X * 0.90f, p.Y * 0.90f));
                p = Vector2.Lerp(from, to, (i + 1f) / teeth) * 0.44f;
                outline.Add((p.X, p.Y));
            }
        }
        s.Slab2(Vector3.Zero, ground, 0.05f, [.. outline]);
        s.Within(Vector3.Zero, new Vector3(0, 0, 45), () =>
        {
            // The stripes run along a diagonal. The outer two are 0.44 long instead of 0.70,
            // because the square gets narrower away from its middle.
            for (var i = -1; i <= 1; i++)
                s.Box(new(i * 0.17f, 0, 0.025f), new(0.06f, 0.70f - Math.Abs(i) * 0.26f, 0.02f), stripe, 0.004f);
        });
    }

    /// <summary>An outline in the x-y plane, as it is seen from the front.</summary>
    private static void Slab2(this Sculpt s, Vector3 at, Paint paint, float thickness, params (float X, float Y)[] outline) =>
        s.Within(at, new Vector3(0, -90, 0), () => s.Slab(paint, thickness, thickness * 0.25f, outline));
}
