using SkiaSharp;

namespace Packer.Art;

/// <summary>The loading screens' backgrounds.</summary>
internal static partial class LoadingScenes
{
    private const int Width = Backdrop.Width, Height = Backdrop.Height;

    private static readonly string[] Fronts = ["C8794E", "D9B06A", "6E93A8", "B8605A", "E0CBA4", "7FA08A", "A87FA0"];

    public static byte[] Dawn() => Morning(640, s =>
    {
        s.Bollard(96, 668, 1);
        s.Bollard(760, 668, 1);
        s.Fighter("nova", "Idle", 0.4f, 470, 734, 470, 152, new()
        {
            Key = new(0.7f, 0.6f, 0.8f),
            Sky = new(0.30f, 0.32f, 0.52f),
            RimRight = new(5, 3.2f, 1.7f),
            RimLeft = new(1.8f, 1.1f, 0.9f),
        });
    });

    /// <summary>The same morning on an empty quay, as the backdrop of a new player's hero.</summary>
    public static byte[] Berth() => Morning(566, s =>
    {
        s.Bollard(417, 592, 1);
        s.Bollard(917, 592, 1);
        // Sunlit stones that darken towards the viewer.
        s.Canvas.Glow(800, 590, 420, Paper.Ink("FFB45A", 0.5f), 0.16f);
    });

    private static byte[] Morning(float quay, Action<Backdrop> inFront) => Backdrop.Paint(1, "F0B58E", s =>
    {
        s.Sky((0, "27396B"), (0.30f, "7C5C92"), (0.47f, "F09A78"), (0.57f, "FFDDA0"), (1, "FFDDA0"));
        s.Clouds(9, 70, 300, "FFC7A0", "8A5C8E", 1.1f, 0.34f);
        s.Sun(842, 396, 40, "FFD27A");
        Town();
        s.Water(430, 210, "E59A78", "2A3558", Town, 0.4f, 842, "FFE9B8");
        s.Ship(240, 470, 1.5f, Paper.Ink("2C2C4C"));
        s.Ship(1130, 500, 1.9f, Paper.Ink("23243F"), sails: true);
        s.Fog(440, 46, "FFD9A8", 0.5f);
        s.Gulls(11, 140, 330, Paper.Ink("3A3458"));
        s.Quay(quay, "3A3550", "FFC08A");
        inFront(s);
        s.Wash(842, 396, "FFB45A", 0.20f);

        void Town()
        {
            s.Hills(430, 80, s.Far("6A5580", 0.72f));
            s.Crane(560, 432, 0.72f, s.Far("4A4068", 0.52f));
            s.Crane(1010, 432, 0.6f, s.Far("4A4068", 0.55f), flip: true);
            s.Houses(432, 36, 70, ["5A4A72", "6A5078"], "4A3C64", 0.42f, 0.25f);
        }
    });

    public static byte[] DryDock() => Backdrop.Paint(2, "9FC0D6", s =>
    {
        s.Sky((0, "5F93B8"), (0.5f, "BBD6E2"), (1, "DCE6E4"));
        s.Clouds(7, 30, 200, "FFFFFF", "9DB9CC", 1, 0.4f);
        s.Houses(330, 60, 100, Fronts, "7A4A40", 0.55f);
        s.Crane(190, 400, 1.25f, Paper.Ink("C9732E"));
        s.Crane(1190, 400, 1.15f, Paper.Ink("B8622A"), flip: true);
        Basin(s);
        Hull(s);
        s.Beam(1100, -40, 300, 760, 60, 260, "FFF0C8", 0.28f);
        s.Motes(60, "FFC45A", 1, 3.4f, 0.9f, new(700, 420, 980, 640), glow: true);
        s.Fighter("cog", "UI_Idle", 0.5f, 310, 730, 420, 12);
        s.Fighter("rook", "UI_Idle", 0.5f, 1020, 742, 450, -16);
        s.Close("M-30 -30 H150 L-30 190 Z M1364 560 L1250 600 L1180 780 H1364 Z", "1A2430");
    });

