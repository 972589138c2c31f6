namespace Engine;

/// <summary>What should be heard of one voice. Another number is another sound; without data it fades out.</summary>
internal struct MixCommand
{
    public int Number;
    public SoundData? Data;
    public double From;
    public float Gain, Pitch;
    public bool Loops, IsPaused;
}

internal sealed class MixSnapshot
{
    public readonly MixCommand[] Voices = new MixCommand[Engine.Voices.Most];
    public float Gain;
    public volatile bool IsFresh;
}

/// <summary>
/// Hands whole sheets from the game to the mixer. Of three, each side owns one and the third lies between them,
/// so that neither ever waits and the mixer always finds the newest.
/// </summary>
internal sealed class MixBuffer
{
    private MixSnapshot writing = new(), between = new(), reading = new();

    public MixSnapshot Begin() => writing;

    public void Publish()
    {
        writing.IsFresh = true;
        writing = Interlocked.Exchange(ref between, writing);
    }

    public MixSnapshot Read()
    {
        if (Volatile.Read(ref between).IsFresh)
        {
            reading = Interlocked.Exchange(ref between, reading);
            reading.IsFresh = false;
        }
        return reading;
    }
}
