namespace Vyr.Tests;

/// <summary>What a map's description and a running battle make of the cameras and filters.</summary>
public sealed class BattleViewTests
{
    private const int FlashGrenade = 250002, FragGrenade = 250001;

    [Fact]
    public void ABattleHasOneWorldCameraAHighSunAndFeelsGrenades()
    {
        using var game = WholeGame.InBattle(people: 2, amend: WholeGame.WithoutBots);
        Assert.Same(GameCamera.Instance!.MainCamera, Assert.Single(Camera.All, camera => !camera.IsOrthographic));
        var sun = Scene.All<Light>().Single(light => light.Type == LightType.Sun).Object;
        Assert.True(sun.Forward.Y < -0.7f);
        BattleRig.AssertNear(sun.Forward, Scene.First<FullscreenShadowCamera>()!.Object.Forward);

        var filter = SSVGBasedPostFX.Instance!;
        var room = game.Room!;
        var player = room.Fighters[0];
        var enemy = room.Fighters[1];
        enemy.Position = player.Position with { X = player.Position.X * 0.75f };
        game.Run(4);

        Throw(FragGrenade);
        game.Until(() => filter.Waves.Active.Count > 0, 5, "the explosion ripples the screen");
        Assert.False(filter.AnyEffectActive());
        Throw(FlashGrenade);
        game.Until(filter.AnyEffectActive, 5, "the flash blinds");

        void Throw(int item)
        {
            room.Supplies.Give(enemy, item, 1);
            var slot = enemy.Grenades.Single(grenade => grenade.ItemId == item);
            var way = Vector2.Normalize(player.Position - enemy.Position);
            game.Until(() => room.Casts.Begin(enemy, slot, way, player.Position), 10, "the enemy throws");
        }
    }
}
