namespace Vyr;

[Table("triggers_skin")]
public partial class TriggersSkinVo
{
    public int Id { get; set; }
    [Key] public int TriggersId { get; set; }
    [Key] public int SkinId { get; set; }
    public string Name { get; set; }
    public int ModelId { get; set; }
    [Column("model_id_2")] public int ModelId2 { get; set; }
    public int SpawnPerformance { get; set; }
    public int ContactPerformance { get; set; }
    public int EffectId { get; set; }
    public int DestroyPerformance { get; set; }
    public int ModelNext { get; set; }
    public int NextPerformance { get; set; }
}
