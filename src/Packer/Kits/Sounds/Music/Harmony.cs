namespace Packer.Sounds;

/// <summary>Notes and chords by their usual names. A note is a MIDI number: 69 is A4, 440 Hz.</summary>
internal static class Harmony
{
    private static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["5"] = [0, 7, 12],
        ["7"] = [0, 4, 7, 10],
        ["9"] = [0, 4, 7, 10, 14],
        ["m7"] = [0, 3, 7, 10],
        ["m9"] = [0, 3, 7, 10, 14],
        ["maj7"] = [0, 4, 7, 11],
        ["maj9"] = [0, 4, 7, 11, 14],
        ["add9"] = [0, 4, 7, 14],
        ["6"] = [0, 4, 7, 9],
        ["sus"] = [0, 5, 7],
        ["7sus"] = [0, 5, 7, 10],
    };

    public static float Hertz(int note) => 440 * MathF.Pow(2, (note - 69) / 12f);

    public static float Hertz(string note) => Hertz(Note(note));

    /// <summary>"C4" is 60; "Bb3", "F#5".</summary>
    public static int Note(string name)
    {
        var (step, length) = Step(name);
        return step + 12 * (int.Parse(name[length..]) + 1);
    }

    private static (int Step, int Length) Step(string name)
    {
        var step = "C D EF G A B".IndexOf(name[0]);
        return name.Length > 1 && name[1] is '#' or 'b' ? (name[1] == '#' ? step + 1 : step - 1, 2) : (step, 1);
    }

    /// <summary>The chord's notes from its root upwards, the root as near to a pitch as it can be, for bass lines.</summary>
    public static int[] Rooted(string chord, int around)
    {
        var (step, length) = Step(chord);
        var root = Nearest(step, around);
        return [.. Kinds[chord[length..]].Select(distance => root + distance)];
    }

    /// <summary>
    /// The notes near a pitch, which gives smooth voice leading. Those that would rub, as sevenths and ninths do beside the root, move an
    /// octave away.
    /// </summary>
    public static int[] Close(string chord, int around)
    {
        IEnumerable<int[]> voicings = [[]];
        foreach (var note in Rooted(chord, around).Select(note => Nearest(note % 12, around)))
            voicings = voicings.SelectMany(others => new[] { note, note - 12, note + 12 }, (others, here) => (int[])[.. others, here]);
        return [.. voicings.MinBy(notes => notes.Sum(note => Math.Abs(note - around)) + Roughness(notes))!.Order()];
    }

    /// <summary>A semitone is never worth its place, not even an octave apart; a tone is, when the way around it is long.</summary>
    private static int Roughness(int[] notes) =>
        notes.Sum(low => notes.Sum(high => (high - low) switch { 1 or 13 => 100, 2 => 4, _ => 0 }));

    private static int Nearest(int step, int around) => step + 12 * (int)MathF.Round((around - step) / 12f);
}
