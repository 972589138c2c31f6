/*
 * Hands out a sound's frames in order from the position that Start sets. Read copies run after run
 * from Peek, which slices PCM directly or decodes one ADPCM block and keeps it until the position
 * enters another. Before Start and after Stop the sound is the empty one, so reads give silence.
 * MixVoice ends a voice by the count of silent frames.
 */
namespace Engine;

/// <summary>Decodes a sound into consecutive stereo frames, and into silence after its end.</summary>
internal sealed class SoundReader
{
    /// <summary>
    /// Maps -32768 to -1 and 32767 to just below 1.
    /// </summary>
    private const float Scale = 1f / 32768;

    private SoundData data = SoundData.Empty;
    private short[] block = [];
    /// <summary>
    /// The index of the block that the buffer holds, -1 for none, and the next frame to hand out.
    /// </summary>
    private int blockNumber, next;

    public bool Loops { get; set; }

    /// <summary>Frames that were asked for after the end.</summary>
    public int Overrun { get; private set; }

    public void Start(SoundData data, int frame, bool loops)
    {
        this.data = data;
        next = Math.Clamp(frame, 0, data.Frames);
        // The buffer may still hold the previous sound's block of the same number, so the first
        // Peek must decode.
        blockNumber = -1;
        Loops = loops;
        Overrun = 0;
        if (data.BlockSize > 0 && block.Length < data.FramesPerBlock * data.Channels)
            block = new short[data.FramesPerBlock * data.Channels];
    }

    /// <summary>Releases the sound's data.</summary>
    public void Stop() => Start(SoundData.Empty, 0, false);

    public void Read(Span<Vector2> to)
    {
        while (to.Length > 0)
        {
            if (next >= data.Frames)
            {
                // An empty sound must end here even if it loops, or the loop would never fill the
                // span.
                if (!Loops || data.Frames == 0)
                {
                    to.Clear();
                    Overrun += to.Length;
                    return;
                }
                next = 0;
            }
            var samples = Peek(Math.Min(to.Length, data.Frames - next));
            var frames = samples.Length / data.Channels;
            if (data.Channels == 1)
            {
                for (var i = 0; i < frames; i++)
                    to[i] = new(samples[i] * Scale);
            }
            else
            {
                for (var i = 0; i < frames; i++)
                    to[i] = new Vector2(samples[2 * i], samples[2 * i + 1]) * Scale;
            }
            to = to[frames..];
            next += frames;
        }
    }

    /// <summary>The samples from the present position on, up to the end of the decoded block.</summary>
    private ReadOnlySpan<short> Peek(int maxFrames)
    {
        if (data.BlockSize == 0)
            return data.PcmSamples.Slice(next * data.Channels, maxFrames * data.Channels);
        // With 505 frames per block, frame 1200 is frame 190 of block 2. The buffer may be longer
        // than this sound's blocks, so the run below is bounded by the block's frames, not by the
        // buffer.
        var (number, offset) = Math.DivRem(next, data.FramesPerBlock);
        if (number != blockNumber)
        {
            Adpcm.Decode(data.Bytes.Span.Slice(number * data.BlockSize, data.BlockSize), data.Channels, block);
            blockNumber = number;
        }
        return block.AsSpan(offset * data.Channels, Math.Min(maxFrames, data.FramesPerBlock - offset) * data.Channels);
    }
}