    /// <summary>The dock's back wall, the steps on both sides, and the floor.</summary>
    private static void Basin(Backdrop s)
    {
        s.Canvas.Fill(new(0, 386, Width, 604), (0, Paper.Ink("A9B6B8")), (0.1f, Paper.Ink("8898A0")), (1, Paper.Ink("55656F")));
        for (var row = 0; row < 7; row++)
        {
            for (var i = 0; i < 16; i++)
                s.Lines($"M{60 + i * 86 + row % 2 * 43} {394 + row * 30} h70", 1.6f, Paper.Ink("3E4C58", 0.35f));
        }
        for (var i = 0; i < 6; i++)
        {
            int top = 380 + i * 24, inset = 90 + i * 32;
            var steps = $"M0 {top} H{inset} L{inset + 40} 750 H0 Z M{Width} {top} H{Width - inset} L{Width - inset - 40} 750 H{Width} Z";
            s.Canvas.Path(steps, Paper.Mix("8FA0A8", "4A5866", i * 0.17f));
        }
        s.Canvas.Fill(new(0, 600, Width, 750), (0, Paper.Ink("6F7F86")), (1, Paper.Ink("36424E")));
    }

    /// <summary>A ship on its stocks, from the front: red below the water line, blue above it, and one side in the shade.</summary>
    private static void Hull(Backdrop s)
    {
        s.Canvas.Path("M667 120 C820 130 900 180 918 250 C926 420 820 600 667 640 C514 600 408 420 416 250 C434 180 514 130 667 120 Z",
            Paper.Ink("8E3B34"));
        s.Canvas.Path(
            "M667 120 C820 130 900 180 918 250 C922 300 914 330 904 360 C800 390 534 390 430 360 C420 330 412 300 416 250 "
            + "C434 180 514 130 667 120 Z", Paper.Ink("2E4C66"));
        s.Canvas.Path("M667 120 C820 130 900 180 918 250 C926 420 820 600 667 640 Z", Paper.Ink("101A28", 0.34f));
        s.Canvas.Path("M424 346 C534 378 800 378 910 346 L906 362 C800 394 534 394 428 362 Z", Paper.Ink("F0E4CC"));
        s.Lines("M667 124 V640", 7, Paper.Ink("20303F"));
        for (var i = 0; i < 4; i++)
        {
            int x = 452 + i * 31, y = 440 + i * 44, sag = 480 + i * 40;
            s.Lines($"M{x} {y} C560 {sag} 774 {sag} {Width - x} {y}", 1.6f, Paper.Ink("5E221E", 0.7f));
        }
        for (var side = -1; side <= 1; side += 2)
        {
            for (var i = 0; i < 3; i++)
                s.Lines($"M{667 + side * (250 - i * 62)} {430 + i * 66} L{667 + side * (330 - i * 50)} 640", 12, Paper.Ink("7A5636"));
        }
    }

