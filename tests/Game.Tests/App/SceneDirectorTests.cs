/*
 * Drives the scene director through loading, reloading and failing scenes and compares the order
 * of its steps with what is expected. The constructor builds a world, registers handlers on the
 * director and empties the call list, into which both the handlers and the recording scenes write.
 * A test then calls Load, may hand the returned scene its own coroutines, and advances frames
 * until the director is no longer busy. The list is static, so it is shared by the test class and
 * its scenes and must be emptied before a new sequence is compared.
 */
using System.Collections;

namespace Vyr.Tests;

public sealed class SceneDirectorTests : IDisposable
{
    private static readonly List<string> Calls = [];

    private readonly World world = new();
    private readonly SceneDirector director;

    public SceneDirectorTests()
    {
        foreach (var name in new[] { "Common", "Start" })
            Assets.Add("Scenes/" + name, new Template(name, $"object {name}"));
        World.AddUrls();
        SourceTree.ExpectMissingArt();
        director = GameRoot.Instance!.sceneDirector;
        director.OnSceneExitHandler.Add(scene => Note(scene, "exit told"));
        director.OnSceneEnterHandler.Add(scene => Note(scene, "enter told"));
        director.OnSceneReadyHandler.Add(scene => Note(scene, "ready told"));
        // A new instance of this class is made for each test, but the list is static and would
        // still hold the notes of the test before.
        Calls.Clear();
    }

    public void Dispose() => world.Dispose();

    private static void Note(NScene scene, string what) => Calls.Add($"{scene.GetType().Name} {what}");

    private abstract class Noted : NScene
    {
        /// <summary>
        /// Looked up only when the director asks for the coroutine. Tests can therefore set them
        /// after Load has returned the scene, as long as no frame has run in between. Null falls
        /// back to the base class's coroutine.
        /// </summary>
        public Func<IEnumerator>? Load, Ready;

        public override void ShowLoadUI() => Note(this, "shows");
        public override void CloseLoadUI() => Note(this, "closes");
        public override void OnSceneEnter() => Note(this, "enters");
        public override void OnSceneExit(NScene? nextScene) => Note(this, "exits");
        public override void OnSceneLoaded() => Note(this, "is loaded");
        public override void OnSceneReady() => Note(this, "is ready");
        public override IEnumerator OnLoadCoroutine() => Load?.Invoke() ?? base.OnLoadCoroutine();
        public override IEnumerator OnSceneReadyCoroutine() => Ready?.Invoke() ?? base.OnSceneReadyCoroutine();
    }

    private sealed class First : Noted;
    private sealed class Second : Noted;

    private static IEnumerator Frames(int count)
    {
        while (count-- > 0)
            yield return null;
    }

    private void Finish()
    {
        // The limit turns a director that never finishes into a failed test instead of an endless
        // loop. At 60 frames a second it allows nearly 17 seconds of game time.
        for (var i = 0; director.isHanding; i++)
        {
            Assert.True(i < 1000);
            Host.Frame(1 / 60.0);
        }
    }

    [Fact]
    public void ScenesFollowEachOtherStepByStep()
    {
        var first = director.Load<First>()!;
        Assert.Null(director.Load<Second>()); // one after the other
        Finish();
        // Loading the scene that is already there returns the same object and runs no step again,
        // which is why the list below holds a single sequence.
        Assert.Same(first, director.Load<First>());
        Assert.Equal(["First shows", "First enters", "First enter told", "First is loaded", "First is ready", "First ready told",
            "First closes"], Calls);
        Assert.True(first.isLoaded);
        Assert.True(first.isReady);
        Assert.Equal(100f, first.Progress);

        Calls.Clear();
        var second = director.Load<Second>()!;
        // No frame has run since Load, so the old scene is left within the call itself: the new
        // scene's loading screen comes first, then the exit, and the old scene is already dead.
        // Entering waits for later frames.
        Assert.Equal(["Second shows", "First exit told", "First exits"], Calls);
        Assert.False(first.IsAlive());
        Finish();
        Assert.Equal(second, director.curScene);
        Assert.Equal(typeof(First), director.lastSceneType);
        Assert.True(NScene.IsLoaded<Second>());

        Calls.Clear();
        second.Reload();
        second.FastReload(); // not while the other one runs
        Finish();
        Assert.Equal(["Second shows", "Second exit told", "Second exits", "Second enters", "Second enter told", "Second is loaded",
            "Second is ready", "Second ready told", "Second closes"], Calls);

        Calls.Clear();
        second.FastReload();
        Finish();
        // The fast way leaves and enters without telling the exit, enter and ready handlers and
        // without the loaded step. That is why the scene ends up ready but not loaded.
        Assert.Equal(["Second shows", "Second exits", "Second enters", "Second is ready", "Second closes"], Calls);
        Assert.Equal(second, director.curScene);
        Assert.False(second.isLoaded);
        Assert.True(second.isReady);
    }

