namespace Engine;

/// <summary>Hands out a sound's frames one after the other, left and right; silence after the end.</summary>
internal sealed class SoundReader
{
    private const float Scale = 1f / 32768;

    private SoundData _data = SoundData.Empty;
    private short[] _block = [];
    private int _blockNumber, _next;

    public bool Loops { get; set; }

    /// <summary>Frames that were asked for after the end.</summary>
    public int Overrun { get; private set; }

    public void Start(SoundData data, int frame, bool loops)
    {
        _data = data;
        _next = Math.Clamp(frame, 0, data.Frames);
        _blockNumber = -1;
        Loops = loops;
        Overrun = 0;
        if (data.BlockSize > 0 && _block.Length < data.FramesPerBlock * data.Channels)
            _block = new short[data.FramesPerBlock * data.Channels];
    }

    /// <summary>Lets the samples go.</summary>
    public void Stop() => Start(SoundData.Empty, 0, false);

    public void Read(Span<Vector2> to)
    {
        while (to.Length > 0)
        {
            if (_next >= _data.Frames)
            {
                if (!Loops || _data.Frames == 0)
                {
                    to.Clear();
                    Overrun += to.Length;
                    return;
                }
                _next = 0;
            }
            var samples = Here(Math.Min(to.Length, _data.Frames - _next));
            var frames = samples.Length / _data.Channels;
            if (_data.Channels == 1)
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
            _next += frames;
        }
    }

    /// <summary>The samples from the present place on: as many frames as wanted, or as are left in the decoded block.</summary>
    private ReadOnlySpan<short> Here(int most)
    {
        if (_data.BlockSize == 0)
            return _data.PlainSamples.Slice(_next * _data.Channels, most * _data.Channels);
        var (number, offset) = Math.DivRem(_next, _data.FramesPerBlock);
        if (number != _blockNumber)
        {
            Adpcm.Decode(_data.Bytes.Span.Slice(number * _data.BlockSize, _data.BlockSize), _data.Channels, _block);
            _blockNumber = number;
        }
        return _block.AsSpan(offset * _data.Channels, Math.Min(most, _data.FramesPerBlock - offset) * _data.Channels);
    }
}