    public static byte[] LanternFair() => Backdrop.Paint(3, "3A4A86", s =>
    {
        s.Sky((0, "0B1030"), (0.45f, "2A2F6A"), (0.8f, "6A4A88"), (1, "6A4A88"));
        s.Motes(120, "DDE6FF", 0.5f, 1.6f, 0.8f, new(0, 0, Width, 330));
        s.Sun(1060, 120, 34, "BFD0FF", 5);
        s.Houses(470, 120, 210, ["3A3D6E", "45407A", "333A68"], "23264E", 0.22f, 0.45f, "FFC46A");
        s.Fog(470, 60, "B06A8A", 0.35f);
        s.Houses(590, 130, 230, ["4A3E70", "54406E", "44406E"], "231E42", 0.14f, 0.5f, "FFC46A", 300, 1040);
        s.Fog(585, 50, "C06A7A", 0.35f);
        s.Houses(590, 190, 290, ["5A3A5E", "4A3A66", "6A4058"], "2A2144", 0.05f, 0.6f, "FFB45A", -30, 330);
        s.Houses(590, 190, 290, ["5A3A5E", "4A3A66", "6A4058"], "2A2144", 0.05f, 0.6f, "FFB45A", 1000, 1360);
        s.Lanterns(-10, 150, 700, 250, 9, "FF8A3A", 20);
        s.Lanterns(640, 240, 1350, 130, 9, "FF6A4A", 20);
        s.Lanterns(180, 330, 1150, 320, 12, "FFB04A", 14);
        s.Quay(580, "2E2748", "FF9A5A");
        for (var i = 0; i < 7; i++)
            s.Canvas.Glow(120 + i * 185, 660, 150, Paper.Ink("FF8A3A", 0.28f), 0.3f);
        StudioLights lamps = new()
        {
            Key = new(2.6f, 1.5f, 0.8f),
            Sky = new(0.28f, 0.26f, 0.55f),
            RimRight = new(2.4f, 1.1f, 0.5f),
            RimLeft = new(0.6f, 0.8f, 2.2f),
        };
        s.Fighter("lumen_b", "UI_Idle", 0.6f, 530, 738, 450, 14, lamps);
        s.Fighter("shade_b", "UI_Idle", 0.6f, 800, 742, 440, -20, lamps);
        s.Lanterns(-60, 30, 360, -30, 2, "FF7A3A", 74);
        s.Lanterns(1010, -60, 1420, 60, 2, "FFA04A", 70);
    });

    public static byte[] Storm() => Backdrop.Paint(4, "6F8C96", s =>
    {
        s.Sky((0, "131E2A"), (0.4f, "3A5260"), (0.62f, "8FA6A4"), (1, "2A4048"));
        s.Clouds(22, 20, 300, "5E7884", "16222E", 1.5f, 0.5f);
        s.Canvas.Glow(350, 190, 330, Paper.Ink("BFE6FF", 0.45f));
        s.Lines("M370 40 L330 150 L372 158 L318 270 L356 278 L300 420", 5, SKColors.White);
        s.Lines("M330 150 L270 220 M318 270 L390 350", 2.4f, Paper.Ink("DDF2FF"));
        s.Beam(1040, 200, -100, 330, 8, 150, "FFE9B0", 0.5f);
        s.Lighthouse(1040, 440, 1.12f, "E6E2D8", "B8443A", 0.12f);
        Waves(450, 16, "4A6A74", "A9C4C4");
        s.Ship(790, 480, 0.9f, Paper.Ink("1D2A34"), sails: true);
        Waves(510, 24, "36555F", "9CBABC");
        s.Canvas.Path("M760 560 L850 470 L930 440 L1100 426 L1230 450 L1334 430 V750 H700 Z", Paper.Ink("26323C"));
        s.Canvas.Path("M760 560 L850 470 L930 440 L1100 426 L1060 470 L940 500 L880 570 L800 620 Z", Paper.Ink("465864"));
        Waves(600, 34, "213C46", "BFD6D4");
        s.Canvas.Path("M0 660 L190 608 L480 596 L610 646 L720 750 H0 Z", Paper.Ink("1A242C"));
        s.Canvas.Path("M0 660 L190 608 L480 596 L550 622 L300 640 L90 700 L0 712 Z", Paper.Ink("3C4E5A"));
        s.Fighter("vesper", "Aim_Idle", 0.3f, 430, 664, 420, -58, new()
        {
            Key = new(1.3f, 1.6f, 1.9f),
            Sky = new(0.32f, 0.42f, 0.52f),
            RimRight = new(3, 2.6f, 1.7f),
            RimLeft = new(1.2f, 1.8f, 2.4f),
        });
        for (var i = 0; i < 220; i++)
        {
            float x = s.Chance(-50, Width), y = s.Chance(-50, Height), length = s.Chance(16, 50);
            s.Lines($"M{x} {y} l{length * 0.34f} {length}", 1.2f, Paper.Ink("D5E8F0", s.Chance(0.08f, 0.3f)));
        }

        void Waves(float y, float height, string tone, string foam)
        {
            var path = new System.Text.StringBuilder($"M-80 {y}");
            var crest = new System.Text.StringBuilder(path.ToString());
            for (var x = -80f; x < Width + 80;)
            {
                var width = s.Chance(4, 8) * height;
                var rise = $" c{width * 0.45f} 0 {width * 0.62f} {-height} {width * 0.82f} {-height}";
                var fall = $" c{width * 0.1f} {height * 0.2f} {width * 0.02f} {height} {width * 0.18f} {height}";
                path.Append(rise).Append(fall);
                crest.Append(rise).Append(fall);
                x += width;
            }
            s.Canvas.Path(path.Append(" V760 H-80 Z").ToString(), Paper.Ink(tone));
            s.Lines(crest.ToString(), height * 0.11f, Paper.Ink(foam, 0.65f));
        }
    });

