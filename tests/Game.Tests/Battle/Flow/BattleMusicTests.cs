namespace Vyr.Tests;

public sealed class BattleMusicTests
{
    [Fact]
    public void FightMusicEndsWithTheBattle()
    {
        using var game = WholeGame.InBattle();
        Model.instance().PlayBattleStateBgm.Raise();
        game.Run(1);
        var fight = BattleAudioManager.Instance!.BattleBGMAudioSource!;
        Assert.True(fight.Volume > 0);

        game.Servers.Rooms.EndBattles();
        game.Until(() => WholeGame.Battle.HasRecievedBattleResult);
        game.Run(1);
        Assert.Equal(0, fight.Volume);
    }
}
