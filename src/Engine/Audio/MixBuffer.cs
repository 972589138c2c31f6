namespace Engine;

/// <summary>The state of one voice for the mixer. A new number starts a new sound; without data the voice fades out.</summary>
internal struct MixCommand
{
    public int Number;
    public SoundData? Data;

    /// <summary>By <see cref="Mixer.Now"/>.</summary>
    public double Start;

    /// <summary>Seconds within the sound: where it starts, and where it is by now, for a mixer that missed the start.</summary>
    public double From, Place;
    public float Gain, Pitch;

    /// <summary>What is left of the gain after each block while the sound fades out; 0 otherwise.</summary>
    public float Decay;
    public bool Loops, IsPaused;
}

internal sealed class MixSnapshot
{
    public readonly MixCommand[] Voices = new MixCommand[Engine.Voices.MaxCount];
    public float Gain;
    public volatile bool IsFresh;
}

/// <summary>
/// A lock-free triple buffer from the game thread to the audio thread: neither ever waits, and the mixer reads the newest snapshot.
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
