/*
 * Turns WAV bytes into SoundData and samples into WAV bytes. The first Read walks the chunks,
 * remembers the format and frame count, and passes them to the second as soon as it meets the
 * samples, so both must come before the data chunk. The second checks the format, keeps ADPCM and
 * 16-bit mono or stereo as slices of the file's array, and sends the rest through ToShorts. Those
 * slices share memory with the array, so changing it later changes the sound. Write builds the
 * whole file in memory.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Reads and writes WAV files: integer or floating-point PCM with any number of channels, and IMA ADPCM.
/// </summary>
public static class WaveFile
{
    private const int Pcm = 1, Float = 3, Compressed = 0x11, Extensible = 0xFFFE;
    private const int BlockSizePerChannel = 1024;

    internal static SoundData Read(byte[] file)
    {
        ReadOnlySpan<byte> bytes = file;
        if (bytes.Length < 12 || !bytes[..4].SequenceEqual("RIFF"u8) || !bytes[8..12].SequenceEqual("WAVE"u8))
            throw new InvalidDataException("this is not a WAV file");
        ReadOnlySpan<byte> format = default;
        // Stands for no stated count; for ADPCM the capacity of the blocks then decides.
        var frames = int.MaxValue;
        for (var at = 12; at + 8 <= bytes.Length;)
        {
            var name = bytes.Slice(at, 4);
            at += 8;
            // A recorder that was cut off leaves a length beyond the end.
            var length = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(bytes[(at - 4)..]), (uint)(bytes.Length - at));
            if (name.SequenceEqual("fmt "u8))
                format = bytes.Slice(at, length);
            else if (name.SequenceEqual("fact"u8) && length >= 4)
                frames = (int)Math.Min(BinaryPrimitives.ReadUInt32LittleEndian(bytes[at..]), int.MaxValue);
            else if (name.SequenceEqual("data"u8))
                return Read(format, file.AsMemory(at, length), frames);
            // Chunks are padded to an even length: one of 5 bytes takes 6.
            at += length + (length & 1);
        }
        throw new InvalidDataException("the WAV file has no samples");
    }

    private static SoundData Read(ReadOnlySpan<byte> format, ReadOnlyMemory<byte> samples, int frames)
    {
        // Also catches samples that come before the format chunk, since the format is then still
        // empty.
        if (format.Length < 16)
            throw new InvalidDataException("the WAV file has no format chunk");
        int kind = BinaryPrimitives.ReadUInt16LittleEndian(format), channels = BinaryPrimitives.ReadUInt16LittleEndian(format[2..]);
        var rate = BinaryPrimitives.ReadInt32LittleEndian(format[4..]);
        int blockSize = BinaryPrimitives.ReadUInt16LittleEndian(format[12..]), bits = BinaryPrimitives.ReadUInt16LittleEndian(format[14..]);
        // The extensible format keeps the real kind in the first two bytes of its subformat, at
        // offset 24.
        if (kind == Extensible && format.Length >= 26)
            kind = BinaryPrimitives.ReadUInt16LittleEndian(format[24..]);
        // Zero channels would make the frame size below zero and the division by it fail.
        if (channels == 0 || rate is < 1000 or > 384_000)
            throw new InvalidDataException($"{channels} channels at {rate} Hz are not supported");

        if (kind == Compressed)
        {
            if (bits != 4 || channels > 2 || blockSize < 8 * channels || blockSize % (4 * channels) != 0)
                throw new InvalidDataException($"ADPCM of {bits} bits in blocks of {blockSize} bytes is not supported");
            // A block that was cut short is dropped, because the decoding code slices full blocks.
            // The stated count can only lower the number of frames, which cuts padding from the
            // last block.
            var whole = samples.Length / blockSize;
            frames = (int)Math.Min(frames, (long)whole * Adpcm.FramesPerBlock(blockSize, channels));
            var blocks = samples[..(whole * blockSize)];
            return new() { Channels = channels, Rate = rate, Bytes = blocks, Frames = frames, BlockSize = blockSize };
        }
        if ((kind, bits) is not ((Pcm, 8 or 16 or 24 or 32) or (Float, 32 or 64)))
            throw new InvalidDataException($"sample format {kind} with {bits} bits is not supported");
        var frameSize = channels * bits / 8;
        // For PCM the length decides and a stated count is ignored; an incomplete last frame is
        // not counted.
        frames = samples.Length / frameSize;
        if (bits != 16 || channels > 2)
            samples = ToShorts(samples.Span, kind, bits, channels, frames);
        return new() { Channels = Math.Min(channels, 2), Rate = rate, Bytes = samples, Frames = frames };
    }

    /// <summary>Of more than two channels the first two are left and right.</summary>
    private static byte[] ToShorts(ReadOnlySpan<byte> from, int kind, int bits, int channels, int frames)
    {
        var kept = Math.Min(channels, 2);
        var result = new byte[frames * kept * 2];
        var to = MemoryMarshal.Cast<byte, short>(result.AsSpan());
        for (var i = 0; i < to.Length; i++)
        {
            // Skips the channels that are not kept. With six channels of 24 bits, output sample 3
            // is channel 1 of frame 1, so input sample 7, at byte 21.
            var sample = from[((i / kept * channels + i % kept) * (bits / 8))..];
            // 8-bit samples are unsigned: 128 becomes 0, and 0 becomes -32768. Wider integers keep
            // their top two bytes, which come last in little-endian order, so 24 bits skip one
            // byte and 32 skip two.
            to[i] = (kind, bits) switch
            {
                (Float, 32) => FromFloat(BinaryPrimitives.ReadSingleLittleEndian(sample)),
                (Float, _) => FromFloat(BinaryPrimitives.ReadDoubleLittleEndian(sample)),
                (_, 8) => (short)((sample[0] - 128) << 8),
                _ => BinaryPrimitives.ReadInt16LittleEndian(sample[(bits / 8 - 2)..]),
            };
        }
        return result;
    }

    /// <summary>
    /// 1.0 becomes 32767 and -1.0 becomes -32767; louder values are clamped instead of wrapping
    /// round.
    /// </summary>
    private static short FromFloat(double value) =>
        (short)Math.Clamp(Math.Round(value * short.MaxValue), short.MinValue, short.MaxValue);

    /// <summary>A file of interleaved 16-bit samples; compression makes it ADPCM, a quarter of the size.</summary>
    public static byte[] Write(ReadOnlySpan<short> samples, int channels, int rate, bool compressed = false)
    {
        var blockSize = compressed ? BlockSizePerChannel * channels : channels * 2;
        var data = compressed ? Adpcm.Encode(samples, channels, blockSize) : MemoryMarshal.AsBytes(samples);
        using var file = new MemoryStream(data.Length + 64);
        using var writer = new BinaryWriter(file);
        writer.Write("RIFF"u8);
        // Counts what follows this field: 4 for WAVE, 24 for the format chunk and 8 for the data
        // header make 36. ADPCM adds 4 to the format and 12 for the fact chunk.
        writer.Write(data.Length + (compressed ? 52 : 36));
        writer.Write("WAVEfmt "u8);
        writer.Write(compressed ? 20 : 16);
        writer.Write((short)(compressed ? Compressed : Pcm));
        writer.Write((short)channels);
        writer.Write(rate);
        // Bytes per second, 192000 for 16-bit stereo at 48000 Hz. For ADPCM the product is taken
        // as a long, since it can pass the int range before the division.
        writer.Write(compressed ? (int)((long)rate * blockSize / Adpcm.FramesPerBlock(blockSize, channels)) : rate * blockSize);
        writer.Write((short)blockSize);
        writer.Write((short)(compressed ? 4 : 16));
        if (compressed)
        {
            // The format's extension: its size of two bytes, then the frames per block.
            writer.Write((short)2);
            writer.Write((short)Adpcm.FramesPerBlock(blockSize, channels));
            writer.Write("fact"u8);
            writer.Write(4);
            // Frames, not samples, so that Read can leave out what the last block holds beyond the
            // sound's end.
            writer.Write(samples.Length / channels);
        }
        writer.Write("data"u8);
        writer.Write(data.Length);
        writer.Write(data);
        writer.Flush();
        return file.ToArray();
    }
}
