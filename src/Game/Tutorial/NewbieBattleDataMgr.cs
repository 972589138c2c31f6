namespace Vyr.Tutorial;

/// <summary>Stands in for the room server in an offline lesson.</summary>
public sealed partial class NewbieBattleDataMgr
{
    private static NewbieBattleDataMgr? instance_;

    /// <summary>The fixed ids of the map entities that are to be shot.</summary>
    public readonly List<uint> targetList = [];

    private readonly Dictionary<uint, MapEntity> mapEntityDic = [];

    public static NewbieBattleDataMgr Instance => instance_ ??= new();

    /// <summary>A lesson reveals the parts of the score page one by one.</summary>
    public Signal<bool> ShowScoreObj { get; } = new();
    public Signal<bool> ShowScoreRoundObj { get; } = new();
    public Signal<bool> ShowResourceObj { get; } = new();

    /// <summary>Kills to add to the score.</summary>
    public Signal<int> UpdateScore { get; } = new();

    public static void Clear() => instance_ = null;

    public bool TryGetEntity(uint id, out MapEntity? entity) => mapEntityDic.TryGetValue(id, out entity);
}
