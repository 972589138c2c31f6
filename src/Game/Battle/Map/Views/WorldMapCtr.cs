using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Tables;

namespace Vyr.Battle.Map;

/// <summary>The whole map, standing still, with the player's own camp on it. Enemies show only while they are dead.</summary>
public sealed class WorldMapCtr : MapView
{
    public SceneObject worldMap = null!;
    public SceneObject blueStartPoint = null!;
    public SceneObject redStartPoint = null!;

    /// <summary>The inactive original of a lettered marker.</summary>
    public SceneObject resPosObj = null!;

    /// <summary>Null until the start points stand in their places.</summary>
    private bool? wasDefending;

    public static WorldMapCtr? instance { get => field.OrNull(); private set; }

    protected override float CorpseSeconds => 15;

    protected override void WhenCreated()
    {
        if (instance != null)
            EngineLog.Error("Instance of WorldMapCtr already exists!");
        else
            instance = this;
    }

    protected override void WhenStarted()
    {
        base.WhenStarted();
        ShowPicture(worldMap, "Textures/Map/worldmap_");
        blueStartPoint.SetActive(false);
        redStartPoint.SetActive(false);
        Map.InitResourcesPos(resPosObj, Object, out var markers, MapModel.MapCtrType.World);
        Map.wResPoint = markers;
    }

    protected override void EachFrame()
    {
        if (LocalHero is not { } hero)
            return;
        playerArrow.LocalPosition = ToMap(hero.model!.Position);
        UpdateMarkers(hero);
        PlaceStartPoints(hero);
    }

    protected override Vector3 ToMap(Vector3 position) => Map.ConvertPosition(position, MapModel.MapCtrType.World, false);

    protected override bool ShowFighter(BattleCharacterBase fighter, FighterMarkers markers)
    {
        markers.Dot.SetActive(!fighter.IsEnemy && !fighter.IsDead);
        return true;
    }

    /// <summary>Blue is the player's side: the attackers' in the west, or the defenders' in the east.</summary>
    private void PlaceStartPoints(BattleCharacterBase hero)
    {
        var defends = hero.campId != (BattleDataMgr.instance!.roomBombData?.BombCamp ?? (int)CAMP_ENUM.CAMP_ATTACK);
        if (defends == wasDefending)
            return;
        wasDefending = defends;
        Cover(defends ? redStartPoint : blueStartPoint, MapEntitiesVo.WestStart);
        Cover(defends ? blueStartPoint : redStartPoint, MapEntitiesVo.EastStart);
    }

    /// <summary>Lays a mark over the ground where a side starts. Free-for-alls have no sides, and a boss's hunters no opposite one.</summary>
    private void Cover(SceneObject mark, int startRow)
    {
        const float MarginMetres = 2;
        var isFreeForAll = Map.mapConfigData is not { FightType: not ((int)FightMode.TangledFight or (int)FightMode.TangledTeamFight) };
        Vector3[] starts =
        [
            .. from row in MapEntityFactory.RowsOf(Map.mapConfigData)
               where row.EntityId == startRow && row.Group != 0
               select new Vector3(row.PosX, 0, row.PosZ),
        ];
        mark.SetActive(!isFreeForAll && starts.Length > 0);
        if (!mark.ActiveSelf)
            return;

        var margin = new Vector3(MarginMetres, 0, MarginMetres);
        var first = ToMap(starts.Aggregate(Vector3.Min) - margin);
        var last = ToMap(starts.Aggregate(Vector3.Max) + margin);
        mark.LocalPosition = (first + last) / 2;
        mark.Get<Widget>()!.Size = new(MathF.Abs(last.X - first.X), MathF.Abs(last.Y - first.Y));
    }
}
