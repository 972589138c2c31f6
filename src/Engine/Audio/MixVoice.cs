namespace Engine;

/// <summary>One sound in the mixer: read, resampled, faded.</summary>
internal sealed class MixVoice
{
    /// <summary>Cubic interpolation between two samples needs one more on either side.</summary>
    private const int Taps = 4;
    public const double MaxStep = 8;
    public const int WindowLength = (int)(Mixer.BlockLength * MaxStep) + Taps + 1;

    private readonly SoundReader reader = new();
    private readonly Vector2[] history = new Vector2[Taps];
    private double phase, rate;

    public float Gain { get; private set; }
    public bool IsSounding { get; private set; }
    public float Pitch { get; set; }
    public bool Loops { set => reader.Loops = value; }

    public void Start(in MixCommand command, double from)
    {
        var data = command.Data!;
        var first = (int)(from * data.Rate);
        reader.Start(data, first, command.Loops);
        rate = (double)data.Rate / Mixer.Rate;
        phase = 0;
        history[0] = default;
        reader.Read(history.AsSpan(1));
        // A sound keeps its attack. One that resumes in the middle fades in, or it would click; so does a loop, which has no beginning.
        Gain = first == 0 && !command.Loops ? command.Gain : 0;
        IsSounding = true;
    }

    /// <summary>Adds the next block; the gain ramps to its new value across it.</summary>
    public void AddTo(Span<Vector2> block, Span<Vector2> window, float gain, bool ends = false)
    {
        var step = Math.Min(rate * Pitch, MaxStep);
        var end = phase + step * block.Length;
        var moved = (int)end;
        history.CopyTo(window);
        reader.Read(window.Slice(Taps, moved));

        var change = (gain - Gain) / block.Length;
        for (var i = 0; i < block.Length; i++)
        {
            var place = phase + step * i;
            var at = (int)place;
            block[i] += CatmullRom(window.Slice(at, Taps), (float)(place - at)) * (Gain + change * i);
        }
        Gain = gain;
        phase = end - moved;
        window.Slice(moved, Taps).CopyTo(history);
        if (ends || reader.Overrun >= Taps)
            Stop();
    }

    /// <summary>Adds the next block as the last one was.</summary>
    public void GoOn(Span<Vector2> block, Span<Vector2> window)
    {
        if (IsSounding)
            AddTo(block, window, Gain);
    }

    public void Stop()
    {
        IsSounding = false;
        reader.Stop();
    }

    private static Vector2 CatmullRom(ReadOnlySpan<Vector2> p, float t)
    {
        var c = (p[2] - p[0]) * 0.5f;
        var a = (p[1] - p[2]) * 1.5f + (p[3] - p[0]) * 0.5f;
        var b = p[0] - p[1] * 2.5f + p[2] * 2 - p[3] * 0.5f;
        return ((a * t + b) * t + c) * t + p[1];
    }
}
