namespace Packer.Art;

/// <summary>Icons of the battle's buttons, notices and game modes.</summary>
internal static class BattleSigns
{
    private const string Crown = "M8 8 L16.5 15.5 L24 4 L31.5 15.5 L40 8 L37 25 H11 Z";

    public static readonly Sign[] All =
    [
        new("Main_icon_fightaim Aim Help_2", p =>
        {
            p.Line("M24 4 V14 M24 34 V44 M4 24 H14 M34 24 H44", 4.6f);
            p.Disc(24, 24, 4.4f);
        }),
        new("Main_icon_fighting", p =>
        {
            p.Line("M24 2 V11 M24 37 V46 M2 24 H11 M37 24 H46", 4.8f);
            p.Fill(Pen.Star(8, 24, 24, 12.5f, 6));
        }),
        new("Main_icon_mechafightaim", p =>
        {
            p.Line("M6 15 V6 H15 M33 6 H42 V15 M42 33 V42 H33 M15 42 H6 V33", 4.6f);
            p.Fill("M24 17 L31 24 L24 31 L17 24 Z");
        }),
        new("Main_icon_mechafighting", p =>
        {
            p.Line("M4 13 V4 H13 M35 4 H44 V13 M44 35 V44 H35 M13 44 H4 V35", 4.8f);
            p.Fill(Pen.Star(8, 24, 24, 13.5f, 6.5f));
        }),
        new("Main_icon_rbullet Main_bg_bullet Ammo", p =>
        {
            p.At(12, 24, 0, 1.05f, p.Bullet);
            p.At(31, 24, 0, 1.05f, p.Bullet);
        }),
        new("Main_icon_rfire Main_bg_fire", p => p.Fill(Pen.Flame)),
        new("Main_icon_bufflv Achievement_7", p =>
        {
            p.Line("M8 25 L24 10 L40 25", 6);
            p.Line("M8 40 L24 25 L40 40", 6);
        }),
        new("Main_icon_buffskill", p =>
        {
            p.Small(21, 23, 0.88f, () => p.Fill(Pen.Bolt));
            p.Plus();
        }),
        new("Roll", p =>
        {
            p.Line("M39 29 A16 16 0 1 1 34 12", 5);
            p.Fill("M28.5 4 L43 8.5 L33 20 Z");
            p.Disc(24, 24, 6.5f);
        }),
        new("SwitchGun Help_11", p =>
        {
            p.Fill("M5 9 H36 V12 H43 V17 H27 L25 21 H19 L16 28 H8 L11 18 H5 Z");
            p.Line("M43 26 C43 37 34 41 24 41", 4.2f);
            p.Fill("M27 33 V49 L16 41 Z");
        }),
        new("Jump", p =>
        {
            p.Line("M10 27 L24 13 L38 27", 6);
            p.Line("M24 14 V33 M14 43 H34", 5);
        }),
        new("Skull Mode_1 BattleTips_1 Achievement_3 Help_5", p =>
        {
            p.Fill("M24 4 C35 4 42 11 42 21 C42 27 39 31 35 33 V42 H13 V33 C9 31 6 27 6 21 C6 11 13 4 24 4 Z");
            p.CutDisc(16.5f, 22, 5);
            p.CutDisc(31.5f, 22, 5);
            p.Cut("M24 26 L27 31 H21 Z");
            p.CutLine("M19.5 37 V43 M28.5 37 V43", 2.4f);
        }),
        new("Mode_2 BattleTips_2 BattleTips_0", p => // teams
        {
            p.BothSides(() =>
            {
                p.Line("M9 43 L36 8", 4.2f);
                p.Fill("M38 2 L41 9.5 L33 15.5 L29 10 Z");
            });
            p.BothSides(() => p.Line("M8 33 L17 40", 4));
        }),
        new("Mode_3 BattleTips_3", p => // rescue
        {
            p.Disc(24, 11, 7);
            p.Fill("M11 41 C11 28 16 22 24 22 C32 22 37 28 37 41 Z");
            p.Line("M5 6 V43 M43 6 V43", 4.2f, 0.65f);
        }),
        new("Mode_4 BattleTips_4 Help_6", p => // the bomb
        {
            p.Disc(21, 28, 16.5f);
            p.Line("M32 16 C34 9 39 13 41 6", 4);
            p.Fill(Pen.Star(4, 42, 6, 6, 2.2f));
            p.CutLine("M12 27 C13 21 17 19 21 18.5", 2.8f);
        }),
        new("Mode_5 BattleTips_5 Help_7", p => // areas
        {
            p.Line("M16 4 V36", 4.2f);
            p.Fill("M19 5 H39 L33 12.5 L39 20 H19 Z");
            p.Line("M10 32 C2 34 3 43 24 43 C45 43 46 34 30 31.5", 4, 0.65f);
        }),
        new("Mode_13 BattleTips_13", p => // three crews
        {
            foreach (var (x, y) in ((int, int)[])[(24, 19), (11, 42), (37, 42)])
                p.Small(x, y, 0.7f, () => p.Fill(Crown));
        }),
        new("Mode_10 BattleTips_10 Help_8", p => // everybody for themselves
        {
            p.Fill(Crown);
            p.Line("M11 31.5 H37", 4.6f);
            p.Line("M17 41 H31", 4.2f, 0.65f);
        }),
        new("Mode_11 Mode_12 Mode_21 BattleTips_11 BattleTips_12 BattleTips_21", p => // lessons
        {
            p.Fill("M24 8 L47 18 L24 28 L1 18 Z");
            p.Fill("M11 26 L24 31.5 L37 26 V35 C33 40 15 40 11 35 Z");
            p.Line("M43 20 V33", 3.4f);
        }),
        new("Mode_20 BattleTips_20 Help_9", p => // bosses
        {
            p.Fill("M5 3 L14 10 H34 L43 3 V20 L38 33 L29 43 H19 L10 33 L5 20 Z");
            p.Cut("M11.5 19 L21 23.5 L18 27.5 L12.5 25 Z M36.5 19 L27 23.5 L30 27.5 L35.5 25 Z");
            p.CutLine("M18.5 35 H29.5", 2.6f);
        }),
        new("Mode_99 BattleTips_99 Achievement_12", p => // training
        {
            p.Ring(24, 24, 18, 4.2f);
            p.Ring(24, 24, 9.4f, 4.2f);
            p.Disc(24, 24, 2.6f);
        }),
        new("Mode_6", p => // chance encounters
        {
            p.Fill("M7 7 H41 V41 H7 Z");
            p.CutDisc(16, 16, 3.6f);
            p.CutDisc(32, 32, 3.6f);
            p.CutDisc(24, 24, 3.6f);
            p.CutDisc(32, 16, 3.6f);
            p.CutDisc(16, 32, 3.6f);
        }),
        new("BattleTipsCamp_1 Attack Achievement_1", p =>
        {
            p.Fill("M41 3 L44.5 3.5 L45 7 L21 31 L17 27 Z");
            p.Line("M9 25 L23 39", 4.6f);
            p.Line("M14.5 33.5 L6 42", 5.6f);
        }),
        new("BattleTipsCamp_2 Defend", p =>
        {
            p.Fill(Pen.Shield);
            p.Cut("M24 10 L35.5 14 V23 C35.5 30.5 30 35.5 24 38.5 Z");
        }),
    ];
}