    public static byte[] Market() => Backdrop.Paint(5, "BFDDF0", s =>
    {
        s.Sky((0, "3F93D0"), (0.5f, "A9DAF0"), (1, "E9F2E6"));
        s.Clouds(10, 40, 210, "FFFFFF", "B5D2E6", 1, 0.6f);
        s.Houses(420, 90, 150, Fronts, "A2553C", 0.45f);
        s.Houses(560, 210, 320, Fronts, "9A4A36", 0.06f);
        s.Gulls(8, 40, 180, Paper.Ink("FFFFFF"));
        s.Quay(556, "C9B490", "FFF3D0");
        foreach (var place in (ReadOnlySpan<int>)[0, 1, 3, 4])
            Stall(s, place);
        s.Fighter("thorn", "Run", 0.12f, 500, 724, 400, 34);
        s.Fighter("juno", "Run", 0.34f, 800, 742, 430, 26);
        s.Close(
            "M-20 -20 H1354 V6 L1290 70 L1226 12 L1150 78 L1070 16 L990 84 L905 20 L820 88 L735 22 L650 88 L565 20 L480 84 L400 16 "
            + "L320 78 L245 12 L170 70 L100 6 L40 60 L-20 10 Z", "7A2430", 4);
    });

    /// <summary>Fruit on a counter, under a striped awning.</summary>
    private static void Stall(Backdrop s, int place)
    {
        string[] cloths = ["D8503A", "2F8FA8", "E8A42E", "5B9A55"];
        float x = 20 + place * 268;
        s.Lines($"M{x + 14} 420 V604 M{x + 200} 420 V604", 7, Paper.Ink("6A4A30"));
        s.Canvas.Path($"M{x + 4} 520 H{x + 210} V604 H{x + 4} Z", Paper.Ink("8A5F3C"));
        s.Canvas.Path($"M{x - 2} 512 H{x + 216} V526 H{x - 2} Z", Paper.Ink("B98550"));
        for (var i = 0; i < 9; i++)
        {
            using var fruit = new SKPaint { IsAntialias = true, Color = Paper.Ink(cloths[(place + i / 3) % 4]) };
            s.Canvas.DrawCircle(x + 26 + i * 20, 506, 11, fruit);
            fruit.Color = SKColors.White.WithAlpha(70);
            s.Canvas.DrawCircle(x + 22 + i * 20, 502, 4, fruit);
        }
        for (var i = 0; i < 8; i++)
        {
            float a = x - 14 + i * 30.5f, b = a + 30.5f, top = x + 10 + i * 24, next = top + 24;
            var stripe = i % 2 == 0 ? cloths[place % 4] : "FBF3E2";
            s.Canvas.Path($"M{top} 372 H{next} L{b} 436 C{b} 452 {a} 452 {a} 436 Z", Paper.Ink(stripe));
        }
        s.Canvas.Fill(new(x, 450, x + 214, 512), (0, Paper.Ink("1A2030", 0.45f)), (1, Paper.Ink("1A2030", 0)));
    }

