namespace Vyr.Tables;

/// <summary>The look of one trigger on the map, taken from its table row when its creator is known.</summary>
public class TriggerPerformanceVo
{
    public TriggerPerformanceVo() { }

    public TriggerPerformanceVo(TriggersSkinVo row)
    {
        ModelId = row.ModelId;
        ModelId2 = row.ModelId2;
        EffectId = row.EffectId;
        ModelNext = row.ModelNext;
        NextPerformance = row.NextPerformance;
        SpawnPerformance = row.SpawnPerformance;
        ContactPerformance = row.ContactPerformance;
        DestroyPerformance = row.DestroyPerformance;
    }

    public int ModelId { get; set; }
    public int ModelId2 { get; set; }
    public int EffectId { get; set; }
    public int ModelNext { get; set; }
    public int NextPerformance { get; set; }
    public int SpawnPerformance { get; set; }
    public int ContactPerformance { get; set; }
    public int DestroyPerformance { get; set; }
}
