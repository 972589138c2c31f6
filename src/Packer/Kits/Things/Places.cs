namespace Packer.Things;

/// <summary>Marks on the ground, gates and shelters.</summary>
internal static class Places
{
    private static readonly Paint Dark = new(Color.Hex("2A3038"), 0.35f),
        Steel = Paint.Metal("7E8996"), Wood = new(Color.Hex("9A6A38"), 0.1f);

    /// <summary>The wall of light around an area and its flag's cloth are effects, since they tell who holds it.</summary>
    public static void Area(Sculpt s, float radius, bool flag, int dash)
    {
        Paint light = new(Color.Hex("F4FAFF"), 0.2f, 1);
        s.Hoop(light, radius - 0.16f, radius, 0, 0.03f, 64, dash);
        s.Hoop(light, radius - 0.34f, radius - 0.28f, 0, 0.02f, 64, 2);
        for (var i = 0; i < 4; i++)
            s.Within(Vector3.Zero, new Vector3(0, i * 90 + 45, 0), () =>
                s.Slab(light, 0.4f, 0.01f, (radius - 0.75f, 0), (radius - 0.75f, 0.02f),
                (radius - 0.42f, 0.02f), (radius - 0.42f, 0)));
        if (!flag)
            return;
        s.Lathe(Dark, 14, (0.34f, 0), (0.34f, 0.06f), (0.16f, 0.14f), (0.10f, 0.18f));
        s.Lathe(Steel, 8, (0.045f, 0.15f), (0.035f, 3.0f));
        s.Ball(new(0, 3.03f, 0), new Vector3(0.07f), Paint.Metal("D8A04A"), 10, 7);
    }

    /// <summary>Shows who owns a zone or trap: solid for the player's camp, dashed and toothed for the enemy's.</summary>
    public static void CampRing(Sculpt s, float radius, bool isEnemy)
    {
        Paint paint = new(Color.Hex(isEnemy ? "FF3B30" : "2FA8FF"), 0);
        s.Hoop(paint, radius - 0.14f, radius, 0, 0.03f, 64, isEnemy ? 3 : 0);
        var teeth = isEnemy ? (int)(radius * 4) + 2 : 0;
        for (var i = 0; i < teeth; i++)
            s.Within(Vector3.Zero, new Vector3(0, i * 360f / teeth, 0),
                () => s.Triangle(new(-0.16f, 0.03f, radius), new(0, 0.03f, radius + 0.3f), new(0.16f, 0.03f, radius), paint));
    }

    public static void Goal(Sculpt s)
    {
        var light = Paint.Glow("FFB826");
        s.Hoop(light, 0.85f, 1.0f, 0, 0.03f, 40, 5);
        s.Hoop(light, 0.55f, 0.60f, 0, 0.02f, 40);
    }

    /// <summary>Quicksand: a dry dune around wet ripples that darken towards the middle. It nearly fills the square zone.</summary>
    public static void Sand(Sculpt s)
    {
        const int Sides = 64, Rings = 14, DuneRings = 3;
        const float HalfWidth = 2.9f, CornerBulge = 0.16f;
        Paint wet = new(Color.Hex("B39562"), 0.35f), dry = new(Color.Hex("CBB183"), 0.05f);
        var points = new Vector3[Sides, Rings + 1];
        for (var i = 0; i < Sides; i++)
        {
            var angle = -i * MathF.Tau / Sides;
            var (sin, cos) = MathF.SinCos(angle);
            for (var ring = 0; ring <= Rings; ring++)
            {
                var share = 1 - ring / (float)Rings;
                var wobble = 0.035f * MathF.Sin(5 * angle + 4 * share) + 0.02f * MathF.Sin(9 * angle - 3 * share);
                var bulge = CornerBulge * share * MathF.Pow(2 * sin * cos, 2);
                var radius = HalfWidth * share * (1 + bulge + wobble);
                var height = ring switch { 0 => 0, 1 => 0.12f, 2 => 0.1f, _ => 0.03f + ring % 2 * 0.025f };
                points[i, ring] = new(sin * radius, height, cos * radius);
            }
        }
        s.Net(points, (_, ring) => ring < DuneRings ? dry : wet.Dark(1.08f - 0.03f * ring - ring % 2 * 0.06f), closed: true);
    }

