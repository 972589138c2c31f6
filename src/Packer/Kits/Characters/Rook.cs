/*
 * Builds a heavily armoured figure from the proportions in Shape. Make chooses the paints, lays
 * suit, boots and belt over the Figure, then adds armour group by group, each inside a callback
 * whose f.On or f.OnBoth names the bones or skin that carry it. Limbs are modelled on the right
 * and doubled by OnBoth. Besides the colours, oldIron changes the shoulders, which get rivets in
 * place of stripes.
 */
namespace Packer.Characters;

/// <summary>Rook, tank: as broad as a door, a small head sunk between square shoulder plates.</summary>
internal static class Rook
{
    /// <summary>
    /// Breadth makes the bulk, not height: 0.97 + 0.60 + 0.035 + 0.235 is 1.84 m, the same as the
    /// default body, while Shoulders is 0.275 instead of 0.195.
    /// </summary>
    public static Physique Shape { get; } = new()
    {
        HipHeight = 0.97f,
        Torso = 0.60f,
        Neck = 0.035f,
        HeadSize = 0.235f,
        Shoulders = 0.275f,
        Hips = 0.135f,
        UpperArm = 0.31f,
        Forearm = 0.27f,
        ChestGirth = 1.42f,
        WaistGirth = 1.55f,
        HipGirth = 1.30f,
        ArmGirth = 1.50f,
        LegGirth = 1.42f,
        HandSize = 1.35f,
        FootSize = 1.28f,
    };

