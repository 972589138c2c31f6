/*
 * Sorts its colour keys once, then finds the first key at or after the given time and blends from
 * the one before.
 */
namespace Engine;

/// <summary>Colour keys over 0 to 1, interpolated linearly and clamped at both ends.</summary>
public sealed class Gradient(params (float Time, Color Color)[] keys)
{
    private readonly (float Time, Color Color)[] _keys = [.. keys.OrderBy(k => k.Time)];

    public Color Evaluate(float time)
    {
        if (_keys.Length == 0)
            return Color.White;
        if (time <= _keys[0].Time)
            return _keys[0].Color;
        for (var i = 1; i < _keys.Length; i++)
        {
            // With two keys at one time, the earlier listed colour holds at that exact time.
            if (time <= _keys[i].Time)
                return Color.Lerp(_keys[i - 1].Color, _keys[i].Color, Mathx.InverseLerp(_keys[i - 1].Time, _keys[i].Time, time));
        }
        return _keys[^1].Color;
    }
}
