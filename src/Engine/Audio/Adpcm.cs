/*
 * Packs 16-bit samples into four bits each and unpacks them again. Encode and Decode both advance
 * a State per channel through Next, so the encoder predicts from the very value that the decoder
 * will have, and rounding errors do not pile up. Each block's header stores a sample and a step
 * index per channel, which is all the state that Decode needs.
 */
using System.Buffers.Binary;

namespace Engine;

/// <summary>
/// IMA ADPCM: each sample is a 4-bit difference from the last, in steps that adapt to the signal.
/// Blocks stand alone, so that playing can begin at any of them.
/// </summary>
internal static class Adpcm
{
    private static readonly int[] Steps =
    [
        7, 8, 9, 10, 11, 12, 13, 14, 16, 17, 19, 21, 23, 25, 28, 31, 34, 37, 41, 45, 50, 55, 60, 66, 73, 80, 88, 97, 107, 118, 130, 143,
        157, 173, 190, 209, 230, 253, 279, 307, 337, 371, 408, 449, 494, 544, 598, 658, 724, 796, 876, 963, 1060, 1166, 1282, 1411, 1552,
        1707, 1878, 2066, 2272, 2499, 2749, 3024, 3327, 3660, 4026, 4428, 4871, 5358, 5894, 6484, 7132, 7845, 8630, 9493, 10442, 11487,
        12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794, 32767,
    ];

    /// <summary>
    /// Indexed by a code's lower three bits: small differences shrink the step slowly, large ones
    /// raise it fast.
    /// </summary>
    private static readonly int[] StepChanges = [-1, -1, -1, -1, 2, 4, 6, 8];

    /// <summary>One channel's predictor.</summary>
    private struct State
    {
        /// <summary>
        /// Sample is the last reconstructed value, not the true one; Step is an index into Steps,
        /// not a size.
        /// </summary>
        public int Sample, Step;

        public short Next(int code)
        {
            var step = Steps[Step];
            // The sum comes to about step * (magnitude + 0.5) / 4. For a step of 16 and code 5 it
            // is 2 + 16 + 4 = 22.
            var delta = step >> 3;
            if ((code & 4) != 0)
                delta += step;
            if ((code & 2) != 0)
                delta += step >> 1;
            if ((code & 1) != 0)
                delta += step >> 2;
            Sample = Math.Clamp((code & 8) != 0 ? Sample - delta : Sample + delta, short.MinValue, short.MaxValue);
            Step = Math.Clamp(Step + StepChanges[code & 7], 0, Steps.Length - 1);
            return (short)Sample;
        }

        /// <summary>The code that comes nearest to a sample.</summary>
        public readonly int CodeFor(int sample)
        {
            var delta = sample - Sample;
            // With a step of 16 and a difference of -22, 88 / 16 gives 5, and the sign bit makes
            // it 13.
            var code = Math.Min(Math.Abs(delta) * 4 / Steps[Step], 7);
            return delta < 0 ? code | 8 : code;
        }
    }

    /// <summary>
    /// Each byte after the header holds two codes, and the header's own sample adds one frame: 36
    /// bytes of mono give 32 * 2 + 1 = 65.
    /// </summary>
    public static int FramesPerBlock(int blockSize, int channels) => blockSize == 0 ? 0 : (blockSize / channels - 4) * 2 + 1;

    /// <summary>A block begins with each channel's first sample and step; then the channels are interleaved, eight codes each.</summary>
    public static void Decode(ReadOnlySpan<byte> block, int channels, Span<short> samples)
    {
        for (var channel = 0; channel < channels; channel++)
        {
            // The step index is capped so that a corrupt header cannot reach past the table.
            var state = new State
            {
                Sample = BinaryPrimitives.ReadInt16LittleEndian(block[(channel * 4)..]),
                Step = Math.Min((int)block[channel * 4 + 2], Steps.Length - 1),
            };
            samples[channel] = (short)state.Sample;
            var at = channel + channels;
            // In stereo the headers fill bytes 0 to 7; the first channel's codes then start at
            // byte 8 and the second's at 12, each continuing 8 bytes further on.
            for (var from = (channels + channel) * 4; from + 4 <= block.Length; from += channels * 4)
            {
                var codes = BinaryPrimitives.ReadUInt32LittleEndian(block[from..]);
                for (var i = 0; i < 8; i++, at += channels, codes >>= 4)
                    samples[at] = state.Next((int)codes & 15);
            }
        }
    }

    /// <summary>The last block is padded with silence.</summary>
    public static byte[] Encode(ReadOnlySpan<short> samples, int channels, int blockSize)
    {
        var frames = samples.Length / channels;
        var perBlock = FramesPerBlock(blockSize, channels);
        // Rounds up to whole blocks: 100 frames at 65 per block take two.
        var bytes = new byte[(frames + perBlock - 1) / perBlock * blockSize];
        // Declared outside the loop so that each channel's step carries over into the next block,
        // while Sample is set anew there.
        Span<State> states = stackalloc State[channels];
        for (int first = 0, start = 0; first < frames; first += perBlock, start += blockSize)
        {
            var block = bytes.AsSpan(start, blockSize);
            for (var channel = 0; channel < channels; channel++)
            {
                ref var state = ref states[channel];
                state.Sample = samples[first * channels + channel];
                BinaryPrimitives.WriteInt16LittleEndian(block[(channel * 4)..], (short)state.Sample);
                block[channel * 4 + 2] = (byte)state.Step;
                var frame = first + 1;
                for (var to = (channels + channel) * 4; to + 4 <= blockSize; to += channels * 4)
                {
                    var codes = 0u;
                    for (var i = 0; i < 8; i++, frame++)
                    {
                        var code = state.CodeFor(frame < frames ? samples[frame * channels + channel] : 0);
                        // Advances by the code just chosen, exactly as the decoder will.
                        state.Next(code);
                        codes |= (uint)code << (i * 4);
                    }
                    BinaryPrimitives.WriteUInt32LittleEndian(block[to..], codes);
                }
            }
        }
        return bytes;
    }
}
