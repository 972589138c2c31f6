using SkiaSharp;

namespace Packer.Art;

// Modes that are fought outside the harbour, in front of the places where they are fought.
internal static partial class LoadingScenes
{
    /// <summary>A Team Battle on Lantern Hill.</summary>
    public static byte[] LanternHill() => Backdrop.Paint(18, "D9A6A0", s =>
    {
        Hill(s, [(0, "34407E"), (0.3f, "9A5E92"), (0.5f, "F29A76"), (0.6f, "FFD79A"), (1, "FFD79A")], "B07A6C", lit: 0.5f);
        s.Fighter("lumen", "Aim_Idle", 0.3f, 300, 728, 430, 62, Evening);
        s.Fighter("thorn", "Run", 0.12f, 560, 700, 340, 40, Evening);
        s.Fighter("cog", "Aim_Idle", 0.3f, 1080, 736, 430, -58, Evening);
        s.Wash(250, 400, "FFB45A", 0.2f);
    });

    /// <summary>The bomb ticks.</summary>
    public static byte[] Countdown() => Backdrop.Paint(13, "5E4A6E", s =>
    {
        Hill(s, [(0, "12152E"), (0.45f, "4A3260"), (0.62f, "B0506A"), (1, "B0506A")], "54465C", lit: 0.7f);
        s.Canvas.Glow(667, 590, 460, Paper.Ink("FF4A3A", 0.55f), 0.55f);
        s.Beam(667, 610, 667, -60, 20, 90, "FF5A4A", 0.5f);
        for (var i = 1; i <= 3; i++)
            Ring(s, 667, 640, 110 * i, 26 * i, 5 - i, Paper.Ink("FF7A6A", 0.9f - i * 0.22f));
        StudioLights lamps = new()
        {
            Key = new(1.0f, 0.8f, 0.9f),
            Sky = new(0.26f, 0.34f, 0.5f),
            RimRight = new(4, 1.2f, 0.9f),
            RimLeft = new(4, 1.2f, 0.9f),
        };
        s.Place(new Studio { StudioLights = new() { Key = new(2.6f, 2, 1.8f) } }.Add("bomb", Matrix4x4.CreateTranslation(0, 0.02f, 0)),
            667, 660, 420, 24, 16);
        s.Fighter("cog", "C4_Dig", 0.3f, 360, 722, 430, -64, lamps, armed: false);
        s.Fighter("shade", "Aim_Idle", 0.3f, 1030, 730, 430, 58, lamps);
    });

    private static StudioLights Evening => new()
    {
        Key = new(2.5f, 1.6f, 1.0f),
        Sky = new(0.34f, 0.34f, 0.58f),
        RimRight = new(3.4f, 1.9f, 1.0f),
        RimLeft = new(4.2f, 2.4f, 1.2f),
    };

    /// <summary>White cottages up to the lighthouse, and the sea far below.</summary>
    private static void Hill(Backdrop s, (float At, string Tone)[] sky, string stone, float lit)
    {
        string[] walls = ["F2E6D0", "E8D6BC", "F6EEDC", "E4C4AE"];
        s.Sky(sky);
        s.Clouds(9, 50, 280, "FFC9A4", "6A4A86", 1.1f, 0.36f);
        s.Sun(250, 400, 46, "FFD07A", 5);
        s.Canvas.Fill(new(0, 430, Width, 560), (0, s.Far("F0B48A", 0.1f)), (1, Paper.Ink("4A4A78")));
        s.Ship(150, 470, 0.8f, s.Far("3A3058", 0.2f), sails: true);
        s.Ship(430, 452, 0.5f, s.Far("3A3058", 0.45f));
        s.Canvas.Path(
            "M380 600 C520 560 600 470 700 410 C780 362 860 330 960 330 C1090 330 1200 380 1354 470 V760 H380 Z", s.Far("6A5A58", 0.3f));
        s.Lighthouse(960, 344, 1.15f, "F4EAD6", "B8503C", 0.06f);
        s.Beam(960, 116, -120, 40, 6, 90, "FFE6A8", 0.45f);
        Cottages(448, 46, 70, 0.34f, 700, 1290);
        Cottages(520, 62, 92, 0.2f, 470, 1354);
        s.Fog(530, 40, "FFC08A", 0.25f);
        Cottages(586, 84, 118, 0.06f, 800, 1354);
        Cottages(586, 70, 100, 0.06f, -30, 210);
        s.Quay(570, stone, "FFC890");

        void Cottages(float ground, float low, float high, float far, float from, float to) =>
            s.Houses(ground, low, high, walls, "B05A42", far, lit, "FFC774", from, to);
    }

    /// <summary>Free-for-all.</summary>
    public static byte[] Tangle() => Backdrop.Paint(12, "C9D6E0", s =>
    {
        Beach(s, [(0, "4A5AA8"), (0.4f, "C08AB0"), (0.55f, "FFD2A8"), (1, "FFD2A8")], "E0A890");
        s.Canvas.Glow(667, 560, 420, Paper.Ink("FFB86A", 0.5f), 0.5f);
        s.Fighter("rook_b", "Aim_Idle", 0.2f, 667, 610, 260, 0);
        s.Fighter("juno_b", "Aim_Idle", 0.2f, 400, 640, 280, -40);
        s.Fighter("thorn_b", "Aim_Idle", 0.2f, 940, 640, 275, 46);
        s.Fighter("nova_b", "Aim_Idle", 0.2f, 240, 728, 350, 76);
        s.Fighter("shade", "Aim_Idle", 0.2f, 1090, 728, 350, -70);
    });