    public static void Awning(Sculpt s)
    {
        Paint red = Paint.Cloth("C9483C"), cream = Paint.Cloth("F3E6CC"), net = new(Color.Hex("3F6A5C"), 0.05f);
        foreach (var (x, z, high) in (ReadOnlySpan<(float, float, float)>)[(-1.9f, -1.1f, 2.45f),
            (1.9f, -1.1f, 2.45f), (-1.9f, 1.1f, 2.05f), (1.9f, 1.1f, 2.05f)])
            s.Within(new Vector3(x, 0, z), Vector3.Zero, () => s.Lathe(Wood, 8, (0.06f, 0), (0.05f, high)));
        for (var i = 0; i < 10; i++)
        {
            var x = -2 + i * 0.4f;
            Vector3 At(float over, float t) => new(x + over * 0.4f, 2.46f - 0.40f * t - 0.10f * MathF.Sin(t * MathF.PI), -1.2f + 2.4f * t);
            var cloth = new Vector3[2, 7];
            for (var j = 0; j < 7; j++)
            {
                cloth[0, j] = At(0, j / 6f);
                cloth[1, j] = At(1, j / 6f);
            }
            s.Sheet(cloth, i % 2 == 0 ? red : cream, cream.Dark(0.8f), 0.02f);
            s.Within(new Vector3(x + 0.2f, 1.95f, 1.2f), new Vector3(0, 90, 0),
                () =>
                    s.Slab(i % 2 == 0 ? red : cream, 0.02f, 0.005f, (-0.2f, 0.12f),
                        (0.2f, 0.12f), (0.19f, -0.08f), (0, -0.15f), (-0.19f, -0.08f)));
        }
        // Nets on three sides hide a fighter inside.
        foreach (var (from, to) in (ReadOnlySpan<(Vector3, Vector3)>)[(new(-1.95f, 0, -1.1f), new(1.95f, 0, -1.1f)),
            (new(-1.95f, 0, 1.1f), new(-1.95f, 0, -1.1f)),
            (new(1.95f, 0, -1.1f), new(1.95f, 0, 1.1f))])
        {
            var count = (int)((to - from).Length() / 0.24f);
            for (var i = 0; i <= count; i++)
            {
                var at = Vector3.Lerp(from, to, i / (float)count);
                var next = Vector3.Lerp(from, to, Math.Min(i + 2, count) / (float)count);
                s.Tube(net, 0.012f, 0.012f, [at + new Vector3(0, 2.0f, 0), next + new Vector3(0, 0.35f, 0)], 4);
                s.Tube(net, 0.012f, 0.012f, [next + new Vector3(0, 2.0f, 0), at + new Vector3(0, 0.35f, 0)], 4);
            }
            for (var i = 1; i < count; i += 3)
                s.Ball(Vector3.Lerp(from, to, i / (float)count) + new Vector3(0, 0.38f, 0), new Vector3(0.07f),
                    new Paint(Color.Hex(i % 2 == 0 ? "F0B62A" : "E86A4A"), 0.4f), 8, 6);
        }
    }

    public static void Gate(Sculpt s, bool broken)
    {
        s.BothSides(() =>
        {
            s.Box(new(2.08f, 1.35f, 0), new(0.24f, 2.7f, 0.28f), Dark, 0.03f);
        });
        void Wing(float side)
        {
            for (var i = 0; i < 8; i++)
            {
                var bent = broken ? 0.10f * MathF.Sin(i * 1.7f) : 0;
                var x = side * (0.16f + i * 0.24f);
                s.Tube(Steel, 0.026f, 0.026f, [new(x, 0.08f, 0), new(x + bent, 1.25f, bent * 2), new(x, 2.45f, 0)], 6);
                s.Within(new Vector3(x, 2.44f, 0), Vector3.Zero, () => s.Lathe(Paint.Metal("D8A04A"), 6, (0.045f, 0), (0.001f, 0.16f)));
            }
            foreach (var y in (ReadOnlySpan<float>)[0.20f, 1.30f, 2.28f])
                s.Box(new(side * 1.0f, y, 0), new(1.92f, 0.07f, 0.06f), Dark, 0.012f);
        }
        if (broken)
        {
            s.Within(new Vector3(1.95f, 0, 0), new Vector3(4, -16, -5), () =>
                s.Within(new Vector3(-1.95f, 0, 0), Vector3.Zero, () => Wing(1)));
            s.Within(new Vector3(-1.95f, 0, 0), new Vector3(0, 10, 7), () =>
                s.Within(new Vector3(1.95f, 0, 0), Vector3.Zero, () => Wing(-1)));
        }
        else
        {
            Wing(1);
            Wing(-1);
            s.Box(new(0, 1.30f, 0), new(0.26f, 0.34f, 0.14f), Paint.Metal("D8A04A"), 0.03f);
        }
    }

