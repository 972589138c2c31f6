/*
 * Builds one hero's figure from the proportions in Shape. Make picks the paints, creates the
 * Figure and adds geometry through f and its Sculpt s; f.On and f.OnBoth name the bones or skin
 * that carry the shapes drawn in their callback. The sunline flag changes only colours, and coarse
 * goes straight to Figure. In plate outlines the first number runs around the part, 0 in front and
 * 0.5 behind, and the second along it.
 */
namespace Packer.Characters;

/// <summary>Nova, assault: tall and light, a slim suit under white plates, a glowing visor.</summary>
internal static class Nova
{
    /// <summary>
    /// Values not set keep the defaults of Physique, so the height is 1.02 + 0.535 + 0.07 + 0.25 =
    /// 1.875 m, against 1.84 m by default.
    /// </summary>
    public static Physique Shape { get; } = new()
    {
        HipHeight = 1.02f,
        Torso = 0.535f,
        LegGirth = 0.96f,
        WaistGirth = 0.94f,
        HandSize = 1.08f,
        FootSize = 1.05f,
    };

    public static Figure Make(bool sunline, bool coarse)
    {
        Paint suit = sunline ? Paint.Cloth("E3D3AE") : Paint.Cloth("55709A"), dark = sunline ? "5B4636" : "222C3C";
        // Bare hex strings turn into Paint through the declared type.
        Paint plate = sunline ? "FFF6E2" : "F2F5F8", accent = sunline ? "FF7A1E" : "8FA8C8";
        Paint glow = Paint.Glow(sunline ? "22E6D4" : "FFA51E");
        var f = new Figure(Shape, coarse);
        var s = f.Sculpt;
        f.Suit(suit, suit, suit);
        f.Hands(dark, dark);
        f.Boots(plate, dark, accent, 1.3f);

        f.On(f.TorsoSkin, () =>
        {
            // A short cuirass in two layers, open over the stomach.
            s.BothSides(() =>
            {
                // One half is outlined and BothSides adds the other. The inner edge stops at
                // -0.014 and -0.012, which leaves a gap down the middle for the light strip.
                s.Plate(f.Torso, plate, new(0.018f, 0.010f, 0.22f, 0.004f),
                    (-0.205f, 4.45f), (-0.175f, 6.55f), (-0.014f, 6.9f), (-0.012f, 4.05f));
                s.Plate(f.Torso, accent, new(0.026f, 0.006f, 0.1f), (-0.200f, 4.95f), (-0.196f, 5.35f), (-0.060f, 5.05f), (-0.055f, 4.62f));
                s.Plate(f.Torso, plate, new(0.030f, 0.010f, 0.2f, 0.004f),
                    (-0.180f, 5.55f), (-0.165f, 6.65f), (-0.045f, 6.95f), (-0.055f, 5.30f));
                s.Plate(f.Torso, dark, new(0.014f, 0.008f, 0.3f), (-0.28f, 3.0f), (-0.31f, 4.9f), (-0.14f, 4.2f), (-0.11f, 2.7f));
                s.Plate(f.Torso, plate, new(0.012f, 0.006f, 0.3f), (-0.075f, 2.75f), (-0.085f, 3.55f), (-0.010f, 3.75f), (-0.010f, 2.95f));
                s.Plate(f.Torso, plate, new(0.018f, 0.010f, 0.4f, 0.006f),
                    (-0.36f, 0.95f), (-0.34f, 2.05f), (-0.15f, 2.05f), (-0.17f, 0.6f));
            });
            s.Plate(f.Torso, plate, new(0.020f, 0.012f, 0.3f, 0.012f), (0.33f, 4.5f), (0.30f, 7.0f), (0.70f, 7.0f), (0.67f, 4.5f));
            // The side that the battle camera shows most: shoulder blades, a small pack with the camp's light, guards below the belt.
            s.BothSides(() =>
            {
                s.Plate(f.Torso, plate, new(0.032f, 0.010f, 0.2f, 0.004f), (-0.44f, 5.3f), (-0.43f, 6.9f), (-0.33f, 6.8f), (-0.34f, 5.0f));
                s.Plate(f.Torso, dark, new(0.014f, 0.008f, 0.3f), (-0.47f, 2.7f), (-0.48f, 4.0f), (-0.38f, 4.2f), (-0.36f, 2.9f));
            });
            // The strip is 0.012 wide in a gap of 0.024 to 0.028, so it shows between the two
            // halves of the cuirass.
            s.Plate(f.Torso, glow, new(0.026f, 0.004f, 0), -0.006f, 0.006f, 4.5f, 6.4f);
            s.Add(f.Torso.Part(7.6f, 8.6f, 0.020f), dark, 14, 1);
        });
        // Bound to the hips bone, so this guard moves with the pelvis and not with the bending
        // torso.
        f.On("hips", () =>
            s.Plate(f.Torso, plate, new(0.030f, 0.012f, 0.3f), (0.44f, 0.95f), (0.38f, 2.05f), (0.62f, 2.05f), (0.56f, 0.95f)));
        var camp = Paint.Camp(sunline ? "FF7A1E" : "8FA8C8");
        f.On("chest", () => s.Within(f.Bones["chest"] + new Vector3(0, 0.045f, -0.155f), new Vector3(4, 0, 0), () =>
        {
            // Read as centre and size, the boxes stack towards the back: the dark one ends at z
            // -0.051 and the light at -0.058, so the light stands 7 mm proud. Moving or thickening
            // one box means shifting those behind it.
            s.Box(Vector3.Zero, new(0.155f, 0.25f, 0.085f), plate, 0.022f, 0.86f);
            s.Box(new(0, 0.005f, -0.040f), new(0.088f, 0.18f, 0.022f), dark, 0.008f);
            s.Box(new(0, 0.005f, -0.052f), new(0.050f, 0.145f, 0.012f), camp, 0.005f);
            s.BothSides(() => s.Within(new Vector3(0.062f, -0.120f, -0.010f), Vector3.Zero,
                () => s.Lathe(i => i == 0 ? glow : dark, 10, (0.016f, -0.028f), (0.024f, -0.030f), (0.026f, 0.020f), (0.018f, 0.035f))));
        }));
        f.Belt(dark, accent);
        f.Pouches(dark, accent, 0.06f, 0.30f, -0.30f);
        f.Pauldrons(plate, accent, new(0.092f, 0.088f, 0.092f));
        f.Gauntlets(plate, dark);
        f.OnBoth(f.LegSkin, () =>
            s.Plate(f.Leg, plate, new(0.012f, 0.008f, 0.35f, 0.004f), (0.38f, 1.4f), (0.36f, 2.7f), (0.64f, 2.7f), (0.62f, 1.4f)));
        f.KneeGuards(plate);
        f.ShinGuards(plate);
        f.OnBoth(f.ArmSkin, () => s.Add(f.Arm.Part(4.1f, 4.5f, 0.010f), camp, 12, 1));
        f.OnBoth(f.LegSkin, () =>
            s.Plate(f.Leg, plate, new(0.014f, 0.01f, 0.3f, 0.006f), (0.04f, 4.0f), (0.02f, 5.5f), (0.42f, 5.7f), (0.34f, 4.2f)));

        f.On(f.HeadSkin, () =>
        {
            // Half of the default HeadSize of 0.25, which Shape keeps; a new HeadSize needs a new
            // number here.
            var head = f.Bones["head"] + new Vector3(0, 0.125f, 0);
            var helmet = f.Head.Grow(0.016f);
            s.Add(helmet, (_, along) => along < 1.7f ? dark : plate, 18);
            // Visor from ear to ear, cheeks, a crest that runs to the back.
            s.Plate(helmet, dark, new(0.010f, 0.006f, 0.4f), (-0.24f, 2.6f), (-0.25f, 5.0f), (0.25f, 5.0f), (0.24f, 2.6f));
            // Stays inside the dark outline before it, -0.20 against -0.24 at the lower corner, so
            // a dark frame is left around the light.
            s.Plate(helmet, glow, new(0.016f, 0.006f, 0.35f), (-0.20f, 3.15f), (-0.22f, 4.55f), (0.22f, 4.55f), (0.20f, 3.15f));
            s.Plate(helmet, accent, new(0.016f, 0.008f, 0.4f), (-0.05f, 5.1f), (-0.10f, 7.8f), (0.10f, 7.8f), (0.05f, 5.1f));
            s.Plate(helmet, dark, new(0.010f, 0.006f, 0.3f), (0.42f, 1.6f), (0.44f, 5.4f), (0.56f, 5.4f), (0.58f, 1.6f));
            s.Plate(helmet, camp, new(0.018f, 0.004f, 0.3f), (0.47f, 2.2f), (0.475f, 4.9f), (0.525f, 4.9f), (0.53f, 2.2f));
            s.BothSides(() => s.Within(head + new Vector3(0.088f, 0, -0.01f), new Vector3(0, 90, 0), () =>
                s.Barrel(accent, 10, (0.036f, -0.01f), (0.036f, 0.012f), (0.028f, 0.020f), (0.012f, 0.020f))));
        });
        return f;
    }
}
