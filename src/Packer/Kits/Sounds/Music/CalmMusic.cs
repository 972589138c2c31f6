using static Packer.Sounds.Instruments;

namespace Packer.Sounds;

/// <summary>Music for the time between fights.</summary>
internal static class CalmMusic
{
    /// <summary>A calm harbour morning: strings, a harp, and now and then a gull.</summary>
    public static byte[] Login()
    {
        var song = new Song(68, 0, 2.6f, """
            Dadd9 Bm7 Gmaj7 A7sus  Dadd9 F#m7 Gmaj7 A7sus
            Bm7   Gmaj7 Dadd9 A    Bm7   Gmaj7 Em7  A7sus
            Dadd9 Bm7 Gmaj7 A7sus  Gmaj7 F#m7 Em7   A7sus
            """)
            .Chords(Pad, "#--- ---- ---- ----", "F4", new(0.34f, IsWide: true, Room: 0.25f))
            .Roots(Bass, "0--- ---- ---- ----  0--- ---- --.. 2---", "D2", new(0.34f))
            .Chords(Harp, "0.1. 2.3. 2.1. ....  0.1. 2.3. 4.3. 2...", "A4", new(0.3f, -0.3f, 0.35f));
        song.Bars(9, 16)
            .Chords(Strings, "#--- ---- ---- ---.", "A4", new(0.2f, IsWide: true, Room: 0.3f))
            .Tune(Flute, """
                D5 - - - F#5 - E5 D5 | B4 - - - - - . . | A4 - - B4 D5 - - - | C#5 - - - - - . .
                D5 - - - F#5 - G5 F#5 | D5 - - - B4 - - - | G4 - B4 - E5 - D5 - | D5 - - - - - . .
                """, new(0.3f, 0.2f, 0.5f));
        song.Bars(17, 24)
            .Chords(Strings, "#--- ---- ---- ---.", "D4", new(0.2f, IsWide: true, Room: 0.3f))
            .Tune(Kalimba, """
                F#5 - . D5 . - A4 - | B4 - . D5 . - . . | F#5 - . D5 . - B4 - | A4 - . - . . . .
                G5 - . F#5 . - D5 - | C#5 - . A4 . - . . | B4 - . E5 . - G5 - | E5 - - - . . . .
                """, new(0.3f, 0.3f, 0.5f));
        for (var wave = 0; wave < 6; wave++)
            song.At(1 + wave * 4, Surf(), new(0.1f, wave % 2 - 0.5f, 0.05f));
        foreach (var (bar, pan) in new[] { (3.6f, -0.7f), (4.1f, -0.5f), (12.7f, 0.8f), (20.4f, 0.5f), (20.8f, 0.7f) })
            song.At(bar, Gull(), new(0.05f, pan, 0.12f));
        return song.Finish(-17);
    }

    private static Sound Surf() => Sound.Noise(13).LowPass(new(300, 900, 5)).BandPass(500, 0.4f).Swell(5, 7);

    private static Sound Gull()
    {
        var cries = Sound.Silence(0);
        for (var i = 0; i < 3; i++)
            cries.Add(Sound.Fm(0.32f, new(SeededRandom.Around(1500, 0.1f), 950, 0.14f), 2, 0.8f)
                .Swell(0.05f, 0.2f), i * 0.36f, 1 - i * 0.2f);
        return cries.LowPass(2600);
    }

