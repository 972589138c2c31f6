/*
 * Follows objects and components from creation to destruction, through activation, ranks, scene
 * loads, messages and delayed calls. Recorder writes each of its hooks into the static list Calls,
 * and small components beside it misbehave on purpose by throwing, switching off or destroying
 * their object inside a hook. Creation, enabling and DestroyNow take effect at once, whereas
 * starting and Destroy wait for a frame, so many tests check Calls both before and after Frames.
 */
using System.Runtime.CompilerServices;

namespace Engine.Tests;

public class LifeCycleTests : World
{
    private static readonly List<string> Calls = [];

    public LifeCycleTests() => Calls.Clear();

    private class Recorder : Component
    {
        public string Label = "";
        protected string Who => Label == "" ? Name : Label;
        protected internal override void WhenCreated() => Calls.Add($"{Who} created");
        protected internal override void WhenEnabled() => Calls.Add($"{Who} enabled");
        protected internal override void WhenStarted() => Calls.Add($"{Who} started");
        protected internal override void EachStep() => Calls.Add($"{Who} step");
        protected internal override void EachFrame() => Calls.Add($"{Who} frame");
        protected internal override void AfterFrame() => Calls.Add($"{Who} after");
        protected internal override void WhenDisabled() => Calls.Add($"{Who} disabled");
        protected internal override void WhenDestroyed() => Calls.Add($"{Who} destroyed");
    }

    /// <summary>
    /// The rank is given for steps alone, so frames keep the order of adding.
    /// </summary>
    [Rank(Step = -1)]
    private sealed class Early : Recorder;

    [Fact]
    public void HooksComeInOrderAndOnlyWhenDue()
    {
        var o = new SceneObject("a");
        o.Add<Recorder>();
        Assert.Equal(["a created", "a enabled"], Calls);

        Calls.Clear();
        Frames();
        Assert.Equal(["a started", "a step", "a frame", "a after"], Calls);

        Calls.Clear();
        // Disabling is heard at once and the following frame brings no calls. On return the part
        // is enabled again but not started a second time.
        o.SetActive(false);
        Frames();
        o.SetActive(true);
        Frames();
        Assert.Equal(["a disabled", "a enabled", "a step", "a frame", "a after"], Calls);

        Calls.Clear();
        SceneObject.Destroy(o);
        // Destroy just marks the object: it lives through one more full frame and goes at its end.
        Assert.True(o.IsAlive());
        Frames();
        Assert.False(o.IsAlive());
        Assert.Equal(["a step", "a frame", "a after", "a disabled", "a destroyed"], Calls);
    }

    [Fact]
    public void RankGoesBeforeOrderOfAdding()
    {
        new SceneObject("late").Add<Recorder>();
        new SceneObject("early").Add<Early>();
        Frames();
        Assert.True(Calls.IndexOf("early step") < Calls.IndexOf("late step"));
        Assert.True(Calls.IndexOf("early frame") > Calls.IndexOf("late frame"));
    }

    [Fact]
    public void AnInactiveObjectCreatesItsPartsAtFirstActivationAndNeverDestroysWhatWasNotCreated()
    {
        var parent = new SceneObject("parent");
        parent.SetActive(false);
        new SceneObject("never", parent).Add<Recorder>();
        Frames();
        // The recorder was never created, as its parent was inactive throughout, so it must not
        // hear of its destruction either.
        SceneObject.DestroyNow(parent);
        Assert.Empty(Calls);

        var other = new SceneObject("other");
        other.SetActive(false);
        other.Add<Recorder>();
        // Creation was put off until now, and enabling follows directly.
        other.SetActive(true);
        Assert.Equal(["other created", "other enabled"], Calls);
    }

    private sealed class Suicidal : Component
    {
        protected internal override void WhenCreated() => Object.SetActive(false);
    }

    private sealed class Thrower : Component
    {
        protected internal override void EachFrame() => throw new InvalidOperationException("boom");
    }

    [Fact]
    public void APartMaySwitchItsObjectOffWhileItIsCreated()
    {
        var o = new SceneObject("o");
        o.Add<Suicidal>();
        // The first part has already switched the object off, so this one is added without being
        // created.
        o.Add<Recorder>();
        Assert.False(o.ActiveInTree);
        Assert.Empty(Calls);
    }

