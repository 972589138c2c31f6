/*
 * Describes monsters that come in waves and batches, each row naming its monster by a MonsterVo
 * id. It holds data only, with no logic of its own.
 */
namespace Vyr.Tables;

/// <summary>Waves of monsters. No code reads this table.</summary>
[Table("brush_monster")]
public partial class BrushMonsterVo
{
    [Key] public int Id { get; set; }
    public string Name { get; set; }
    public int Wave { get; set; }
    public int WaveNumber { get; set; }
    public int WaveTime { get; set; }
    public int BatchNumber { get; set; }
    public int BatchTime { get; set; }

    [RefersTo<MonsterVo>]
    public int MonsterId { get; set; }

    public int Delay { get; set; }
}
