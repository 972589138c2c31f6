using static Packer.Sounds.Instruments;

namespace Packer.Sounds;

/// <summary>
/// Music for fights. Each piece has a second one of the same length, tempo and chords that plays on top while the fight is hot;
/// both leave the midrange to the shots.
/// </summary>
internal static class BattleMusic
{
    private const float Tempo = 110, BeachTempo = 114, HillTempo = 108, BossTempo = 96;

    private const string Chords = """
        Dm Dm Bb C   Dm Dm Gm A
        Dm Dm Bb C   Dm F  Gm A
        Bb C  Dm F   Gm Bb C  A7
        Dm Dm Bb C   Gm Bb A  A7
        """;

    private const string BeachChords = """
        Am Am F  G   Am C  G  E
        Am Am F  G   Am C  F  E7
        F  G  Am C   Dm F  E  E7
        """;

    private const string HillChords = """
        Em Em D  C   Em G  Am B7
        Em D  C  B7  Em D  Am B7
        C  D  Em Em  Am C  B  B7
        """;

    private const string BossChords = """
        Cm Cm Ab Bb  Cm Cm Db Db
        Cm Eb Ab Bb  Fm Ab G  G7
        Ab Bb Cm Cm  Fm Db G  G7
        """;

    public static byte[] Battle()
    {
        var song = new Song(Tempo, 0, 1.2f, Chords)
            .Roots(Growl, "0.00 .0.0 0.00 .02.  0.00 .0.0 0.03 .02.", "D2", new(0.34f, Room: 0.02f))
            .Beat(Drums.Kick, "X..x ..x. X... ..x.  X..x ..x. X.x. ....", new(0.48f, Room: 0.02f))
            .Beat(Drums.Snare, ".... X... .... X..o  .... X..o .o.. X.oo", new(0.5f, Room: 0.15f))
            .Beat(Drums.Hat, "x.oo x.oo x.oo x.oo", new(0.26f, 0.35f, 0.03f))
            .Beat(Drums.Barrel, "X... .... .... ....  X... .... ..x. x...", new(0.22f, Room: 0.25f));
        song.Bars(5, 16).Chords(Staccato, "0.12 .010 .12. 1020", "A3", new(0.42f, -0.4f, 0.2f));
        song.Bars(9, 16).Tune(Lead, """
            D4 - - F4 - - E4 - | D4 - - A3 - - . . | F4 - - G4 - - F4 - | E4 - - C4 - - . .
            D4 - - F4 - - A4 - | C5 - - A4 - - . . | Bb4 - - A4 - - G4 - | A4 - - - - - . .
            """, new(0.42f, 0.2f, 0.3f));
        song.Bars(17, 24)
            .Chords(Strings, "#--- ---- ---- ---.", "F4", new(0.28f, IsWide: true, Room: 0.3f))
            .Beat(() => Drums.Tom(98), "..x. .x.. ..x. ....  ..x. .x.. .... x.x.", new(0.4f, -0.4f, 0.2f))
            .Beat(() => Drums.Tom(73), ".... ...x .... .x..  .... ...x .... .x.x", new(0.45f, 0.4f, 0.2f));
        song.Bars(25, 32)
            .Chords(Staccato, "0.12 .010 .12. 1020", "A3", new(0.42f, -0.4f, 0.2f))
            .Chords(Staccato, "2... 1... 2... 1.0.", "A4", new(0.28f, 0.5f, 0.3f))
            .Tune(Lead, """
                A4 - - D5 - - C5 - | A4 - - F4 - - . . | Bb4 - - D5 - - C5 - | G4 - - E4 - - . .
                Bb4 - - D5 - - G4 - | F4 - - Bb4 - - D5 - | C#5 - - - A4 - - - | E4 - - - - - . .
                """, new(0.38f, 0.2f, 0.3f));
        foreach (var bar in (int[])[9, 17, 25])
            song.At(bar, Drums.Crash(), new(0.22f, -0.3f, 0.2f));
        return song.Finish(-22);
    }

    /// <summary>Brass and rolling drums over <see cref="Battle"/>.</summary>
    public static byte[] Danger()
    {
        var song = new Song(Tempo, 0, 1.4f, Chords)
            .Chords(Brass, "#-.. ..#- .... #...  #-.. ..#- --.. ....", "D4", new(0.4f, IsWide: true, Room: 0.25f))
            .Roots(Brass, "0--- --.. 0--- ..0.", "D2", new(0.28f, Room: 0.2f))
            .Beat(Drums.Barrel, "X..x ..x. .x.. x.x.", new(0.28f, 0.2f, 0.25f))
            .Beat(Drums.Snare, "oooo .oo. oooo .oox", new(0.26f, -0.3f, 0.2f));
        song.Bars(1, 8).Tune(Brass, """
            D4 - - - - - A3 - | D4 - - E4 F4 - - - | F4 - - - - - D4 - | E4 - - - - - . .
            D4 - - - - - A3 - | F4 - - G4 A4 - - - | Bb4 - - A4 - - G4 - | A4 - - - - - . .
            """, new(0.44f, 0.15f, 0.3f));
        song.Bars(17, 24).Tune(Brass, """
            F4 - - - D4 - - - | G4 - - - E4 - - - | A4 - - - F4 - - - | A4 - - - C5 - - -
            Bb4 - - - G4 - - - | D5 - - - Bb4 - - - | C5 - - - - - G4 - | A4 - - - - - . .
            """, new(0.44f, 0.15f, 0.3f));
        return song.Finish(-27);
    }

