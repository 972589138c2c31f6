namespace Engine;

/// <summary>Keyframes with linear interpolation, clamped at both ends.</summary>
public readonly struct KeyTrack<T>(float[] times, T[] values) where T : struct
{
    public readonly float[] Times = times;
    public readonly T[] Values = values;

    public bool IsEmpty => Values is not { Length: > 0 };

    /// <summary>The key before a time, and the fraction of the way to the next one.</summary>
    internal int Find(float time, out float fraction)
    {
        fraction = 0;
        int low = 0, high = Times.Length - 1;
        if (high == 0 || time <= Times[0])
            return 0;
        if (time >= Times[high])
            return high;
        while (high - low > 1)
        {
            var middle = (low + high) >> 1;
            if (Times[middle] <= time)
                low = middle;
            else
                high = middle;
        }
        fraction = (time - Times[low]) / (Times[high] - Times[low]);
        return low;
    }
}

public static class KeyTracks
{
    public static Vector3 At(this in KeyTrack<Vector3> track, float time)
    {
        var i = track.Find(time, out var fraction);
        return fraction == 0 ? track.Values[i] : Vector3.Lerp(track.Values[i], track.Values[i + 1], fraction);
    }

    // Nlerp is enough: keys are dense, and neighbours are in the same hemisphere.
    public static Quaternion At(this in KeyTrack<Quaternion> track, float time)
    {
        var i = track.Find(time, out var fraction);
        return fraction == 0 ? track.Values[i] : Quaternion.Normalize(track.Values[i] * (1 - fraction) + track.Values[i + 1] * fraction);
    }
}