    public static byte[] Dusk() => Backdrop.Paint(6, "F2785A", s =>
    {
        s.Sky((0, "2A1440"), (0.35f, "8C2A5E"), (0.6f, "F0603E"), (0.75f, "FFB84A"), (1, "FFB84A"));
        s.Clouds(12, 60, 380, "FF8A5A", "5A1C50", 1.3f, 0.4f);
        s.Sun(667, 440, 150, "FFC85A", 3);
        s.Crane(250, 560, 1.5f, s.Far("3A1440", 0.14f));
        s.Crane(1090, 560, 1.3f, s.Far("3A1440", 0.18f), flip: true);
        s.Houses(580, 60, 120, ["3A1440"], "2E1038", 0.1f, 0.35f, "FFD27A");
        s.Fog(580, 70, "FF8A4A", 0.4f);
        s.Canvas.Fill(new(0, 580, Width, Height), (0, Paper.Ink("B8404A")), (0.4f, Paper.Ink("5A1C44")), (1, Paper.Ink("2A0E30")));
        // A row of roofs, and a hero who jumps across them.
        s.Canvas.Path("M-20 640 L330 560 L560 640 V750 H-20 Z M660 650 L930 590 L1354 660 V750 H660 Z", Paper.Ink("1C0A26"));
        s.Lines("M-20 640 L330 560 L560 640 M660 650 L930 590 L1354 660", 4, Paper.Ink("FF9A5A", 0.8f));
        s.Gulls(9, 160, 360, Paper.Ink("2E1038"));
        StudioLights lamps = new()
        {
            Key = new(0.35f, 0.2f, 0.35f),
            Sky = new(0.20f, 0.10f, 0.24f),
            Ground = new(0.12f, 0.05f, 0.10f),
            RimRight = new(5, 2.2f, 0.9f),
            RimLeft = new(5, 2.2f, 0.9f),
        };
        s.Place(Sitter.Find("shade").Sit(lamps, "Run", 0.22f).Studio, 612, 590, 215, 82);
        s.Wash(667, 440, "FF8A3A", 0.22f);
    });

    public static byte[] Snow() => Backdrop.Paint(7, "DCE8F4", s =>
    {
        s.Sky((0, "7F9EC0"), (0.5f, "CFDDEC"), (1, "EFF4F8"));
        s.Clouds(12, 30, 260, "F4F8FC", "A9BED4", 1.3f, 0.5f);
        s.Hills(400, 120, s.Far("9DB2CC", 0.5f));
        s.Houses(430, 70, 120, ["8C7A7A", "7A8798", "A08A72"], "6A7488", 0.45f, 0.4f, "FFC97A", snow: true);
        s.Canvas.Fill(new(0, 430, Width, 566), (0, Paper.Ink("B4C6DA")), (1, Paper.Ink("7F98B6")));
        for (var i = 0; i < 60; i++)
            s.Blob(s.Chance(0, Width), s.Chance(438, 560), s.Chance(12, 60), s.Chance(1.5f, 5), Paper.Ink("EAF2FA", 0.8f));
        s.Ship(1010, 500, 1.3f, s.Far("4A5870", 0.1f));
        s.Blob(1000, 503, 170, 9, Paper.Ink("EAF2FA", 0.9f));
        s.Houses(590, 150, 230, ["8A5A4E", "5F7890", "A68A62"], "5A6478", 0.1f, 0.55f, "FFC06A", -30, 430, snow: true);
        s.Canvas.Fill(new(0, 560, Width, Height), (0, Paper.Ink("F2F7FC")), (0.4f, Paper.Ink("CBD9E8")), (1, Paper.Ink("7F93AE")));
        for (var i = 0; i < 9; i++)
            s.Blob(s.Chance(0, Width), s.Chance(590, 740), 260, 26, Paper.Ink(i % 2 == 0 ? "FFFFFF" : "A9BDD6", 0.5f));
        s.Fighter("vesper_b", "UI_Idle", 0.5f, 790, 738, 480, -14, new()
        {
            Key = new(1.9f, 1.9f, 2.0f),
            Sky = new(0.55f, 0.66f, 0.85f),
            Ground = new(0.42f, 0.46f, 0.55f),
        });
        s.Motes(420, "FFFFFF", 1, 5.5f, 0.85f);
    });

