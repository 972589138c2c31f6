namespace Vyr;

/// <summary>The logged-in player's account.</summary>
public sealed partial class Model
{
    private static Model? instance_;

    /// <summary>An effect shows the enemies on the small map, or ends.</summary>
    public Signal<bool> UpdateMiniMapInvestigateStatus => field ??= new();

    public static Model instance() => instance_ ??= new();
}
