/*
 * Builds a slim hooded figure with a scarf that has its own chain of bones. Make chooses the
 * paints and calls f.Tail early, because the ribbons are later drawn with the skin it returns;
 * suit, plates and seams come in between, and the head last. Ribbons and chain share one path, so
 * a change to it moves both. With porcelain the colours differ and the mask gets extra marks.
 */
namespace Packer.Characters;

/// <summary>Shade, assassin: very slim, bright seams on dark cloth, a long scarf that trails behind.</summary>
internal static class Shade
{
    public static Physique Shape { get; } = new()
    {
        HipHeight = 1.00f,
        Torso = 0.50f,
        HeadSize = 0.238f,
        Shoulders = 0.176f,
        Hips = 0.090f,
        UpperArm = 0.295f,
        Forearm = 0.265f,
        ChestGirth = 0.88f,
        WaistGirth = 0.80f,
        HipGirth = 0.90f,
        ArmGirth = 0.82f,
        LegGirth = 0.84f,
        FootSize = 0.96f,
    };

    public static Figure Make(bool porcelain, bool coarse)
    {
        Paint suit = new(Color.Hex(porcelain ? "2A3B6C" : "2B2B39"), 0.2f), plate = new(Color.Hex(porcelain ? "41558F" : "47475C"), 0.5f),
            dark = porcelain ? "151D38" : "14141B";
        Paint scarf = Paint.Cloth(porcelain ? "F2B93B" : "E0218A"), lining = Paint.Cloth(porcelain ? "A8741C" : "7E1552"),
            seam = porcelain ? Paint.Metal("F2C861") : Paint.Glow("FF3FA8");
        Paint face = porcelain ? new(Color.Hex("FBF8F2"), 0.9f) : new(Color.Hex("2C2C3A"), 0.8f);
        var f = new Figure(Shape, coarse);
        var s = f.Sculpt;
        Vector3 neck = f.Bones["neck"], head = f.Bones["head"];
        // Thirteen points fall behind the neck in steps of 7.5 cm down and 1.8 cm back; the last
        // is 0.91 below the neck bone, at y 0.59 for this body.
        Vector3[] path = [.. Enumerable.Range(0, 13).Select(i => neck + new Vector3(0, -0.01f - 0.075f * i, -0.125f - 0.018f * i))];
        // The six joints sit on every second point. TailSwing ends a chain at twice the last joint
        // less the one before, here 2 * path[10] - path[8] = path[12], which is the end of the
        // path.
        var right = f.Tail("scarf", "chest", path[0], path[2], path[4], path[6], path[8], path[10]);
        f.Suit(suit, suit, suit);
        f.Hands(dark, dark);
        f.Boots(dark, "0E0E13", plate, 2.5f, 0.95f);

        f.On(f.TorsoSkin, () =>
        {
            s.BothSides(() =>
            {
                s.Plate(f.Torso, plate, new(0.012f, 0.008f, 0.3f, 0.008f),
                    (-0.21f, 4.5f), (-0.17f, 6.6f), (-0.014f, 6.9f), (-0.012f, 4.0f));
                s.Plate(f.Torso, plate, new(0.010f, 0.006f, 0.3f), (-0.17f, 3.0f), (-0.18f, 4.3f), (-0.014f, 3.8f), (-0.014f, 2.6f));
                // A quarter turn is 0.25, so this narrow seam runs up the flank just in front of
                // the side.
                s.Plate(f.Torso, seam, new(0.010f, 0.003f, 0), (-0.246f, 0.9f), (-0.246f, 6.4f), (-0.232f, 6.4f), (-0.232f, 0.9f));
                s.Plate(f.Torso, seam, new(0.020f, 0.003f, 0), (-0.17f, 6.55f), (-0.17f, 6.75f), (-0.02f, 7.05f), (-0.02f, 6.88f));
            });
            s.Plate(f.Torso, plate, new(0.012f, 0.008f, 0.4f, 0.008f), (0.36f, 3.4f), (0.32f, 6.6f), (0.68f, 6.6f), (0.64f, 3.4f));
            // Counted from the spine at 0.5, the stripe's rear edge is 0.08 away at the bottom and
            // 0.16 at the top, so the pair forms a V.
            s.BothSides(() => s.Plate(f.Torso, Paint.Camp(porcelain ? "F2C861" : "FF3FA8"), new(0.024f, 0.004f, 0.1f),
                (-0.42f, 4.2f), (-0.34f, 6.5f), (-0.315f, 6.5f), (-0.39f, 4.2f)));
            s.Add(f.Torso.Part(7.3f, 9.3f, 0.034f, 5), (_, along) => along is > 1 and < 2 ? scarf.Dark(0.85f) : scarf, 16, 1);
        });
        f.Belt(dark, seam, 2.1f, 0.26f);
        f.OnBoth(f.ArmSkin, () =>
        {
            s.Plate(f.Arm, seam, new(0.008f, 0.003f, 0), (0.235f, 2.6f), (0.235f, 5.8f), (0.265f, 5.8f), (0.265f, 2.6f));
            s.Add(f.Arm.Part(4.4f, 4.75f, 0.008f), Paint.Camp("E0218A"), 10, 1);
        });
        f.Gauntlets(plate, dark, 0.012f);
        f.OnBoth("forearm_R", () =>
        {
            // A blade folded back along each forearm.
            var elbow = f.Bones["forearm_R"];
            // Local z points back along the arm to the elbow, and the up vector stands nearly
            // square to it. The origin is 0.10 down the forearm, so the tip at z 0.20 ends 0.10
            // behind the elbow.
            s.Within(elbow + Physique.ArmWay * 0.10f + new Vector3(0.040f, 0.034f, 0),
                Mathx.LookRotation(-Physique.ArmWay, new Vector3(0.77f, 0.64f, 0)), () =>
                s.Slab(Paint.Metal("C9CEDA"), 0.010f, 0.004f,
                    (-0.11f, -0.004f), (-0.08f, 0.026f), (0.10f, 0.034f), (0.20f, 0.060f), (0.12f, 0.002f)));
        });
        f.OnBoth(f.LegSkin, () =>
        {
            s.Plate(f.Leg, seam, new(0.007f, 0.003f, 0), (0.24f, 2.6f), (0.24f, 5.9f), (0.26f, 5.9f), (0.26f, 2.6f));
            s.Plate(f.Leg, plate, new(0.010f, 0.006f, 0.4f), (-0.13f, 3.7f), (-0.17f, 5.2f), (0.15f, 5.2f), (0.12f, 3.7f));
        });
        f.KneeGuards(plate, 0.014f);

        f.On(right, () =>
        {
            s.Within(new Vector3(0.050f, 0, 0), Vector3.Zero, () => f.Ribbon(scarf, lining, path, 0.08f, 0.15f));
            // Takes the first ten points only, which makes it 22.5 cm shorter in its drop. The
            // shift in depth keeps the two cloths from sharing a surface where they overlap.
            s.Within(new Vector3(-0.060f, -0.02f, 0.012f), Vector3.Zero, () => f.Ribbon(scarf, lining, path[..10], 0.08f, 0.13f));
        });

        f.On(f.HeadSkin, () =>
        {
            var hood = f.Head.Grow(0.012f);
            s.Add(hood, suit, 16);
            // A smooth mask with narrow eyes, and a crest like a swept blade.
            s.Plate(hood, face, new(0.014f, 0.010f, 0.75f, 0.006f), (-0.15f, 0.4f), (-0.215f, 5.6f), (0.215f, 5.6f), (0.15f, 0.4f));
            s.BothSides(() =>
            {
                // The outer corner reaches 4.42 and the inner one 3.92, so the eyes slant down
                // towards the nose.
                s.Plate(hood, porcelain ? dark : seam, new(0.024f, 0.003f, 0.5f),
                    (-0.150f, 4.05f), (-0.155f, 4.42f), (-0.034f, 3.92f), (-0.036f, 3.72f));
                if (porcelain)
                    s.Plate(hood, scarf, new(0.023f, 0.002f, 0.6f), (-0.085f, 2.2f), (-0.080f, 3.5f), (-0.070f, 3.5f), (-0.068f, 2.2f));
            });
            if (porcelain)
                s.Plate(hood, new Paint(Color.Hex("C9302C"), 0.5f), new(0.024f, 0.002f, 0.9f), -0.022f, 0.022f, 1.7f, 2.1f);
            // The pairs are z and y in model space, since no Within surrounds them; hence the
            // head's position in each. The highest point, 0.285 above the head bone, is at 1.848
            // m, 4 cm over the body's Height.
            s.Slab(dark, 0.016f, 0.005f, (head.Z + 0.085f, head.Y + 0.21f), (head.Z + 0.02f, head.Y + 0.275f),
                (head.Z - 0.12f, head.Y + 0.285f), (head.Z - 0.235f, head.Y + 0.245f), (head.Z - 0.10f, head.Y + 0.20f));
        });
        return f;
    }
}
