namespace Vyr.Lobby;

/// <summary>Why the lobby sent the player away. Each has a text: KickOut_00 and so on.</summary>
public enum E_KickOutErrorCode
{
    KickoutOffLine,
    KickoutByServer,
    KickOutMsgError,
    KickOutLoginFaild,
    KickOutServerDown,
    KickOutReLogin,
    KickOutAlreadyLogin,
}

public enum RoomStatus { Ready = 1, Fighting, HeroSelect }

public enum BattleChatChannelType { All_Channel, OneselfCamp_Channel, Watch_Channel }
