namespace Vyr.Lobby;

/// <summary>What the client keeps to, because the lobby refuses more.</summary>
public static class LobbyLimits
{
    public const int LongestAccountName = 12;

    /// <summary>Players that one request may ask about.</summary>
    public const int MostBriefs = 100;
}
