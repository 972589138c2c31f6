namespace Vyr.Battle;

/// <summary>Holds the room that the player is in.</summary>
public partial class BattleRoomDataCtrl
{
    private static BattleRoomDataCtrl? instance_;

    /// <summary>The lobby's whole answer, for scripts that open the room again.</summary>
    public string? roomDataJsonObject;

    public BattleRoomData Data { get => field ??= new(); set; }

    public static BattleRoomDataCtrl instance() => instance_ ??= new();

    public static void Destroy() => instance_ = null;
}
