namespace Packer;

/// <summary>What helps: boxes, posts, and what lies in the way of goals.</summary>
internal static class Supplies
{
    private static readonly Paint Dark = new(Color.Hex("232832"), 0.4f), Steel = Paint.Metal("9AA5B2"), White = new(Color.Hex("F6F8F8"), 0.4f);

    public static void Medkit(Sculpt s, float scale) => s.Within(Matrix4x4.CreateScale(scale), () =>
    {
        var green = Paint.Glow("6EE28C");
        s.Box(new(0, 0.15f, 0), new(0.40f, 0.28f, 0.22f), White, 0.035f);
        s.Box(new(0, 0.15f, 0), new(0.415f, 0.030f, 0.235f), Dark, 0.008f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            Cross(s, green, new(0, 0.16f, side * 0.110f), 0.16f);
        Handle(s, 0.28f, 0.075f);
    });

    /// <summary>A small ammunition box with a sign on its front and lid.</summary>
    public static void Bombs(Sculpt s, string color, Action<Sculpt> sign)
    {
        Paint body = new(Color.Hex(color), 0.3f);
        s.Box(new(0, 0.12f, 0), new(0.38f, 0.22f, 0.26f), body, 0.02f);
        s.Box(new(0, 0.235f, 0), new(0.40f, 0.045f, 0.28f), body.Dark(0.8f), 0.012f);
        s.BothSides(() => s.Box(new(0.10f, 0.20f, 0.138f), new(0.045f, 0.07f, 0.018f), Steel, 0.005f));
        Handle(s, 0.255f, 0.07f);
        s.Within(new Vector3(0, 0.105f, 0.131f), Vector3.Zero, () => sign(s));
        s.Within(new Vector3(0, 0.105f, -0.131f), new Vector3(0, 180, 0), () => sign(s));
    }

    public static void GrenadeSign(Sculpt s)
    {
        var paint = Paint.Glow("FFB826");
        s.Within(Matrix4x4.CreateScale(1, 1, 0.2f), () => s.Ball(new(0, -0.008f, 0), new(0.040f, 0.046f, 0.03f), paint, 12, 8));
        s.Box(new(0, 0.048f, 0), new(0.030f, 0.022f, 0.010f), paint, 0.003f);
        s.Box(new(0.028f, 0.046f, 0), new(0.030f, 0.010f, 0.010f), paint, 0.002f);
    }

    public static void StarSign(Sculpt s)
    {
        for (var i = 0; i < 4; i++)
            s.Within(Vector3.Zero, new Vector3(0, 0, i * 45), () => s.Box(Vector3.Zero, new(0.016f, i % 2 == 0 ? 0.125f : 0.075f, 0.010f), Paint.Glow("9BE3FF"), 0.004f));
    }

    public static void FlameSign(Sculpt s) => s.Within(Vector3.Zero, new Vector3(0, 90, 0), () =>
    {
        s.Slab(Paint.Glow("FFD26A"), 0.010f, 0.003f, (-0.032f, -0.050f), (-0.046f, -0.010f), (-0.024f, 0.020f), (-0.022f, 0.058f), (0.008f, 0.030f), (0.014f, 0.006f),
            (0.028f, 0.022f), (0.044f, -0.014f), (0.030f, -0.050f));
    });

    /// <summary>A waist-high post with a lamp on top and a sign that floats above it.</summary>
    public static void Station(Sculpt s, string color, Action<Sculpt, Paint> sign)
    {
        var glow = Paint.Glow(color);
        s.Lathe(i => i is 2 ? glow : Dark, 16, (0.34f, 0), (0.34f, 0.05f), (0.29f, 0.08f), (0.28f, 0.11f), (0.20f, 0.13f));
        s.Lathe(White, 8, (0.15f, 0.10f), (0.17f, 0.14f), (0.14f, 0.78f), (0.19f, 0.86f));
        s.Lathe(Steel, 16, (0.20f, 0.84f), (0.25f, 0.88f), (0.25f, 0.94f), (0.21f, 0.96f));
        s.Lathe(glow, 16, (0.20f, 0.955f), (0.17f, 0.975f));
        for (var i = 0; i < 4; i++)
            s.Within(Vector3.Zero, new Vector3(0, i * 90, 0), () => s.Box(new(0, 0.46f, 0.150f), new(0.05f, 0.46f, 0.02f), glow, 0.006f));
        s.Within(new Vector3(0, 1.24f, 0), Vector3.Zero, () => sign(s, glow));
    }

    public static void Cross(Sculpt s, Paint paint, Vector3 at, float size)
    {
        s.Box(at, new(size * 0.34f, size, 0.03f), paint, 0.006f);
        s.Box(at, new(size, size * 0.34f, 0.032f), paint, 0.006f);
    }

    public static void ShieldSign(Sculpt s, Paint paint) => s.Within(Vector3.Zero, new Vector3(0, 90, 0), () =>
        s.Slab(paint, 0.05f, 0.014f, (-0.13f, 0.12f), (0, 0.16f), (0.13f, 0.12f), (0.13f, 0.0f), (0.08f, -0.10f), (0, -0.17f), (-0.08f, -0.10f), (-0.13f, 0.0f)));

    public static void ShoeSign(Sculpt s, Paint paint) => s.Within(Vector3.Zero, new Vector3(0, 90, 0), () =>
    {
        s.Slab(paint, 0.05f, 0.012f, (-0.12f, 0.12f), (-0.02f, 0.12f), (0.0f, 0.03f), (0.14f, -0.03f), (0.17f, -0.09f), (-0.13f, -0.09f));
        for (var i = 0; i < 3; i++)
            s.Slab(paint, 0.03f, 0.004f, (-0.17f - i * 0.01f, 0.07f - i * 0.055f), (-0.17f - i * 0.01f, 0.09f - i * 0.055f), (-0.28f + i * 0.02f, 0.09f - i * 0.055f),
                (-0.28f + i * 0.02f, 0.07f - i * 0.055f));
    });

    /// <summary>The harbour bomb: brass, a clock for a face, three feet.</summary>
    public static void Bomb(Sculpt s)
    {
        Paint brass = Paint.Metal("D8A04A"), red = Paint.Glow("FF4A3A");
        s.Ball(new(0, 0.26f, 0), new Vector3(0.22f), brass, 18, 12);
        s.Within(new Vector3(0, 0.26f, 0), new Vector3(90, 0, 0), () => s.Lathe(Dark, 18, (0.221f, -0.02f), (0.232f, -0.014f), (0.232f, 0.014f), (0.221f, 0.02f)));
        s.Within(new Vector3(0, 0.28f, 0.17f), new Vector3(-14, 0, 0), () =>
        {
            s.Barrel(Dark, 18, (0.125f, -0.02f), (0.135f, 0.02f), (0.135f, 0.045f), (0.115f, 0.050f));
            s.Barrel(new Paint(Color.Hex("FFF6E2"), 0.5f), 18, (0.115f, 0.03f), (0.113f, 0.052f));
            for (var i = 0; i < 12; i++)
                s.Within(Vector3.Zero, new Vector3(0, 0, i * 30), () => s.Box(new(0, 0.095f, 0.053f), new(0.008f, i % 3 == 0 ? 0.024f : 0.012f, 0.004f), Dark, 0.001f));
            s.Within(Vector3.Zero, new Vector3(0, 0, -40), () => s.Box(new(0, 0.038f, 0.056f), new(0.012f, 0.085f, 0.005f), red, 0.002f));
            s.Within(Vector3.Zero, new Vector3(0, 0, 75), () => s.Box(new(0, 0.028f, 0.056f), new(0.014f, 0.060f, 0.005f), Dark, 0.002f));
        });
        s.BothSides(() => s.Within(new Vector3(0.10f, 0.475f, 0), new Vector3(0, 0, -24),
            () => s.Lathe(brass, 12, (0.02f, -0.03f), (0.065f, 0.0f), (0.060f, 0.035f), (0.02f, 0.055f))));
        s.Tube(Dark, 0.010f, 0.010f, [new(-0.09f, 0.53f, 0), new(-0.05f, 0.58f, 0), new(0.05f, 0.58f, 0), new(0.09f, 0.53f, 0)], 6);
        for (var i = 0; i < 3; i++)
            s.Within(Vector3.Zero, new Vector3(0, i * 120, 0), () => s.Tube(Dark, 0.030f, 0.022f, [new(0, 0.10f, 0.12f), new(0, 0, 0.17f)], 8));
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

    private static void Handle(Sculpt s, float y, float half) =>
        s.Tube(Dark, 0.012f, 0.012f, [new(-half, y, 0), new(-half + 0.01f, y + 0.04f, 0), new(half - 0.01f, y + 0.04f, 0), new(half, y, 0)], 6);
}
