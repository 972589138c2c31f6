namespace Vyr;

[Table("map_entities")]
public partial class MapEntitiesVo
{
    [Key] public int Id { get; set; }
    public int MapEntitiesGroupId { get; set; }
    public int FixedId { get; set; }
    public string Name { get; set; }
    public float PosX { get; set; }
    public float PosY { get; set; }
    public float PosZ { get; set; }
    public float RotatingY { get; set; }
    public int Type { get; set; }
    public int EntityId { get; set; }
    public int Display { get; set; }
    public int Group { get; set; }
    public string DisplayDelay { get; set; }
}
