// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.Battle.Net;

namespace Vyr.Battle.Actors;

/// <summary>The local side of a <see cref="StrictCharacter"/>. It sends nothing: moves reach the server as actions.</summary>
public sealed class StrictCharacterOwner : StrictCharacter
{
    private SmoothTransform? SmoothTransformKnockdown;

    /// <summary>The agent clock at activation, in milliseconds.</summary>
    public uint m_StartSendTime { get; private set; }

    public override void Activate()
    {
        base.Activate();
        m_StartSendTime = Owner?.Timer?.GetCurrentTime() ?? 0;
    }

    public override void Recycle()
    {
        SmoothTransformKnockdown?.Reset();
        base.Recycle();
    }

    /// <summary>A hook without effect: <see cref="ComponentNetworkAction"/> reports the local fighter's moves.</summary>
    public void SendMoveUpdateToServer() { }

    public void SetTransform(Vector3 Pos, Quaternion Rot, Vector3 Vel, bool testCollisions)
    {
        if (testCollisions && character != null)
            character.Move(Pos - Object.Position);
        else
            Object.Position = Pos;
        Object.Rotation = Rot;
    }

    protected override void WhenStarted() => SmoothTransformKnockdown = Get<SmoothTransform>();

    /// <summary>Moves are ordered and compared by their time alone.</summary>
    public readonly record struct Move(double timestamp, float deltaTime, Vector3 vel) : IComparable<Move>
    {
        public static bool operator <(Move left, Move right) => left.timestamp < right.timestamp;

        public static bool operator <=(Move left, Move right) => left.timestamp <= right.timestamp;

        public static bool operator >(Move left, Move right) => left.timestamp > right.timestamp;

        public static bool operator >=(Move left, Move right) => left.timestamp >= right.timestamp;

        public int CompareTo(Move other) => this > other ? 1 : this < other ? -1 : 0;

        public bool Equals(Move other) => timestamp == other.timestamp;

        public override int GetHashCode() => timestamp.GetHashCode();
    }
}