    /// <summary>A work song of the ship breakers, whose hammers keep the beat.</summary>
    public static byte[] Beach()
    {
        var song = new Song(BeachTempo, 0, 1.2f, BeachChords)
            .Roots(Growl, "0..0 .0.. 0.0. ..2.  0..0 .0.. 0.0. 2.0.", "D2", new(0.34f, Room: 0.02f))
            .Beat(Drums.Kick, "X... x..x X... ..x.  X... x..x X.x. ....", new(0.48f, Room: 0.02f))
            .Beat(Drums.Snare, ".... X... .... X..o  .... X... ..o. X.oo", new(0.46f, Room: 0.15f))
            .Beat(Drums.Anvil, "...x .... ..x. ....  ...x .... ..x. x...", new(0.15f, 0.45f, 0.25f))
            .Beat(Drums.Shaker, "x.oo x.oo x.oo x.oo", new(0.3f, -0.35f, 0.03f));
        song.Bars(5, 16).Chords(Guitar, "0.12 .01. 0.12 .21.", "A3", new(0.38f, -0.4f, 0.15f));
        song.Bars(9, 16).Tune(Lead, """
            A4 - - C5 - - B4 A4 | E4 - - - A4 - . . | A4 - - C5 - - A4 - | B4 - - D5 - - . .
            E5 - - C5 - - B4 - | C5 - - G4 - - . . | A4 - C5 - F4 - A4 - | B4 - - G#4 - - . .
            """, new(0.38f, 0.2f, 0.3f));
        song.Bars(17, 24)
            .Chords(Strings, "#--- ---- ---- ---.", "E4", new(0.28f, IsWide: true, Room: 0.3f))
            .Chords(Marimba, "0.2. 1.2. 0.2. 1.2.", "A4", new(0.26f, 0.4f, 0.2f))
            .Beat(() => Drums.Tom(98), "..x. .x.. ..x. ....  ..x. .x.. .... x.x.", new(0.36f, -0.4f, 0.2f));
        foreach (var bar in (int[])[9, 17])
            song.At(bar, Drums.Crash(), new(0.22f, -0.3f, 0.2f));
        return song.Finish(-22);
    }

    /// <summary>Brass, and twice as many hammers, over <see cref="Beach"/>.</summary>
    public static byte[] BeachDanger()
    {
        var song = new Song(BeachTempo, 0, 1.4f, BeachChords)
            .Chords(Brass, "#-.. ..#- .... #-..  #-.. ..#- --.. ....", "C4", new(0.4f, IsWide: true, Room: 0.25f))
            .Roots(Brass, "0--- --.. 0--- ..0.", "D2", new(0.28f, Room: 0.2f))
            .Beat(Drums.Barrel, "X..x ..x. .x.. x.x.", new(0.28f, 0.2f, 0.25f))
            .Beat(Drums.Anvil, "x... ..x. x... .x..", new(0.14f, -0.45f, 0.25f));
        song.Bars(17, 24).Tune(Brass, """
            C5 - - - A4 - - - | D5 - - - B4 - - - | C5 - - - E5 - - - | G4 - - - C5 - - -
            A4 - - - D5 - - - | C5 - - - A4 - - - | B4 - - - - - G#4 - | E4 - - - - - . .
            """, new(0.44f, 0.15f, 0.3f));
        return song.Finish(-27);
    }

