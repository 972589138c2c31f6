/*
 * Computes sine tones as interleaved 16-bit samples and wraps them as clips by way of a written
 * wave file, so a clip made here also passes through the file reader.
 */
namespace Engine.Tests;

/// <summary>Simple sounds to play and to compare.</summary>
internal static class Waves
{
    public static short[] Tone(float hertz, double seconds, int rate = 44100, int channels = 1, float volume = 0.5f)
    {
        var samples = new short[(int)(seconds * rate) * channels];
        // Integer division gives the samples of one frame the same moment: with two channels,
        // samples 6 and 7 both belong to frame 3.
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (short)(MathF.Sin(i / channels * hertz * MathF.Tau / rate) * volume * short.MaxValue);
        return samples;
    }

    public static AudioClip Clip(double seconds, float hertz = 220, bool compressed = false, int channels = 1, float volume = 0.5f) =>
        new("tone", WaveFile.Write(Tone(hertz, seconds, 44100, channels, volume), channels, 44100, compressed));
}
