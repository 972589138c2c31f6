/*
 * Builds the Vesper figure: a dressed body, a cape that swings on its own chain of bones, and a
 * hood open at the face. Make creates the Figure, adds the cape's chain to it, and then fills its
 * Sculpt piece by piece under the skin that should move each one. Cape mixes that chain with the
 * chest, and the feathers of the snowOwl variant use the same mix so that they stay on the cloth.
 * The mantle loft is shared by cape, front flap, trims and feathers, so reshaping it moves them
 * together.
 */
namespace Packer.Characters;

/// <summary>Vesper, sniper: slender, a pointed hood and a short cape with a bright edge.</summary>
internal static class Vesper
{
    public static Physique Shape { get; } = new()
    {
        HipHeight = 1.00f,
        Torso = 0.505f,
        HeadSize = 0.24f,
        Shoulders = 0.178f,
        Hips = 0.096f,
        UpperArm = 0.29f,
        Forearm = 0.255f,
        ChestGirth = 0.90f,
        WaistGirth = 0.84f,
        HipGirth = 1.0f,
        ArmGirth = 0.86f,
        LegGirth = 0.92f,
    };

    public static Figure Make(bool snowOwl, bool coarse)
    {
        Paint cloth = Paint.Cloth(snowOwl ? "F3F1EA" : "6A4F9A"), inner = Paint.Cloth(snowOwl ? "B9B2A4" : "372A55");
        Paint edge = snowOwl ? Paint.Metal("E8C878") : Paint.Metal("DDE4EE"), suit = Paint.Cloth(snowOwl ? "7F8794" : "54487C");
        Paint leather = snowOwl ? "C9BFA9" : "3C3254";
        var glow = Paint.Glow(snowOwl ? "FFD98A" : "C79BFF");
        var f = new Figure(Shape, coarse);
        var s = f.Sculpt;
        float top = f.Bones["neck"].Y, chest = f.Bones["chest"].Y, hips = f.Bones["hips"].Y;
        // The chain hangs from the chest, down and slightly back. The skin it returns is needed
        // below for weighting the cape.
        var cape = f.Tail("cape", "chest", new(0, chest + 0.05f, -0.14f), new(0, chest - 0.15f, -0.17f), new(0, chest - 0.35f, -0.20f),
            new(0, chest - 0.52f, -0.22f));
        f.Suit(suit, suit, suit);
        f.Hands(leather, leather);
        f.Boots(leather, "1C1826", edge, 3.3f);
        f.On(f.TorsoSkin, () =>
        {
            s.Plate(f.Torso, leather, new(0.016f, 0.01f, 0.3f, 0.012f), (-0.20f, 3.6f), (-0.17f, 6.3f), (0.17f, 6.3f), (0.20f, 3.6f));
            s.BothSides(() =>
                s.Plate(f.Torso, edge, new(0.034f, 0.005f, 0), (-0.02f, 3.7f), (-0.14f, 6.4f), (-0.115f, 6.4f), (0.0f, 3.7f)));
        });
        f.Belt(leather, edge, 2.2f, 0.3f);
        f.Pouches(leather, inner, 0.07f, 0.18f, 0.27f, -0.2f);
        f.Gauntlets(leather, edge);
        f.Pauldrons(cloth, edge, new(0.080f, 0.072f, 0.082f));
        f.OnBoth(f.ArmSkin, () => s.Add(f.Arm.Part(4.0f, 4.4f, 0.010f), Paint.Camp(snowOwl ? "E8C878" : "DDE4EE"), 12, 1));
        f.KneeGuards(edge, 0.018f);

        // The cape: over the shoulders, down to the hips, cut to a point.
        var mantle = new Loft(
            new(chest - 0.50f, 0.27f, 0.20f, 0.235f, 2, -0.02f), new(chest - 0.30f, 0.265f, 0.18f, 0.215f, 2, -0.02f),
                new(chest - 0.05f, 0.255f, 0.15f, 0.185f, 2.1f, -0.01f),
            new(chest + 0.10f, 0.232f, 0.135f, 0.160f, 2.2f), new(top - 0.015f, 0.155f, 0.115f, 0.125f),
            new(top + 0.035f, 0.105f, 0.095f, 0.105f));
        f.On(Skin.Custom(p => Cape(p, cape, chest)), () =>
        {
            // Zero around is the front, so 0.20 to 0.80 covers the sides and back. The mantle's
            // six rings run from hem to neck, hence heights 0 to 5.
            f.Drape(mantle, cloth, inner, 0.20f, 0.80f, 0, 5, 16, 7);
            // The hem's stripe lies on a loft grown by 0.006, because on the mantle itself it
            // would coincide with the cloth.
            f.Drape(mantle.Grow(0.006f), Paint.Camp(snowOwl ? "E8C878" : "DDE4EE"), edge, 0.20f, 0.80f, 0, 0.26f, 16, 1);
            if (!snowOwl)
                s.Plate(mantle, edge, new(0.010f, 0.004f, 0), (0.44f, 1.0f), (0.497f, 3.0f), (0.503f, 3.0f), (0.56f, 1.0f));
        });
        // The front flap follows the torso and does not swing. It reaches 0.21 to either side,
        // slightly past the cape's edges at 0.20 and 0.80, so the seam stays covered.
        f.On(f.TorsoSkin, () =>
        {
            f.Drape(mantle, cloth, inner, -0.21f, 0.21f, 3.1f, 5, 10, 3);
            f.Drape(mantle.Grow(0.006f), edge, edge, -0.21f, 0.21f, 3.0f, 3.14f, 10, 1);
            s.Plate(mantle, edge, new(0.016f, 0.006f, 0.8f), -0.05f, 0.05f, 3.9f, 4.6f);
        });
        if (snowOwl)
            f.On(Skin.Custom(p => Cape(p, cape, chest)), () => Feathers(s, mantle, cloth, inner));

        f.On(f.HeadSkin, () =>
        {
            var head = f.Bones["head"];
            s.Add(f.Head, inner.Dark(0.5f), 14, 1);
            // A half mask with two bright slits under the hood.
            s.Plate(f.Head, edge, new(0.012f, 0.008f, 0.4f, 0.004f), (-0.16f, 1.2f), (-0.19f, 5.0f), (0.19f, 5.0f), (0.16f, 1.2f));
            s.BothSides(() =>
                s.Plate(f.Head, glow, new(0.020f, 0.003f, 0.4f), (-0.135f, 3.85f), (-0.140f, 4.35f), (-0.035f, 4.05f), (-0.035f, 3.80f)));
            var hood = new Loft(
                Hood(-0.045f, 0.100f, 0.085f, 0.110f), Hood(0.035f, 0.118f, 0.115f, 0.132f), Hood(0.12f, 0.122f, 0.142f, 0.150f),
                Hood(0.20f, 0.106f, 0.140f, 0.168f), Hood(0.260f, 0.066f, 0.085f, 0.160f), Hood(0.292f, 0.022f, 0.030f, 0.100f),
                Hood(0.298f, 0.002f, 0.002f, 0.020f));
            // The tip of the hood is a tube that narrows from 0.082 to 0.003 while it rises and
            // bends backwards, starting inside the hood so that the join is hidden.
            s.Tube(cloth, 0.082f, 0.003f, [head + new Vector3(0, 0.195f, -0.055f), head + new Vector3(0, 0.255f, -0.090f),
                head + new Vector3(0, 0.310f, -0.140f), head + new Vector3(0, 0.350f, -0.215f)], 12);

            // Heights are relative to the head bone, and the ring's centre lies 0.005 behind it.
            Ring Hood(float y, float width, float front, float back) => new(head + new Vector3(0, y, -0.005f), width, front, back);

            f.Drape(hood, cloth, inner, 0.13f, 0.87f, 0, 6, 16, 10);
            // This trim and the next mirror each other, since 1 - 0.115 = 0.885 and 1 - 0.15 =
            // 0.85. They straddle the hood's cut edges at 0.13 and 0.87, so move all of these
            // together.
            f.Drape(hood.Grow(0.005f), edge, edge, 0.115f, 0.15f, 0.2f, 4.2f, 1, 8);
            f.Drape(hood.Grow(0.005f), edge, edge, 0.85f, 0.885f, 0.2f, 4.2f, 1, 8);
            // Closes the front above 3.35 only; below it the mask and its slits stay visible.
            f.Drape(hood, cloth, inner, -0.14f, 0.14f, 3.35f, 6, 6, 5);
            f.Drape(hood.Grow(0.005f), edge, edge, -0.14f, 0.14f, 3.25f, 3.5f, 6, 1);
        });
        return f;
    }

