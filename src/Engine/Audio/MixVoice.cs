namespace Engine;

/// <summary>One sound in the mixer: read, resampled, faded.</summary>
internal sealed class MixVoice
{
    /// <summary>The curve between two samples needs one more on either side.</summary>
    private const int Around = 4;
    public const double FastestStep = 8;
    public const int WindowLength = (int)(Mixer.BlockLength * FastestStep) + Around + 1;

    private readonly SoundReader reader = new();
    private readonly Vector2[] around = new Vector2[Around];
    private double phase, rate;
    private float gain;

    public bool IsSounding { get; private set; }
    public float Pitch { get; set; }
    public bool Loops { set => reader.Loops = value; }

    public void Start(in MixCommand order)
    {
        var data = order.Data!;
        var first = (int)(order.From * data.Rate);
        reader.Start(data, first, order.Loops);
        rate = (double)data.Rate / Mixer.Rate;
        phase = 0;
        around[0] = default;
        reader.Read(around.AsSpan(1));
        // A beginning must keep its punch; in the middle of a sound a full first sample would click.
        gain = first == 0 ? order.Gain : 0;
        IsSounding = true;
    }

    /// <summary>Adds the next block; the gain moves to its new value on the way. A gain of 0 can end the voice.</summary>
    public void AddTo(Span<Vector2> block, Span<Vector2> window, float gain, bool ends = false)
    {
        var step = Math.Min(rate * Pitch, FastestStep);
        var end = phase + step * block.Length;
        var moved = (int)end;
        around.CopyTo(window);
        reader.Read(window.Slice(Around, moved));

        var change = (gain - this.gain) / block.Length;
        for (var i = 0; i < block.Length; i++)
        {
            var place = phase + step * i;
            var at = (int)place;
            block[i] += Between(window.Slice(at, Around), (float)(place - at)) * (this.gain + change * i);
        }
        this.gain = gain;
        phase = end - moved;
        window.Slice(moved, Around).CopyTo(around);
        if (ends || reader.Overrun >= Around)
            Stop();
    }

    public void Stop()
    {
        IsSounding = false;
        reader.Stop();
    }

    private static Vector2 Between(ReadOnlySpan<Vector2> p, float t)
    {
        var c = (p[2] - p[0]) * 0.5f;
        var a = (p[1] - p[2]) * 1.5f + (p[3] - p[0]) * 0.5f;
        var b = p[0] - p[1] * 2.5f + p[2] * 2 - p[3] * 0.5f;
        return ((a * t + b) * t + c) * t + p[1];
    }
}
