namespace Packer.Art;

/// <summary>Icons of the relationships between two players.</summary>
internal static class Relations
{
    public static readonly Sign[] All =
    [
        new("RelationStatus_1", p => // shipmates: a wheel
        {
            p.Ring(24, 24, 11.5f, 4.4f);
            p.Disc(24, 24, 3.6f);
            for (var i = 0; i < 8; i++)
                p.At(24, 24, i * 45, 1, () => p.Line("M0 -5 V-20", 3.6f));
        }),
        new("RelationStatus_2", p => // good friends
        {
            p.Disc(15, 14, 7);
            p.Fill("M3 41 C3 29 8 24 15 24 C22 24 27 29 27 41 Z");
            p.FrontDisc(33, 14, 7);
            p.Front("M21 41 C21 29 26 24 33 24 C40 24 45 29 45 41 Z");
        }),
        new("RelationStatus_3", p => // old partners: linked rings
        {
            p.Ring(17, 24, 12, 4.8f);
            p.FrontLine("M31 12 a12 12 0 1 1 -11.5 8.5", 4.8f);
            p.FrontLine("M24 14.5 A12 12 0 0 1 29 24", 4.8f, 1, 1.4f);
        }),
        new("RelationStatus_4 Anchor", p =>
        {
            p.Ring(24, 9, 4.6f, 3.8f);
            p.Line("M24 14 V42 M15 19.5 H33", 4.6f);
            p.Line("M6 29 C8 38 15 42.5 24 43 C33 42.5 40 38 42 29", 4.6f);
            p.Fill("M2 33 L5.5 22 L13 30 Z M46 33 L42.5 22 L35 30 Z");
        }),
        new("RelationStatus_5", p => // rivals
        {
            p.BothSides(() =>
            {
                p.Disc(9.5f, 16, 6);
                p.Fill("M1 39 C1 29 4 25 9.5 25 C15 25 17 29 17 39 Z");
            });
            p.At(24, 24, 8, 0.66f, () => p.At(-24, -24, 0, 1, () => p.Fill(Pen.Bolt, 0.75f)));
        }),
        new("RelationStatus_6", p => // duellists
        {
            p.BothSides(() =>
                p.Front("M4 4 L11 6 L34 33 L31.5 36 L4.5 11 Z M27 38 L36 29 L39 32 L30 41 Z M37 36 L43.5 42 L41 44.5 L35 38.5 Z", 1, 1.6f));
        }),
        new("RelationStatus_7", p => // nemesis
        {
            p.Fill(Pen.Flame, 0.5f);
            p.Small(24, 29, 0.66f, () =>
            {
                p.Front("M24 4 C35 4 42 11 42 21 C42 27 39 31 35 33 V42 H13 V33 C9 31 6 27 6 21 C6 11 13 4 24 4 Z", 1, 3);
                p.CutDisc(16.5f, 22, 5);
                p.CutDisc(31.5f, 22, 5);
                p.CutLine("M19.5 37 V43 M28.5 37 V43", 2.8f);
            });
        }),
        new("Compass", p =>
        {
            p.Ring(24, 24, 16.5f, 3.4f, 0.65f);
            p.Front(Pen.Star(4, 24, 24, 23, 6), 1, 1.6f);
            p.CutDisc(24, 24, 3);
        }),
        new("feats_1", p => // rowing club
        {
            p.BothSides(() =>
            {
                p.Line("M11 41 L35 13", 4.2f);
                p.Fill("M33 10 L39 3 C43 2 46 5 45 9 L38 15 Z");
            });
            p.Line("M5 45 H43", 3.4f, Pen.Quiet);
        }),
        new("feats_2", p => // fishing fleet
        {
            p.Fill("M3 24 C12 10 28 10 36 22 L45 13 V35 L36 26 C28 38 12 38 3 24 Z");
            p.CutDisc(13, 21.5f, 2.4f);
            p.CutLine("M21 16 C24 21 24 27 21 32", 2.2f);
        }),
        new("feats_4", p => // storm fleet
        {
            p.Fill("M14 27 C4 27 2 15 11 13 C12 3 27 1 31 9 C42 7 46 25 34 27 Z");
            p.Front("M25 20 L14 34 H22 L18 46 L34 30 H26 L30 20 Z", 1, 1.6f);
        }),
        new("Trident", p =>
        {
            p.Line("M24 12 V45 M9 13 V20 C9 34 39 34 39 20 V13", 4.6f);
            p.Fill("M24 1 L30 13 H18 Z M9 3 L14.5 14 H3.5 Z M39 3 L44.5 14 H33.5 Z");
        }),
    ];
}
