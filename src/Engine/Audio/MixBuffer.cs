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
    private MixSnapshot _writing = new(), _between = new(), _reading = new();

    public MixSnapshot Begin() => _writing;

    public void Publish()
    {
        _writing.IsFresh = true;
        _writing = Interlocked.Exchange(ref _between, _writing);
    }

    public MixSnapshot Read()
    {
        if (Volatile.Read(ref _between).IsFresh)
        {
            _reading = Interlocked.Exchange(ref _between, _reading);
            _reading.IsFresh = false;
        }
        return _reading;
    }
}
