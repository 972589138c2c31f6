namespace Vyr;

/// <summary>The logged-in player's account.</summary>
public sealed partial class Model
{
    private static Model? instance_;

    /// <summary>The lobby that the player chose at the login.</summary>
    public static ServerData? selectedServer;

    /// <summary>An effect shows the enemies on the small map, or ends.</summary>
    public Signal<bool> UpdateMiniMapInvestigateStatus => field ??= new();

    public static Model instance() => instance_ ??= new();
}
