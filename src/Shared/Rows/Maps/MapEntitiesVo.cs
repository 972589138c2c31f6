namespace Vyr.Tables;

/// <summary>What stands on the maps, in groups that the map table names.</summary>
[Table("map_entities")]
public partial class MapEntitiesVo
{
    /// <summary>The triggers whose rows are places to start: for the camp in the west, in the east, and for anybody.</summary>
    public const int WestStart = 870001, EastStart = 870002, FreeStart = 870003;

    [Key] public int Id { get; set; }
    public int MapEntitiesGroupId { get; set; }

    /// <summary>Names the thing within its battle; the scene's own objects are found by it.</summary>
    public int FixedId { get; set; }

    public string Name { get; set; }
    public float PosX { get; set; }
    public float PosY { get; set; }
    public float PosZ { get; set; }
    public float RotatingY { get; set; }

    /// <summary>2 a boss.</summary>
    public int Type { get; set; }

    /// <summary>A trigger, or the boss.</summary>
    [RefersTo<TriggersVo>]
    [RefersTo<NpcHeroVo>(nameof(Type), 2)]
    public int EntityId { get; set; }

    public int Display { get; set; }
    public int Group { get; set; }
    public string DisplayDelay { get; set; }
}