    // Near the shoulders the cape belongs to the body, below it swings.
    private static (string, float)[] Cape(Vector3 point, Skin tail, float chest)
    {
        // GetWeights fills this list with the chain's own weights for the point, which are then
        // scaled down to make room for the chest.
        List<(string Bone, float Weight)> weights = [];
        tail.GetWeights(point, weights);
        // Goes from 0 at 0.02 below the chest bone to 1 at 0.08 above it. At 0.03 above it is 0.5:
        // the chest gets half, and the chain's weights are halved, which keeps their total
        // unchanged.
        var fixedPart = Math.Clamp((point.Y - chest + 0.02f) / 0.10f, 0, 1);
        return [("chest", fixedPart), .. weights.Select(entry => (entry.Bone, entry.Weight * (1 - fixedPart)))];
    }

    private static void Feathers(Sculpt s, Loft mantle, Paint light, Paint dark)
    {
        for (var row = 0; row < 4; row++)
        {
            for (var i = 0; i < 9; i++)
            {
                // Odd rows are shifted by half a feather, like roof tiles. The last feather of an
                // odd row ends at 0.225 + 8.5 * 0.061 + 0.056, just under 0.80 where the cape
                // ends.
                var around = 0.225f + (i + row % 2 * 0.5f) * 0.061f;
                // Rows start 0.9 apart but feathers are 1.3 tall, so neighbouring rows overlap by
                // 0.4.
                var low = 0.1f + row * 0.9f;
                s.Plate(mantle, (i + row) % 3 == 0 ? dark : light, new(0.014f, 0.006f, 0.95f), (around, low), (around - 0.004f, low + 1.3f),
                    (around + 0.056f, low + 1.3f), (around + 0.052f, low));
            }
        }
    }
}
