/*
 * Builds Juno in two outfits that share one body. Make creates the figure, covers it with suit,
 * hands and boots, then adds jacket, belt, guards and helmet from the inside out, each thicker
 * than what it covers. The nightRun flag changes the paints, opens the helmet over a modelled face
 * and adds a scarf on bones of its own. The scarf bones are made early and its cloth last, linked
 * by the skin that Tail returns.
 */
namespace Packer.Characters;

/// <summary>Juno, pilot: a slim suit, a short jacket, a helmet with two fins.</summary>
internal static class Juno
{
    /// <summary>
    /// Both outfits use this one shape, so their body bones match and the same clips fit them.
    /// </summary>
    public static Physique Shape { get; } = new()
    {
        HipHeight = 0.97f,
        Torso = 0.495f,
        HeadSize = 0.245f,
        Shoulders = 0.172f,
        Hips = 0.100f,
        UpperArm = 0.28f,
        Forearm = 0.25f,
        ChestGirth = 0.90f,
        WaistGirth = 0.82f,
        HipGirth = 1.04f,
        ArmGirth = 0.84f,
        LegGirth = 0.96f,
    };

    public static Figure Make(bool nightRun, bool coarse)
    {
        Paint suit = nightRun ? new(Color.Hex("252A35"), 0.45f) : new(Color.Hex("F4F5F7"), 0.4f),
            jacket = nightRun ? new(Color.Hex("161A22"), 0.5f) : new(Color.Hex("D92B34"), 0.4f);
        Paint dark = nightRun ? "10131A" : "2A3040", trim = nightRun ? Paint.Glow("35E4FF") : "F4F5F7";
        // Red only by day; at night the boots, belt buckle, pouch flaps and fins that use it turn
        // slate.
        Paint red = nightRun ? "3A4252" : "D92B34";
        var f = new Figure(Shape, coarse);
        var s = f.Sculpt;
        Skin? scarf = null;
        var neck = f.Bones["neck"];
        // Adds scarf_1 to scarf_4 below the chest bone. Tail reads the second joint to find the
        // direction at the root, so it needs two joints or more.
        if (nightRun)
            scarf = f.Tail("scarf", "chest", neck + new Vector3(0.05f, -0.02f, -0.11f), neck + new Vector3(0.07f, -0.16f, -0.17f),
                neck + new Vector3(0.08f, -0.32f, -0.20f), neck + new Vector3(0.08f, -0.46f, -0.22f));
        f.Suit(suit, jacket, suit);
        f.Hands(dark, dark);
        // The high top puts the cuff at rings 1.94 to 2.12, still clear of the knee guards that
        // start at 2.55.
        f.Boots(red, dark, suit, 2.1f);

        f.On(f.TorsoSkin, () =>
        {
            // The jacket ends above the waist and stands open.
            var cut = f.Torso.Grow(0.020f);
            // Leaves 0.045 of a turn free on each side of the front. The coarse model halves the
            // 24 columns to 12 and cuts the 8 rows to 3, by integer division.
            f.Drape(cut, jacket, dark, 0.045f, 0.955f, 3.9f, 7.9f, 24, 8);
            // Grown by 0.008 beyond the jacket, this band hides its lower edge at ring 3.9.
            f.Drape(cut.Grow(0.008f), trim, dark, 0.045f, 0.955f, 3.85f, 4.1f, 24, 1);
            s.BothSides(() =>
            {
                s.Plate(cut, trim, new(0.010f, 0.004f, 0), (-0.070f, 3.9f), (-0.070f, 7.4f), (-0.045f, 7.4f), (-0.045f, 3.9f));
                s.Plate(cut, suit, new(0.012f, 0.006f, 0.3f), (-0.15f, 5.3f), (-0.15f, 6.0f), (-0.09f, 6.0f), (-0.09f, 5.3f));
                s.Plate(f.Torso, red, new(0.008f, 0.004f, 0.2f), (-0.30f, 0.8f), (-0.27f, 3.9f), (-0.20f, 3.9f), (-0.20f, 0.8f));
            });
            // Centred on turn 0.5, the middle of the back, and laid on the jacket surface rather
            // than on the body.
            s.Plate(cut, Paint.Camp("F4F5F7"), new(0.012f, 0.006f, 0.4f), (0.42f, 4.8f), (0.40f, 6.6f), (0.60f, 6.6f), (0.58f, 4.8f));
            s.Plate(f.Torso, red, new(0.026f, 0.010f, 0.3f), (0.45f, 1.0f), (0.38f, 2.05f), (0.62f, 2.05f), (0.55f, 1.0f));
            // The collar starts at 7.6, under the jacket's upper end at 7.9, and lies 0.010
            // further out, so the join stays covered.
            s.Add(f.Torso.Part(7.6f, 8.9f, 0.030f), jacket, 16, 1);
            s.Add(f.Torso.Part(8.6f, 8.95f, 0.036f), nightRun ? dark : suit, 16, 1);
        });
        f.Belt(dark, red, 2.1f, 0.26f);
        // A quarter turn is the side of the body; 0.26 puts the bags just behind it, one on each
        // side.
        f.Pouches(dark, red, 0.06f, 0.26f, -0.26f);
        f.OnBoth(f.ArmSkin, () =>
        {
            s.Add(f.Arm.Part(0.2f, 0.9f, 0.016f), nightRun ? dark : suit, 10, 1);
            s.Plate(f.Arm, trim, new(0.010f, 0.004f, 0), (0.21f, 1.0f), (0.21f, 5.6f), (0.29f, 5.6f), (0.29f, 1.0f));
            s.Add(f.Arm.Part(4.35f, 4.7f, 0.014f), Paint.Camp("F4F5F7"), 12, 1);
        });
        f.Pauldrons(jacket, nightRun ? dark : suit, new(0.076f, 0.068f, 0.078f));
        f.KneeGuards(red, 0.016f);
        f.OnBoth(f.LegSkin, () =>
            s.Plate(f.Leg, red, new(0.007f, 0.004f, 0.2f), (0.18f, 3.0f), (0.20f, 5.8f), (0.29f, 5.8f), (0.30f, 3.0f)));

        var head = f.Bones["head"];
        // The day helmet has a closed visor, so a face is modelled only for the open one.
        if (nightRun)
            f.Face(new("F0C4A2", Paint.Cloth("1B2130"), "2AA7D8", Soft: true));
        f.On(f.HeadSkin, () =>
        {
            var helmet = f.Head.Grow(0.026f);
            if (nightRun)
            {
                // Open at the front.
                f.Drape(helmet, jacket, dark, 0.20f, 0.80f, 1.8f, 8, 16, 9);
                // Closes the brow from ring 5.5 upwards. It reaches to 0.21 where the shell starts
                // at 0.20, so the two overlap by 0.01 on both sides.
                f.Drape(helmet, jacket, dark, -0.21f, 0.21f, 5.5f, 8, 8, 4);
                f.Drape(helmet.Grow(0.006f), trim, dark, -0.21f, 0.21f, 5.4f, 5.6f, 8, 1);
            }
            else
            {
                // The colour changes at ring 1.6, below the visor, which starts at 2.3.
                s.Add(helmet, (_, along) => along < 1.6f ? dark : suit, 18);
                s.Plate(helmet, new Paint(Color.Hex("1E3358"), 1), new(0.012f, 0.008f, 0.55f, 0.004f),
                    (-0.19f, 2.3f), (-0.22f, 5.2f), (0.22f, 5.2f), (0.19f, 2.3f));
                s.Plate(helmet, red, new(0.010f, 0.006f, 0.3f), (-0.06f, 5.4f), (-0.16f, 7.9f), (0.16f, 7.9f), (0.06f, 5.4f));
            }
            // The fins lie back like ears.
            s.BothSides(() => s.Within(head + new Vector3(0.100f, 0.155f, -0.015f), new Vector3(0, 10, -14), () =>
            {
                s.Slab(red, 0.020f, 0.006f, (0.050f, -0.045f), (0.060f, 0.010f), (-0.070f, 0.150f), (-0.165f, 0.205f), (-0.115f, 0.070f),
                    (-0.045f, -0.050f));
                // Thicker than the fin, 0.026 against 0.020, so the stripe shows on its surface.
                s.Slab(trim, 0.026f, 0.004f, (0.020f, -0.020f), (0.022f, 0.005f), (-0.095f, 0.130f), (-0.080f, 0.080f));
                s.Within(new Vector3(0, -0.025f, 0), new Vector3(0, 90, 0), () =>
                    s.Barrel(dark, 12, (0.038f, -0.02f), (0.038f, 0.012f), (0.026f, 0.018f)));
            }));
        });
        // Tail gave a skin only for the night outfit, so this also tells the outfits apart.
        if (scarf != null)
        {
            var cloth = Paint.Cloth("35C8E4");
            // At 0.040 the wrap clears the collar, whose outer band lies at 0.036.
            f.On(f.TorsoSkin, () => s.Add(f.Torso.Part(7.9f, 9.2f, 0.040f, 4), cloth, 14, 1));
            // Eight points run along the line of the four joints, from 0.01 to 0.514 below the
            // neck, so the free end hangs a little past the last joint at 0.46. The path and the
            // joints must be changed together, or the cloth bends away from its bones.
            f.On(scarf, () => f.Ribbon(cloth, cloth.Dark(), [.. Enumerable.Range(0,
                8).Select(i => neck + new Vector3(0.05f + 0.005f * i, -0.01f - 0.072f * i, -0.105f - 0.018f * i))], 0.085f, 0.12f));
        }
        return f;
    }
}
