namespace Vyr.Tables;

public partial class RelationshipCfgMgr
{
    private Dictionary<int, List<RelationshipVo>>? relationList;

    /// <summary>The level that two players' relationship has reached with these points.</summary>
    public RelationshipVo? GetRelationType(int type, int point)
    {
        relationList ??= GroupBy(level => level.RelationshipType);
        RelationshipVo? reached = null;
        foreach (var level in relationList.GetValueOrDefault(type) ?? [])
            if (level.RelationshipValue <= point && level.RelationshipValue >= (reached?.RelationshipValue ?? 0)) reached = level;
        return reached;
    }
}
