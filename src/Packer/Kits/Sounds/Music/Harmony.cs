using Vyr;

namespace Packer;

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

    /// <summary>Every note as near to a pitch as it can be. That gives the smoothest voice leading.</summary>
    public static int[] Close(string chord, int around) =>
        [.. Rooted(chord, around).Select(note => Nearest(note % 12, around)).Order()];

    private static int Nearest(int step, int around) => step + 12 * (int)MathF.Round((around - step) / 12f);
}
