namespace Vyr.Tables;

/// <summary>Times and limits of choosing a hero before a battle.</summary>
[Table("map_limit")]
public partial class MapLimitVo
{
    [Key] public int Id { get; set; }
    public long AffirmTime { get; set; }
    public int SelectHeroCount { get; set; }
    public long SelectHeroTime { get; set; }
}
