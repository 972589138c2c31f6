namespace Packer.Sounds;

/// <summary>
/// A feedback delay network: eight damped delay lines of unequal length that feed each other.
/// </summary>
internal sealed class Reverb
{
    private static readonly int[] Lengths = [1087, 1283, 1447, 1663, 1879, 2083, 2311, 2539];

    private readonly float[][] lines = [.. Lengths.Select(length => new float[length])];
    private readonly float[] keep = new float[Lengths.Length], dark = new float[Lengths.Length];
    private readonly int[] at = new int[Lengths.Length];
    private readonly float darkening;

    public Reverb(float seconds, float dark)
    {
        darkening = MathF.Exp(-MathF.Tau * dark / Sound.Rate);
        for (var i = 0; i < Lengths.Length; i++)
            keep[i] = MathF.Pow(0.001f, Lengths[i] / (seconds * Sound.Rate)) / MathF.Sqrt(Lengths.Length);
    }

    public (float Left, float Right) Next(float input)
    {
        Span<float> v = stackalloc float[8];
        for (var i = 0; i < 8; i++)
            v[i] = dark[i] = lines[i][at[i]] * (1 - darkening) + dark[i] * darkening;
        float left = v[0] + v[2] + v[4] + v[6], right = v[1] + v[3] + v[5] + v[7];
        // A Hadamard matrix mixes every line into every other without adding energy.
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
            lines[i][at[i]] = input + v[i] * keep[i];
            if (++at[i] == Lengths[i])
                at[i] = 0;
        }
        return (left * 0.35f, right * 0.35f);
    }
}
