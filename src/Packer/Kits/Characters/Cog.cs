namespace Packer.Characters;

/// <summary>Cog, engineer: stocky, goggles on the forehead, a beard, and a pack full of tools.</summary>
internal static class Cog
{
    public static Physique Shape { get; } = new()
    {
        HipHeight = 0.80f,
        Torso = 0.53f,
        Neck = 0.045f,
        HeadSize = 0.27f,
        Shoulders = 0.222f,
        Hips = 0.112f,
        UpperArm = 0.275f,
        Forearm = 0.245f,
        ChestGirth = 1.20f,
        WaistGirth = 1.42f,
        HipGirth = 1.18f,
        ArmGirth = 1.25f,
        LegGirth = 1.22f,
        HandSize = 1.25f,
        FootSize = 1.18f,
    };

    public static Figure Make(bool deepDive, bool coarse)
    {
        Paint overall = Paint.Cloth(deepDive ? "1F8F96" : "E0982A"), shirt = Paint.Cloth(deepDive ? "17666C" : "EADFC8"),
            glove = Paint.Cloth(deepDive ? "5A4632" : "7B8590");
        Paint brass = Paint.Metal("D8A04A"), steel = Paint.Metal(deepDive ? "D8A04A" : "A9B4BE"), leather = deepDive ? "3E2F22" : "6A4426";
        Paint dark = "2B2A2C";
        var lens = Paint.Glow(deepDive ? "7FF2FF" : "FFC861");
        var f = new Figure(Shape, coarse);
        var s = f.Sculpt;
        var head = f.Bones["head"];
        var chest = f.Bones["chest"];
        f.Suit(shirt, shirt, overall);
        f.Hands(glove, glove);
        f.Boots(leather, dark, steel, 1.7f, 1.05f);

        f.On(f.TorsoSkin, () =>
        {
            // The bib of the overalls, its straps and its pocket.
            s.Add(f.Torso.Part(0.5f, 3.4f, 0.012f, 7), overall, 18, 1);
            s.Plate(f.Torso, overall, new(0.018f, 0.006f, 0.2f), (-0.17f, 3.2f), (-0.12f, 5.5f), (0.12f, 5.5f), (0.17f, 3.2f));
            s.Plate(f.Torso, overall.Dark(0.85f), new(0.028f, 0.006f, 0.2f), -0.075f, 0.075f, 4.0f, 5.0f);
            s.BothSides(() =>
            {
                s.Plate(f.Torso, overall, new(0.018f, 0.006f, 0.1f), (-0.145f, 5.1f), (-0.14f, 7.2f), (-0.085f, 7.3f), (-0.085f, 5.2f));
                s.Plate(f.Torso, overall, new(0.018f, 0.006f, 0.1f), (-0.43f, 3.2f), (-0.36f, 7.2f), (-0.31f, 7.2f), (-0.38f, 3.2f));
                s.Plate(f.Torso, steel, new(0.030f, 0.006f, 0.7f), (-0.140f, 5.05f), (-0.138f, 5.50f), (-0.090f, 5.50f), (-0.090f, 5.05f));
            });
        });
        f.Belt(leather, steel, 1.9f, 0.38f, 0.028f);
        f.Pouches(leather, leather.Dark(1.25f), 0.085f, 0.17f, 0.27f, -0.18f, -0.29f);
        f.OnBoth(f.ArmSkin, () =>
        {
            s.Add(f.Arm.Part(2.6f, 3.3f, 0.016f), shirt.Dark(0.9f), 12, 1);
            s.Add(f.Arm.Part(0.1f, 1.4f, 0.016f), glove, 12, 1);
            s.Add(f.Arm.Part(1.2f, 1.6f, 0.022f), leather, 12, 1);
            s.Add(f.Arm.Part(4.2f, 4.7f, 0.010f), Paint.Camp("E0982A"), 12, 1);
        });
        f.KneeGuards(steel, 0.024f);

        if (deepDive)
        {
            f.On("chest", () =>
            {
                // A diver's collar with bolts, and the tank.
                s.Within(new Vector3(0, f.Bones["neck"].Y - 0.045f, -0.02f), Vector3.Zero, () =>
                {
                    s.Lathe(brass, 20, (0.215f, -0.07f), (0.225f, -0.05f), (0.20f, 0.0f), (0.155f, 0.035f), (0.150f, 0.09f),
                        (0.165f, 0.10f), (0.165f, 0.125f), (0.145f, 0.13f), (0.135f, 0.09f));
                    for (var i = 0; i < 8; i++)
                        s.Ball(new(MathF.Sin(i * 0.785f + 0.4f) * 0.195f, 0.012f, MathF.Cos(i * 0.785f + 0.4f) * 0.195f),
                            new Vector3(0.014f), dark, 6, 4);
                });
                s.BothSides(() => s.Within(chest + new Vector3(0.075f, -0.02f, -0.235f), Vector3.Zero, () =>
                {
                    s.Lathe(steel, 12, (0.02f, -0.25f), (0.060f, -0.22f), (0.072f, -0.18f), (0.072f, 0.15f), (0.055f, 0.20f),
                        (0.022f, 0.23f), (0.022f, 0.26f), (0.034f, 0.26f), (0.034f, 0.28f));
                    s.Lathe(dark, 12, (0.076f, -0.10f), (0.076f, -0.06f));
                    s.Lathe(Paint.Camp("1F8F96"), 12, (0.076f, 0.08f), (0.076f, 0.12f));
                }));
            });
        }
        else
        {
            f.On("chest", () => s.Within(chest + new Vector3(0, -0.02f, -0.225f), Vector3.Zero, () =>
            {
                // The pack: a frame, a roll on top, a wrench that sticks out, a hammer at the side.
                s.Box(Vector3.Zero, new(0.36f, 0.40f, 0.17f), leather, 0.03f);
                s.Box(new(0, -0.03f, -0.075f), new(0.25f, 0.24f, 0.08f), leather.Dark(1.3f), 0.02f);
                s.Box(new(0, 0.055f, -0.09f), new(0.26f, 0.07f, 0.07f), leather, 0.015f);
                s.Box(new(0, 0.015f, -0.125f), new(0.05f, 0.05f, 0.02f), steel, 0.006f);
                s.Within(new Vector3(0, 0.235f, 0), new Vector3(0, 90, 0), () =>
                    s.Barrel(Paint.Camp("D9C7A0"), 12, (0.05f, -0.21f), (0.062f, -0.20f), (0.062f, 0.20f),
                        (0.05f, 0.21f)));
                s.Within(new Vector3(0.135f, 0.16f, -0.06f), new Vector3(0, 90, -16), () =>
                {
                    s.Slab(steel, 0.026f, 0.005f, (-0.02f, -0.20f), (0.02f, -0.20f), (0.018f, 0.19f), (0.055f, 0.24f), (0.058f, 0.31f),
                        (0.028f, 0.34f), (0.022f, 0.28f), (-0.022f, 0.28f), (-0.028f, 0.34f), (-0.058f, 0.31f), (-0.055f, 0.24f),
                        (-0.018f, 0.19f));
                });
                s.Within(new Vector3(-0.205f, -0.02f, -0.01f), new Vector3(0, 0, 6), () =>
                {
                    s.Lathe(leather.Dark(1.4f), 8, (0.014f, -0.20f), (0.014f, 0.10f));
                    s.Box(new(0, 0.12f, 0), new(0.05f, 0.05f, 0.13f), steel, 0.01f);
                });
            }));
        }

        f.Face(new("E0A680", Paint.Cloth(deepDive ? "E8E3DA" : "B5562A"), "4A6B3C"));
        var beard = Paint.Cloth(deepDive ? "E8E3DA" : "B5562A");
        f.Hair(beard, 3.6f, 2.2f, 0.016f);
        f.On(f.HeadSkin, () =>
        {
            // The beard grows from ear to ear and ends in a blunt point.
            s.Plate(f.Head, beard, new(0.030f, 0.016f, 0.5f, 0.012f), (-0.25f, 0.3f), (-0.25f, 3.1f), (0.25f, 3.1f), (0.25f, 0.3f));
            s.Add(new Loft(new(head + new Vector3(0, -0.085f, 0.085f), 0.020f, 0.014f, 0.02f),
                new(head + new Vector3(0, -0.04f, 0.075f), 0.062f, 0.035f, 0.05f),
                new(head + new Vector3(0, 0.03f, 0.06f), 0.078f, 0.045f, 0.06f)), beard, 12);
            s.Plate(f.Head, beard.Dark(0.85f), new(0.044f, 0.010f, 0.6f, 0.004f), -0.085f, 0.085f, 2.35f, 2.8f);
            s.Plate(f.Head, new Paint(Color.Hex("8A4A3E"), 0.2f), new(0.040f, 0.004f, 0.9f), -0.04f, 0.04f, 1.95f, 2.2f);

            // Goggles, pushed up.
            s.Add(f.Head.Part(5.5f, 6.1f, 0.022f), leather, 18, 1);
            s.BothSides(() => s.Within(f.Head.At(0.085f, 5.95f, 0.010f), Mathx.LookRotation(f.Head.Normal(0.06f, 5.6f)), () =>
            {
                s.Barrel(brass, 14, (0.040f, -0.01f), (0.046f, 0.008f), (0.046f, 0.030f), (0.038f, 0.036f), (0.034f, 0.028f));
                s.Barrel(lens, 14, (0.034f, 0.02f), (0.033f, 0.030f), (0.016f, 0.034f), (0.001f, 0.035f));
            }));
        });
        return f;
    }
}
