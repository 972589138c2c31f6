using Vyr;

namespace Packer;

/// <summary>
/// Postures at moments, and a smooth way through them. Hips lead, hands and head follow a little later: that gives a movement its weight.
/// </summary>
public sealed class Timeline(params (float Time, Posture Posture)[] keys)
{
    private static readonly float[] Delays = [.. Posture.Numbers(ref Lags)];

    private static Posture Lags = new()
    {
        Chest = new(0.020f),
        Blade = 0.020f,
        Gun = new(0.030f),
        GunTurn = new(0.040f),
        LeftHand = new(0.035f),
        LeftHandTurn = new(0.045f),
        Head = new(0.045f),
        RightToe = 0.02f,
        LeftToe = 0.02f,
    };

    public Posture At(float time)
    {
        var posture = keys[0].Posture;
        var numbers = Posture.Numbers(ref posture);
        for (var i = 0; i < numbers.Length; i++)
            numbers[i] = Value(i, time - Delays[i]);
        return posture;
    }

    private float Value(int number, float time)
    {
        var last = keys.Length - 1;
        // Whoever comes late still arrives with the last key.
        time = Math.Min(time + Delays[number] * Math.Clamp((time - keys[last].Time * 0.6f) / (keys[last].Time * 0.4f + 1e-5f), 0, 1), keys[last].Time);
        if (time <= keys[0].Time)
            return Of(0);
        var i = 1;
        while (i < last && keys[i].Time < time)
            i++;
        float span = keys[i].Time - keys[i - 1].Time, t = Math.Clamp((time - keys[i - 1].Time) / span, 0, 1);
        float a = Of(i - 1), b = Of(i), slopeA = Slope(i - 1) * span, slopeB = Slope(i) * span;
        float t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a + (t3 - 2 * t2 + t) * slopeA + (3 * t2 - 2 * t3) * b + (t3 - t2) * slopeB;

        float Of(int key) => Posture.Numbers(ref keys[key].Posture)[number];

        // Level at turning points, so that nothing swings past its key.
        float Slope(int key)
        {
            if (key == 0 || key == last)
                return 0;
            float before = (Of(key) - Of(key - 1)) / (keys[key].Time - keys[key - 1].Time), after = (Of(key + 1) - Of(key)) / (keys[key + 1].Time - keys[key].Time);
            return before * after <= 0 ? 0 : 2 * before * after / (before + after);
        }
    }
}
