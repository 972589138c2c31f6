namespace Packer;

/// <summary>Nova, assault: tall and light, a slim suit under white plates, a glowing visor.</summary>
internal static class Nova
{
    public static Physique Shape { get; } = new() { HipHeight = 1.02f, Torso = 0.535f, LegGirth = 0.96f, WaistGirth = 0.94f, HandSize = 1.08f, FootSize = 1.05f };

    public static Figure Make(bool sunline)
    {
        Paint suit = sunline ? Paint.Cloth("E3D3AE") : Paint.Cloth("55709A"), dark = sunline ? "5B4636" : "222C3C";
        Paint plate = sunline ? "FFF6E2" : "F2F5F8", accent = sunline ? "FF7A1E" : "8FA8C8", glow = Paint.Glow(sunline ? "22E6D4" : "FFA51E");
        var f = new Figure(Shape);
        var s = f.Sculpt;
        f.Suit(suit, suit, suit);
        f.Hands(dark, dark);
        f.Boots(plate, dark, accent, 1.3f);

        f.On(f.TorsoSkin, () =>
        {
            // A short cuirass in two layers, open over the stomach.
            s.BothSides(() =>
            {
                s.Plate(f.Torso, plate, new(0.018f, 0.010f, 0.22f, 0.004f), (-0.205f, 4.45f), (-0.175f, 6.55f), (-0.014f, 6.9f), (-0.012f, 4.05f));
                s.Plate(f.Torso, accent, new(0.026f, 0.006f, 0.1f), (-0.200f, 4.95f), (-0.196f, 5.35f), (-0.060f, 5.05f), (-0.055f, 4.62f));
                s.Plate(f.Torso, plate, new(0.030f, 0.010f, 0.2f, 0.004f), (-0.180f, 5.55f), (-0.165f, 6.65f), (-0.045f, 6.95f), (-0.055f, 5.30f));
                s.Plate(f.Torso, dark, new(0.014f, 0.008f, 0.3f), (-0.28f, 3.0f), (-0.31f, 4.9f), (-0.14f, 4.2f), (-0.11f, 2.7f));
                s.Plate(f.Torso, plate, new(0.012f, 0.006f, 0.3f), (-0.075f, 2.75f), (-0.085f, 3.55f), (-0.010f, 3.75f), (-0.010f, 2.95f));
                s.Plate(f.Torso, plate, new(0.018f, 0.010f, 0.4f, 0.006f), (-0.36f, 0.95f), (-0.34f, 2.05f), (-0.15f, 2.05f), (-0.17f, 0.6f));
            });
            s.Plate(f.Torso, plate, new(0.020f, 0.012f, 0.3f, 0.012f), (0.33f, 4.5f), (0.30f, 7.0f), (0.70f, 7.0f), (0.67f, 4.5f));
            s.Plate(f.Torso, accent, new(0.034f, 0.008f, 0.2f), (0.47f, 4.2f), (0.46f, 6.6f), (0.54f, 6.6f), (0.53f, 4.2f));
            s.Plate(f.Torso, glow, new(0.026f, 0.004f, 0), -0.006f, 0.006f, 4.5f, 6.4f);
            s.Add(f.Torso.Part(7.6f, 8.6f, 0.020f), dark, 14, 1);
        });
        f.Belt(dark, accent);
        f.Pouches(dark, accent, 0.06f, 0.30f, -0.30f);
        f.Pauldrons(plate, accent, new(0.092f, 0.088f, 0.092f));
        f.Gauntlets(plate, dark);
        f.KneeGuards(plate);
        f.ShinGuards(plate);
        f.OnBoth(f.ArmSkin, () => s.Add(f.Arm.Part(4.1f, 4.5f, 0.010f), Paint.Camp(sunline ? "FF7A1E" : "8FA8C8"), 12, 1));
        f.OnBoth(f.LegSkin, () =>
            s.Plate(f.Leg, plate, new(0.014f, 0.01f, 0.3f, 0.006f), (0.04f, 4.0f), (0.02f, 5.5f), (0.42f, 5.7f), (0.34f, 4.2f)));

        f.On(f.HeadSkin, () =>
        {
            var head = f.Bones["head"] + new Vector3(0, 0.125f, 0);
            var helmet = f.Head.Grow(0.016f);
            s.Add(helmet, (_, along) => along < 1.7f ? dark : plate, 18);
            // Visor from ear to ear, cheeks, a crest that runs to the back.
            s.Plate(helmet, dark, new(0.010f, 0.006f, 0.4f), (-0.24f, 2.6f), (-0.25f, 5.0f), (0.25f, 5.0f), (0.24f, 2.6f));
            s.Plate(helmet, glow, new(0.016f, 0.006f, 0.35f), (-0.20f, 3.15f), (-0.22f, 4.55f), (0.22f, 4.55f), (0.20f, 3.15f));
            s.Plate(helmet, accent, new(0.016f, 0.008f, 0.4f), (-0.05f, 5.1f), (-0.10f, 7.8f), (0.10f, 7.8f), (0.05f, 5.1f));
            s.BothSides(() => s.Within(head + new Vector3(0.088f, 0, -0.01f), new Vector3(0, 90, 0), () =>
                s.Barrel(accent, 10, (0.036f, -0.01f), (0.036f, 0.012f), (0.028f, 0.020f), (0.012f, 0.020f))));
        });
        return f;
    }
}
