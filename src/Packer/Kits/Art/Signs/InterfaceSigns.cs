namespace Packer.Art;

/// <summary>Icons of the lobby's buttons, tabs and rows.</summary>
internal static class InterfaceSigns
{
    public static readonly Sign[] All =
    [
        // Navigation
        new("Back", p => p.Line("M29 9 L14 24 L29 39", 5.2f)),
        new("Forward", p => p.Line("M19 9 L34 24 L19 39", 5.2f)),
        new("Up", p => p.Line("M9 30 L24 15 L39 30", 5.2f)),
        new("Down", p => p.Line("M9 18 L24 33 L39 18", 5.2f)),
        new("Close", p => p.Line("M11 11 L37 37 M37 11 L11 37", 5.2f)),
        new("Check", p => p.Line("M8 25 L19.5 36 L40 13", 5.4f)),
        new("Plus", p => p.Line("M24 9 V39 M9 24 H39", 5.4f)),
        new("Menu", p => p.Line("M8 13 H40 M8 24 H40 M8 35 H40", 4.8f)),
        new("More", p =>
        {
            p.Disc(10, 24, 4.6f);
            p.Disc(24, 24, 4.6f);
            p.Disc(38, 24, 4.6f);
        }),
        new("Home", p =>
        {
            p.Fill("M24 5 L44 23 H38 V42 H28.5 V30 H19.5 V42 H10 V23 H4 Z");
        }),
        new("Exit", p =>
        {
            p.Line("M21 7 H10 C9 7 8 8 8 9 V39 C8 40 9 41 10 41 H21", 4.4f);
            p.Line("M18 24 H40 M31 14 L41 24 L31 34", 4.6f);
        }),
        new("Settings", p => p.Gear(24, 24, 20.5f, 8, 6.6f)),
        new("Share", p =>
        {
            p.Line("M12 24 L35 11 M12 24 L35 37", 3.8f);
            p.Disc(12, 24, 6.4f);
            p.Disc(36, 10.5f, 6.4f);
            p.Disc(36, 37.5f, 6.4f);
        }),
        new("Search", p =>
        {
            p.Ring(20, 20, 12.5f, 4.8f);
            p.Line("M30 30 L41 41", 6);
        }),
        new("Edit", p =>
        {
            p.Fill("M8 40 L10.5 30 L31 9.5 L38.5 17 L18 37.5 Z M33.5 7 L36.5 4 L44 11.5 L41 14.5 Z");
        }),
        new("Copy", p =>
        {
            p.Line("M31 10 V7 H7 V33 H11", 4.2f, 0.65f);
            p.Fill("M17 15 H41 V42 H17 Z");
        }),
        new("Delete", p =>
        {
            p.Fill("M11 16 H37 L34.5 43 H13.5 Z");
            p.CutLine("M19.5 22 L20.3 37 M28.5 22 L27.7 37", 2.6f);
            p.Line("M8 10.5 H40 M19 6 H29", 4.2f);
        }),
        new("Refresh Reload", p =>
        {
            p.Line("M38 17 A16 16 0 1 0 40 26", 5);
            p.Fill("M42 5 V21 H27 Z");
        }),
        new("Swap Brawl_2", p =>
        {
            p.Line("M7 16 H37 M41 32 H11", 4.8f);
            p.Fill("M32 5.5 L43.5 16 L32 26.5 Z M16 21.5 L4.5 32 L16 42.5 Z");
        }),
        new("Download", p =>
        {
            p.Line("M24 5 V30 M13 20 L24 31 L35 20", 5);
            p.Line("M7 32 V41 H41 V32", 4.6f);
        }),

        // Row labels
        new("Info", p =>
        {
            p.Disc(24, 24, 19.5f);
            p.CutLine("M24 22.5 V34", 5);
            p.CutDisc(24, 14.5f, 2.6f);
        }),
        new("Help", p =>
        {
            p.Disc(24, 24, 19.5f);
            p.CutLine("M18 18.5 C18 10.5 30.5 10.5 30.5 18.5 C30.5 24 24 24 24 29", 4.2f);
            p.CutDisc(24, 36, 2.5f);
        }),
        new("Warning", p =>
        {
            p.Fill("M24 5 L45 41.5 H3 Z");
            p.CutLine("M24 19 V28.5", 4.6f);
            p.CutDisc(24, 35, 2.4f);
        }),
        new("Lock", p =>
        {
            p.Line("M14.5 22 V15.5 a9.5 9.5 0 0 1 19 0 V22", 4.8f);
            p.Fill("M8.5 22 H39.5 V42.5 H8.5 Z");
            p.CutDisc(24, 30, 3);
            p.CutLine("M24 31 V36", 3);
        }),
        new("Time", p =>
        {
            p.Ring(24, 24, 17.5f, 4.6f);
            p.Line("M24 13.5 V24 L31.5 29", 4.2f);
        }),
        new("Globe", p =>
        {
            p.Ring(24, 24, 18, 4);
            p.Line("M24 6 C12 16 12 32 24 42 C36 32 36 16 24 6 M7 18 H41 M7 30 H41", 3.2f);
        }),
        new("Eye", p =>
        {
            p.Line("M4 24 C12 9 36 9 44 24 C36 39 12 39 4 24 Z", 4.2f);
            p.Disc(24, 24, 6.6f);
        }),
        new("EyeOff", p =>
        {
            p.Line("M4 24 C12 9 36 9 44 24 C36 39 12 39 4 24 Z", 4.2f);
            p.Disc(24, 24, 6.6f);
            p.FrontLine("M8 41 L40 7", 4.4f);
        }),

        // Social and chat
        new("Person", p =>
        {
            p.Disc(24, 14, 9);
            p.Fill("M6 43 C6 31 14 26 24 26 C34 26 42 31 42 43 Z");
        }),
        new("Friends", p =>
        {
            p.Disc(34, 16, 6.6f, 0.65f);
            p.Fill("M28 40 H46 C46 31 41 26 33 26 Z", 0.65f);
            p.FrontDisc(18, 14.5f, 8.4f);
            p.Front("M2 42 C2 31 9 26 18 26 C27 26 34 31 34 42 Z");
        }),
        new("AddFriend", p =>
        {
            p.Disc(20, 14, 8.6f);
            p.Fill("M3 42 C3 31 10 26 20 26 C30 26 37 31 37 42 Z");
            p.Plus(38, 32);
        }),
        new("Group feats_5", p =>
        {
            p.Fill("M8 4 H12 V44 H8 Z");
            p.Fill("M15 6 C23 2 29 12 42 7 V29 C29 34 23 24 15 28 Z");
            p.Cut(Pen.Star(5, 28, 18, 7, 3));
        }),
        new("Chat", p =>
        {
            p.Fill("M5 8 H43 V34 H24 L13 43 V34 H5 Z");
            p.CutLine("M13 17 H35 M13 25 H28", 3.4f);
        }),
        new("UI_Battle_All", p =>
        {
            p.Fill("M4 7 H38 V29 H20 L11 37 V29 H4 Z");
            p.Front("M23 19 H45 V37 H40 V43 L33 37 H23 Z", 0.8f);
        }),
        new("UI_Battle_Team", p =>
        {
            p.Fill("M4 6 H44 V35 H25 L14 44 V35 H4 Z");
            p.Small(24, 20.5f, 0.45f, () => p.Cut(Pen.Shield));
        }),
        new("Mail", p =>
        {
            p.Fill("M4 9 H44 V39 H4 Z");
            p.CutLine("M5 12 L24 27 L43 12", 3);
        }),
        new("Bell", p =>
        {
            p.Fill("M24 6 C34 6 37 13 37 21 C37 29 39 31 42 35 H6 C9 31 11 29 11 21 C11 13 14 6 24 6 Z");
            p.Fill("M18.5 38.5 H29.5 C29.5 45 18.5 45 18.5 38.5 Z");
        }),
        new("Mic", p =>
        {
            p.Line("M24 11.5 V22", 13.5f);
            p.Line("M10.5 22 C10.5 40 37.5 40 37.5 22 M24 36 V43 M16 44 H32", 4);
        }),
        new("Speaker", p =>
        {
            p.Fill("M4 17 H12 L25 6 V42 L12 31 H4 Z");
            p.Line("M32 17 C36 21 36 27 32 31 M37.5 11 C45 18 45 30 37.5 37", 4.2f);
        }),

        // Lobby sections
        new("Heroes Achievement_8", p =>
        {
            p.Fill("M9 21 C9 9 15 4 24 4 C33 4 39 9 39 21 V31 L31 41 H17 L9 31 Z");
            p.Cut("M13.5 17.5 H34.5 L32.5 25.5 H15.5 Z");
            p.CutLine("M20 33 H28", 2.6f);
        }),
        new("Bag Achievement_10", p =>
        {
            p.Line("M17 13 V10 C17 3 31 3 31 10 V13", 4.2f);
            p.Fill("M9 21 C9 15 13 12.5 17 12.5 H31 C35 12.5 39 15 39 21 V43 H9 Z");
            p.Cut("M15 28 H33 V36 H15 Z");
            p.Line("M19 32 H29", 3, Pen.Quiet);
        }),
        new("Shop", p =>
        {
            p.Fill("M9 25 H39 V43 H9 Z");
            p.Cut("M14 29 H22 V37 H14 Z M27 29 H35 V44 H27 Z");
            p.Front("M8 5 H40 L45 17 C45 23 38.5 24 37 19 C36 24 28 24 26.5 19 H21.5 C20 24 12 24 11 19 C9.5 24 3 23 3 17 Z", 1, 1.4f);
        }),
        new("Tasks", p =>
        {
            p.Fill("M9 7 H39 V44 H9 Z");
            p.Front("M17 3 H31 V11 H17 Z", 1, 1.8f);
            p.CutLine("M15 21 L17.5 23.5 L22 18 M15 33 L17.5 35.5 L22 30 M26.5 21.5 H33 M26.5 33.5 H33", 2.8f);
        }),
        new("Trophy Achievement_2", p =>
        {
            p.Line("M11 10 H5 C5 19 8 23 14 24 M37 10 H43 C43 19 40 23 34 24", 3.8f);
            p.Fill("M12 5 H36 V16 C36 25 31 30 24 30 C17 30 12 25 12 16 Z M21.5 32 H26.5 V37 H21.5 Z M14 39 H34 V43.5 H14 Z");
        }),
        new("Medal feats_3 Help_12", p =>
        {
            p.Fill("M13 4 H22 L26 14 L20 19 Z M35 4 H26 L24.5 7.5 L29 18 Z", 0.7f);
            p.FrontDisc(24, 30, 13.5f);
            p.Cut(Pen.Star(5, 24, 30.3f, 8.4f, 3.8f));
        }),
        new("Gift Achievement_11", p =>
        {
            p.Fill("M4 15 H44 V23 H4 Z M7.5 25.5 H22 V43 H7.5 Z M26 25.5 H40.5 V43 H26 Z");
            p.Line("M24 14 C14 14 12 5 18 5 C22 5 24 10 24 14 C24 10 26 5 30 5 C36 5 34 14 24 14", 3.6f);
        }),
        new("Map Achievement_4", p =>
        {
            p.Fill("M4 10 L16 6 V38 L4 42 Z M18.5 6 L29.5 10 V42 L18.5 38 Z M32 10 L44 6 V38 L32 42 Z");
        }),
        new("Crown", p => p.Fill("M5 12 L15 21 L24 7 L33 21 L43 12 L39.5 34 H8.5 Z M8.5 37.5 H39.5 V42 H8.5 Z")),
        new("Star Achievement_6 Help_10", p => p.Fill(Pen.Star(5, 24, 25.5f, 21.5f, 9.6f))),
        new("Heart", p => p.Fill(Pen.Heart)),
        new("Shield", p => p.Fill(Pen.Shield)),
        new("Bolt Achievement_5 Brawl_3 Help_3", p => p.Fill(Pen.Bolt)),
        new("Book", p =>
            p.Fill("M4 8 C11 5.5 18 7 22.8 11 V42 C18 38 11 36.5 4 39 Z M44 8 C37 5.5 30 7 25.2 11 V42 C30 38 37 36.5 44 39 Z")),

        // Replays
        new("UI_Main_Video_1 Camera", p =>
        {
            p.Fill("M3 12 H31 V36 H3 Z M34 21 L45 14 V34 L34 27 Z");
        }),
        new("UI_Main_Video_2 Pause", p => p.Fill("M11 7 H20 V41 H11 Z M28 7 H37 V41 H28 Z")),
        new("UI_Main_Video_3 Record", p =>
        {
            p.Ring(24, 24, 18, 4);
            p.Disc(24, 24, 10);
        }),
        new("Play", p => p.Fill("M13 6 L41 24 L13 42 Z")),
        new("Stop", p => p.Fill("M10 10 H38 V38 H10 Z")),
    ];
}
