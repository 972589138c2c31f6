/*
 * Runs whole battles and checks their sounds in two ways. Playing looks at the sources that sound
 * at this moment, which suits loops and music. Listen collects the name of each sound that starts
 * while frames run, which suits short sounds that may be over before a check. Listen has to be
 * called before the event in question, since it knows nothing of earlier sounds.
 */
namespace Vyr.Tests;

/// <summary>What happens in a battle, and what is heard of it.</summary>
public sealed class SoundEventTests
{
    private const int Bomb = 801043, BossHunt = 801201;

    private static IEnumerable<string> Playing =>
        Scene.All<AudioSource>().Where(source => source is { IsPlaying: true, Clip: not null }).Select(source => NameOf(source.Clip!));

    private static string NameOf(AudioClip clip) => Path.GetFileName(clip.Name);

    /// <summary>The names of all sounds that start from now on.</summary>
    private static List<string> Listen(WholeGame game)
    {
        var heard = new List<string>();
        var recorder = new SoundRecorder((_, clip) =>
        {
            heard.Add(NameOf(clip));
            return false;
        });
        game.AfterFrame += recorder.Capture;
        return heard;
    }

    [Fact]
    public void TheCountDownAndTheBossSirenAreHeard()
    {
        using var game = new WholeGame();
        game.LogIn();
        var heard = Listen(game);

        game.StartBattle(BossHunt);
        game.Run(1);

        string[] expected = ["boss_entry", "ui_count", "ui_count", "ui_count", "ui_ready"];
        // Sorting both sides leaves the order open but still checks the counts: exactly three
        // ticks, one siren and one start signal. Other sounds are filtered out.
        Assert.Equal(expected, heard.Where(expected.Contains).Order());
    }

    [Fact]
    public void WorkOnTheBombIsHeardUntilItEnds()
    {
        using var desk = new Desk(mapRow: Bomb, people: 2);
        var heard = Listen(desk.Game);
        var bomb = WholeGame.Battle.roomBombData!;
        desk.Place(16, 13);
        desk.Play("timeout 1\nwait Explosive/Use\npress F");
        desk.Game.Until(() => bomb.OperateStatus == E_Operate.PutEnter);
        // Looks at each frame of the work, so a loop that drops out for a moment fails too.
        while (bomb.OperateStatus == E_Operate.PutEnter)
        {
            Assert.Contains("bomb_work", Playing);
            desk.Game.Frame();
        }
        desk.Game.Run(0.5);
        Assert.DoesNotContain("bomb_work", Playing);
        Assert.Contains("bomb_set", heard);

        heard.Clear();
        // From here the status is set directly, without a player at the bomb, to test the sounds
        // of defusing alone.
        bomb.OperateStatus = E_Operate.DigEnter;
        desk.Game.Run(0.5);
        Assert.Contains("bomb_defuse", Playing);
        Assert.Contains("bomb_set", heard); // with the flare of each change
        bomb.OperateStatus = E_Operate.DigLeave;
        // No frame runs in between, so the change of status itself must stop the loop.
        Assert.DoesNotContain("bomb_defuse", Playing);
    }

    [Fact]
    public void OnlyWhoWalksHearsSteps()
    {
        using var desk = new Desk();
        var heard = Listen(desk.Game);
        desk.Play("wait 1");
        Assert.DoesNotContain(heard, name => name.StartsWith("step_", StringComparison.Ordinal));
        desk.Play("hold W 1");
        // One second of walking gives 2 to 5 steps; the range leaves room for where in the stride
        // it starts and ends.
        Assert.InRange(heard.Count(name => name.StartsWith("step_", StringComparison.Ordinal)), 2, 5);
    }

    [Fact]
    public void MusicThatWasOffInTheLobbyPlaysOnceItIsSwitchedOn()
    {
        using var game = new WholeGame();
        game.LogIn();
        SystemSettings.instance.BgmSwitches = false;
        game.StartBattle();
        Assert.DoesNotContain("bgm_battle", Playing);

        SystemSettings.instance.BgmSwitches = true;

        // Checked without running a frame: throwing the switch must start the music at once.
        Assert.Contains("bgm_battle", Playing);
    }
}
