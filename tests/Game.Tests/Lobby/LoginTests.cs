namespace Vyr.Tests;

public sealed class LoginTests
{
    [Fact]
    public void TheAccountComesWhole()
    {
        using var world = new LobbyWorld();
        world.LogIn();
        var account = LobbyWorld.Account;
        var player = LobbyWorld.Account.player!;
        Assert.Equal(("mira", 2000u, 100u, 1u), (player.playerName, player.gold, player.stone, player.lv));
        Assert.Equal(300000u, player.selectedHero!.Id);
        Assert.Equal([300000u, 300001u, 300003u], account.heroes.Values.Where(hero => hero.HasObtained).Select(hero => hero.Id).Order());
        Assert.Equal(3, account.weapons.Count);
        Assert.Equal($"1_{player.Id}", player.fightId);
    }
}
