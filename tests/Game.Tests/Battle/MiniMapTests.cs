namespace Vyr.Tests;

/// <summary>The mini map in a real battle.</summary>
public sealed class MiniMapTests
{
    private const float MiniMapUnitsPerMetre = 4.5f;

    [Fact]
    public void TheMiniMapMarksADeadEnemyOnlyWhereItWouldShowALivingOne()
    {
        using var game = WholeGame.InBattle(people: 2, amend: WholeGame.WithoutBots);
        var room = game.Room!;
        var enemy = room.Fighters[1];
        var markers = MiniMapCtr.instance!.playerArrow.Parent!;
        bool IsMarkedAfterDeathAt(float metresAway)
        {
            game.Until(() => enemy.IsAlive);
            room.Movement.Place(enemy, room.Fighters[0].Position + new Vector2(metresAway, 0));
            room.Movement.Stop(enemy, isReported: true);
            game.Run(1);
            room.Combat.Kill(enemy, null, SERVER_OBJECT_TYPE.Skill, 0);
            game.Run(0.5);
            return markers.GetAllInChildren<Sprite>().Any(sprite => sprite.Object.Name.StartsWith("Dead", StringComparison.Ordinal));
        }

        game.FrameSeconds = 0.1;
        Assert.False(IsMarkedAfterDeathAt(54));
        Assert.True(IsMarkedAfterDeathAt(3));
    }

    [Fact]
    public void EvenInTheMapsCornerThePlayerIsInTheMiddleOfAFullMiniMap()
    {
        using var game = WholeGame.InBattle(amend: WholeGame.WithoutBots);
        var hero = game.Room!.Fighters[0];
        game.Room.Movement.Place(hero, new(29.5f, 19.5f));
        game.Room.Movement.Stop(hero, isReported: true);
        game.Run(1);

        var map = MiniMapCtr.instance!;
        var picture = map.miniMap.Get<Widget>()!.Size * map.miniMap.LocalScale.AsVector2();
        var reach = (picture - map.minimapPanel.Get<Widget>()!.Size) / 2;
        Assert.InRange(Math.Abs(map.miniMap.LocalPosition.X), 29 * MiniMapUnitsPerMetre, reach.X);
        Assert.InRange(Math.Abs(map.miniMap.LocalPosition.Y), 19 * MiniMapUnitsPerMetre, reach.Y);
        Assert.Equal(Vector3.Zero, map.playerArrow.LocalPosition);
    }

    [Fact]
    public void TheMapsKeyWorksWhileTheMiniMapIsFolded()
    {
        using var desk = new Desk();
        desk.Play("click Buttons/Fold\nwait 0.2");
        Assert.False(MiniMapCtr.instance!.minimapPanel.ActiveSelf);
        desk.Play("press M\nwait 0.3");
        Assert.True(MiniMapCtr.instance.isWorldMapShow);
        desk.Play("press M\nwait 0.3\nclick Buttons/Fold\nwait 0.2");
        Assert.True(MiniMapCtr.instance is { isWorldMapShow: false, minimapPanel.ActiveSelf: true });
    }

    [Fact]
    public void TheLargeMapPaintsTheStartsOfItsOwnMap()
    {
        const int MapUnitsPerMetre = 12;
        using var game = WholeGame.InBattle(amend: WholeGame.WithoutBots);
        foreach (var row in MapEntityFactory.RowsOf(MapModel.instance.mapConfigData))
        {
            if (row.EntityId == MapEntitiesVo.WestStart)
                row.PosX = -20;
            if (row.EntityId == MapEntitiesVo.EastStart)
                row.Group = 0;
        }
        MiniMapCtr.instance!.OnOpenWorldmapClick(null);
        game.Run(0.2);

        var map = WorldMapCtr.instance!;
        Assert.Equal(20 * MapUnitsPerMetre, map.blueStartPoint.LocalPosition.X, 1f);
        Assert.False(map.redStartPoint.ActiveSelf);
    }
}
