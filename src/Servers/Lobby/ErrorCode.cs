namespace Vyr.Servers;

/// <summary>Why a request was refused. The client has a text for each: ErrorList_1 and so on.</summary>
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

    /// <summary>10 is the client's own: no server was reached.</summary>
    OwnedAlready = 11,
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
}

/// <summary>Ends a command. Nothing that it changed is kept.</summary>
public sealed class Refusal(ErrorCode code) : Exception($"Refused: {code}")
{
    public ErrorCode Code { get; } = code;
}
