namespace Vyr.Battle;

/// <summary>The members of the lobby's "room" that lead back into it.</summary>
public partial class BattleRoomData
{
    public uint Id;
    public int Status;
    public SeatData?[]? Seats;
    public string? ServerId;
    public uint FightType;
    public string? RoomSvrHost;
    public string? Token;
    public int[]? VoiceRooms;

    public partial class SeatData
    {
        public PlayerData? Player;
    }

    public partial class PlayerData
    {
        public string? Id;
        public uint SelectHeroTime;
        public uint BattleLoading;
    }
}
