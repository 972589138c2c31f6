namespace Vyr;

/// <summary>
/// Who comes when in a physics step: news arrives and is acted on, then the player acts, then the battle moves. All others are at 0.
/// </summary>
public static class StepRank
{
    public const int LobbyConnection = -1000;
    public const int BattleTransport = -900;
    public const int MessageExecutor = -800;
    public const int PlayerInput = -700;
    public const int BattleScene = -600;
    public const int Projectiles = 100;
}

/// <summary>The same after a frame's updates: what the player did leaves, and the camera follows what has moved.</summary>
public static class AfterFrameRank
{
    /// <summary>After the fighters have twisted their upper bodies: before that, a muzzle points where the legs do.</summary>
    public const int AimGuides = 50;

    public const int ActionSender = 100;
    public const int Camera = 200;
    public const int Overhead = 250;
    public const int MessageReturn = 300;
}
