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
        Assert.Equal("mira", player.playerName);
        Assert.Equal(2000u, player.gold);
        Assert.Equal(100u, player.stone);
        Assert.Equal(1u, player.lv);
        Assert.Equal(300000u, player.selectedHero!.Id);
        Assert.Equal([300000u, 300001u, 300003u], account.heroes.Values.Where(hero => hero.HasObtained).Select(hero => hero.Id).Order());
        Assert.Equal(3, account.weapons.Count);
        Assert.Equal($"1_{player.Id}", player.fightId);
    }
}
