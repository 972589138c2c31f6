namespace Vyr.Tables;

/// <summary>How a trigger looks, by the skin of the hero who placed it.</summary>
[Table("triggers_skin")]
public partial class TriggersSkinVo
{
    public int Id { get; set; }

    [RefersTo<TriggersVo>]
    [Key] public int TriggersId { get; set; }

    /// <summary>0 serves every skin without a row of its own.</summary>
    [RefersTo<SkinVo>]
    [Key] public int SkinId { get; set; }

    public string Name { get; set; }

    [RefersTo<PrefabShapeVo>(Asset = "SceneEntities/{0}")]
    public int ModelId { get; set; }

    /// <summary>What enemies see instead.</summary>
    [RefersTo<PrefabShapeVo>(Asset = "SceneEntities/{0}")]
    [Column("model_id_2")] public int ModelId2 { get; set; }

    [RefersTo<PerformanceVo>]
    public int SpawnPerformance { get; set; }

    /// <summary>Each time it fires.</summary>
    [RefersTo<PerformanceVo>]
    public int ContactPerformance { get; set; }

    /// <summary>Lasts as long as the trigger.</summary>
    [RefersTo<PerformanceVo>]
    public int EffectId { get; set; }

    [RefersTo<PerformanceVo>]
    public int DestroyPerformance { get; set; }

    [RefersTo<PrefabShapeVo>(Asset = "SceneEntities/{0}")]
    public int ModelNext { get; set; }

    /// <summary>When the model changes.</summary>
    [RefersTo<PerformanceVo>]
    public int NextPerformance { get; set; }
}
