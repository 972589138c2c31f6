/*
 * Plays the training camp through its screens: the guide, the twenty waves of marks, the result,
 * another run and the way out. Most tests start from InCamp, which logs in, skips the guide and
 * waits for the scene, and then steer the game with small scripts. They read the outcome from Run,
 * the data of the current run, and from Standing, the marks now in view. The last test needs no
 * game and calls the choice of marks directly.
 */
namespace Vyr.Tests;

public class TrainingCampTests
{
    private const int Easy = (int)TrainingCampType.low, Medium = (int)TrainingCampType.medium, Yard = 813003;

    private const string DismissDialogs = "include dismiss-dialog.txt";

    private static TrainingCampData Run => TrainingCampScene.trainingCampData!;
    private static bool IsInCamp => NScene.IsLoaded<TrainingCampScene>() && !NScene.IsHanding();
    private static bool ShowsResult => CUIPage.allPages.GetValueOrDefault(nameof(CUITrainingCampResult)) is { isActived: true };

    /// <summary>
    /// The list holds all marks of the map; those that stand are told by having a renderCtrl.
    /// </summary>
    private static MapEntity[] Standing =>
        [.. TrainingCampScene.Instance!.allEntities!.TargetMarksList.Where(mark => mark.renderCtrl != null)];

    /// <summary>
    /// Marks the guide as done before the camp loads, so the waves come without it. The caller owns
    /// the game and has to dispose it.
    /// </summary>
    private static WholeGame InCamp(int map)
    {
        var game = new WholeGame();
        game.LogIn();
        Preferences.Set(TrainingCampTaskManager.GuideDoneKey, 1);
        TrainingCampUnit.Load(map, Yard);
        game.Until(() => IsInCamp);
        return game;
    }

    [Fact]
    public void ANewcomerIsGuidedShootsAllWavesAndTrainsAgain()
    {
        using var game = new WholeGame();
        game.LogIn();
        game.Play("click Lobby/Mode\nclick \"Training Camp\"\nclick \"Medium\"\nclick Play/Start\nwait ui_Guide/Dialog/Tap");
        Assert.Empty(Standing);
        // The dialogs go first, then the practice mark is shot. It must not count for the run,
        // which still shows 0 marks afterwards.
        game.Play(DismissDialogs + "\nwait enemy\naim enemy\nhold MouseLeft\nwait no enemy\nrelease MouseLeft\nwait 2");
        Assert.Equal(1, Preferences.GetInt(TrainingCampTaskManager.GuideDoneKey, 0));
        Assert.Equal(0u, Run.destroyTargetCount);

        var waves = new List<uint>();
        // Joined after the guide and before the first wave, so the list gets each number from 1 to
        // 20 once.
        TrainingCampTaskManager.Instance.RoundCount.Add(waves.Add);
        game.Play(DismissDialogs + "\nhold MouseLeft\nwait OnceAgainBtn");
        Assert.Equal(Enumerable.Range(1, 20).Select(wave => (uint)wave), waves);

        // Five waves each of 2, 3, 3 and 4 marks, 10 points a mark, and 5 for each second that is left of the waves' 76.5.
        Assert.Equal(60u, Run.destroyTargetCount);
        // 5 * (2 + 3 + 3 + 4) = 60 marks give 600 points. A run of 40 seconds would leave 36.5 and
        // score 600 + 182.5 = 782.5.
        Assert.Equal(600 + 5 * (76.5 - (Run.stopTime - Run.startTime) / 1000), Run.totalScore, tolerance: 1);
        Assert.True(LobbyWorld.Shows(Language.FixedNumber(Run.totalScore, 2)));

        // The button is still held, but the hero's controls are gone.
        game.Run(1);
        Assert.False(WholeGame.Hero.IsFiring);

        game.Play("release MouseLeft\nclick OnceAgainBtn");
        Assert.Equal(0, Run.totalScore);
        // Reaching wave 3 shows that the second run can be played, not just that its score was set
        // back to 0.
        game.Play(DismissDialogs + "\nhold MouseLeft\nwait \"3/20\"\nrelease MouseLeft");
        game.Play("press Escape\nclick Settings/Leave\nwait Lobby/Play");
        Assert.Null(BattleDataMgr.instance);
    }

