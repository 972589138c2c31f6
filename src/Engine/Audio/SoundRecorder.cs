using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Runs a mixer without a sound device and keeps its output, so that the mix can be measured or saved.</summary>
/// <param name="includes">Asked once as each sound starts; with it the recording is a stem of the mix. Null includes everything.</param>
public sealed class SoundRecorder(Func<AudioSource, AudioClip, bool>? includes = null)
{
    public const int Rate = Engine.Mixer.Rate;

    private readonly MixBuffer commands = new();
    private readonly List<Vector2> frames = [];
    private readonly (int Number, bool IsIncluded)[] decisions = new (int, bool)[Voices.MaxCount];
    private double seconds;

    /// <summary>Left and right, from −1 to 1.</summary>
    public ReadOnlySpan<Vector2> Frames => CollectionsMarshal.AsSpan(frames);

    private Mixer Mixer => field ??= new(commands);

    /// <summary>Call after every frame of the host.</summary>
    public void Capture()
    {
        var snapshot = commands.Begin();
        Voices.Describe(snapshot);
        for (var i = 0; i < decisions.Length; i++)
        {
            if (!Includes(i))
                snapshot.Voices[i].Data = null;
        }
        commands.Publish();

        seconds += Clock.RealFrameTime;
        var start = frames.Count;
        CollectionsMarshal.SetCount(frames, (int)(seconds * Rate));
        Mixer.Mix(CollectionsMarshal.AsSpan(frames)[start..]);
    }

    /// <summary>The recording as a 16-bit stereo WAV file.</summary>
    public byte[] ToWave()
    {
        var samples = MemoryMarshal.Cast<Vector2, float>(Frames).ToArray();
        return WaveFile.Write(Array.ConvertAll(samples, sample => (short)(sample * short.MaxValue)), channels: 2, Rate);
    }

    private bool Includes(int index)
    {
        var voice = Voices.At(index);
        if (decisions[index].Number != voice.Command.Number)
        {
            var isIncluded = voice is { Source: { } source, Clip: { } clip } && (includes?.Invoke(source, clip) ?? true);
            decisions[index] = (voice.Command.Number, isIncluded);
        }
        return decisions[index].IsIncluded;
    }
}
