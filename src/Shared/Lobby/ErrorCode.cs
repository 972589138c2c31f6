namespace Vyr.Lobby;

/// <summary>Why a request failed. The client has a text for each: ErrorList_1 and so on.</summary>
public enum ErrorCode
{
    Busy = 1,
    WrongPassword,
    AccountExists,
    SignInExpired,
    NotPossible,
    NoSuchPlayer,
    PlatformTaken,
    NotEnoughGold,
    NotEnoughPearls,

    /// <summary>The client's own: no server was reached.</summary>
    NoAnswer,

    OwnedAlready,
    RoomIsFull,
    RoomIsGone,
    NameTaken,
    NameNotAllowed,
    FriendListFull,
    TakenToday,
    NoFightServer,
    LevelTooLow,
    AlreadyFriends,
    OnlyYou,
    PlayerBlocked,

    /// <summary>Damaged accounts returned to a copy. Told once, in place of a sign-in; so is the next.</summary>
    AccountsRestored,
    AccountsLost,

    TooManyGuesses,

    /// <summary>Nothing can be kept, so nothing is changed.</summary>
    DiskFull,

    /// <summary>Told like <see cref="AccountsRestored"/>: the file is behind its own copy.</summary>
    AccountsOlder,

    /// <summary>Like <see cref="DiskFull"/>, and no room would help.</summary>
    DiskNotWritable,
}
