using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The samples of a sound as its file stores them: 16-bit PCM, or blocks of 4-bit ADPCM.</summary>
internal sealed class SoundData
{
    public static readonly SoundData Empty = new() { Channels = 1, Rate = 44100, Bytes = default, Frames = 0 };

    public required int Channels { get; init; }
    public required int Rate { get; init; }
    public required ReadOnlyMemory<byte> Bytes { get; init; }

    /// <summary>A frame is one sample for each channel.</summary>
    public required int Frames { get; init; }

    /// <summary>The length of a compressed block in bytes; 0 for PCM.</summary>
    public int BlockSize { get; init; }
    public int FramesPerBlock => Adpcm.FramesPerBlock(BlockSize, Channels);

    public double Length => (double)Frames / Rate;

    public ReadOnlySpan<short> PcmSamples => MemoryMarshal.Cast<byte, short>(Bytes.Span);

    public short[] ToSamples()
    {
        if (BlockSize == 0)
            return PcmSamples[..(Frames * Channels)].ToArray();
        var perBlock = FramesPerBlock * Channels;
        var samples = new short[Bytes.Length / BlockSize * perBlock];
        for (int from = 0, to = 0; from < Bytes.Length; from += BlockSize, to += perBlock)
            Adpcm.Decode(Bytes.Span.Slice(from, BlockSize), Channels, samples.AsSpan(to));
        return samples[..(Frames * Channels)];
    }
}