    /// <summary>A light groove that bears long stays in the menus.</summary>
    public static byte[] Lobby()
    {
        const string Verse = "Fmaj7 Dm7 Gm7 C9  Fmaj7 Am7 Bbmaj7 C7sus ";
        const string Theme = """
            A4 - C5 - . A4 G4 F4 | A4 - - - . . F4 G4 | Bb4 - A4 G4 - F4 D4 - | E4 - G4 - - - . .
            A4 - C5 - . D5 C5 A4 | G4 - E4 - - - . G4 | F4 - G4 A4 - Bb4 A4 - | G4 - - - - - . .
            """;
        const string Walk = "0--. .0-. 2-.. 0-2.  0--. .0-. ..2- 4-2.";
        var song = new Song(100, 0.16f, 1.4f, Verse + Verse + "Bbmaj7 C7 Am7 Dm7  Gm7 C7 Fmaj7 C7sus "
            + Verse + "Dm7 Am7 Bbmaj7 Fmaj7  Gm7 Am7 Bbmaj7 C7sus " + Verse);
        foreach (var (from, to) in new[] { (1, 32), (41, 48) })
        {
            song.Bars(from, to)
                .Roots(Bass, Walk, "F2", new(0.46f, Room: 0.03f))
                .Chords(Marimba, "0.2. 1.3. .2.1 3.2.  0.2. 1.3. 4.2. .3.1", "C5", new(0.4f, -0.35f, 0.2f))
                .Beat(Drums.SoftKick, "X... ..x. X... ....  X... ..x. X..x ....", new(0.5f, Room: 0.02f))
                .Beat(Drums.Rim, ".... X... .... X..o", new(0.34f, 0.2f, 0.2f))
                .Beat(Drums.Shaker, "x.ox x.ox x.ox x.ox", new(0.26f, 0.45f, 0.08f));
        }
        song.Bars(1, 16).Chords(Keys, "..#- --.. ..#- ....", "A3", new(0.2f, IsWide: true, Room: 0.2f));
        song.Bars(9, 16).Tune(Kalimba, Theme, new(0.52f, 0.25f, 0.3f));
        song.Bars(17, 24)
            .Chords(Pad, "#--- ---- ---- ----", "A3", new(0.24f, IsWide: true, Room: 0.25f))
            .Tune(Flute, """
                D5 - - - C5 - Bb4 - | C5 - - - Bb4 - G4 - | C5 - - - A4 - G4 - | F4 - - - - - A4 -
                Bb4 - - - A4 - G4 - | E4 - G4 - C5 - Bb4 - | A4 - - - - - . . | G4 - - - - - . .
                """, new(0.34f, 0.15f, 0.4f));
        song.Bars(25, 32)
            .Chords(Keys, "..#- --.. ..#- ..#.", "A3", new(0.22f, IsWide: true, Room: 0.2f))
            .Chords(Guitar, ".... #-.. .... #-..", "F4", new(0.13f, -0.5f, 0.2f))
            .Tune(Kalimba, Theme, new(0.5f, 0.25f, 0.3f))
            .Tune(Flute, Theme, new(0.16f, -0.1f, 0.4f), shift: 12);
        // The drums take a rest.
        song.Bars(33, 40)
            .Roots(Bass, "0--- ---- --.. 2---", "F2", new(0.4f, Room: 0.03f))
            .Chords(Harp, "0.1. 2.3. 4.3. 2.1.", "A4", new(0.34f, -0.3f, 0.3f))
            .Chords(Pad, "#--- ---- ---- ----", "A3", new(0.22f, IsWide: true, Room: 0.25f))
            .Beat(Drums.Shaker, "o..o x..o o..o x..o", new(0.22f, 0.45f, 0.1f))
            .Tune(Kalimba, """
                . . F5 - E5 - D5 - | E5 - C5 - . . . . | . . D5 - C5 - Bb4 - | C5 - A4 - . . . .
                . . Bb4 - C5 - D5 - | E5 - C5 - . . A4 - | D5 - - F5 - - D5 - | C5 - - - - - . .
                """, new(0.46f, 0.25f, 0.35f));
        song.Bars(41, 48)
            .Chords(Keys, "#--- --.. ..#- ....", "A3", new(0.2f, IsWide: true, Room: 0.2f))
            .Tune(Marimba, """
                C5 . A4 C5 . D5 . C5 | A4 . F4 A4 . . . . | Bb4 . G4 Bb4 . C5 . Bb4 | G4 . E4 G4 . . . .
                C5 . A4 C5 . F5 . E5 | E5 . . C5 . A4 . . | D5 . . Bb4 . D5 . F5 | G5 . . F5 . C5 . .
                """, new(0.5f, 0.3f, 0.3f), shift: 12);
        return song.Finish(-17);
    }

    /// <summary>A relaxed beat that leaves room for the player's shots.</summary>
    public static byte[] Training()
    {
        var song = new Song(86, 0.22f, 1.3f, """
            Cmaj9 Bm7 Am9 Gmaj7  Cmaj9 Bm7 Am7 D7sus
            Em7   Am7 Dm7 G7     Cmaj7 Am7 Bm7 Em7
            Cmaj9 Bm7 Am9 Gmaj7  Cmaj9 Bm7 Am7 D7sus
            """)
            .Chords(Keys, "#--- --.. ..#- ----  #--- --.# --.. ....", "E4", new(0.36f, IsWide: true, Room: 0.2f))
            .Roots(Bass, "0--- ..0- ..2- 0...  0--- ..0- 3-2- ....", "A1", new(0.46f, Room: 0.02f))
            .Beat(Drums.SoftKick, "X... ...x ..X. ....", new(0.5f, Room: 0.02f))
            .Beat(Drums.SoftSnare, ".... X... .... X...  .... X... .... X..o", new(0.42f, Room: 0.12f))
            .Beat(Drums.Hat, "x.x. x.xo x.x. x.x.", new(0.24f, 0.3f, 0.05f));
        song.Bars(5, 8)
            .Tune(Guitar, "E4 - G4 B4 - A4 G4 - | F#4 - D4 - - - . . | E4 - G4 A4 - C5 B4 - | A4 - - - . . . .", new(0.26f, -0.3f, 0.3f));
        song.Bars(9, 16).Tune(Marimba, """
            B4 - . G4 . E4 . G4 | A4 - . E4 . C4 . . | F4 - . A4 . D5 . C5 | B4 - . G4 . . . .
            E5 - . C5 . G4 . B4 | C5 - . A4 . E4 . . | D5 - . B4 . F#4 . A4 | G4 - . . . . . .
            """, new(0.4f, 0.3f, 0.3f));
        song.Bars(17, 24).Chords(Pad, "#--- ---- ---- ----", "G4", new(0.16f, IsWide: true, Room: 0.3f));
        return song.Finish(-21);
    }
}
