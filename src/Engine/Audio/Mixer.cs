using System.Diagnostics;

namespace Engine;

/// <summary>
/// Sums all voices, on the audio thread. It follows the game's newest snapshot and never waits for one.
/// </summary>
internal sealed class Mixer(MixBuffer commands)
{
    public const int Rate = 48000;

    /// <summary>5 ms: the length of every fade, so that no change of volume clicks.</summary>
    public const int BlockLength = 256;

    private const float MeterDecayPerBlock = 0.98f;
    private const double BlockSeconds = (double)BlockLength / Rate;

    /// <summary>The mix follows the game's time by running a little fast until it has caught up, and jumps over a longer pause.</summary>
    private const double CatchUp = 1.01, LongestLag = 0.25;

    /// <summary>A voice, and the sound before it that is still fading out.</summary>
    private sealed class Channel
    {
        public int Number;
        public MixVoice Voice = new(), Leaving = new();
    }

    private readonly Channel[] channels = [.. Enumerable.Range(0, Voices.MaxCount).Select(_ => new Channel())];
    private readonly Vector2[] window = new Vector2[MixVoice.WindowLength];
    private readonly Limiter limiter = new();
    private readonly Vector2[] ready = new Vector2[BlockLength];
    private int taken = BlockLength;
    private float gain;
    private double time;

    /// <summary>The clock by which the game's thread notes when sounds start, and the mixer's when they are due.</summary>
    public static double Now => Stopwatch.GetElapsedTime(0).TotalSeconds;

    /// <summary>A peak meter, 0 to 1, that decays within about a second.</summary>
    public float Level { get; private set; }

    /// <summary>
    /// A device takes many blocks at a time. By <paramref name="now"/> each sound finds its place among them, or a steady gun would limp.
    /// </summary>
    public void Mix(Span<Vector2> to, double now = double.PositiveInfinity)
    {
        while (to.Length > 0)
        {
            if (taken == BlockLength)
            {
                time = now - time > LongestLag ? now : Math.Min(time + BlockSeconds * CatchUp, now);
                MixBlock();
                taken = 0;
            }
            var count = Math.Min(to.Length, BlockLength - taken);
            ready.AsSpan(taken, count).CopyTo(to);
            taken += count;
            to = to[count..];
        }
    }

    private void MixBlock()
    {
        var snapshot = commands.Read();
        Span<Vector2> block = stackalloc Vector2[BlockLength];
        block.Clear();
        for (var i = 0; i < channels.Length; i++)
            Mix(channels[i], snapshot.Voices[i], block);

        var change = (snapshot.Gain - gain) / BlockLength;
        for (var i = 0; i < BlockLength; i++)
            block[i] *= gain + change * i;
        gain = snapshot.Gain;
        Level = Math.Max(limiter.Run(block, ready), Level * MeterDecayPerBlock);
    }

    private void Mix(Channel channel, in MixCommand command, Span<Vector2> block)
    {
        var isNew = command.Number != channel.Number;
        var age = time - command.Start;
        var wait = isNew ? (int)Math.Clamp((BlockSeconds - age) * Rate, 0, BlockLength) : 0;
        if (wait == BlockLength)
        {
            channel.Voice.GoOn(block, window);
            return;
        }
        var isWanted = command is { Data: not null, IsPaused: false };
        if (channel.Voice.IsSounding && (!isWanted || isNew))
            (channel.Voice, channel.Leaving) = (channel.Leaving, channel.Voice);
        if (channel.Leaving.IsSounding)
            channel.Leaving.AddTo(block, window, 0, ends: true);
        if (!isWanted)
            return;
        if (isNew)
        {
            channel.Number = command.Number;
            channel.Voice.Start(command, from: age > LongestLag ? command.Place : command.From);
        }
        if (!channel.Voice.IsSounding)
            return;
        channel.Voice.Pitch = command.Pitch;
        channel.Voice.Loops = command.Loops;
        channel.Voice.AddTo(block[wait..], window, command.Decay > 0 ? channel.Voice.Gain * command.Decay : command.Gain);
    }
}
