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

    /// <summary>A peak meter, 0 to 1, that decays within about a second.</summary>
    public float Level { get; private set; }

    public void Mix(Span<Vector2> to)
    {
        while (to.Length > 0)
        {
            if (taken == BlockLength)
            {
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
        var isWanted = command is { Data: not null, IsPaused: false };
        if (channel.Voice.IsSounding && (!isWanted || command.Number != channel.Number))
            (channel.Voice, channel.Leaving) = (channel.Leaving, channel.Voice);
        if (channel.Leaving.IsSounding)
            channel.Leaving.AddTo(block, window, 0, ends: true);
        if (!isWanted)
            return;
        if (command.Number != channel.Number)
        {
            channel.Number = command.Number;
            channel.Voice.Start(command);
        }
        if (!channel.Voice.IsSounding)
            return;
        channel.Voice.Pitch = command.Pitch;
        channel.Voice.Loops = command.Loops;
        channel.Voice.AddTo(block, window, command.Gain);
    }
}
