namespace Vyr.Tables;

/// <summary>Places for generated triggers. No code loads this table.</summary>
[Table("map_generate")]
public partial class MapGenerateVo
{
    [Key] public int Id { get; set; }
    public int MapId { get; set; }
    public string Name { get; set; }
    public float PosX { get; set; }
    public float PosY { get; set; }
    public float PosZ { get; set; }
    public int TriggerId { get; set; }
}
