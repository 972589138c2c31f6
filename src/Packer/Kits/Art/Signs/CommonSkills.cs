namespace Packer.Art;

/// <summary>Icons shared by all heroes: grenades, the bomb, supplies, status effects, and kills by map hazards.</summary>
internal static class CommonSkills
{
    public static readonly Sign[] All =
    [
        new("Skill_101 Brawl_1", p =>
        {
            p.Disc(22, 29, 15);
            p.Fill("M16 10 H28 V15 H16 Z");
            p.Line("M26 7.5 H33 C38 8 40 13 40 21", 3.8f);
            p.Ring(12, 9, 4.2f, 3, 0.7f);
            p.CutLine("M8 29 H36 M22 15 V43", 2);
        }),
        new("Skill_102", p =>
        {
            p.Fill(Pen.Star(8, 24, 24, 22, 9.5f));
            p.CutDisc(24, 24, 5.4f);
        }),
        new("Skill_103 Trigger_fire", p =>
        {
            p.Fill("M18 20 H30 V26 C35 28 37 31 37 35 V42 C37 44 36 45 34 45 H14 C12 45 11 44 11 42 V35 C11 31 13 28 18 26 Z");
            p.Cut("M15.5 34 H32.5 V39.5 H15.5 Z");
            p.At(25.5f, 9, 0, 0.36f, () => p.At(-24, -24, 0, 1, () => p.Fill(Pen.Flame)));
        }),
        new("Skill_111 Main_icon_roombombput", p =>
        {
            Bomb(p);
            p.FrontLine("M36 4 V17 M29.5 11.5 L36 18 L42.5 11.5", 4.4f);
        }),
        new("Skill_112 Main_icon_roombombdig", p =>
        {
            p.Line("M3 14 C12 14 14 20 19 22 M45 14 C36 14 34 20 29 22", 4.4f);
            p.Line("M24 4 V10 M16 6 L18.5 11 M32 6 L29.5 11", 3.4f, 0.6f);
            p.Line("M17 44 L25.5 27 M31 44 L22.5 27", 4.6f);
            p.CutDisc(24, 31, 1.6f);
        }),
        new("Skill_121 Main_icon_buffshield", p =>
        {
            p.Small(21, 22, 0.88f, () => p.Fill(Pen.Shield));
            p.Plus();
        }),
        new("Skill_122 Main_icon_buffspeed Help_1", p =>
        {
            p.At(22, 21, 0, 1.02f, p.Shoe);
            p.Plus();
        }),
        new("Skill_123", p =>
        {
            p.Fill("M16 3 H28 V17 C30 22 38 21 40 26 L34 30 L27 27 L20 31 L13 28 V17 Z");
            p.Line("M4 35 C9 31 13 31 18 35 C23 39 27 39 31 35 C36 31 40 31 44 35", 4);
            p.Line("M10 43.5 C15 40 19 41 24 43.5 C29 46 33 44 38 42", 3.6f, Pen.Quiet);
        }),
        new("Skill_124", p =>
        {
            p.Fill(Pen.Flame);
            p.Cut("M24.5 25 C26 31 31.5 32 30.5 37.5 C30 40.5 27.5 42 24.5 42 C20.5 42 18 39.5 18 36 C18 31.5 23 30 24.5 25 Z");
        }),
        new("Skill_125 Heal Achievement_9 Help_4", p => p.Fill("M17.5 5 H30.5 V17.5 H43 V30.5 H30.5 V43 H17.5 V30.5 H5 V17.5 H17.5 Z")),

        new("Trigger_850000", p =>
        {
            p.Fill("M10 9 C10 5 38 5 38 9 V39 C38 43 10 43 10 39 Z");
            p.CutLine("M10 17 C16 20 32 20 38 17 M10 32 C16 35 32 35 38 32", 2.4f);
            p.Small(24, 25.5f, 0.22f, () => p.Cut(Pen.Flame));
        }),
        new("Trigger_850002", p =>
        {
            p.Fill("M5 33 C5 25 43 25 43 33 V36 C43 43 5 43 5 36 Z");
            p.CutLine("M5 34 C10 39 38 39 43 34", 2.2f);
            p.Fill("M17 25 C17 19 31 19 31 25 Z");
            p.Line("M24 6 V13 M11 9 L15 14.5 M37 9 L33 14.5", 3.8f, 0.7f);
        }),
        new("Trigger_850003", p =>
        {
            p.Small(24, 17, 0.72f, () =>
            {
                p.Fill(Pen.Flame);
                p.Cut("M24.5 25 C26 31 31.5 32 30.5 37.5 C30 40.5 27.5 42 24.5 42 C20.5 42 18 39.5 18 36 C18 31.5 23 30 24.5 25 Z");
            });
            p.Line("M5 38 H43", 4.4f);
            p.Line("M11 44 V40 M19.7 44 V40 M28.3 44 V40 M37 44 V40", 3.8f, 0.7f);
        }),
        new("Trigger_850017", p =>
        {
            p.Fill("M12 23 C12 16 17 14 20 13 H28 C31 14 36 16 36 23 V41 C36 43 35 44 33 44 H15 C13 44 12 43 12 41 Z");
            p.Fill("M20.5 7 H27.5 V11 H20.5 Z");
            p.Line("M16 5 H32", 3.6f);
            p.Small(24, 30.5f, 0.34f, () => p.Cut(Pen.Flame));
        }),
        new("Trigger_851002", p =>
        {
            p.Line("M3 36 C12 27 18 41 26 31 C32 24 37 29 45 21", 4.6f);
            p.Fill("M10 30 L8 17 L17 31 Z M21 35 L27 45 L28 32 Z M26 29 L24 13 L32 26 Z M37 26 L43 36 L42 24 Z");
        }),
        new("Trigger_851003", p =>
        {
            p.Line("M4 33 C8 41 40 41 44 33", 4.6f);
            p.Fill("M4 31 L8 10 L15 30 Z M44 31 L40 10 L33 30 Z M16 31 L20 17 L24 31 Z M24 31 L28 17 L32 31 Z");
        }),
        new("Trigger_880001 Bomb", p =>
        {
            Bomb(p);
            p.Line("M38 4 V8 M44 8 L41 10.5 M45 16 L41 15", 3.4f, 0.7f);
        }),
    ];

    /// <summary>Round, with a clock face.</summary>
    private static void Bomb(Pen p)
    {
        p.Disc(21, 29, 16);
        p.At(33.5f, 15.5f, 42, 1, () => p.Fill("M-6 -4 H6 V3 H-6 Z"));
        p.CutDisc(21, 29, 9);
        p.Line("M21 23.5 V29 L25 32", 3);
    }
}
