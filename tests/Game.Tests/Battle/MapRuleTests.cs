using static Vyr.Battle.Map.OccupyAreaData.E_OccupyAreaStatus;

namespace Vyr.Tests;

/// <summary>Triggers, the bomb, the areas and the maps' arithmetic, without models.</summary>
public sealed class MapRuleTests : BattleWorld
{
    private const int BombMap = 801041, AreaMap = 801051;
    private const int Drum = 850000, Bomb = 880001, Area = 880101, Sunwell = 851001;

    private static BattleDataMgr Battle(int mapId)
    {
        BattleDataMgr.battleRoomData = new() { MapId = mapId };
        return BattleDataMgr.instance = new();
    }

    /// <summary>Full at 1000, with a neutral band of 20 %.</summary>
    [Theory]
    [InlineData(false, -199, Neutral)]
    [InlineData(false, 200, RightSide)]
    [InlineData(false, 800, LeftSide)]
    [InlineData(false, -900, RightSide)]
    [InlineData(true, 99, Neutral)]
    [InlineData(true, 100, LeftSide)]
    [InlineData(true, -100, RightSide)]
    [InlineData(true, 0, None)]
    public void AnAreasStatusFollowsItsProgress(bool isTemporary, int progress, OccupyAreaData.E_OccupyAreaStatus status)
    {
        ModeResourcemodeCfgMgr.instance[AreaMap]!.CaptureValue = 1000;
        ModeResourcemodeCfgMgr.instance[AreaMap]!.CaptureChangePercent = 20;
        Battle(AreaMap).ResourceModeData = new();
        var area = new OccupyAreaData(1, TriggersCfgMgr.instance[Area], default) { IsTemporary = isTemporary, CurrentProcess = 1 };
        area.CurrentProcess = progress;
        Assert.Equal(status, area.OccupyStatus);
    }

    [Fact]
    public void ARejoinedBombsElapsedTimeCountsOnlyInItsRound()
    {
        Battle(BombMap);
        var bomb = new RoomBombData(1, TriggersCfgMgr.instance[Bomb], default) { StatusValue = [15_000], Status = E_RoomBombStatus.Put };
        Assert.Equal(GlobalVarCfgMgr.BOMB_TIME - 15_000, bomb.RoomBombTime);
        bomb.ResetBombData();
        bomb.Status = E_RoomBombStatus.Put;
        Assert.Equal(GlobalVarCfgMgr.BOMB_TIME, bomb.RoomBombTime);
    }

    [Theory, InlineData(BombMap, true), InlineData(AreaMap, false)]
    public void BombSitesArePaintedOnlyInBombBattles(int mapId, bool isPainted)
    {
        Battle(mapId);
        var marks = new SceneObject().Add<BombSiteMarks>();
        Assert.Equal(isPainted, marks.Object.ActiveSelf);
    }

    [Fact]
    public void TheFactoryBuildsBunkersAsDataAndNothingForBosses()
    {
        const int Sandbags = 860101;
        BunkerCfgMgr.instance.ItemTable[Sandbags] = new() { Id = Sandbags };
        var row = new MapEntitiesVo { Type = (int)E_MapEntityType.Bunker, EntityId = Sandbags, PosX = 3 };
        var first = Assert.IsType<MapBunkerEntity>(MapEntityFactory.CreateLocalEntity(row));
        Assert.True(first is { isNetObject: false, model: null, position.X: 3, TriggerConfigData.Id: Sandbags });
        Assert.Equal(first.Id + 1, MapEntityFactory.CreateLocalEntity(row)!.Id);

        row.Type = (int)E_MapEntityType.boss;
        Assert.Null(MapEntityFactory.CreateLocalEntity(row));
        BunkerCfgMgr.instance.ItemTable.Clear();
    }

    [Fact]
    public void APooledEntityKeepsNothingOfItsLastTrigger()
    {
        var battle = Battle(BombMap);
        var creator = Hero();
        creator.usedSkinId = 3000032;
        var entity = new MapEntity(1, TriggersCfgMgr.instance[Sunwell], default) { Creator = creator, Camp = CAMP_ENUM.CAMP_DEFENSE };
        var skinnedModel = entity.TriggerPerformance!.ModelId;
        entity.Destroy();

        Assert.Same(entity, battle.mapEnityPool.Request());
        entity.InitMapEntity(2, TriggersCfgMgr.instance[Sunwell], default);
        Assert.NotEqual(skinnedModel, entity.TriggerPerformance!.ModelId);
        Assert.Equal(CAMP_ENUM.None, entity.Camp);
    }

    [Fact]
    public void ADrumBurstsOnceItIsDamagedButNotWhenItIsDestroyed()
    {
        var row = TriggersCfgMgr.instance[Drum]!;
        Assert.Equal([false, true, false], [BurstsAt(row.ModelNextHp + 1), BurstsAt(row.ModelNextHp), BurstsAt(0)]);

        bool BurstsAt(int hp)
        {
            var drum = new MapEntity(1, row, default) { HP = row.Hp };
            drum.HP = hp;
            return drum.IsSecondPhase;
        }
    }

    /// <summary>The battle camera looks towards −z, so that is up on both maps, and −x is right.</summary>
    [Fact]
    public void BothMapsAreTurnedAsTheCameraSeesTheBattle()
    {
        var map = new MapModel();
        foreach (var row in MiniMapCfgMgr.instance.ItemTable.Values)
        {
            map.LoadProjections(row);
            Vector3 hero = new(3, 0, 4), upAndRight = new(1, 0, -1);
            var onWorld = map.ConvertPosition(upAndRight, MapModel.MapCtrType.World, false)
                - map.ConvertPosition(hero, MapModel.MapCtrType.World, false);
            var onMini = map.ConvertPosition(upAndRight, MapModel.MapCtrType.Mini, true)
                + map.ConvertPosition(hero, MapModel.MapCtrType.Mini, false);
            Assert.All([onWorld, onMini], way => Assert.True(way.X > 0 && Math.Abs(way.Y / way.X - 2.5f) < 0.01f, $"{way}"));
        }
    }

    [Fact]
    [Logs("minimap 表格位置点配置错误！")]
    public void AMapRowWithoutExtentGivesNoNaN()
    {
        var map = new MapModel();
        map.LoadProjections(new() { MapPos = "5,5,5,5", WorldMapPos = "0,0,1,1", MiniMapPos = "0,0", WorldFixPos = "0,0", FixPos = "0,0" });
        Assert.Equal(Vector3.Zero, map.ConvertPosition(Vector3.One, MapModel.MapCtrType.World, false));
    }
}
