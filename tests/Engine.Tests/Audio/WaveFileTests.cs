/*
 * Builds sound files byte by byte, or through WaveFile.Write, and checks what AudioClip and
 * SoundReader make of them. File lays out the chunks around samples that a test supplies, with
 * details a reader has to cope with: an odd-sized unknown chunk, a zero overall length and, on
 * request, a false data length. The compression test goes the whole way round, from a tone through
 * a written file to decoded frames.
 */
using System.Text;

namespace Engine.Tests;

public sealed class WaveFileTests
{
    /// <summary>A file as an editor writes it, with an unknown chunk before the samples.</summary>
    private static byte[] File(int kind, int bits, int channels, Action<BinaryWriter> samples, uint? claimedLength = null)
    {
        using var data = new MemoryStream();
        samples(new BinaryWriter(data));
        using var file = new MemoryStream();
        var writer = new BinaryWriter(file);
        writer.Write("RIFF\0\0\0\0WAVELIST"u8);
        writer.Write(3);
        // The chunk claims three bytes but takes up four; a reader that skips just three would
        // miss the next header.
        writer.Write("abc\0"u8); // Chunks begin at even places.
        writer.Write("fmt "u8);
        // The extended kind adds 24 bytes to the usual 16: the five writes under the condition
        // below come to 2 + 2 + 4 + 2 + 14.
        writer.Write(kind == 0xFFFE ? 40 : 16);
        writer.Write((short)kind);
        writer.Write((short)channels);
        writer.Write(8000);
        writer.Write(8000 * channels * bits / 8);
        writer.Write((short)(channels * bits / 8));
        writer.Write((short)bits);
        if (kind == 0xFFFE)
        {
            writer.Write((short)22);
            writer.Write((short)bits);
            writer.Write(0);
            writer.Write((short)1);
            writer.Write(new byte[14]);
        }
        writer.Write("data"u8);
        // A claimed length may exceed what follows; the reader then has to stop at the end of the
        // file.
        writer.Write(claimedLength ?? (uint)data.Length);
        data.WriteTo(file);
        return file.ToArray();
    }

    /// <summary>
    /// One stereo frame in each format, holding one half and minus one half. Eight-bit samples are
    /// unsigned around 128, so 192 gives (192 - 128) / 128 = 0.5 and 64 gives -0.5.
    /// </summary>
    public static TheoryData<int, int, Action<BinaryWriter>> Formats => new()
    {
        { 1, 8, to => to.Write([(byte)192, (byte)64]) },
        { 1, 16, to => to.Write([.. BitConverter.GetBytes((short)16384), .. BitConverter.GetBytes((short)-16384)]) },
        { 1, 24, to => to.Write([0, 0, 0x40, 0, 0, 0xC0]) },
        { 0xFFFE, 32, to => to.Write([.. BitConverter.GetBytes(1 << 30), .. BitConverter.GetBytes(-1 << 30)]) },
        { 3, 32, to => to.Write([.. BitConverter.GetBytes(0.5f), .. BitConverter.GetBytes(-0.5f)]) },
        { 3, 64, to => to.Write([.. BitConverter.GetBytes(0.5), .. BitConverter.GetBytes(-0.5)]) },
    };

    [Theory]
    [MemberData(nameof(Formats))]
    public void EveryFormatGivesTheSameSound(int kind, int bits, Action<BinaryWriter> samples)
    {
        var clip = new AudioClip("x", File(kind, bits, 2, samples, claimedLength: 5000));
        Assert.Equal(2, clip.Channels);
        Assert.Equal(8000, clip.SampleRate);
        // The header claims 5000 bytes, but one frame is there.
        Assert.Equal(1, clip.Data.Frames);
        // One half is 16384 in 16 bits; a conversion may round it down by one.
        Assert.InRange(clip.Data.PcmSamples[0], 16383, 16384);
        Assert.InRange(clip.Data.PcmSamples[1], -16384, -16383);
    }

    [Fact]
    public void OfManyChannelsTheFirstTwoAreHeard()
    {
        var clip = new AudioClip("x", File(1, 16, 6, to =>
        {
            // Two frames of six samples, 1 to 6 and 7 to 12, of which the first pair each is kept.
            for (short i = 1; i <= 12; i++)
                to.Write(i);
        }));
        Assert.Equal([1, 2, 7, 8], clip.Data.PcmSamples.ToArray());
    }

    /// <summary>
    /// In turn: a header cut short, samples without a format chunk, and two format chunks of kinds
    /// 0x55 and 0x11, the latter with three channels. Latin1 turns each character into one byte, so
    /// the escapes arrive unchanged.
    /// </summary>
    [Theory]
    [InlineData("RIFF")]
    [InlineData("RIFF0000WAVEdata\0\0\0\0")]
    [InlineData("RIFF0000WAVEfmt \x10\0\0\0\x55\0\x01\0\x40\x1F\0\0\0\0\0\0\x01\0\x10\0data\0\0\0\0")]
    [InlineData("RIFF0000WAVEfmt \x10\0\0\0\x11\0\x01\0\x40\x1F\0\0\0\0\0\0\x03\0\x04\0data\0\0\0\0")]
    public void WhatIsNoSoundIsRefused(string bytes) =>
        Assert.Throws<InvalidDataException>(() => new AudioClip("x", Encoding.Latin1.GetBytes(bytes)));

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void CompressedSoundsAreAQuarterAsLargeAndNearlyTheSame(int channels)
    {
        var samples = Waves.Tone(440, 0.5, channels: channels);
        var file = WaveFile.Write(samples, channels, 44100, compressed: true);
        // Samples take two bytes each, so a quarter of their size is samples.Length / 2 bytes; the
        // rest of the range is room for headers.
        Assert.InRange(file.Length, samples.Length / 2, samples.Length * 0.55);

        var clip = new AudioClip("x", file);
        // 1e-4 s is about four frames, so padding at the end of the compressed data must not count
        // as sound.
        Assert.Equal(0.5, clip.Length, 1e-4);
        var reader = new SoundReader();
        reader.Start(clip.Data, 0, loops: false);
        var frames = new Vector2[clip.Data.Frames];
        reader.Read(frames);
        double error = 0, power = 0;
        for (var i = 0; i < frames.Length; i++)
        {
            // Both channels carry the same tone, so comparing the left one is enough.
            var was = samples[i * channels] / 32768.0;
            error += Math.Pow(frames[i].X - was, 2);
            power += was * was;
        }
        // A ten-thousandth of the power puts the noise at least 40 dB below the tone.
        Assert.True(error < power / 10_000, $"noise at {10 * Math.Log10(error / power):0} dB");
    }
}
