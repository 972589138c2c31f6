namespace Packer.Art;

/// <summary>Icons of the heroes' skills.</summary>
internal static class HeroSkills
{
    public static readonly Sign[] All =
    [
        // Nova
        new("Skill_11", p => p.Turned(-40, () =>
        {
            p.Line("M20 5 a8 19 0 1 0 0 38 a8 19 0 1 0 0 -38 Z", 4.2f, 0.65f);
            p.Front("M-3 24 L34 21 V15 L51 24 L34 33 V27 Z");
            p.FrontLine("M20 5 a8 19 0 0 1 0 38", 4.2f);
        })),
        new("Skill_12", p =>
        {
            p.Fill(Pen.Star(4, 24, 11, 10, 3));
            p.Line("M9 33 L24 21.5 L39 33", 5.6f);
            p.Line("M9 43.5 L24 32 L39 43.5", 5.6f, 0.65f);
        }),
        new("Skill_13", p =>
        {
            p.Figure(14, 11, "M16 19 L23 30", "M23 31 L33 24 L35 35 M24 32 L43 38.5 M16 20 L7 29 M18 19 L29 17");
            p.Line("M4 44 H44", 3, Pen.Quiet);
        }),

        // Rook
        new("Skill_21", p =>
        {
            p.Small(24, 28, 0.78f, () =>
            {
                p.Fill(Pen.Shield);
                p.Cut("M24 10.5 L35.5 14 V23 C35.5 30.5 30 35 24 38 Z");
                p.Fill("M24 13 L33 15.8 V23 C33 29 29 32.5 24 35 Z", Pen.Quiet);
            });
            p.Line("M24 3 V7 M11 5.5 L13 9 M37 5.5 L35 9 M2.5 16 L6 17.5 M45.5 16 L42 17.5", 3.6f);
        }),
        new("Skill_22", p =>
        {
            p.At(24, 17.5f, 180, 1.08f, () =>
            {
                p.Fill("M-5.5 8 H8 V17 H-5.5 Z", 0.65f);
                p.Fill("M-10.5 -3 H11 C11.5 3 10 7 8 9 H-5.5 C-8 7 -10.5 3 -10.5 -3 Z");
                p.Front(
                    "M-10.4 -10 C-10.4 -12.5 -5.8 -12.5 -5.8 -10 V-1 H-10.4 Z M-4.7 -11 C-4.7 -13.5 -0.1 -13.5 -0.1 -11 V-1 H-4.7 Z "
                    + "M1 -11 C1 -13.5 5.6 -13.5 5.6 -11 V-1 H1 Z M6.7 -10 C6.7 -12.5 11.2 -12.5 11.2 -10 V-1 H6.7 Z", 1, 0.6f);
                p.FrontLine("M-8 2.5 H3", 4.2f, 1, 1.5f);
            });
            p.Line("M3 37 H14 L19 41 L24 35.5 L29 41 L34 37 H45", 3.8f);
        }),
        new("Skill_23", p =>
        {
            p.Line("M19 31 L27 35 L25 44 M17 31 L10 38 L3 42", 5.4f);
            p.Line("M27 20 L18 30", 10);
            p.Disc(25, 8, 5.4f);
            p.Front("M23 24 C21 13 30 8 37 11 C44 14 46 22 44 31 C38 25 31 23 23 24 Z", 1, 2.4f);
            p.Line("M3 10 H13 M2 19 H11 M2 28 H7", 3.8f, Pen.Quiet);
        }),

        // Vesper
        new("Skill_31", p => p.Turned(-24, () =>
        {
            p.Fill("M11 7 L17 4 V41 L11 44 Z M24 7 L30 4 V41 L24 44 Z", 0.6f);
            p.FrontLine("M-1 24 H37", 4.6f, 1, 3);
            p.Front("M36 14 L51 24 L36 34 L39.5 24 Z");
        })),
        new("Skill_32", p =>
        {
            p.Line("M33 13 L43 3 M25 11 L31 4 M38 20 L45 14", 3.8f, 0.7f);
            p.Line("M4 30 C12 17 32 17 42 30 C32 43 12 43 4 30 Z", 4);
            p.Fill(Pen.Star(4, 23, 30, 10, 3.4f));
        }),
        new("Skill_33", p =>
        {
            p.Figure(31, 9, "M29 17 L24 27", "M24 28 L33 32 L31 40 M23 28 L15 33 L20 41 M29 18 L39 22 M28 18 L18 20");
            p.Line("M10 12 L3 19 L10 26 M4 19 H12", 4);
        }),

        // Lumen
        new("Skill_41", p =>
        {
            p.Fill("M12 27 a12 12 0 0 1 24 0 Z");
            p.Line("M24 4 V8.5 M9.5 10.5 L12.5 13.5 M38.5 10.5 L35.5 13.5 M3.5 23 L7 24 M44.5 23 L41 24", 4);
            p.Line("M5 34 H43", 4.2f);
            p.Line("M12 42 H36", 4.2f, Pen.Quiet);
        }),
        new("Skill_42", p =>
        {
            p.Fill("M16 2 H32 L41 38 C37 42 30 44.5 24 44.5 C18 44.5 11 42 7 38 Z", 0.42f);
            p.Small(24, 25, 0.58f, () => p.Front(Pen.Heart, 1, 4));
        }),
        new("Skill_43", p =>
        {
            p.Disc(24, 7, 5.2f);
            p.Fill("M24 15 C31 15 37 13 46 9 C46 24 39 33 29.5 37 L28 45 H20 L18.5 37 C9 33 2 24 2 9 C11 13 17 15 24 15 Z");
            p.CutLine("M17.5 19 L21 34 M30.5 19 L27 34 M24 37 V46", 2);
        }),

        // Cog
        new("Skill_51", p =>
        {
            p.Fill("M8 9 H26 V25 H8 Z");
            p.Line("M29 13 H43 M29 21 H43", 4);
            p.CutLine("M12.5 17 H19", 3.2f);
            p.Line("M17 28 V33 M17 33 L6 44 M17 33 L29 44 M17 33 V43", 4.2f);
        }),
        new("Skill_52", p =>
        {
            p.At(21, 28, 45, 1, () =>
            {
                p.Line("M-11 -7 V1 a11 11 0 0 0 22 0 V-7", 9.4f);
                p.Cut("M-18 -30 H18 V-6 H-18 Z");
                p.Fill("M-15 -16.5 H-7 V-8.8 H-15 Z M7 -16.5 H15 V-8.8 H7 Z");
                p.Line("M0 -14 V-21 M-11 -22.5 V-27 M11 -22.5 V-27", 3.6f, 0.65f);
            });
        }),
        new("Skill_53", p =>
        {
            p.Gear(26, 21, 16, 8, 5);
            p.Line("M4 27 C5 37 13 44.5 24 44.5 C30 44.5 35 43 39 39.5", 3.8f, 0.7f);
            p.Fill("M36 34 L45 33.5 L42.5 42.5 Z", 0.7f);
        }),

        // Juno
        new("Skill_61", p =>
        {
            p.Fill("M15 2 H33 L38 8 V18 L32 26 H16 L10 18 V8 Z");
            p.Cut("M14 9 H34 L32 14.5 H16 Z");
            p.CutLine("M21 20.5 H27", 2.4f);
            p.Line("M4.5 5 V16 M43.5 5 V16", 4, 0.7f);
            p.Line("M24 31 V43 M15 36 L24 44.5 L33 36", 5);
        }),
        new("Skill_62", p =>
        {
            p.At(16, 20, 45, 0.82f, p.Rocket);
            p.At(31, 29, 45, 0.82f, p.Rocket);
        }),
        new("Skill_63", p =>
        {
            p.Fill("M15 3 H29 V16 C31 20 41 19 42.5 26 V29 H15 Z");
            p.CutLine("M15 9.5 H29", 2.4f);
            p.Fill(
                "M17 32.5 H28 C28 38 25 42 22.5 46.5 C20 42 17 38 17 32.5 Z "
                + "M32 32.5 H41.5 C41.5 37 39 40 36.8 43.5 C34.6 40 32 37 32 32.5 Z", 0.7f);
            p.Line("M3 8 H9 M6 18 H9 M3 28 H9", 3.6f, Pen.Quiet);
        }),

        // Thorn
        new("Skill_71", p =>
        {
            p.Ring(24, 24, 11.5f, 4.6f);
            for (var i = 0; i < 8; i++)
                p.At(24, 24, i * 45, 1, () => p.Fill("M-5 -13.5 C-1 -14.5 2.5 -17 4.5 -22 C5.5 -18 5 -15 3.5 -12.5 Z"));
            p.Disc(24, 24, 3.4f, Pen.Quiet);
        }),
        new("Skill_72", p =>
        {
            p.Line("M4.5 21 C6 -2 42 -2 43.5 21", 4.6f);
            p.Line("M4.5 27 C6 50 42 50 43.5 27", 4.6f);
            p.Fill("M10 9 L17 5 L16.5 16.5 Z M20 4.5 H28 L24 16.5 Z M31 5 L38 9 L31.5 16.5 Z");
            p.Fill("M10 39 L17 43 L16.5 31.5 Z M20 43.5 H28 L24 31.5 Z M31 43 L38 39 L31.5 31.5 Z");
        }),
        new("Skill_73", p =>
        {
            p.At(26, 21, 40, 1, () =>
            {
                p.Fill("M0 -19 C12 -10 12 6 0 16 C-12 6 -12 -10 0 -19 Z");
                p.CutLine("M0 -10 V14 M0 -1 L5 -6 M0 6 L-5 1", 2.2f);
                p.Line("M0 17 V21", 3.4f);
            });
            p.Line("M4 22 C4 34 12 43 24 44 C29 44.3 33 43 36.5 41", 3.8f, 0.7f);
            p.Fill("M34 35.5 L43.5 36 L39.5 44.5 Z", 0.7f);
        }),

        // Shade
        new("Skill_81", p =>
        {
            p.Fill("M24 5 C32 5 38 7 41 9 C42 24 36 38 24 44 C12 38 6 24 7 9 C10 7 16 5 24 5 Z");
            p.Cut(
                "M11.5 18.5 C15 16.5 19 17.5 21 21.5 C17 23.5 13 22.5 11.5 18.5 Z "
                + "M36.5 18.5 C33 16.5 29 17.5 27 21.5 C31 23.5 35 22.5 36.5 18.5 Z");
            for (var i = 0; i < 5; i++)
                p.CutLine($"M{26 + i * 4.6f} 2 V46", 0.9f + i * 0.65f);
        }),
        new("Skill_82", p =>
        {
            foreach (var turn in (ReadOnlySpan<float>)[-42, 42, 0])
                p.At(24, 43, turn, 1, () =>
                    p.Front("M0 -40 C5.5 -31 6 -21 3.4 -13 H-3.4 C-6 -21 -5.5 -31 0 -40 Z M-5 -9.5 H5 V-8.5 H-5 Z M-1.6 -5 H1.6 V2 H-1.6 Z",
                        turn == 0 ? 1 : 0.75f));
        }),
        new("Skill_83", p =>
        {
            p.Figure(38, 12, "M34 19 L25 28", "M25 29 L34 33 L29 42 M24 29 L14 33 L5 41 M33 21 L42 26 M32 20 L23 17");
            p.Line("M31 12 C25 5 20 14 13 9 C9 6 6 7 3 9", 4.2f);
            p.Line("M5 20 H14 M3 29 H9", 3.6f, Pen.Quiet);
        }),

        // Atlas
        new("Skill_91", p =>
        {
            for (var i = 0; i < 6; i++)
                p.At(10.5f + i % 3 * 13.5f, 13 + i / 3 * 23, 0, 0.66f, () =>
                {
                    p.Fill("M0 -16 C5 -11 6.5 -6 6.5 0 V5 L9 11 H-9 L-6.5 5 V0 C-6.5 -6 -5 -11 0 -16 Z");
                    p.Fill("M-4 13.5 H4 L0 19 Z", 0.6f);
                });
        }),
        new("Skill_92", p =>
        {
            p.Small(30, 24, 0.8f, () => p.Fill(Pen.Shield, 0.4f));
            p.Small(24, 24, 0.8f, () => p.Front(Pen.Shield, 0.65f, 2.6f));
            p.Small(18, 24, 0.8f, () => p.Front(Pen.Shield, 1, 2.6f));
        }),
        new("Skill_93", p =>
        {
            p.Fill("M39 8 H45 V40 H39 Z M29 18 L37 11 V37 L29 30 Z");
            p.At(14, 24, -90, 0.66f, () => p.At(-24, -24, 0, 1, () => p.Fill(Pen.Flame)));
            p.Line("M7 10 H20 M7 38 H20", 3.6f, Pen.Quiet);
        }),
    ];
}