    /// <summary>An evening dance: guitars, castanets and hand drums.</summary>
    public static byte[] Hill()
    {
        var song = new Song(HillTempo, 0, 1.5f, HillChords)
            .Roots(Growl, "0..0 ..0. 0... 0.2.  0..0 ..0. 0..2 ..2.", "E2", new(0.34f, Room: 0.02f))
            .Beat(Drums.Kick, "X..x ..X. .... x...  X..x ..X. x..x ....", new(0.48f, Room: 0.02f))
            .Beat(Drums.Snare, ".... X... .... X..o  .... X... ..o. X.o.", new(0.42f, Room: 0.15f))
            .Beat(Drums.Rim, "x..x ..x. x.xx x...  x..x ..x. xxx. x...", new(0.3f, 0.45f, 0.25f))
            .Beat(Drums.Shaker, "x.ox x.ox x.ox x.ox", new(0.3f, -0.35f, 0.05f));
        song.Bars(3, 16).Chords(Guitar, "0.12 ..2. 0.1. 2.1.", "B3", new(0.4f, -0.4f, 0.2f));
        song.Bars(9, 16).Tune(Lead, """
            B4 - - E5 - D5 B4 - | A4 - - D5 - C5 A4 - | G4 - - C5 - B4 G4 - | F#4 - A4 B4 - - . .
            E5 - - G5 - F#5 E5 - | D5 - - F#5 - E5 D5 - | C5 - B4 A4 - C5 E5 - | D#5 - - B4 - - . .
            """, new(0.38f, 0.2f, 0.3f));
        song.Bars(17, 24)
            .Chords(Strings, "#--- ---- ---- ---.", "G4", new(0.28f, IsWide: true, Room: 0.3f))
            .Chords(Guitar, "0.2. 1.2. 0.2. 1.21", "E4", new(0.34f, 0.4f, 0.2f))
            .Beat(() => Drums.Tom(110), "x..x ..x. .... x.x.  x..x ..x. ..x. xxx.", new(0.36f, -0.4f, 0.2f));
        foreach (var bar in (int[])[9, 17])
            song.At(bar, Drums.Crash(), new(0.2f, -0.3f, 0.2f));
        return song.Finish(-22);
    }

    /// <summary>Brass and rolling drums over <see cref="Hill"/>.</summary>
    public static byte[] HillDanger()
    {
        var song = new Song(HillTempo, 0, 1.5f, HillChords)
            .Chords(Brass, "#-.. ..#- .... #-..  #-.. ..#- #-.. ....", "B3", new(0.4f, IsWide: true, Room: 0.25f))
            .Roots(Brass, "0--- --.. 0--- ..0.", "E2", new(0.28f, Room: 0.2f))
            .Beat(Drums.Barrel, "X..x ..x. x..x x.x.", new(0.28f, 0.2f, 0.25f))
            .Beat(Drums.Snare, "oooo .oo. oooo .oox", new(0.24f, -0.3f, 0.2f));
        song.Bars(17, 24).Tune(Brass, """
            E5 - - - C5 - - - | F#5 - - - D5 - - - | G5 - - - E5 - - - | B4 - - - E5 - - -
            C5 - - - A4 - - - | G4 - - - E5 - - - | D#5 - - - - - B4 - | A4 - - F#4 - - . .
            """, new(0.42f, 0.15f, 0.3f));
        return song.Finish(-27);
    }

    public static byte[] Boss()
    {
        var song = new Song(BossTempo, 0, 1.9f, BossChords)
            .Beat(Drums.Barrel, "X... x.x. X... ..xx  X... x.x. X.x. x.xx", new(0.3f, Room: 0.25f))
            .Beat(Drums.Kick, "X... .... X... ....", new(0.3f, Room: 0.02f))
            .Beat(Drums.Anvil, ".... X... .... X...", new(0.2f, 0.4f, 0.3f))
            .Roots(Growl, "0.0. 0..0 .0.0 3.2.", "C2", new(0.28f, Room: 0.03f))
            .Roots(Brass, "0--- ---- --.. 0-0-", "C2", new(0.4f, Room: 0.25f));
        song.Bars(9, 16).Chords(Brass, ".... ..#- .... #-#.", "G3", new(0.34f, IsWide: true, Room: 0.25f));
        song.Bars(5, 24).Chords(Staccato, "0.0. 1.0. 0.0. 2.1.", "C4", new(0.4f, -0.35f, 0.2f));
        song.Bars(17, 24).Tune(Brass, """
            C4 - - - Eb4 - - - | D4 - - - Bb3 - - - | C4 - - - - - G3 - | Eb4 - - - - - . .
            F4 - - - Ab4 - - - | F4 - - - Db4 - - - | D4 - - - B3 - - - | G3 - - - - - . .
            """, new(0.44f, 0.2f, 0.3f));
        return song.Finish(-22);
    }

    /// <summary>A choir and faster drums over <see cref="Boss"/>.</summary>
    public static byte[] BossDanger()
    {
        var song = new Song(BossTempo, 0, 2.2f, BossChords)
            .Chords(Choir, "#--- ---- ---- ---.", "G4", new(0.34f, IsWide: true, Room: 0.35f))
            .Chords(Staccato, "0212 0212 0212 0212", "G4", new(0.18f, 0.4f, 0.2f))
            .Beat(() => Drums.Tom(87), "x.xx .xx. x.xx .xxx", new(0.4f, -0.35f, 0.2f))
            .Beat(Drums.Snare, ".... X... .... X.oo", new(0.3f, Room: 0.25f));
        foreach (var bar in (int[])[1, 9, 17])
            song.At(bar, Drums.Crash(), new(0.2f, 0.3f, 0.3f));
        return song.Finish(-27);
    }
}