    [Fact]
    public void WavesThatRunOutScoreNothingAndNeverRepeatAMark()
    {
        using var game = InCamp(Easy);
        game.Play(DismissDialogs);
        // Longer frames get through the idle waves in fewer steps.
        game.FrameSeconds = 0.1;
        MapEntity[] last = [];
        while (!ShowsResult)
        {
            var wave = Standing;
            // Compares a wave with the one just before it; a mark may come back later.
            Assert.Empty(wave.Intersect(last));
            last = wave;
            game.Until(() => Standing is []);
            // After a wave has gone, the next one or the result must come within half a second.
            game.Until(() => Standing is not [] || ShowsResult, seconds: 0.5);
        }
        Assert.Equal(0, Run.totalScore);
        // Times are in milliseconds: with nobody shooting, the twenty waves run their full length
        // of 105 to 110 seconds.
        Assert.InRange(Run.stopTime - Run.startTime, 105_000, 110_000);
        game.Play("click ReturnHallBtn\nwait Lobby/Play");
    }

    [Fact]
    public void AGrenadeTakesMarksDownAndTheNextRunHasANewOne()
    {
        using var game = InCamp(Easy);
        game.Play(DismissDialogs);
        // Read before the throw, since the mark may be gone afterwards. The blast may take a
        // neighbour too, hence one or two marks.
        var place = Standing[0].position;
        game.Play(FormattableString.Invariant($"aim floor {place.X} {place.Z}\nwait 0.2\nhold G 0.3\nwait 4"));
        Assert.InRange(Run.destroyTargetCount, 1u, 2u);
        Assert.Equal(0, Model.instance().player!.CurrentBombInfo!.remained);

        game.FrameSeconds = 0.1;
        game.Until(() => ShowsResult, seconds: 120);
        // Back to short frames before the controls are used again; the long ones just bridged the
        // rest of the run.
        game.FrameSeconds = 0.02;
        game.Play("click OnceAgainBtn\n" + DismissDialogs);
        Assert.Equal(1, Model.instance().player!.CurrentBombInfo!.remained);
        game.Play("hold G 0.3\nwait 1.5");
        Assert.Equal(0, Model.instance().player!.CurrentBombInfo!.remained);
    }

    [Fact]
    public void LaunchingAtAnyMomentEndsInAPlayableCamp()
    {
        using var game = InCamp(Easy);
        // The second launch comes in the same frame as the first, one frame later or six, to meet
        // the change of scene at different stages.
        foreach (var frames in (int[])[0, 1, 6])
        {
            // Out of a running camp, and again while that change goes on.
            TrainingCampUnit.Load(Easy, Yard);
            for (var i = 0; i < frames; i++)
                game.Frame();
            TrainingCampUnit.Load(Medium, Yard);
            // Being in a camp is not enough, as the old or the first requested one would do; the
            // map's id tells that the last launch has won.
            game.Until(() => IsInCamp && BattleDataMgr.battleRoomData!.MapId == Medium);
            game.Play(DismissDialogs + "\naim enemy\nhold MouseLeft\nwait \"2/20\"\nrelease MouseLeft");
            // Wave 2 appears once the two marks of wave 1 are down. A count carried over from the
            // round before would give 4.
            Assert.Equal(2u, Run.destroyTargetCount);
        }

        TrainingCampUnit.Leave();
        // Launched straight after leaving, so the camp must win over the way back to the lobby.
        TrainingCampUnit.Load(Easy, Yard);
        game.Until(() => IsInCamp);

        // Announces the error that the missing row will log. The player gets a message to confirm
        // and lands in the lobby.
        game.Expect("no row 7");
        TrainingCampUnit.Load(7, Yard);
        Assert.Equal(Language.GetValue("LoadingError_03"), game.Confirm());
        game.Until(() => WholeGame.IsInLobby);
    }

    [Fact]
    public void AMapWithFewMarksRepeatsThemAndCapsTheWave()
    {
        using var world = new World();
        var targets = new SceneObject("camp").Add<TrainingCampSceneEnities>();
        targets.TargetMarksList.AddRange(Enumerable.Range(0, 4).Select(_ => new MapEntity()));
        uint[] first = [.. targets.randomTargetList(2)];
        // Asking for 5 below yields three indices, so two draws of 2 must overlap. The first entry
        // of the second draw can still be new, and just that one is checked.
        Assert.DoesNotContain(targets.randomTargetList(2)[0], first);
        Assert.Equal([0u, 1u, 2u], targets.randomTargetList(5).Order());
    }
}
