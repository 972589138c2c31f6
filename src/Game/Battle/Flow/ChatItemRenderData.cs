using Vyr.Protocol;

namespace Vyr.Battle.Flow;

/// <summary>One event for the kill feed.</summary>
public sealed class ChatItemRenderData
{
    public enum ChatType { None, KillInfo, JoinInfo, ResultInfo, LeaveInfo, BombPickUp, BombThrow, BombSetDone, BombDefuseDone, OtherInfo }

    public ChatType type;
    public byte multiKillTimes;

    /// <summary>
    /// For a kill: the killer (a fighter, a trigger row or null), the victim, and the fighter credited with a trigger's kill.
    /// For the other kinds: the fighter concerned.
    /// </summary>
    public List<object?> eventers = [];

    /// <summary>What the kill was made with.</summary>
    public SERVER_OBJECT_TYPE itemType;
    public uint itemId;
}
