namespace Engine;

/// <summary>A sound or a piece of music. It stays as small as its file; whoever plays it decodes the stretch that is due.</summary>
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

    /// <summary>All samples, the channels taking turns: for whoever draws or measures a sound.</summary>
    public short[] ToSamples() => Data.ToSamples();

    public override void Release()
    {
        base.Release();
        Data = SoundData.Empty;
    }
}
