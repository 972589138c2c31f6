namespace Vyr;

/// <summary>
/// Execution order within a physics step: messages are received and executed, then input, then the battle. The default is 0.
/// </summary>
internal static class StepRank
{
    public const int LobbyConnection = -1000;
    public const int BattleTransport = -900;
    public const int MessageExecutor = -800;
    public const int PlayerInput = -700;
    public const int BattleScene = -600;
    public const int Projectiles = 100;
}

/// <summary>Execution order in late update: the player's actions are sent, then the camera follows what has moved.</summary>
public static class AfterFrameRank
{
    /// <summary>After the fighters have twisted their upper bodies: before that, a muzzle points where the legs do.</summary>
    public const int AimGuides = 50;

    public const int ActionSender = 100;
    public const int Camera = 200;
    public const int Overhead = 250;
    public const int MessageReturn = 300;
}
