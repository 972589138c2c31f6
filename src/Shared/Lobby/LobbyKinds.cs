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

public enum E_ServerStatus { NotShow, New, Smooth, Hot, Full, Closed, ServerUse, Maintenance }

/// <summary>A wish to be more than friends, for the one who asked and for the one who must answer; 0 once it is settled.</summary>
public enum friendRelationStatus { sendApply = 1, waitApply = -1 }

public enum BattleChatChannelType { All_Channel, OneselfCamp_Channel, Watch_Channel }
