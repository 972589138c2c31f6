namespace Packer;

/// <summary>Nova, assault: tall and light, slim suit, white plates, a glowing visor.</summary>
internal static class Nova
{
    public static ModelData Make(bool sunline)
    {
        Paint suit = sunline ? Paint.Cloth("D9C9A6") : Paint.Cloth("4A5D78"), dark = sunline ? "5B4636" : "26303F";
        Paint plate = sunline ? "F4EBD6" : "E9EEF2", accent = sunline ? "F07A24" : "7C94B4", glow = Paint.Glow(sunline ? "2FE0D0" : "FFB42E");
        var f = new Figure(new() { HipHeight = 1.01f, Torso = 0.53f, LegGirth = 0.95f });
        var s = f.Sculpt;
        f.Suit(suit, suit, suit);
        f.Hands(dark, dark);
        f.Boots(plate, dark, accent);

        f.On(f.TorsoSkin, () =>
        {
            // Breast plates, stomach, collar, belt.
            s.BothSides(() => s.Plate(f.Torso, plate, new(0.018f, 0.012f, 0.35f, 0.010f), (0.012f, 4.35f), (0.015f, 6.1f), (0.17f, 5.9f), (0.15f, 4.6f)));
            s.Plate(f.Torso, accent, new(0.012f, 0.008f, 0.3f), (-0.07f, 3.1f), (-0.10f, 4.2f), (0.10f, 4.2f), (0.07f, 3.1f));
            s.Plate(f.Torso, plate, new(0.018f, 0.01f, 0.3f, 0.01f), (0.36f, 4.2f), (0.34f, 6.2f), (0.66f, 6.2f), (0.64f, 4.2f), 6);
            s.Add(f.Torso.Part(1.75f, 2.15f, 0.014f), dark, 16, 1);
            s.Add(f.Torso.Part(7, 7.6f, 0.022f), dark, 14, 1);
            s.Plate(f.Torso, glow, new(0.022f, 0.004f, 0), -0.008f, 0.008f, 4.6f, 5.5f, 1, 2);
        });
        f.OnBoth(f.LegSkin, () =>
        {
            s.Plate(f.Leg, plate, new(0.014f, 0.01f, 0.3f, 0.006f), (-0.16f, 4.0f), (-0.20f, 5.4f), (0.20f, 5.4f), (0.16f, 4.0f));
            s.Plate(f.Leg, plate, new(0.022f, 0.01f, 0.5f, 0.01f), (-0.13f, 2.6f), (-0.13f, 3.4f), (0.13f, 3.4f), (0.13f, 2.6f));
            s.Plate(f.Leg, plate, new(0.014f, 0.01f, 0.3f, 0.004f), (-0.12f, 0.9f), (-0.17f, 2.3f), (0.17f, 2.3f), (0.12f, 0.9f));
        });
        f.OnBoth(f.ArmSkin, () =>
        {
            s.Plate(f.Arm, plate, new(0.014f, 0.01f, 0.3f, 0.004f), (0.08f, 0.4f), (0.05f, 2.5f), (0.45f, 2.5f), (0.42f, 0.4f));
            s.Plate(f.Arm, plate, new(0.024f, 0.014f, 0.4f, 0.014f), (0.02f, 4.3f), (-0.02f, 6f), (0.52f, 6f), (0.48f, 4.3f), 6);
        });
        f.On(f.HeadSkin, () =>
        {
            var helmet = f.Head.Grow(0.014f);
            s.Add(helmet, (around, along) => along < 2 ? dark : plate, 16);
            s.Plate(helmet, glow, new(0.010f, 0.006f, 0.3f), (-0.17f, 3.2f), (-0.20f, 4.6f), (0.20f, 4.6f), (0.17f, 3.2f), 8, 2);
        });
        return f.MakeModel();
    }
}
