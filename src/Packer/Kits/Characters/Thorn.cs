/*
 * Builds the Thorn figure from a table of proportions and hard-coded shapes. Make constructs a
 * Figure first, because its bones place the later pieces, then adds body, gear, skirt, quiver and
 * mask to the figure's one Sculpt and returns the figure. An On or OnBoth call names the skin for
 * the shapes its callback adds, so a piece belongs inside the call whose bones should move it.
 * Leaf and Fur add shapes, while Strip supplies the skirt's bone weights. The coral flag picks
 * colours and the form of the mask; coarse goes to the Figure and thins the fur.
 */
namespace Packer.Characters;

/// <summary>Thorn, trapper: crouched, a mask like a leaf, fur at the neck, a quiver of thick bolts.</summary>
internal static class Thorn
{
    /// <summary>
    /// Make reads bone positions from the Figure built on these numbers, so pieces move along when
    /// a length changes, but their own sizes and offsets are fixed and may need adjusting by hand.
    /// </summary>
    public static Physique Shape { get; } = new()
    {
        HipHeight = 0.95f,
        Torso = 0.52f,
        HeadSize = 0.245f,
        Shoulders = 0.198f,
        Hips = 0.104f,
        UpperArm = 0.30f,
        Forearm = 0.27f,
        ChestGirth = 1.02f,
        WaistGirth = 0.92f,
        ArmGirth = 1.02f,
        LegGirth = 1.0f,
        HandSize = 1.12f,
        FootSize = 1.05f,
    };