    /// <summary>A cut gem in a ring. Its facets show only because they don't glow.</summary>
    public static void Orb(Sculpt s)
    {
        Paint light = new(Color.Hex("C08CFF"), 0.9f), deep = new(Color.Hex("8A45F0"), 0.9f);
        const int facets = 6;
        Vector3 Corner(int i) => Mathx.Euler(0, i * 360f / facets, 0).Rotate(new(0, 0.42f, 0.33f));
        for (var i = 0; i < facets; i++)
        {
            s.NewGroup();
            s.Triangle(new(0, 0.95f, 0), Corner(i), Corner(i + 1), i % 2 == 0 ? light : deep);
            s.NewGroup();
            s.Triangle(Vector3.Zero, Corner(i + 1), Corner(i), deep);
        }
        s.Within(new Vector3(0, 0.42f, 0), new Vector3(16, 0, 0), () => s.Hoop(Paint.Glow("D9B8FF"), 0.42f, 0.46f, -0.015f, 0.015f, 28));
    }

    public static void Sunwell(Sculpt s, bool lanterns)
    {
        Paint light = Paint.Glow(lanterns ? "C88A3A" : "C8A23A"), trim = lanterns
            ? new(Color.Hex("D23A34"), 0.3f)
            : new(Color.Hex("58D2AC"), 0.4f);
        s.Hoop(light, 2.2f, 2.26f, 0, 0.02f, 64, 4);
        for (var i = 0; i < 12; i++)
            s.Within(Vector3.Zero, new Vector3(0, i * 30, 0), () =>
                s.Slab(light, 0.06f, 0.004f, (2.35f, 0), (2.35f, 0.02f), (i % 2 == 0 ? 3.2f : 2.8f, 0.02f),
                (i % 2 == 0 ? 3.2f : 2.8f, 0)));
        for (var i = 0; i < (lanterns ? 6 : 4); i++)
        {
            s.Within(Vector3.Zero, new Vector3(0, i * (lanterns ? 60 : 90) + 15, 0), () =>
                s.Within(new Vector3(0, 0, 3.1f), Vector3.Zero, () =>
            {
                if (lanterns)
                    s.Lathe(j => j % 2 == 0 ? light : trim, 12, (0.05f, 0.62f), (0.07f, 0.64f),
                        (0.13f, 0.70f), (0.135f, 0.715f), (0.15f, 0.80f), (0.15f, 0.82f),
                        (0.135f, 0.905f), (0.13f, 0.92f), (0.07f, 0.98f), (0.05f, 1.0f));
                else
                    s.Lathe(j => j == 1 ? light : trim, 10, (0.10f, 0), (0.08f, 0.05f), (0.05f, 0.30f), (0.09f, 0.36f), (0.02f, 0.42f));
            }));
        }
    }

    public static void Bramble(Sculpt s, bool coral)
    {
        Paint stem = coral ? new(Color.Hex("E8574A"), 0.35f) : new(Color.Hex("4F6B2E"), 0.1f),
            tip = coral ? new(Color.Hex("FFD2B8"), 0.4f) : new(Color.Hex("C7E05A"), 0.2f);
        var random = new Random(5);
        float Between(float low, float high) => low + (high - low) * random.NextSingle();
        for (var i = 0; i < 70; i++)
        {
            // Denser at the rim, so that its extent reads from afar.
            var radius = 3.25f - 2.3f * MathF.Pow(Between(0, 1), 1.6f);
            s.Within(Vector3.Zero, new Vector3(0, i * 137.5f, 0), () =>
                s.Within(new Vector3(0, 0, radius), new Vector3(0, Between(0, 360), 0), () =>
            {
                float high = Between(0.38f, 0.62f), lean = Between(0.16f, 0.40f);
                s.Tube(stem, 0.12f, 0.045f, [new(0, -0.03f, -0.05f), new(0, high * 0.62f, lean * 0.25f), new(0, high, lean)], 6);
                s.Tube(tip, 0.032f, 0.001f, [new(0, high * 0.97f, lean * 0.95f), new(0, high + 0.12f, lean + 0.16f)], 5);
                s.Within(new Vector3(0, high * 0.45f, lean * 0.15f), new Vector3(58, i * 70, 0), () =>
                    s.Lathe(tip, 4, (0.035f, 0.03f), (0.001f, 0.22f)));
            }));
        }
    }
}
