/*
 * Gives score and honour points by fight type and result, which form the key together; Id isn't
 * part of it.
 */
namespace Vyr.Tables;

/// <summary>No code loads this table.</summary>
[Table("group_reward")]
public partial class GroupRewardVo
{
    public int Id { get; set; }
    [Key] public int FightType { get; set; }
    [Key] public int Result { get; set; }
    public int Score { get; set; }
    public int HonorPoint { get; set; }
}
