namespace Packer.Art;

/// <summary>Icons of talents, and of each hero's innate trait.</summary>
internal static class Talents
{
    public static readonly Sign[] All =
    [
        new("4001", p =>
        {
            p.Small(21, 22, 0.92f, () => p.Fill(Pen.Heart));
            p.Plus();
        }),
        new("4002", p =>
        {
            p.At(20, 22, 30, 1.05f, p.Bullet);
            p.Plus();
        }),
        new("4003", p =>
        {
            p.Small(21, 22, 0.9f, () =>
            {
                p.Fill(Pen.Shield);
                p.CutLine("M24 4 V44 M7 21 H41", 2.6f);
            });
            p.Plus();
        }),
        new("4004", p =>
        {
            p.At(28, 33, 0, 0.95f, p.Shoe);
            p.Line("M3 8 C10 9 17 12 21 17 M5 16 C10 16.5 14 18.5 17 21.5 M8.5 24 C10.5 24 12 25 13 26", 4);
        }),
        new("4005", p =>
        {
            p.Line("M4 9 H44", 4.6f);
            p.Line("M14 12 V22 C14 34 35 34 35 22 V12", 4);
            p.Line("M28 12 C29 17 28 20 25 23", 3.8f);
            p.FrontLine("M44 42 C37 42 34 37 31 32 C29.5 29 27 27 22.5 27", 7.4f);
        }),
        new("4006", p =>
        {
            p.At(19, 23, 0, 1, () => p.Magazine());
            p.Plus(37, 35);
        }),
        new("4007", p =>
        {
            p.At(23, 24, 0, 0.72f, () => p.Magazine());
            p.Line("M8 33 C2 21 7 8 18 4 M40 15 C46 27 41 40 30 44", 4);
            p.Fill("M15.5 -1.5 L24.5 3 L17 9.5 Z M32.5 49.5 L23.5 45 L31 38.5 Z");
        }),
        new("4008", p =>
        {
            p.Line("M5 43 L28 20", 4.6f);
            p.Fill("M17 16 L33 15 L32 31 Z");
            p.Disc(41, 7, 4.6f);
            p.Line("M5 32 L10 27 M16 43 L21 38", 3.6f, Pen.Quiet);
        }),
        new("4009", p =>
        {
            p.Ring(19, 28, 13.6f, 4);
            p.Line("M19 20.5 V28 L24 31.5", 3.8f);
            p.Front(Pen.Circle(36, 12, 9.5f), 0, 1);
            for (var i = 0; i < 3; i++)
                p.At(36, 12, i * 60, 1, () => p.Line("M0 -9.5 V9.5 M-2.8 -8 L0 -5.2 L2.8 -8 M-2.8 8 L0 5.2 L2.8 8", 2.4f));
        }),
        new("4010", p =>
        {
            p.Fill(Pen.Star(5, 24, 13, 11.5f, 5));
            p.Fill(
                "M4 25 C11 22.5 18 24 22.8 28 V44 C18 40.5 11 39.5 4 41.5 Z M44 25 C37 22.5 30 24 25.2 28 V44 C30 40.5 37 39.5 44 41.5 Z");
        }),
        new("4020", p =>
        {
            p.Line("M24 43 V22", 4.6f);
            p.Fill("M22 27 C10 28 4 21 4 10 C16 10 22 15 22 27 Z M26 21 C26 10 33 5 44 5 C44 15 37 21 26 21 Z");
            p.Line("M10 44 H38", 3.8f, Pen.Quiet);
        }),

        new("4104 Skill_14", p =>
        {
            p.At(19, 23, 0, 1, () => p.Magazine(0));
            p.FrontLine("M26 35 L32 41 L43 28", 5.2f);
        }),
        new("4204 Skill_24", p =>
        {
            p.Fill("M7 22 C7 10 14 4 24 4 C34 4 41 10 41 22 V36 L31 45 H17 L7 36 Z");
            p.Cut("M11 21 H37 V26.5 H26.5 V39 H21.5 V26.5 H11 Z");
            p.CutLine("M31 2 L27 9 L33 12 L30 20", 2.6f);
        }),
        new("4304 Skill_34", p =>
        {
            p.Line("M12 6 H36 V42 H12 Z", 4.2f);
            p.Front("M9 9 L-1 14 V45 L9 39 Z M39 9 L49 14 V45 L39 39 Z", 0.8f, 1.4f);
            p.Line("M24 8 V41 M14 24 H34", 3, Pen.Quiet);
        }),
        new("4404 Skill_44", p =>
        {
            p.Disc(24, 24, 9.5f);
            p.Ring(24, 24, 14.6f, 2.6f, 0.7f);
            p.Ring(24, 24, 20, 2.6f, 0.4f);
        }),
        new("4504 Skill_54", p =>
        {
            p.Gear(24, 14.5f, 11.5f, 8, 3.4f);
            p.Gear(12.5f, 34, 11.5f, 8, 3.4f);
            p.Gear(35.5f, 34, 11.5f, 8, 3.4f);
        }),
        new("4604 Skill_64", p =>
        {
            p.Disc(26, 10, 5);
            p.Line("M25 18 L23 28 L35 29 L37 37", 6);
            p.Line("M14 6 L12 33 H26", 4.4f, 0.75f);
            p.Fill("M10 37.5 H18 L14 47 Z M21 37.5 H29 L25 47 Z", 0.6f);
        }),
        new("4704 Skill_74", p =>
        {
            p.Line("M10 21 C10 1 38 1 38 21", 4);
            p.Fill("M4 21 H44 V26 H4 Z M7 29 H41 L37 44 H11 Z");
            p.CutLine("M16 29 L18 44 M24 29 V44 M32 29 L30 44 M8 36.5 H40", 1.9f);
        }),
        new("4804 Skill_84", p =>
        {
            p.Fill("M45 3 C36 20 22 35 3 45 C14 31 28 16 45 3 Z");
            p.Line("M8 17 L15 11 M33 37 L40 31", 3.6f, Pen.Quiet);
        }),
    ];
}
