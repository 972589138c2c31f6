namespace Engine;

/// <summary>A sound or a piece of music. It stays compressed in memory; the mixer decodes each block as it is due.</summary>
public sealed class AudioClip : EngineObject
{
    public AudioClip(string name, byte[] wave)
    {
        Name = name;
        Data = WaveFile.Read(wave);
    }

    /// <summary>In seconds, at pitch 1.</summary>
    public float Length => (float)Data.Length;
    public int Channels => Data.Channels;
    public int SampleRate => Data.Rate;

    internal SoundData Data { get; private set; }

    /// <summary>All samples, decoded and interleaved, for drawing or measuring the sound.</summary>
    public short[] ToSamples() => Data.ToSamples();

    public override void Release()
    {
        base.Release();
        Data = SoundData.Empty;
    }
}
