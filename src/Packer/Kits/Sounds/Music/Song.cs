namespace Packer.Sounds;

/// <summary>
/// A piece of music that loops. What rings on after the last bar, reverb included, is mixed into the first.
/// </summary>
/// <remarks>
/// Patterns have 16 steps to a bar and start over when they are through. "." is silence, "-" holds the note before.
/// Digits are notes of the bar's chord, counted from its lowest; # is the whole chord. Beats know x, X (loud) and o (soft).
/// Spaces are ignored.
/// </remarks>
internal sealed class Song
{
    private const int Steps = 16;

    private readonly string[] chords;
    private readonly float stepLength, swing, room;
    private readonly float[] left, right, toRoom;
    private readonly Dictionary<(Delegate, int Note, int Length, int Side), Sound> notes = [];
    private int from, to;

    /// <param name="swing">How late the notes between the eighths come, as a share of a step.</param>
    /// <param name="room">The reverb's decay time, in seconds.</param>
    /// <param name="chords">One for each bar; they make the length.</param>
    public Song(float beatsPerMinute, float swing, float room, string chords)
    {
        this.chords = chords.Split([' ', '\n', '\r', '|'], StringSplitOptions.RemoveEmptyEntries);
        stepLength = 60 / beatsPerMinute / 4;
        this.swing = swing;
        this.room = room;
        var length = (int)(this.chords.Length * Steps * stepLength * Sound.Rate);
        left = new float[length];
        right = new float[length];
        toRoom = new float[length];
        to = this.chords.Length;
    }

    /// <summary>What follows plays in these bars only, counted from 1, both included.</summary>
    public Song Bars(int from, int to)
    {
        this.from = from - 1;
        this.to = to;
        return this;
    }

    /// <summary>Accompaniment by pattern: the chord's notes close to a pitch.</summary>
    public Song Chords(Instrument instrument, string pattern, string around, Place place) =>
        Pattern(instrument, pattern, place, chord => Harmony.Close(chord, Harmony.Note(around)));

    /// <summary>The same from the root upwards.</summary>
    public Song Roots(Instrument instrument, string pattern, string around, Place place) =>
        Pattern(instrument, pattern, place, chord => Harmony.Rooted(chord, Harmony.Note(around)));

    private Song Pattern(Instrument instrument, string pattern, Place place, Func<string, int[]> notesOf)
    {
        pattern = WholeBars(pattern);
        for (var step = from * Steps; step < to * Steps; step++)
        {
            var at = (step - from * Steps) % pattern.Length;
            if (pattern[at] is '.' or '-')
                continue;
            var length = 1;
            while (at + length < pattern.Length && pattern[at + length] == '-')
                length++;
            var notes = notesOf(chords[step / Steps]);
            if (pattern[at] == '#')
            {
                foreach (var note in notes)
                    Note(instrument, note, step, length, place);
            }
            else
            {
                var (octaves, index) = Math.DivRem(pattern[at] - '0', notes.Length);
                Note(instrument, notes[index] + 12 * octaves, step, length, place);
            }
        }
        return this;
    }

    /// <summary>A tune in eighths: "A4 - . C5".</summary>
    public Song Tune(Instrument instrument, string notes, Place place, int shift = 0)
    {
        var words = notes.Split([' ', '\n', '\r', '|'], StringSplitOptions.RemoveEmptyEntries);
        if (notes.Split('|', '\n').Any(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries).Length != Steps / 2))
            throw new ArgumentException($"A bar of this tune has no {Steps / 2} eighths: {notes}");
        for (var i = 0; i < words.Length; i++)
        {
            if (words[i] is "." or "-")
                continue;
            var length = 1;
            while (i + length < words.Length && words[i + length] == "-")
                length++;
            Note(instrument, Harmony.Note(words[i]) + shift, from * Steps + i * 2, length * 2, place);
        }
        return this;
    }

    private static string WholeBars(string pattern)
    {
        var steps = pattern.Replace(" ", "");
        if (steps.Length % Steps != 0)
            throw new ArgumentException($"This pattern has {steps.Length} steps, no whole bars: {pattern}");
        return steps;
    }

    public Song Beat(Func<Sound> drum, string pattern, Place place)
    {
        pattern = WholeBars(pattern);
        var sound = drum();
        for (var step = from * Steps; step < to * Steps; step++)
        {
            var loud = pattern[(step - from * Steps) % pattern.Length] switch { 'X' => 1f, 'x' => 0.72f, 'o' => 0.4f, _ => 0 };
            if (loud > 0)
                Lay(sound, step, loud, place, 0);
        }
        return this;
    }

    /// <summary>A single sound at a bar, counted from 1.</summary>
    public Song At(float bar, Sound sound, Place place)
    {
        Lay(sound, (bar - 1) * Steps, 1, place, 0);
        return this;
    }

    private void Note(Instrument instrument, int note, int step, int length, Place place)
    {
        // The downbeat is accented most, then the other beats.
        var loud = step % Steps == 0 ? 1 : step % 4 == 0 ? 0.9f : 0.8f;
        for (var side = -1; side <= 1; side++)
        {
            if (side == 0 == place.IsWide)
                continue;
            if (!notes.TryGetValue((instrument, note, length, side), out var sound))
                notes[(instrument, note, length, side)] = sound = instrument(Harmony.Hertz(note), length * stepLength);
            Lay(sound, step, loud, place, side);
        }
    }

    private void Lay(Sound sound, float step, float loud, Place place, int side)
    {
        var late = (int)step % 2 == 1 ? swing * stepLength : 0;
        // Humanises timing and velocity.
        var start = (int)((step * stepLength + late + (SeededRandom.Next() + 1) * 0.002f) * Sound.Rate);
        var gain = place.Gain * SeededRandom.Around(loud, 0.06f);
        var (right, left) = MathF.SinCos((Math.Clamp(place.Pan + side * 0.8f, -1, 1) + 1) * MathF.PI / 4);
        var at = start % this.left.Length;
        foreach (var sample in sound.Samples)
        {
            this.left[at] += sample * gain * left;
            this.right[at] += sample * gain * right;
            toRoom[at] += sample * gain * place.Room;
            if (++at == this.left.Length)
                at = 0;
        }
    }

    /// <summary>Takes weight off the lowest octaves and gives the upper ones air, so that small loudspeakers play the piece too.</summary>
    private static float[] Equalize(float[] loop)
    {
        // The filters are primed with the last second, or the loop would have a seam.
        var all = new Sound([.. loop[^Sound.Rate..], .. loop]).HighPass(32);
        Sound Part() => new([.. all.Samples]);
        Sound upper = Part().HighPass(1300), lowest = Part().LowPass(120);
        return all.Add(upper, gain: 1.2f).Add(lowest, gain: -0.4f).Samples[Sound.Rate..];
    }

    public byte[] Finish(float level)
    {
        var reverb = new Reverb(room, 3200);
        // The first pass only primes the reverb.
        foreach (var sample in toRoom)
            reverb.Next(sample);
        for (var i = 0; i < left.Length; i++)
        {
            var (left, right) = reverb.Next(toRoom[i]);
            this.left[i] += left;
            this.right[i] += right;
        }
        return WaveFile.Write(Master.Music(Equalize(left), Equalize(right), level), 2, Sound.Rate, compressed: true);
    }
}

/// <summary>An instrument's place in the mix: gain, pan from left (−1) to right (1), reverb send, and doubling on both sides.</summary>
internal readonly record struct Place(float Gain, float Pan = 0, float Room = 0.15f, bool IsWide = false);