    public static byte[] SeaFloor() => Backdrop.Paint(8, "2F93A0", s =>
    {
        s.Sky((0, "6FE0D8"), (0.25f, "2AA0AE"), (0.7f, "0F4A68"), (1, "08243E"));
        s.Canvas.Glow(700, -40, 520, Paper.Ink("DFFFF2", 0.6f));
        for (var i = 0; i < 9; i++)
            s.Beam(420 + i * 70, -60, i * 190 - 160, 760, 10, 56, "CFFFF0", s.Chance(0.12f, 0.3f));
        s.Canvas.Save();
        s.Canvas.RotateDegrees(-13, 960, 560);
        s.Ship(960, 590, 2.5f, s.Far("0E3A50", 0.26f));
        s.Canvas.Restore();
        s.Hills(640, 110, Paper.Ink("0E4258"));
        for (var i = 0; i < 46; i++)
        {
            float x = s.Chance(0, Width), y = s.Chance(610, 740), height = s.Chance(60, 230), sway = s.Chance(-30, 30);
            s.Lines(
                $"M{x} {y} C{x + sway} {y - height * 0.4f} {x - sway} {y - height * 0.7f} {x + sway} {y - height}",
                s.Chance(4, 10), Paper.Mix("1E8A6A", "0A2C44", s.Chance(0.2f, 0.8f)));
        }
        s.Hills(720, 60, Paper.Ink("082A40"));
        for (var i = 0; i < 34; i++)
        {
            float x = 300 + s.Chance(-190, 190), y = 230 + s.Chance(-70, 70), size = s.Chance(0.5f, 1);
            s.Canvas.Save();
            s.Canvas.Translate(x, y);
            s.Canvas.Scale(size);
            s.Canvas.Path("M-14 0 C-6 -8 8 -8 14 0 L22 -6 V6 L14 0 C8 8 -6 8 -14 0 Z", Paper.Ink("FFD98A", 0.85f));
            s.Canvas.Restore();
        }
        s.Fighter("cog_b", "UI_Idle", 0.5f, 520, 734, 460, 18, new()
        {
            Key = new(1.5f, 2.4f, 2.3f),
            Sky = new(0.3f, 0.72f, 0.8f),
            Ground = new(0.06f, 0.16f, 0.24f),
            RimRight = new(0.6f, 2.4f, 2.2f),
        });
        s.Motes(90, "E6FFFA", 1.5f, 8, 0.5f);
    });

    public static byte[] Rooftops() => Backdrop.Paint(9, "E6D9C8", s =>
    {
        s.Sky((0, "4F7FB5"), (0.45f, "C9D8DC"), (0.7f, "FFE2B5"), (1, "FFE2B5"));
        s.Clouds(10, 60, 260, "FFF6E6", "A9BCCB", 1.2f, 0.5f);
        s.Sun(260, 300, 44, "FFE0A0", 7);
        s.Houses(430, 50, 90, Fronts, "9A5A48", 0.68f);
        s.Fog(420, 60, "FFEBCF", 0.7f);
        s.Crane(1160, 520, 1.4f, s.Far("7A6A70", 0.35f), flip: true);
        s.Houses(540, 90, 150, Fronts, "9A5240", 0.36f);
        s.Fog(540, 70, "FFE6C4", 0.6f);
        s.Houses(750, 180, 260, Fronts, "8E4634", 0.04f);
        StudioLights lamps = new() { KeyYaw = 60, Key = new(2.9f, 2.3f, 1.7f) };
        s.Fighter("atlas", "Idle", 0.3f, 1010, 742, 330, -22, lamps);
        s.Beam(590, 470, 548, 600, 7, 26, "7FD4FF", 0.9f);
        s.Beam(640, 470, 606, 604, 7, 26, "7FD4FF", 0.9f);
        s.Place(Sitter.Find("juno").Sit(lamps, "Run", 0.30f).Studio, 620, 510, 230, 40);
        s.Wash(260, 300, "FFD08A", 0.16f);
    });