    /// <summary>Three crews come ashore.</summary>
    public static byte[] Crews() => Backdrop.Paint(19, "BFD8E4", s =>
    {
        Beach(s, [(0, "2F7FC0"), (0.5f, "B5DDEC"), (1, "F2F0DC")], "2C93A8");
        (string Name, float X, float Feet, float Size, float Yaw, string Camp)[] places =
        [
            ("lumen_b", 210, 640, 250, 40, "57BEFF"), ("rook", 330, 672, 300, 40, "57BEFF"), ("cog_b", 130, 712, 330, 50, "57BEFF"),
            ("nova", 620, 622, 240, 0, "FFB826"), ("vesper_b", 730, 640, 255, -8, "FFB826"), ("juno", 680, 700, 300, 6, "FFB826"),
            ("thorn", 1120, 640, 250, -40, "FF5A5A"), ("shade_b", 1010, 676, 300, -40, "FF5A5A"), ("cog", 1220, 716, 330, -50, "FF5A5A"),
        ];
        foreach (var (name, x, feet, size, yaw, camp) in places)
        {
            s.Canvas.Glow(x, feet, size * 0.42f, Paper.Ink(camp, 0.75f), 0.24f);
            s.Fighter(name, "Aim_Idle", 0.3f, x, feet, size, yaw);
        }
    });

    /// <summary>A capture point.</summary>
    public static byte[] HoldGround() => Backdrop.Paint(14, "A9D0E0", s =>
    {
        Beach(s, [(0, "2F6FA8"), (0.55f, "A5D4E8"), (1, "EAF2EA")], "2C93A8");
        s.Canvas.Glow(667, 630, 520, Paper.Ink("57BEFF", 0.6f), 0.34f);
        for (var i = 0; i < 3; i++)
            Ring(s, 667, 634, 440 - i * 16, 92 - i * 5, 7 - i * 2, Paper.Ink(i == 0 ? "FFFFFF" : "57BEFF", 0.9f - i * 0.2f));
        // A curtain of light stands on the ring.
        using var curtain = SKPath.ParseSvgPathData("M227 440 H1107 V634 A440 92 0 0 1 227 634 Z");
        s.Canvas.Save();
        s.Canvas.ClipPath(curtain, antialias: true);
        s.Canvas.Fill(new(227, 440, 1107, 726), (0, Paper.Ink("57BEFF", 0)), (1, Paper.Ink("9CDCFF", 0.35f)));
        s.Canvas.Restore();
        s.Lines("M667 628 V230", 9, Paper.Ink("3A4658"));
        s.Canvas.Path("M672 236 C730 214 760 262 850 238 V340 C760 364 730 316 672 338 Z", Paper.Ink("3B9CE0"));
        s.Canvas.Path("M672 236 C730 214 760 262 850 238 V262 C760 286 730 238 672 260 Z", Paper.Ink("8AD4FF"));
        s.Fighter("rook", "Idle", 0.4f, 450, 690, 400, 20);
        s.Fighter("lumen", "Idle", 0.4f, 900, 706, 400, -18);
    });

    /// <summary>Breakers' Beach: the bows of old ships on the sand.</summary>
    private static void Beach(Backdrop s, (float At, string Tone)[] sky, string water)
    {
        s.Sky(sky);
        s.Clouds(9, 40, 220, "FFFFFF", "9CC0DA", 1.1f, 0.5f);
        s.Canvas.Fill(new(0, 400, Width, 520), (0, s.Far(water, 0.5f)), (1, Paper.Ink(water)));
        s.Ship(170, 420, 0.8f, s.Far("2C4458", 0.4f));
        Bow(1130, 1, "2F4A58");
        Bow(250, -0.72f, "7A4A38");
        s.Canvas.Fill(new(0, 506, Width, Height), (0, Paper.Ink("D9C9A4")), (0.1f, Paper.Ink("BBA988")), (1, Paper.Ink("5E5444")));

        // Red lead below the white line.
        void Bow(float x, float size, string paint)
        {
            s.Canvas.Save();
            s.Canvas.Translate(x, 520);
            s.Canvas.Scale(size, Math.Abs(size));
            s.Canvas.Path("M-150 0 C-172 -120 -206 -220 -236 -292 C-60 -262 120 -254 330 -262 V0 Z", Paper.Ink(paint));
            s.Canvas.Path("M-150 0 L-170 -104 C-40 -92 140 -90 330 -92 V0 Z", Paper.Ink("9A4F3C"));
            s.Canvas.Path("M-170 -104 L-174 -122 C-40 -110 140 -108 330 -110 V-92 C140 -90 -40 -92 -170 -104 Z", Paper.Ink("E6DFCF"));
            s.Canvas.Path("M-236 -292 C-60 -262 120 -254 330 -262 V-246 C120 -238 -60 -246 -231 -276 Z", Paper.Ink("E6DFCF"));
            s.Lines("M-100 -246 L-84 0 M0 -252 V0 M100 -254 V0 M200 -256 V0", 1.6f, Paper.Ink("101A28", 0.3f));
            s.Lines("M-150 -210 V-176 M-166 -186 C-164 -168 -136 -168 -134 -186", 6, Paper.Ink("1C2730"));
            s.Canvas.Restore();
        }
    }

    /// <summary>A circle on the ground.</summary>
    private static void Ring(Backdrop s, float x, float y, float width, float depth, float line, SKColor color)
    {
        using var ring = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke, StrokeWidth = line, Color = color };
        s.Canvas.DrawOval(x, y, width, depth, ring);
    }
}