    public static Figure Make(bool coral, bool coarse)
    {
        Paint cloth = Paint.Cloth(coral ? "2C6FA6" : "5E7F3A"), leather = coral ? "1E3F60" : "6B4528", dark = coral ? "152A42" : "38281C";
        // Thorn crouches, so the mask hides the tops of head and shoulders that carry the camp's colour on the others.
        var mask = Paint.Camp(coral ? "FF6A55" : "8FBF46");
        Paint rib = coral ? "FFD2B8" : "D9E8A0", fur = Paint.Cloth(coral ? "E8DCC8" : "C9A87A");
        var glow = Paint.Glow(coral ? "8CF6FF" : "FFE36A");
        var f = new Figure(Shape, coarse);
        var s = f.Sculpt;
        var head = f.Bones["head"];
        var chest = f.Bones["chest"];
        var hips = f.Bones["hips"].Y;
        f.Suit(cloth, cloth.Dark(0.85f), leather);
        f.Hands(dark, leather);
        f.Boots(dark, "1E1712", leather, 2.0f);

        f.On(f.TorsoSkin, () =>
        {
            // A leather vest laced over the cloth, and a strap across.
            s.BothSides(() => s.Plate(f.Torso, leather, new(0.016f, 0.010f, 0.3f, 0.006f),
                (-0.30f, 2.5f), (-0.24f, 6.4f), (-0.030f, 6.9f), (-0.045f, 2.5f)));
            s.Plate(f.Torso, leather, new(0.016f, 0.010f, 0.3f, 0.006f), (0.32f, 2.5f), (0.29f, 6.8f), (0.71f, 6.8f), (0.68f, 2.5f));
            s.Plate(f.Torso, dark, new(0.030f, 0.006f, 0), (-0.17f, 2.6f), (0.13f, 6.9f), (0.18f, 6.8f), (-0.12f, 2.5f));
        });
        f.On(Skin.Custom(_ => [("chest", 1)]), () => Fur(s, f, fur));
        f.Belt(dark, rib, 2.0f, 0.34f, 0.020f);
        f.Pouches(leather, dark, 0.075f, 0.16f, 0.25f, -0.24f);
        f.Gauntlets(leather, dark, 0.018f);
        f.KneeGuards(mask, 0.022f);
        f.OnBoth(f.ArmSkin, () => s.Add(f.Arm.Part(4.1f, 4.6f, 0.010f), Paint.Camp("8FBF46"), 12, 1));
        // Half the weight goes to the clavicle and half to the arm, so the leaves follow a raised
        // arm only part of the way. Step by step they sit 0.012 lower, get 0.007 wider and tilt 28
        // degrees further, from -52 to 4, which fans them out.
        f.OnBoth(Skin.Custom(_ => [("clavicle_R", 0.5f), ("arm_R", 0.5f)]), () =>
        {
            // Leaves, or shells, lie over the shoulders.
            for (var i = 0; i < 3; i++)
                s.Dome(f.Bones["arm_R"] + new Vector3(0.006f, 0.012f - i * 0.012f, 0), new Vector3(0.090f + i * 0.007f, 0.086f, 0.090f),
                    new(-52 + i * 28, 90, 0), 120, 58, i == 1 ? cloth : mask, new(0.012f, 0.008f, 0.95f));
        });

        // A short skirt of strips.
        f.On(Skin.Custom(p => Strip(p, hips)), () =>
        {
            // Rings run from the hem up, and the second number of a plate corner counts along
            // them: 0 is the hem, 2 the waist.
            var skirt = new Loft(new(hips - 0.26f, 0.225f, 0.165f, 0.185f), new(hips - 0.10f, 0.200f, 0.140f, 0.160f),
                new(hips + 0.06f, 0.170f, 0.115f, 0.130f));
            for (var i = 0; i < 12; i++)
            {
                // Half of a twelfth is about 0.042, so this is the middle of the strip's share of
                // the turn. At the waist a strip reaches 0.042 to either side and meets its
                // neighbours; at the hem only 0.030, which leaves slits. Hems start at 0, 0.14 or
                // 0.28 in turn.
                var around = i / 12f + 0.042f;
                s.Plate(skirt, i % 2 == 0 ? cloth : leather, new(0.012f, 0.005f, 0.6f),
                    (around - 0.030f, i % 3 * 0.14f), (around - 0.042f, 2), (around + 0.042f, 2), (around + 0.030f, i % 3 * 0.14f));
            }
        });

        // The quiver sits across the back, bolts over the right shoulder.
        f.On("chest", () => s.Within(chest + new Vector3(0.03f, 0.03f, -0.205f), new Vector3(0, 0, -24), () =>
        {
            s.Lathe(Paint.Camp(coral ? "FFD2B8" : "8FBF46"), 12, (0.084f, 0.02f), (0.089f, 0.03f), (0.091f, 0.09f), (0.088f, 0.10f));
            // The profile climbs the outside to 0.20, steps inwards and goes back down to 0.14,
            // which gives the mouth a rim with thickness.
            s.Lathe(i => i is 1 or 4 ? dark : coral ? mask : leather, 12,
                (0.060f, -0.27f), (0.072f, -0.26f), (0.074f, -0.21f), (0.076f, -0.20f), (0.088f, 0.15f), (0.094f, 0.16f), (0.094f, 0.20f),
                (0.078f, 0.20f), (0.074f, 0.14f));
            for (var i = 0; i < 6; i++)
            {
                // 1.047 radians is 60 degrees, the same angle as the turn below, so the six bolts
                // stand evenly on a circle and their vanes are turned to match their places.
                var (sin, cos) = MathF.SinCos(i * 1.047f);
                s.Within(new Vector3(sin * 0.047f, 0, cos * 0.047f), new Vector3(0, i * 60, 0), () =>
                {
                    // Shafts start at 0.05, hidden below the quiver's mouth, and end at 0.30, 0.32
                    // or 0.34.
                    s.Lathe(fur.Dark(0.8f), 6, (0.011f, 0.05f), (0.011f, 0.30f + i % 3 * 0.02f));
                    s.Slab(mask, 0.006f, 0.001f, (-0.030f, 0.24f), (0.030f, 0.24f), (0.030f, 0.32f), (0, 0.345f), (-0.030f, 0.32f));
                    s.Slab(rib, 0.030f, 0.001f, (-0.004f, 0.24f), (0.004f, 0.24f), (0.004f, 0.33f), (-0.004f, 0.33f));
                });
            }
        }));

        f.On(f.HeadSkin, () =>
        {
            s.Add(f.Head.Grow(0.008f), dark, 14);
            // A cowl round the head, and the mask before it, higher and longer than the face.
            f.Drape(f.Head.Grow(0.028f), cloth, dark, 0.17f, 0.83f, 0.6f, 8, 14, 7);
            // Closes the cowl over the brow and leaves the face open below 6.2. It reaches 0.18 to
            // either side of the front while the drape above starts at 0.17 and ends at 0.83, so
            // the two overlap and show no slit.
            f.Drape(f.Head.Grow(0.028f), cloth, dark, -0.18f, 0.18f, 6.2f, 8, 6, 3);
            var center = head + new Vector3(0, 0.125f, 0.012f);
            // The seven ribs turn about a point 0.125 below the centre, 13.5 degrees apart.
            // Squaring i makes both sides shrink alike: the middle rib is 0.27 long, the outermost
            // 0.27 - 0.012 * 9 = 0.162, and those also lie 0.0315 further back.
            if (coral)
            {
                // A scallop: ribs that spread upwards.
                for (var i = -3; i <= 3; i++)
                    s.Within(center + new Vector3(0, -0.125f, 0.112f), new Vector3(-8, 0, i * 13.5f), () =>
                        s.Within(new Vector3(0, 0, -0.0035f * i * i), new Vector3(0, i * -9, 0),
                            () => s.Box(new(0, 0.155f - 0.004f * i * i, 0), new(0.050f, 0.27f - 0.012f * i * i, 0.026f),
                                i % 2 == 0 ? mask : mask.Dark(0.86f), 0.011f, 1.35f)));
            }
            else
            {
                Leaf(s, center, mask, rib);
            }
            s.BothSides(() => s.Within(center + new Vector3(0.040f, 0.010f, 0.134f), new Vector3(0, 14, 18),
                () => s.Box(Vector3.Zero, new(0.048f, 0.015f, 0.014f), glow, 0.004f)));
        });
        return f;
    }

