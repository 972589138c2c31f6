/*
 * Finds the highest level that a pair's points have reached, among the rows of one relationship
 * type.
 */
namespace Vyr.Tables;

public partial class RelationshipCfgMgr
{
    private LookUp<Dictionary<int, List<RelationshipVo>>> ByType => field ??= LookUp(() => GroupBy(level => level.RelationshipType));

    /// <summary>The level that two players' relationship has reached with these points.</summary>
    public RelationshipVo? GetRelationType(int type, int point)
    {
        // With levels at 0, 100 and 300, 150 points pass over 300 and end at 100, whatever the
        // order of the rows. Of two levels with the same value the later row wins, and one that
        // begins below 0 is not picked.
        RelationshipVo? reached = null;
        foreach (var level in ByType.Value.GetValueOrDefault(type) ?? [])
            if (level.RelationshipValue <= point && level.RelationshipValue >= (reached?.RelationshipValue ?? 0))
                reached = level;
        // Null when the type has no rows or the points lie below its first level.
        return reached;
    }
}
