using Vyr.Battle.Flow;

namespace Vyr.Battle.Map;

/// <summary>The bomb sites' paint on a map. Other modes hide it, because their capture areas use the same letters.</summary>
public sealed class BombSiteMarks : Component
{
    protected override void WhenCreated() =>
        Object.SetActive(BattleDataMgr.battleRoomData?.BombSetAreas?.Exists(site => site.Length > 0) == true);
}