    public static byte[] Boss(string model, float ground, float pixelsPerMetre, float pitch) => Backdrop.Paint(10, "7A2E28", s =>
    {
        s.Sky((0, "120A16"), (0.45f, "4A1820"), (0.72f, "C8452A"), (1, "3A1218"));
        s.Clouds(20, 30, 330, "8A2E28", "1A0C16", 1.5f, 0.5f);
        s.Canvas.Glow(667, 400, 460, Paper.Ink("FF6A2A", 0.5f));
        s.Houses(560, 60, 130, ["2A1018"], "1E0A12", 0.12f, 0.2f, "FF9A4A");
        var boss = new Studio
        {
            StudioLights = new()
            {
                Key = new(0.9f, 0.45f, 0.35f),
                Sky = new(0.22f, 0.14f, 0.2f),
                RimRight = new(5, 2, 0.8f),
                RimLeft = new(5, 2, 0.8f)
            }
        }.Add(model);
        s.Place(boss, 667, ground, pixelsPerMetre, 20, pitch);
        s.Fog(610, 110, "FF7A3A", 0.35f);
        s.Quay(620, "2A141A", "FF7A3A");
        s.Motes(130, "FFB45A", 0.8f, 3, 0.9f, new(100, 100, 1234, 640), glow: true);
        StudioLights lamps = new()
        {
            Key = new(0.5f, 0.35f, 0.4f),
            Sky = new(0.24f, 0.18f, 0.28f),
            RimRight = new(4.6f, 1.9f, 0.8f),
            RimLeft = new(4.6f, 1.9f, 0.8f),
        };
        s.Fighter("nova", "Aim_Idle", 0.3f, 300, 716, 250, 150, lamps);
        s.Fighter("rook", "Idle", 0.3f, 480, 738, 270, 165, lamps);
        s.Fighter("vesper", "Aim_Idle", 0.3f, 900, 738, 255, 200, lamps);
        s.Fighter("lumen", "Idle", 0.3f, 1060, 716, 245, 215, lamps);
    });

    /// <summary>The eight heroes side by side.</summary>
    public static byte[] Crew() => Backdrop.Paint(11, "A9C4E6", s =>
    {
        s.Sky((0, "1D3D74"), (0.5f, "5F9BD0"), (0.72f, "FFE0AE"), (1, "FFE0AE"));
        s.Clouds(12, 50, 300, "FFF0DC", "6F93C0", 1.2f, 0.42f);
        s.Sun(667, 400, 60, "FFE6B0", 7);
        s.Crane(130, 520, 1.3f, s.Far("3A4A70", 0.3f));
        s.Crane(1210, 520, 1.3f, s.Far("3A4A70", 0.3f), flip: true);
        s.Houses(530, 70, 150, Fronts, "8A5248", 0.42f);
        s.Fog(530, 60, "FFE6C0", 0.6f);
        s.Quay(560, "5F6478", "FFE2B0");
        StudioLights lamps = new() { RimRight = new(2.6f, 2.2f, 1.6f), RimLeft = new(2.6f, 2.1f, 1.4f) };
        (string Name, float X, float Feet, float Size, float Yaw)[] places =
        [
            ("thorn", 170, 676, 300, 24), ("shade", 1164, 676, 310, -24), ("lumen", 330, 684, 315, 18), ("juno", 1010, 684, 320, -18),
            ("vesper", 470, 694, 335, 12), ("cog", 872, 694, 325, -14), ("rook", 612, 708, 350, 6), ("nova", 748, 716, 350, -6),
        ];
        foreach (var (name, x, feet, size, yaw) in places)
            s.Fighter(name, "UI_Idle", 0.6f, x, feet, size, yaw, lamps);
    });

    /// <summary>Calm enough for ten cards in front of it: our side blue, theirs red.</summary>
    public static byte[] TeamRoom() => Backdrop.Paint(15, "24365C", s =>
    {
        s.Sky((0, "0F1830"), (0.5f, "1F3560"), (1, "16233C"));
        s.Canvas.Glow(250, 330, 620, Paper.Ink("2F7FC8", 0.42f));
        s.Canvas.Glow(1084, 330, 620, Paper.Ink("B83A44", 0.36f));
        s.Houses(600, 130, 260, ["1C2C4C", "203254", "1A2846"], "15223C", 0.05f, 0.12f, "8FB4E8");
        for (var i = 0; i < 9; i++)
        {
            using var line = new SKPaint { IsAntialias = true, Color = SKColors.White.WithAlpha((byte)(i % 2 == 0 ? 16 : 9)) };
            s.Canvas.DrawRect(82 + i * 146, 0, 4, 600, line);
        }
        s.Canvas.Fill(new(0, 600, Width, Height), (0, Paper.Ink("22365C")), (1, Paper.Ink("0C1424")));
        s.Canvas.Path("M640 0 H720 L690 750 H610 Z", Paper.Ink("FFFFFF", 0.05f));
    });

