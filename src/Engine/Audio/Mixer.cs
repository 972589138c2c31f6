namespace Engine;

/// <summary>
/// Adds all voices up, on the sound device's own thread. It follows the newest sheet of orders and never waits for the game.
/// </summary>
internal sealed class Mixer(MixBuffer orders)
{
    public const int Rate = 48000;

    /// <summary>5 ms: the length of every fade, so that no change of volume clicks.</summary>
    public const int BlockLength = 256;

    /// <summary>A voice, and the sound before it that is still fading out.</summary>
    private sealed class Channel
    {
        public int Number;
        public MixVoice Voice = new(), Leaving = new();
    }

    private readonly Channel[] channels = [.. Enumerable.Range(0, Voices.Most).Select(_ => new Channel())];
    private readonly Vector2[] window = new Vector2[MixVoice.WindowLength];
    private readonly Limiter limiter = new();
    private readonly Vector2[] ready = new Vector2[BlockLength];
    private int taken = BlockLength;
    private float gain;

    /// <summary>The loudest sample of late, 0 to 1; it falls back within about a second.</summary>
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
        var sheet = orders.Read();
        Span<Vector2> block = stackalloc Vector2[BlockLength];
        block.Clear();
        for (var i = 0; i < channels.Length; i++)
            Mix(channels[i], sheet.Voices[i], block);

        var change = (sheet.Gain - gain) / BlockLength;
        for (var i = 0; i < BlockLength; i++)
            block[i] *= gain + change * i;
        gain = sheet.Gain;
        Level = Math.Max(limiter.Run(block, ready), Level * 0.98f);
    }

    private void Mix(Channel channel, in MixCommand order, Span<Vector2> block)
    {
        var isWanted = order is { Data: not null, IsPaused: false };
        if (channel.Voice.IsSounding && (!isWanted || order.Number != channel.Number))
            (channel.Voice, channel.Leaving) = (channel.Leaving, channel.Voice);
        if (channel.Leaving.IsSounding)
            channel.Leaving.AddTo(block, window, 0, ends: true);
        if (!isWanted)
            return;
        if (order.Number != channel.Number)
        {
            channel.Number = order.Number;
            channel.Voice.Start(order);
        }
        if (!channel.Voice.IsSounding)
            return;
        channel.Voice.Pitch = order.Pitch;
        channel.Voice.Loops = order.Loops;
        channel.Voice.AddTo(block, window, order.Gain);
    }
}
