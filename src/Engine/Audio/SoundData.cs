using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The samples of a sound as they lie in its file: 16 bits each, or four bits each in blocks.</summary>
internal sealed class SoundData
{
    public static readonly SoundData Empty = new() { Channels = 1, Rate = 44100, Bytes = default, Frames = 0 };

    public required int Channels { get; init; }
    public required int Rate { get; init; }
    public required ReadOnlyMemory<byte> Bytes { get; init; }

    /// <summary>A frame is one sample for each channel.</summary>
    public required int Frames { get; init; }

    /// <summary>The length of a compressed block in bytes; 0 when the samples are plain.</summary>
    public int BlockSize { get; init; }
    public int FramesPerBlock => Adpcm.FramesPerBlock(BlockSize, Channels);

    public double Length => (double)Frames / Rate;

    public ReadOnlySpan<short> PlainSamples => MemoryMarshal.Cast<byte, short>(Bytes.Span);

    public short[] ToSamples()
    {
        if (BlockSize == 0)
            return PlainSamples[..(Frames * Channels)].ToArray();
        var perBlock = FramesPerBlock * Channels;
        var samples = new short[Bytes.Length / BlockSize * perBlock];
        for (int from = 0, to = 0; from < Bytes.Length; from += BlockSize, to += perBlock)
            Adpcm.Decode(Bytes.Span.Slice(from, BlockSize), Channels, samples.AsSpan(to));
        return samples[..(Frames * Channels)];
    }
}
