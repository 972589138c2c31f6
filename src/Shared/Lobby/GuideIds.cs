namespace Vyr.Lobby;

/// <summary>The guides whose progress the lobby keeps for each player. Client and server share the list.</summary>
public static class GuideIds
{
    public static ReadOnlySpan<int> All => [2, 4, 20, 21, 22, 23, 24, 25];
}
