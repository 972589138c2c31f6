// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Battle.Net;

namespace Vyr.Battle.Actors;

/// <summary>Snapshot interpolation: buffers the last states of a remote object and computes the pose to show now.</summary>
public sealed class SmoothTransform : Component
{
    private const int BufferSize = 20;
    private const uint LongestExtrapolationMs = 100;

    // A clock below this has not started yet.
    private const uint FirstTimeMs = 11;

    public EProxySimulationType SimulationType;

    /// <summary>Milliseconds by which interpolated poses lie in the past.</summary>
    public uint interpolationBackTime = 50;

    /// <summary>Milliseconds; an older state is not extrapolated.</summary>
    public uint extrapolationLimit = 500;

    // Newest first.
    private readonly State[] proxyStates = new State[BufferSize];
    private int proxyStateCount;
    private uint lastUpdateTime;

    public enum EProxySimulationType
    {
        /// <summary>Interpolates, else extrapolates, else shows the newest state.</summary>
        PrefferInterpolation,

        /// <summary>Extrapolates, else gives a pose of zeros.</summary>
        ForceExtrapolation,

        /// <summary>Extrapolates, else shows the newest state.</summary>
        RawData,
    }

    public Vector3 Position { get; private set; }

    public Vector3 Velocity { get; private set; }

    public Quaternion Rotation { get; private set; }

    public static uint TimeNow() => RakNetManager.currentTime;

    public void Reset()
    {
        proxyStateCount = 0;
        Array.Clear(proxyStates);
    }

    /// <summary>A state that comes out of order is logged and kept.</summary>
    public void AddState(uint Timestamp, Vector3 pos, Vector3 vel, Quaternion rot)
    {
        Array.Copy(proxyStates, 0, proxyStates, 1, BufferSize - 1);
        proxyStates[0] = new(Timestamp, pos, vel, rot);
        proxyStateCount = Math.Min(proxyStateCount + 1, BufferSize);
        if (Timestamp < proxyStates[1].timestamp)
            EngineLog.Error($"Timestamp inconsistent: {Timestamp} should be greater than {proxyStates[1].timestamp}");
    }

    /// <summary>False when no state is newer than the render time. Before all states, the oldest one shows.</summary>
    public bool CalcInterpolation(uint timeNow, out Vector3 retPosition, out Quaternion retRotation, out Vector3 retVelocity)
    {
        var renderTime = timeNow - interpolationBackTime;
        if (proxyStateCount == 0 || proxyStates[0].timestamp <= renderTime)
            return NoPose(out retPosition, out retRotation, out retVelocity);
        var index = 0;
        while (index < proxyStateCount - 1 && proxyStates[index].timestamp > renderTime)
            index++;
        var older = proxyStates[index];
        var newer = proxyStates[Math.Max(index - 1, 0)];
        var share = Mathx.InverseLerp(0, (int)(newer.timestamp - older.timestamp), (int)(renderTime - older.timestamp));
        retPosition = Mathx.Lerp(older.pos, newer.pos, share);
        retRotation = Mathx.Slerp(older.rot, newer.rot, share);
        retVelocity = older.vel;
        return true;
    }

    public bool CalcExtrapolation(uint timeNow, out Vector3 retPosition, out Quaternion retRotation, out Vector3 retVelocity)
    {
        var newest = proxyStates[0];
        var age = timeNow - newest.timestamp;
        if (age > LongestExtrapolationMs || age >= extrapolationLimit)
            return NoPose(out retPosition, out retRotation, out retVelocity);
        retPosition = newest.pos + newest.vel * (age / 1000f);
        retRotation = newest.rot;
        retVelocity = newest.vel;
        return true;
    }

    /// <summary>Computes the present pose. The first call only starts the clock and answers false.</summary>
    public bool UpdateCustom()
    {
        var now = TimeNow();
        var hasStarted = lastUpdateTime >= FirstTimeMs;
        lastUpdateTime = now;
        if (!hasStarted)
            return false;
        var pose = PoseAt(now);
        Position = pose.pos;
        Velocity = pose.vel;
        Rotation = pose.rot;
        return true;
    }

    private static bool NoPose(out Vector3 position, out Quaternion rotation, out Vector3 velocity)
    {
        position = default;
        rotation = default;
        velocity = default;
        return false;
    }

    private State PoseAt(uint now)
    {
        if (SimulationType == EProxySimulationType.PrefferInterpolation && CalcInterpolation(now, out var pos, out var rot, out var vel))
            return new(now, pos, vel, rot);
        if (CalcExtrapolation(now, out pos, out rot, out vel))
            return new(now, pos, vel, rot);
        return SimulationType == EProxySimulationType.ForceExtrapolation ? default : proxyStates[0];
    }

    /// <param name="timestamp">Milliseconds on the room clock.</param>
    public readonly record struct State(uint timestamp, Vector3 pos, Vector3 vel, Quaternion rot);
}
