namespace Packer.Things;

/// <summary>Pick-ups, supply posts and objectives.</summary>
internal static class Supplies
{
    private static readonly Paint Dark = new(Color.Hex("232832"), 0.4f), White = new(Color.Hex("F6F8F8"), 0.4f);

    /// <summary>Lies flat, so that the camera looks at its cross.</summary>
    public static void Medkit(Sculpt s, float scale) => s.Within(Matrix4x4.CreateScale(scale), () =>
    {
        Paint green = new(Color.Hex("1FB85A"), 0.3f);
        s.Box(new(0, 0.18f, 0), new(0.92f, 0.36f, 0.72f), White, 0.07f);
        s.Box(new(0, 0.18f, 0), new(0.95f, 0.08f, 0.75f), green, 0.02f);
        OnTop(s, 0.36f, 1, () => Cross(s, green, Vector3.Zero, 0.54f));
        s.Tube(Dark, 0.035f, 0.035f,
            [new(-0.18f, 0.18f, -0.36f), new(-0.15f, 0.18f, -0.48f), new(0.15f, 0.18f, -0.48f), new(0.18f, 0.18f, -0.36f)], 6);
    });

    /// <summary>A supply of grenades is one of them, as large as a fighter's chest and leaning, in a ring of its colour.</summary>
    public static void Grenades(Sculpt s, string color, float scale, Action<Sculpt> grenade)
    {
        s.Hoop(new Paint(Color.Hex(color), 0.4f), 0.50f, 0.60f, 0, 0.05f, 24, 3);
        s.Within(new Vector3(0, 0.5f, 0), new Vector3(0, 0, 38), () => s.Within(Matrix4x4.CreateScale(scale), () => grenade(s)));
    }

    /// <summary>A waist-high post whose sign lies on a dark top. Only the rim glows: bloom would wash the sign out.</summary>
    public static void Station(Sculpt s, string color, Action<Sculpt, Paint> sign)
    {
        var glow = Paint.Glow(color);
        Paint paint = new(Color.Hex(color), 0.1f);
        s.Lathe(i => i is 2 ? glow : Dark, 20, (0.56f, 0), (0.56f, 0.06f), (0.50f, 0.10f), (0.46f, 0.13f), (0.30f, 0.16f));
        s.Lathe(White, 8, (0.28f, 0.10f), (0.30f, 0.16f), (0.26f, 0.62f), (0.44f, 0.78f));
        s.Lathe(i => i < 3 ? paint : Dark, 24, (0.46f, 0.76f), (0.60f, 0.82f), (0.60f, 0.92f), (0.52f, 0.95f), (0.51f, 0.93f));
        OnTop(s, 0.95f, 2.2f, () => sign(s, paint));
    }

    public static void Cross(Sculpt s, Paint paint, Vector3 at, float size)
    {
        s.Box(at, new(size * 0.34f, size, 0.03f), paint, 0.006f);
        s.Box(at, new(size, size * 0.34f, 0.032f), paint, 0.006f);
    }

    public static void ShieldSign(Sculpt s, Paint paint) => s.Within(Vector3.Zero, new Vector3(0, 90, 0), () =>
        s.Slab(paint, 0.05f, 0.014f, (-0.13f, 0.12f), (0, 0.16f), (0.13f, 0.12f),
            (0.13f, 0.0f), (0.08f, -0.10f), (0, -0.17f), (-0.08f, -0.10f), (-0.13f, 0.0f)));

    public static void ShoeSign(Sculpt s, Paint paint) => s.Within(Vector3.Zero, new Vector3(0, 90, 0), () =>
    {
        s.Slab(paint, 0.05f, 0.012f, (-0.12f, 0.12f), (-0.02f, 0.12f), (0.0f, 0.03f), (0.14f, -0.03f), (0.17f, -0.09f), (-0.13f, -0.09f));
        for (var i = 0; i < 3; i++)
            s.Slab(paint, 0.03f, 0.004f, (-0.17f - i * 0.01f, 0.07f - i * 0.055f),
                (-0.17f - i * 0.01f, 0.09f - i * 0.055f), (-0.28f + i * 0.02f, 0.09f - i * 0.055f),
                (-0.28f + i * 0.02f, 0.07f - i * 0.055f));
    });

    /// <summary>The harbour bomb: brass, a clock for a face, three feet.</summary>
    public static void Bomb(Sculpt s) => s.Within(Matrix4x4.CreateScale(2.1f), () => SmallBomb(s));

