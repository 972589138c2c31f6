namespace Vyr.Battle;

/// <summary>The whole map, standing still, with the player's own camp on it. Enemies show only while they are dead.</summary>
public sealed class WorldMapCtr : MapView
{
    public SceneObject worldMap = null!;
    public SceneObject blueStartPoint = null!;
    public SceneObject redStartPoint = null!;

    /// <summary>The inactive original of a lettered marker.</summary>
    public SceneObject resPosObj = null!;

    private bool areStartPointsSwapped;

    public static WorldMapCtr? instance { get => field.OrNull(); private set; }

    protected override float CorpseSeconds => 15;

    protected override void WhenCreated()
    {
        if (instance != null) EngineLog.Error("Instance of WorldMapCtr already exists!");
        else instance = this;
    }

    protected override void WhenStarted()
    {
        base.WhenStarted();
        ShowPicture(worldMap, "Textures/Map/worldmap_");
        // Free-for-alls have no start sides.
        var hasSides = Map.mapConfigData is { FightType: not ((int)FightMode.TangledFight or (int)FightMode.TangledTeamFight) };
        blueStartPoint.SetActive(hasSides);
        redStartPoint.SetActive(hasSides);
        Map.InitResourcesPos(resPosObj, Object, out var markers, MapModel.MapCtrType.World);
        Map.wResPoint = markers;
    }

    protected override void EachFrame()
    {
        if (LocalHero is not { } hero) return;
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

    /// <summary>The template puts blue where the attackers start; the two swap while the player's camp defends.</summary>
    private void PlaceStartPoints(BattleCharacterBase hero)
    {
        var defends = hero.campId != (BattleDataMgr.instance!.roomBombData?.BombCamp ?? (int)CAMP_ENUM.CAMP_ATTACK);
        if (defends == areStartPointsSwapped) return;
        areStartPointsSwapped = defends;
        (blueStartPoint.LocalPosition, redStartPoint.LocalPosition) = (redStartPoint.LocalPosition, blueStartPoint.LocalPosition);
    }
}