    private static void Leaf(Sculpt s, Vector3 center, Paint leaf, Paint rib)
    {
        // Half widths from the lower tip to the upper one; the sides fall back from the ridge.
        (float Y, float Half)[] outline = [(-0.185f, 0.004f), (-0.135f, 0.048f), (-0.07f, 0.090f), (0.005f, 0.112f), (0.075f, 0.104f),
            (0.135f, 0.070f), (0.185f, 0.032f), (0.235f, 0.003f)];
        var points = new Vector3[9, outline.Length];
        for (var j = 0; j < outline.Length; j++)
        {
            for (var i = 0; i < 9; i++)
            {
                // Runs from 1 at the first column through 0 at the fifth, the ridge, to -1 at the
                // last.
                var x = (4 - i) / 4f;
                // The middle is nearest the front, and depth falls with the square of the distance
                // to the sides and to the tips. At Y = 0 the ridge lies at 0.138 and the edge at
                // 0.088. Odd columns sit 0.006 behind that curve, which pleats the leaf.
                var depth =
                    0.135f - 0.05f * MathF.Abs(x) * MathF.Abs(x) - 1.2f * outline[j].Y * outline[j].Y + (i % 2 == 1 ? -0.003f : 0.003f);
                points[i, j] = center + new Vector3(x * outline[j].Half, outline[j].Y, depth);
            }
        }
        s.Sheet(points, leaf, leaf.Dark(), 0.014f);
        // Uses the ridge's own curve with 0.139 in place of 0.138, so the rib follows the surface
        // just in front of it. Change both curves together, or the rib sinks in or floats.
        s.Tube(rib, 0.007f, 0.003f, [.. outline.Skip(1).Select(p => center + new Vector3(0, p.Y, 0.139f - 1.2f * p.Y * p.Y))], 6);
        s.BothSides(() =>
        {
            foreach (var y in (ReadOnlySpan<float>)[-0.07f, 0.055f, 0.11f])
                s.Tube(rib, 0.004f, 0.002f, [center + new Vector3(0.002f, y - 0.012f, 0.138f - 1.2f * y * y),
                    center + new Vector3(0.062f, y + 0.040f, 0.118f - 1.2f * y * y)], 5);
        });
    }

    private static void Fur(Sculpt s, Figure f, Paint fur)
    {
        for (var row = 0; row < 3; row++)
        {
            for (var i = 0; i < 16; i += s.IsCoarse ? 2 : 1)
            {
                // Each row is shifted by a third of the spacing, so tufts do not line up in
                // columns.
                var around = (i + row * 0.33f) / 16f;
                Vector3 from = f.Torso.At(around, 7.2f + row * 0.45f, 0.004f), way = f.Torso.Normal(around, 7.3f);
                // The remainder varies the length from 0.052 to 0.080 without a random source, so
                // repeated builds match: i = 1 in row 0 gives 7 % 5 = 2, hence 0.066.
                var length = 0.052f + (i * 7 + row * 3) % 5 * 0.007f;
                // The middle point is lifted and the tip lowered, so the tuft bends over instead
                // of sticking straight out.
                s.Tube(row == 1 ? fur.Dark(0.88f) : fur, 0.026f, 0.004f, [from, from + way * length * 0.6f + new Vector3(0, 0.018f, 0),
                    from + way * length * 1.2f + new Vector3(0, -0.012f, 0)], 5);
            }
        }
    }

    /// <summary>
    /// Weights for a skirt point, which add up to 1. The hips hold it fully from 0.02 above their
    /// height; from 0.24 below, the thighs take 0.75. At 0.11 below and x = 0.07, free is 0.375 and
    /// right is 0.75, which gives hips 0.625, thigh_R 0.281 and thigh_L 0.094.
    /// </summary>
    private static (string, float)[] Strip(Vector3 point, float hips)
    {
        var free = Math.Clamp((hips + 0.02f - point.Y) / 0.26f, 0, 1) * 0.75f;
        // Blends from one thigh to the other across x = -0.14 to 0.14, so the middle of the skirt
        // is shared equally and does not tear when the legs part.
        var right = Math.Clamp(point.X / 0.14f * 0.5f + 0.5f, 0, 1);
        return [("hips", 1 - free), ("thigh_R", free * right), ("thigh_L", free * (1 - right))];
    }
}
