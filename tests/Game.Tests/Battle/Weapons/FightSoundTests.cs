/*
 * Lets a Monkey fight a real battle until enough shots and hits are measured, then checks how they
 * stand out from effects and music and that the battle's sounds end with it.
 */
namespace Vyr.Tests;

public sealed class FightSoundTests
{
    private const int Samples = 25;

    [Fact]
    public void OwnShotsAndHitsTakenStandOutNothingClipsAndTheBattlesSoundsEndWithIt()
    {
        using var game = WholeGame.InBattle();
        var monkey = new Monkey(game);
        monkey.PlayUntil(() => WholeGame.Hero.health < WholeGame.Hero.CHp, seconds: 60);
        var check = new SoundCheck(game);
        monkey.PlayUntil(() => check.ShotCount >= Samples && check.HitCount >= Samples, seconds: 120);
        Assert.InRange(Median(check.ShotsOverEffects), 0, 20);
        Assert.InRange(Median(check.HitsOverEffects), 0, 20);
        Assert.InRange(Median(check.ShotsOverMusic), 6, 20);
        Assert.InRange(Median(check.HitsOverMusic), 6, 20);
        Assert.InRange(check.Peak, 0.2f, 0.99f);

        // Makes sure that something sounds before the logout, or the check for silence after it
        // would prove nothing.
        Assert.NotEmpty(check.StillPlaying);
        RakNetManager.instance.SendServerPackage(new InLogout());
        game.Until(() => WholeGame.IsInLobby);
        Assert.Empty(check.StillPlaying);
    }

    /// <summary>
    /// Needs a sorted array with at least one entry; for an even length it takes the upper of the
    /// two middle values.
    /// </summary>
    private static float Median(float[] sorted) => sorted[sorted.Length / 2];
}