    public static Figure Make(bool oldIron, bool coarse)
    {
        Paint steel = oldIron ? Paint.Metal("9A4430") : Paint.Metal("4B5868"), dark = oldIron ? "3A2C28" : "262D36";
        Paint cloth = oldIron ? Paint.Cloth("54433A") : Paint.Cloth("38424F"), stripe = oldIron ? Paint.Metal("C98A3A") : "FFC02E";
        var glow = Paint.Glow(oldIron ? "FF8A2A" : "FFD24A");
        var f = new Figure(Shape, coarse);
        var s = f.Sculpt;
        f.Suit(cloth, cloth, cloth);
        f.Hands(dark, steel);
        f.Boots(steel, dark, stripe, 1.9f, 1.05f);

        f.On(f.TorsoSkin, () =>
        {
            // A barrel of a chest, hoops over the belly, a high collar.
            s.Plate(f.Torso, dark, new(0.022f, 0.010f, 0.2f), (-0.22f, 4.1f), (-0.20f, 6.9f), (0.20f, 6.9f), (0.22f, 4.1f));
            s.BothSides(() => s.Plate(f.Torso, steel, new(0.046f, 0.018f, 0.18f, 0.010f),
                (-0.215f, 5.35f), (-0.195f, 6.95f), (-0.018f, 7.15f), (-0.014f, 5.15f)));
            s.Plate(f.Torso, steel, new(0.040f, 0.016f, 0.18f, 0.008f), (-0.20f, 4.15f), (-0.208f, 5.15f), (0.208f, 5.15f), (0.20f, 4.15f));
            s.Plate(f.Torso, stripe, new(0.052f, 0.006f, 0.1f), (-0.065f, 4.42f), (-0.070f, 4.86f), (0.070f, 4.86f), (0.065f, 4.42f));
            s.Plate(f.Torso, steel, new(0.040f, 0.020f, 0.25f, 0.012f), (0.29f, 4.1f), (0.31f, 7.0f), (0.69f, 7.0f), (0.71f, 4.1f));
            s.Plate(f.Torso, Paint.Camp("C8D0D8"), new(0.058f, 0.008f, 0.15f), (0.46f, 4.5f), (0.46f, 6.6f), (0.54f, 6.6f), (0.54f, 4.5f));
            // The two hoops leave a gap between 3.25 and 3.35, and the upper one ends at 4.05,
            // just below the plates that begin at 4.1.
            s.Add(f.Torso.Part(3.35f, 4.05f, 0.024f), dark, 20, 1);
            s.Add(f.Torso.Part(2.6f, 3.25f, 0.028f), steel, 20, 1);
            s.Add(f.Torso.Part(6.9f, 8.3f, 0.050f), dark, 18, 1);
        });
        f.Belt(dark, stripe, 1.95f, 0.5f, 0.034f);
        f.On("hips", () =>
        {
            // These guards hang on the hips bone, so they stay with the pelvis when the torso
            // bends.
            s.Plate(f.Torso, steel, new(0.034f, 0.014f, 0.3f), (-0.09f, 0.35f), (-0.11f, 1.9f), (0.11f, 1.9f), (0.09f, 0.35f));
            s.BothSides(() =>
                s.Plate(f.Torso, steel, new(0.040f, 0.016f, 0.3f), (-0.34f, 0.55f), (-0.33f, 1.9f), (-0.17f, 1.9f), (-0.16f, 0.55f)));
        });

        // Shoulders: slabs with dock stripes, or boiler plate with rivets.
        var shoulder = f.Bones["arm_R"];
        // Every point gets the same weights, which sum to 1, so the slab moves as one piece. With
        // the larger share on the clavicle it follows a raised arm only in part.
        var shoulderSkin = Skin.Custom(_ => [("clavicle_R", 0.6f), ("arm_R", 0.4f)]);
        f.OnBoth(shoulderSkin, () => s.Within(shoulder + new Vector3(0.050f, 0.055f, 0), new Vector3(0, 0, -20), () =>
        {
            s.Box(Vector3.Zero, new(0.26f, 0.125f, 0.31f), steel, 0.035f, 0.80f);
            // Longer than the slab, 0.325 against 0.31, so the band stands out 7.5 mm in front and
            // behind along the lower edge.
            s.Box(new(0.012f, -0.062f, 0), new(0.275f, 0.030f, 0.325f), Paint.Camp("C8D0D8"), 0.010f);
            if (oldIron)
            {
                // Even i lie at x 0.100 and odd ones at -0.060; i / 2 drops the remainder and
                // picks one of four rows. For i = 5 that gives x -0.060 and z -0.105 + 0.14 =
                // 0.035.
                for (var i = 0; i < 8; i++)
                    s.Ball(new(0.100f * (i % 2 == 0 ? 1 : -0.6f), 0.064f, -0.105f + 0.07f * (i / 2)), new Vector3(0.013f), stripe, 6, 4);
            }
            else
            {
                // Raised by 0.003 and 0.128 high, a stripe has its top at 0.067 against the slab's
                // 0.0625, so it shows above the steel.
                foreach (var z in (ReadOnlySpan<float>)[-0.085f, 0, 0.085f])
                    s.Within(new Vector3(0.005f, 0.003f, z), new Vector3(0, 28, 0), () =>
                        s.Box(Vector3.Zero, new(0.205f, 0.128f, 0.034f), stripe, 0.006f, 0.82f));
            }
        }));
        f.OnBoth(f.ArmSkin, () =>
        {
            s.Add(f.Arm.Part(0.2f, 2.5f, 0.024f, 5), steel, 12, 1);
            s.Add(f.Arm.Part(0.05f, 0.5f, 0.038f), stripe, 12, 1);
            s.Add(f.Arm.Part(2.1f, 2.6f, 0.038f), dark, 12, 1);
        });
        f.KneeGuards(steel, 0.034f);
        f.ShinGuards(steel, 0.030f);
        f.OnBoth(f.LegSkin, () =>
            s.Plate(f.Leg, steel, new(0.026f, 0.014f, 0.3f, 0.010f), (-0.30f, 3.8f), (-0.34f, 5.3f), (0.16f, 5.3f), (0.14f, 3.8f)));

        f.On(f.HeadSkin, () =>
        {
            var helmet = f.Head.Grow(0.018f);
            s.Add(helmet, dark, 16);
            s.Plate(helmet, oldIron ? Paint.Metal("D9A14A") : steel, new(0.018f, 0.010f, 0.3f, 0.006f),
                (-0.22f, 0.8f), (-0.22f, 3.9f), (0.22f, 3.9f), (0.22f, 0.8f));
            s.Plate(helmet, steel, new(0.020f, 0.012f, 0.3f), (-0.23f, 4.75f), (-0.30f, 7.6f), (0.30f, 7.6f), (0.23f, 4.75f));
            // The glow sits in the slit between the face plate, which ends at 3.9, and the brow,
            // which begins at 4.75.
            s.Plate(helmet, glow, new(0.010f, 0.004f, 0.1f), -0.17f, 0.17f, 4.0f, 4.6f);
            s.BothSides(() => s.Plate(helmet, dark, new(0.026f, 0.004f, 0.2f), -0.115f, -0.085f, 1.4f, 3.1f));
            // Lies on the middle line, so it is drawn once, outside BothSides.
            s.Plate(helmet, dark, new(0.026f, 0.004f, 0.2f), -0.015f, 0.015f, 1.4f, 3.1f);
        });
        // The engine of the armour: two pipes on the back.
        f.On("chest", () => s.BothSides(() => s.Within(f.Bones["chest"] + new Vector3(0.11f, 0.06f, -0.235f), Vector3.Zero, () =>
        {
            // The profile climbs the outside to 0.21, turns inwards and goes down again to 0.17,
            // so the pipe has an open mouth 4 cm deep.
            s.Lathe(dark, 10, (0.050f, -0.13f), (0.062f, -0.11f), (0.062f, 0.08f), (0.048f, 0.11f), (0.040f, 0.19f), (0.046f, 0.21f),
                (0.034f, 0.21f), (0.030f, 0.17f));
            s.Lathe(Paint.Camp("C8D0D8"), 10, (0.068f, -0.05f), (0.070f, -0.04f), (0.070f, 0.03f), (0.068f, 0.04f));
        })));
        return f;
    }
}
