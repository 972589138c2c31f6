namespace Packer;

/// <summary>
/// A room: eight echoes of unequal length that feed each other, each a little darker with every round.
/// </summary>
internal sealed class Reverb
{
    private static readonly int[] Lengths = [1087, 1283, 1447, 1663, 1879, 2083, 2311, 2539];

    private readonly float[][] _lines = [.. Lengths.Select(length => new float[length])];
    private readonly float[] _keep = new float[Lengths.Length], _dark = new float[Lengths.Length];
    private readonly int[] _at = new int[Lengths.Length];
    private readonly float _darkening;

    public Reverb(float seconds, float dark)
    {
        _darkening = MathF.Exp(-MathF.Tau * dark / Sound.Rate);
        for (var i = 0; i < Lengths.Length; i++)
            _keep[i] = MathF.Pow(0.001f, Lengths[i] / (seconds * Sound.Rate)) / MathF.Sqrt(Lengths.Length);
    }

    public (float Left, float Right) Next(float input)
    {
        Span<float> v = stackalloc float[8];
        for (var i = 0; i < 8; i++)
            v[i] = _dark[i] = _lines[i][_at[i]] * (1 - _darkening) + _dark[i] * _darkening;
        float left = v[0] + v[2] + v[4] + v[6], right = v[1] + v[3] + v[5] + v[7];
        // Every echo goes into every line, with signs that keep the whole from growing.
        for (var half = 1; half < 8; half *= 2)
        {
            for (var i = 0; i < 8; i++)
            {
                if ((i & half) == 0)
                    (v[i], v[i + half]) = (v[i] + v[i + half], v[i] - v[i + half]);
            }
        }
        for (var i = 0; i < 8; i++)
        {
            _lines[i][_at[i]] = input + v[i] * _keep[i];
            if (++_at[i] == Lengths[i])
                _at[i] = 0;
        }
        return (left * 0.35f, right * 0.35f);
    }
}