    private static void SmallBomb(Sculpt s)
    {
        Paint brass = Paint.Metal("D8A04A"), red = Paint.Glow("FF4A3A");
        s.Ball(new(0, 0.26f, 0), new Vector3(0.22f), brass, 18, 12);
        s.Within(new Vector3(0, 0.26f, 0), new Vector3(90, 0, 0), () =>
            s.Lathe(Dark, 18, (0.221f, -0.02f), (0.232f, -0.014f), (0.232f, 0.014f), (0.221f, 0.02f)));
        s.Within(new Vector3(0, 0.375f, 0.135f), new Vector3(-40, 0, 0), () =>
        {
            s.Barrel(Dark, 18, (0.125f, -0.02f), (0.135f, 0.02f), (0.135f, 0.045f), (0.115f, 0.050f));
            s.Barrel(new Paint(Color.Hex("FFF6E2"), 0.5f), 18, (0.115f, 0.03f), (0.113f, 0.052f));
            for (var i = 0; i < 12; i++)
                s.Within(Vector3.Zero, new Vector3(0, 0, i * 30), () =>
                    s.Box(new(0, 0.095f, 0.053f), new(0.008f, i % 3 == 0 ? 0.024f : 0.012f, 0.004f), Dark, 0.001f));
            s.Within(Vector3.Zero, new Vector3(0, 0, -40), () => s.Box(new(0, 0.038f, 0.056f), new(0.012f, 0.085f, 0.005f), red, 0.002f));
            s.Within(Vector3.Zero, new Vector3(0, 0, 75), () => s.Box(new(0, 0.028f, 0.056f), new(0.014f, 0.060f, 0.005f), Dark, 0.002f));
        });
        s.BothSides(() => s.Within(new Vector3(0.10f, 0.475f, 0), new Vector3(0, 0, -24),
            () => s.Lathe(brass, 12, (0.02f, -0.03f), (0.065f, 0.0f), (0.060f, 0.035f), (0.02f, 0.055f))));
        s.Tube(Dark, 0.010f, 0.010f, [new(-0.09f, 0.53f, 0), new(-0.05f, 0.58f, 0), new(0.05f, 0.58f, 0), new(0.09f, 0.53f, 0)], 6);
        for (var i = 0; i < 3; i++)
            s.Within(Vector3.Zero, new Vector3(0, i * 120, 0), () =>
                s.Tube(Dark, 0.030f, 0.022f, [new(0, 0.10f, 0.12f), new(0, 0, 0.17f)], 8));
        s.Ball(new(0, 0.40f, -0.165f), new Vector3(0.022f), red, 8, 6);
    }

    public static void Ammo(Sculpt s)
    {
        Paint green = new(Color.Hex("5B6E4A"), 0.3f), brass = Paint.Metal("D9A24A");
        s.Box(new(0, 0.13f, 0), new(0.40f, 0.24f, 0.24f), green, 0.02f);
        s.Box(new(0, 0.255f, 0), new(0.42f, 0.045f, 0.26f), green.Dark(0.8f), 0.012f);
        Handle(s, 0.275f, 0.07f);
        s.Box(new(0, 0.13f, 0.119f), new(0.20f, 0.10f, 0.012f), "F1E6C6", 0.004f);
        for (var i = -1; i <= 1; i++)
        {
            s.Box(new(i * 0.05f, 0.120f, 0.127f), new(0.022f, 0.045f, 0.008f), brass, 0.003f);
            s.Box(new(i * 0.05f, 0.152f, 0.127f), new(0.015f, 0.020f, 0.008f), brass.Dark(), 0.003f, 0.5f);
        }
    }

    /// <summary>Lays a sign that faces +z on its back, upright as the battle camera sees it.</summary>
    private static void OnTop(Sculpt s, float height, float scale, Action sign) =>
        s.Within(new Vector3(0, height, 0), new Vector3(-90, 0, 0), () => s.Within(Matrix4x4.CreateScale(scale, scale, 1), sign));

    private static void Handle(Sculpt s, float y, float half) =>
        s.Tube(Dark, 0.012f, 0.012f,
            [new(-half, y, 0), new(-half + 0.01f, y + 0.04f, 0), new(half - 0.01f, y + 0.04f, 0), new(half, y, 0)], 6);
}