    [Theory]
    [InlineData(10, 24f, 24.6f)]
    [InlineData(400, 90f, 90f)]
    public void TheBarGrowsWithTimeUntilTheSceneIsLoaded(int frames, float least, float most)
    {
        var scene = director.Load<First>()!;
        var before = 0f;
        scene.Load = () => Frames(frames);
        while (!scene.isLoaded)
        {
            // Read before the frame that may finish the loading, so after the loop it holds the
            // last value shown while still loading. Ten frames bring it to a little over 24, and
            // 400 frames show that it stops at 90 however long the loading takes.
            before = scene.Progress;
            Host.Frame(1 / 60.0);
        }
        Assert.InRange(before, least, most);
        Assert.InRange(scene.Progress, 90, 92);
    }

    [Fact]
    public void WaitingForOthersMovesTheBarTenTimesASecond()
    {
        var scene = director.Load<First>()!;
        // Thirty frames are half a second of waiting. Meanwhile the bar must not pass 98, so that
        // 100 is seen only once the scene is ready.
        scene.Ready = () => Frames(30);
        while (!scene.isReady)
        {
            Assert.True(scene.Progress <= 98);
            Host.Frame(1 / 60.0);
        }
        Assert.Equal(100, scene.Progress);
        Finish();
    }

    [Fact]
    public void TheSceneOfTheFirstStartIsThereAlready()
    {
        director.ManualSetScene<First>();
        // The second call changes nothing, because a current scene is already set; First stays.
        director.ManualSetScene<Second>();
        Assert.True(director.curScene is First { isLoaded: true, isReady: true });
        Assert.False(NScene.IsLoaded<First>());
        Assert.NotNull(director.Load<First>()); // never loaded by the director, so all the way
        Finish();
        Assert.True(NScene.IsLoaded<First>());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheWorldIsDrawnAgainBeforeTheLoadingScreenCloses(bool fails)
    {
        var isHiddenWhileLoading = false;
        IEnumerator Load()
        {
            yield return null;
            isHiddenWhileLoading = Camera.IsWorldHidden;
            if (fails)
                throw new InvalidOperationException("no map");
        }
        // Starts as true so that a ready coroutine that never ran fails the check at the end. With
        // a failing load that coroutine can't be counted on, so there the camera is asked directly
        // once the director has finished.
        var isHiddenLater = true;
        IEnumerator Ready()
        {
            isHiddenLater = Camera.IsWorldHidden;
            yield return null;
        }
        if (fails)
        {
            ErrorLog.Expect("no map");
            ErrorLog.Expect("There is no window");
        }
        var scene = director.Load<First>()!;
        (scene.Load, scene.Ready) = (Load, Ready);
        Finish();

        Assert.True(isHiddenWhileLoading);
        Assert.False(fails ? Camera.IsWorldHidden : isHiddenLater);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    [Logs("no such map", "There is no window")]
    public void ASceneThatFailsLeadsToTheLogin(bool nested)
    {
        var scene = director.Load<First>()!;
        scene.Load = () => nested ? Outer() : Fail();
        World.Run(12, 1 / 60.0);
        Finish();
        Assert.True(NScene.IsLoaded<StartScene>());
        Assert.False(scene.IsAlive());
        Assert.Contains("First closes", Calls);

        static IEnumerator Outer()
        {
            // Yielding the enumerator puts the exception one level deeper, where it has to end the
            // outer coroutine's scene as well.
            yield return Fail();
        }

        static IEnumerator Fail()
        {
            yield return null;
            throw new InvalidOperationException("no such map");
        }
    }
}