    [Fact]
    [Logs("boom")]
    public void AnExceptionIsLoggedWithItsOwnerAndTheFrameGoesOn()
    {
        // Added first, so its exception comes before the good object's turn in both frames.
        new SceneObject("bad").Add<Thrower>();
        new SceneObject("good").Add<Recorder>();
        Frames(2);
        Assert.Equal(2, Calls.Count(call => call == "good frame"));
        Assert.Contains(Errors, line => line.Contains("Thrower on '/bad'") && line.Contains("boom"));
    }

    [Fact]
    public void LookUpsSkipWhatIsAboutToGo()
    {
        var o = new SceneObject("o");
        var old = o.Add<Recorder>();
        SceneObject.Destroy(old);
        // The old part is still there until the frame ends, but a look-up has to pass over it
        // already, or it would be found ahead of its replacement.
        Assert.Null(o.Get<Recorder>());
        var fresh = o.Add<Recorder>();
        Assert.Same(fresh, o.Get<Recorder>());
        Frames();
        Assert.True(old.IsDestroyed);
        Assert.False(fresh.IsDestroyed);
    }

    private sealed class LastWish : Component
    {
        /// <summary>
        /// Adds a child with a part of its own to an object that is being destroyed. The child has
        /// to go through its whole life within the same DestroyNow.
        /// </summary>
        protected internal override void WhenDisabled() => new SceneObject("late", Object).Add<Recorder>();
    }

    private sealed class Thorough : Recorder
    {
        protected internal override void WhenDestroyed()
        {
            base.WhenDestroyed();
            // A call booked by a part that is already going must not run, even with no delay.
            CallLater(0, () => Calls.Add("too late"));
            // Asks for the object's destruction from inside the destruction of its part; the hook
            // must not be entered a second time.
            SceneObject.DestroyNow(Object);
        }
    }

    [Fact]
    public void HooksMayAddAndDestroyWhileTheirObjectGoes()
    {
        var o = new SceneObject("o");
        o.Add<LastWish>();
        SceneObject.DestroyNow(o);
        Frames();
        Assert.Equal(["late created", "late enabled", "late disabled", "late destroyed"], Calls);

        Calls.Clear();
        SceneObject.DestroyNow(new SceneObject("o").Add<Thorough>());
        Frames();
        Assert.Equal(["o created", "o enabled", "o disabled", "o destroyed"], Calls);
    }

    private sealed class Attentive : Component
    {
        protected internal override void WhenPaused(bool paused) => Calls.Add($"paused {paused}");
        protected internal override void WhenFocused(bool focused) => Calls.Add($"focused {focused}");
    }

    [Fact]
    public void ComponentsHearWhenTheWindowChanges()
    {
        new SceneObject("o").Add<Attentive>();
        // Changes are reported, not settings: the first true matches the present state and the
        // second false repeats the one before, so four rounds give two pairs of calls.
        foreach (var isSeen in (bool[])[true, false, false, true])
        {
            Host.SetPaused(!isSeen);
            Host.SetFocused(isSeen);
        }
        Assert.Equal(["paused True", "focused False", "paused False", "focused True"], Calls);
    }

    /// <summary>An inactive page may have the same name as the active one.</summary>
    [Fact]
    public void ScenePathsLeadOverActiveObjectsOnly()
    {
        new SceneObject("page", new SceneObject("root")).SetActive(false);
        // Shares its name with the inactive page made before it, which a search by name alone
        // would meet first.
        var shown = new SceneObject("text", new SceneObject("page", Scene.Find("root")));
        Assert.Same(shown, Scene.Find("root/page/text"));
        shown.SetActive(false);
        Assert.Null(Scene.Find("/root/page/text"));
    }

    [Fact]
    public void LoadingASceneKeepsOnlyWhatIsMarked()
    {
        var kept = new SceneObject("kept") { SurvivesSceneLoads = true };
        var child = new SceneObject("child", kept);
        var gone = new SceneObject("gone");
        Assets.Add("Scenes/Next", new Template("Scenes/Next", "object One\nobject Two"));
        // The name is looked up below Scenes/, and the child stays because its parent is marked.
        Scene.Load("Next");
        Assert.True(kept.IsAlive() && child.IsAlive());
        Assert.False(gone.IsAlive());
        Assert.NotNull(Scene.Find("Two"));
    }

