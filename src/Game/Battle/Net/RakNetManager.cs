namespace Vyr.Battle;

/// <summary>The connection to the battle server.</summary>
public sealed partial class RakNetManager
{
    /// <summary>The clock of everything in a battle, in milliseconds. It wraps, so only differences count.</summary>
    public static uint currentTime => RoomTime ?? RealTime;

    /// <summary>The room's clock at the last poll; null without a connection.</summary>
    internal static uint? RoomTime { get; set; }

    internal static uint RealTime => (uint)(ulong)(Clock.PreciseRealTime * 1000);
}
