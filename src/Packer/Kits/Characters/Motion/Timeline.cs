namespace Packer.Characters;

/// <summary>
/// Keyframed postures, joined by monotone splines. Hips lead, hands and head follow through a little later, which gives weight.
/// </summary>
public sealed class Timeline(params (float Time, Posture Posture)[] keys)
{
    // Seconds by which each channel lags behind the hips.
    private static readonly float[] Delays = ChannelsOf(new()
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
    });

    public Posture At(float time)
    {
        var posture = keys[0].Posture;
        var numbers = Posture.Numbers(ref posture);
        for (var i = 0; i < numbers.Length; i++)
            numbers[i] = Value(i, time - Delays[i]);
        return posture;
    }

    private static float[] ChannelsOf(Posture posture) => [.. Posture.Numbers(ref posture)];

    private float Value(int number, float time)
    {
        var last = keys.Length - 1;
        var end = keys[last].Time;
        // A delayed channel catches up towards the end, so that all arrive with the last key.
        var catchUp = Math.Clamp((time - end * 0.6f) / (end * 0.4f + 1e-5f), 0, 1);
        time = Math.Min(time + Delays[number] * catchUp, end);
        if (time <= keys[0].Time)
            return Of(0);
        var i = 1;
        while (i < last && keys[i].Time < time)
            i++;
        float span = keys[i].Time - keys[i - 1].Time, t = Math.Clamp((time - keys[i - 1].Time) / span, 0, 1);
        return Gait.Hermite(Of(i - 1), Of(i), Slope(i - 1) * span, Slope(i) * span, t);

        float Of(int key) => Posture.Numbers(ref keys[key].Posture)[number];

        // Flat at turning points, so that no channel overshoots its key.
        float Slope(int key)
        {
            if (key == 0 || key == last)
                return 0;
            var before = (Of(key) - Of(key - 1)) / (keys[key].Time - keys[key - 1].Time);
            var after = (Of(key + 1) - Of(key)) / (keys[key + 1].Time - keys[key].Time);
            return before * after <= 0 ? 0 : 2 * before * after / (before + after);
        }
    }
}