    [Fact]
    public void ThePresentSceneRunsOnWhileTheNextIsRead()
    {
        var old = new SceneObject("old");
        List<string> read = [];
        var furniture = string.Concat(Enumerable.Range(1, 20).Select(i => $"\n  use Bench{i}"));
        Assets.Add("Scenes/Next", new Template("Scenes/Next", "object Town\n  use House" + furniture));
        // Supplies templates on demand and notes their order. House asks for Door in turn, so what
        // a template uses has to be loaded as well.
        Assets.LoadMissing = path =>
        {
            read.Add(path);
            Assets.Add(path, new Template(path, path == "House" ? "object House\n  use Door" : "object Door"));
            return true;
        };
        var load = Scene.LoadInBackground("Next");
        // Twenty-two templates are to be read. Ten reads in, the load must still be going and the
        // old scene still stand.
        while (read.Count < 10)
        {
            Assert.True(load.MoveNext());
            Assert.True(old.IsAlive());
        }
        while (load.MoveNext())
        {
        }
        Assert.False(old.IsAlive());
        Assert.NotNull(Scene.Find("/Town/House/Door"));
    }

    [Fact]
    public void AStaleReferenceKeepsNoOtherObjectOfTheOldScene()
    {
        // The weak reference lets the test see whether sibling was collected without keeping it
        // alive. The stale object could reach it through their common root, so loading has to cut
        // those links.
        var (stale, sibling) = MakeTree();
        Assets.Add("Scenes/Next", new Template("Scenes/Next", "object One"));
        Scene.Load("Next");
        GC.Collect();
        Assert.False(sibling.IsAlive);
        // Holds the stale object until after the check; otherwise it could be collected too and
        // prove nothing.
        GC.KeepAlive(stale);

        // Inlining could leave root or sibling in a local of the test, which might keep them alive
        // through the collection.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static (SceneObject, WeakReference) MakeTree()
        {
            var root = new SceneObject("root");
            return (new("stale", root), new(new SceneObject("sibling", root)));
        }
    }

    private sealed class Receiver : Component
    {
        public int Sum;
        public string? Text = "untouched";
        public void OnFire() => Sum++;
        internal void OnHit(int damage) => Sum += damage;
        internal void OnText(string? text) => Text = text;
    }

    [Fact]
    public void MessagesReachMethodsByNameWithOrWithoutAnArgument()
    {
        var o = new SceneObject("o");
        var receiver = o.Add<Receiver>();
        // An argument the method does not take is dropped: this adds 1, then 10 and the converted
        // 2.0 follow, 13 in all. A missing argument arrives as null, and a name without a method
        // is ignored.
        o.Send("OnFire", 5);
        o.Send("OnHit", 10);
        o.Send("OnHit", 2.0);
        o.Send("OnText");
        o.Send("OnNothing", 1);
        Assert.Equal(13, receiver.Sum);
        Assert.Null(receiver.Text);

        for (var i = 0; i < 100; i++)
            o.Send("OnHit", 1); // warms up
        // Counted after the warm-up, so a lookup made at first use is left out; boxing the number
        // at each call would show.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            o.Send("OnHit", 1);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public void DelayedCallsSurviveDeactivationAndEndWithTheirOwner()
    {
        var o = new SceneObject("o");
        var owner = o.Add<Recorder>();
        int once = 0, often = 0;
        var call = owner.CallLater(0.05f, () => once++);
        owner.CallEvery(0, 0.1f, () => often++);
        o.SetActive(false);
        Frames(2);
        Assert.True(call.Pending);
        // Eleven frames make 0.22 s: the single call came at 0.05 s, the repeated one at 0, 0.1
        // and 0.2 s, all while the object was inactive.
        Frames(9);
        Assert.Equal(1, once);
        Assert.Equal(3, often);
        Assert.False(call.Pending);
        SceneObject.DestroyNow(o);
        Frames(20);
        Assert.Equal(3, often);
    }
}