    /// <summary>The handbook's backdrop: a hero and targets from above. Its lower left stays empty for the keys.</summary>
    public static byte[] Range() => Backdrop.Paint(17, "CFE2EA", s =>
    {
        const int Rows = 12, Columns = 11;
        const float Pitch = 24, PixelsPerMetre = 100;
        s.Sky((0, "77705E"), (1, "77705E"));

        // Paving in perspective: slabs grow towards the viewer.
        static string Corner(float column, float row)
        {
            var scale = 1 / (1.9f - row * 0.09f);
            return $"{Width / 2 + column * 130 * scale} {(scale - 0.53f) * 1100}";
        }
        for (var row = 0; row < Rows; row++)
        {
            for (var column = -Columns; column < Columns; column++)
            {
                float right = column + 0.975f, near = row + 0.965f;
                var slab = $"M{Corner(column, row)} L{Corner(right, row)} L{Corner(right, near)} L{Corner(column, near)} Z";
                s.Canvas.Path(slab, Paper.Mix("A39A82", "8C8572", s.Chance(0, 1)));
            }
        }
        s.Canvas.Glow(900, 220, 620, Paper.Ink("FFE2A8", 0.3f));
        (string, float, float)[] things = [("crate", 330, 270), ("drum", 200, 290), ("target", 1040, 310), ("target", 1220, 390)];
        foreach (var (model, x, ground) in things)
        {
            s.Blob(x, ground, 56, 16, SKColors.Black.WithAlpha(110));
            s.Place(new Studio().Add(model), x, ground, PixelsPerMetre, -30, Pitch);
        }
        s.Fighter("nova", "Aim_Idle", 0.3f, 700, 440, 250, 100, pitch: Pitch);
        s.Canvas.Fill(new(0, 0, Width, Height), (0, Paper.Ink("0D121E", 0.2f)), (0.55f, Paper.Ink("0D121E", 0.3f)),
            (0.85f, Paper.Ink("0D121E", 0.85f)), (1, Paper.Ink("0D121E", 0.9f)));
    });

    /// <summary>First lesson: targets on the quay.</summary>
    public static byte[] Lesson() => Backdrop.Paint(16, "CFE2EA", s =>
    {
        s.Sky((0, "4F9AD0"), (0.55f, "C5E4EE"), (1, "FFF0D0"));
        s.Clouds(9, 40, 240, "FFFFFF", "A9CCE0", 1.1f, 0.55f);
        s.Houses(470, 80, 140, Fronts, "9A5240", 0.45f);
        s.Ship(1120, 500, 1.1f, s.Far("4A5870", 0.3f), sails: true);
        s.Quay(500, "B9A98A", "FFF6DC");
        for (var i = 0; i < 4; i++)
        {
            float x = 700 + i * 150, y = 440 + i % 2 * 26, radius = 44 + i % 2 * 10;
            s.Lines($"M{x} {y} V{y + radius * 2.6f} M{x - 24} {y + radius * 2.6f} H{x + 24}", 8, Paper.Ink("6A4A30"));
            for (var ring = 0; ring < 4; ring++)
            {
                using var paint = new SKPaint { IsAntialias = true, Color = ring % 2 == 0 ? Paper.Ink("E04A3A") : Paper.Ink("FFF8EC") };
                s.Canvas.DrawCircle(x, y, radius * (1 - ring * 0.25f), paint);
            }
        }
        s.Fighter("nova", "Aim_Idle", 0.3f, 380, 736, 470, 58);
    });
}
