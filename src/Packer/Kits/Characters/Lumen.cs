/*
 * Builds one character as a Figure: a skeleton made from fixed proportions, then clothing, a back
 * lamp, a face, hair and head ornaments sculpted onto it. Make fills the Figure step by step and
 * returns it; geometry added inside a callback given to f.On follows the skin or bone named in
 * that call. The lanternFair flag picks the colours and swaps the lamp and the head ornaments,
 * while the coat keeps its form. Skirt supplies the bone weights that let the coat's lower part
 * follow hips, thighs and the coat tail.
 */
namespace Packer.Characters;

/// <summary>Lumen, support: a short light coat that swings, and a round lamp on the back.</summary>
internal static class Lumen
{
    public static Physique Shape { get; } = new()
    {
        HipHeight = 0.96f,
        Torso = 0.51f,
        HeadSize = 0.25f,
        Shoulders = 0.182f,
        Hips = 0.098f,
        UpperArm = 0.285f,
        Forearm = 0.25f,
        ChestGirth = 0.92f,
        WaistGirth = 0.88f,
        ArmGirth = 0.90f,
        LegGirth = 0.94f,
    };

    public static Figure Make(bool lanternFair, bool coarse)
    {
        Paint coat = Paint.Cloth(lanternFair ? "D23A34" : "F7FAF8"), lining = Paint.Cloth(lanternFair ? "7A1E22" : "6FD9B8"),
            trim = lanternFair ? Paint.Metal("F0BE4E") : "58D2AC";
        Paint suit = Paint.Cloth(lanternFair ? "3A2A30" : "3C5560"), boot = lanternFair ? "2E2024" : "E6EEEA";
        Paint dark = lanternFair ? "2A1B1E" : "2D4048";
        var glow = Paint.Glow(lanternFair ? "FFB347" : "9BFFDF");
        var f = new Figure(Shape, coarse);
        var s = f.Sculpt;
        // Heights come from the built skeleton, so skirt and lamp move along when Shape changes.
        // The widths in the skirt's loft are plain numbers and have to be adjusted by hand.
        float hips = f.Bones["hips"].Y, chest = f.Bones["chest"].Y;
        // Three points 0.17 apart in height give the cloth at the back something to swing on.
        // Skirt names coat_1 and coat_2, so the tail's name and those strings must change
        // together.
        f.Tail("coat", "hips", new(0, hips, -0.13f), new(0, hips - 0.17f, -0.17f), new(0, hips - 0.34f, -0.20f));
        f.Suit(coat, coat, suit);
        f.Hands(dark, dark);
        f.Boots(boot, dark, trim, 2.2f);
        f.KneeGuards(trim, 0.014f);

        f.On(f.TorsoSkin, () =>
        {
            s.Plate(f.Torso, suit, new(0.008f, 0.004f, 0.2f), (-0.07f, 2.0f), (-0.025f, 7.0f), (0.025f, 7.0f), (0.07f, 2.0f));
            s.BothSides(() =>
            {
                // Lapels and a line down the front.
                s.Plate(f.Torso, trim, new(0.014f, 0.005f, 0.1f), (-0.085f, 2.0f), (-0.040f, 7.0f), (-0.026f, 7.0f), (-0.071f, 2.0f));
                s.Plate(f.Torso, coat, new(0.018f, 0.006f, 0.3f), (-0.12f, 5.0f), (-0.11f, 7.2f), (-0.035f, 7.4f), (-0.05f, 4.2f));
            });
            s.Add(f.Torso.Part(7.7f, 8.9f, 0.022f), coat, 16, 1);
            // Starts at 8.7, before the collar ends at 8.9, and stands out 0.026 against 0.022, so
            // the trim covers the collar's edge without a gap.
            s.Add(f.Torso.Part(8.7f, 9.0f, 0.026f), trim, 16, 1);
        });
        f.Belt(dark, trim, 1.85f, 0.34f, 0.022f);
        f.Gauntlets(coat, trim, 0.018f);
        f.OnBoth(f.ArmSkin, () => s.Add(f.Arm.Part(4.3f, 4.7f, 0.010f), Paint.Camp("58D2AC"), 12, 1));
        f.Pauldrons(coat, trim, new(0.080f, 0.070f, 0.082f));

        // The skirt of the coat, open at the front.
        var skirt = new Loft(
            new(hips - 0.33f, 0.270f, 0.200f, 0.235f, 2, -0.01f), new(hips - 0.20f, 0.238f, 0.175f, 0.205f, 2.1f),
            new(hips - 0.06f, 0.196f, 0.140f, 0.165f, 2.2f),
            new(hips + 0.055f, 0.168f, 0.112f, 0.128f, 2.2f));
        f.On(Skin.Custom(p => Skirt(p, hips)), () =>
        {
            f.Drape(skirt, coat, lining, 0.05f, 0.95f, 0, 3, 24, 6);
            // The camp stripe reuses the skirt's form, grown by 5 mm so that the two surfaces
            // don't coincide. It covers 0.22 of the first of three spans, about 3 cm up from the
            // hem.
            f.Drape(skirt.Grow(0.005f), Paint.Camp(lanternFair ? "F0BE4E" : "58D2AC"), trim, 0.05f, 0.95f, 0, 0.22f, 24, 1);
        });

        // The lamp: a drum with a bright disc.
        f.On("chest", () => s.Within(new Vector3(0, chest + 0.02f, -0.165f), new Vector3(0, 180, 0), () =>
        {
            if (lanternFair)
            {
                // A paper lantern with hoops.
                s.Lathe(i => i % 2 == 0 ? glow : trim, 14,
                    (0.05f, -0.17f), (0.06f, -0.15f), (0.10f, -0.11f), (0.104f, -0.10f), (0.130f, -0.045f), (0.133f, -0.035f),
                    (0.133f, 0.035f), (0.130f, 0.045f), (0.104f, 0.10f), (0.10f, 0.11f), (0.06f, 0.15f), (0.05f, 0.17f));
                // The cap begins at 0.155, inside the body that ends at 0.17, so no gap shows
                // between them.
                s.Lathe(dark, 10, (0.055f, 0.155f), (0.055f, 0.19f), (0.02f, 0.20f));
                s.Lathe(Paint.Camp("F0BE4E"), 14, (0.136f, -0.02f), (0.140f, -0.015f), (0.140f, 0.015f), (0.136f, 0.02f));
                s.Lathe(dark, 10, (0.055f, -0.19f), (0.055f, -0.155f));
                s.Tube(trim, 0.012f, 0.004f, [new(0, -0.19f, 0), new(0, -0.25f, 0.005f), new(0, -0.31f, 0)], 6);
            }
            else
            {
                s.Barrel(coat, 20, (0.150f, -0.03f), (0.165f, -0.01f), (0.165f, 0.045f), (0.150f, 0.062f), (0.128f, 0.066f),
                    (0.122f, 0.050f));
                // The disc starts at depth 0.04, behind the drum's inner lip at 0.050, which hides
                // the seam, and bulges to 0.069, just past the rim at 0.066.
                s.Barrel(glow, 20, (0.122f, 0.04f), (0.118f, 0.054f), (0.06f, 0.066f), (0.001f, 0.069f));
                s.Barrel(Paint.Camp("58D2AC"), 20, (0.166f, -0.004f), (0.176f, 0.0f), (0.176f, 0.034f), (0.166f, 0.038f));
                foreach (var angle in (ReadOnlySpan<float>)[45, 135, 225, 315])
                    s.Within(Vector3.Zero, new Vector3(0, 0, angle), () =>
                        s.Box(new(0, 0.172f, 0.015f), new(0.04f, 0.03f, 0.07f), dark, 0.008f));
            }
        }));

        f.Face(new(lanternFair ? "C98D66" : "D9A27C", Paint.Cloth(lanternFair ? "241A1C" : "E9F3EF"), "2F8F7C", Soft: true));
        f.Hair(Paint.Cloth(lanternFair ? "2B1E22" : "DDEBE6"), 2.4f, 1.3f, 0.026f);
        f.On(f.HeadSkin, () =>
        {
            var band = f.Head.Grow(0.028f);
            s.Add(band.Part(5.7f, 6.1f, 0.004f), trim, 18, 1);
            if (lanternFair)
            {
                s.Ball(f.Bones["head"] + new Vector3(0, 0.262f, -0.07f), new(0.050f, 0.045f, 0.050f), "2B1E22", 10, 6);
                // The pin slopes from 0.285 to 0.245, so it crosses the bun near its centre at
                // 0.262, and its ends at 0.10 stick out beyond the bun's 0.050.
                s.Tube(trim, 0.005f, 0.005f, [f.Bones["head"] + new Vector3(-0.10f, 0.285f, -0.07f),
                    f.Bones["head"] + new Vector3(0.10f, 0.245f, -0.07f)], 6);
            }
            else
            {
                s.BothSides(() => s.Within(f.Head.At(-0.25f, 4.4f) with { X = f.Head.At(0.25f, 4.4f).X + 0.018f }, new Vector3(0, 90, 0),
                    () => s.Barrel(glow, 10, (0.026f, 0), (0.026f, 0.012f), (0.018f, 0.018f))));
            }
        });
        return f;
    }

    // The cloth gives way to the legs, and swings freely at the back.
    private static (string, float)[] Skirt(Vector3 point, float hips)
    {
        // Runs from 0 at 4 cm above the hip joint to 1 at 30 cm below it; cloth higher up stays
        // wholly on the hips.
        var free = Math.Clamp((hips + 0.04f - point.Y) / 0.34f, 0, 1);
        var right = Math.Clamp(point.X / 0.16f * 0.5f + 0.5f, 0, 1);
        var back = Math.Clamp((-point.Z - 0.02f) / 0.14f, 0, 1);
        var leg = free * (1 - back) * 0.62f;
        var lower = Math.Clamp(free * 2 - 1, 0, 1);
        // The weights add up to 1 at every point, and the hips' share can't go negative. At the
        // front, 0.30 below the hips with X = 0.08, free is 1, back 0 and right 0.75: hips 0.38,
        // thigh_R 0.465, thigh_L 0.155.
        return [("hips", 1 - leg - free * back), ("thigh_R", leg * right), ("thigh_L", leg * (1 - right)),
            ("coat_1", free * back * (1 - lower)), ("coat_2", free * back * lower)];
    }
}
