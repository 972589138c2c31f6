namespace Engine.Tests.Animation;

public class AnimatorTests : World
{
    private readonly SceneObject fighter, hips, chest, hand;
    private readonly Listener listener;

    public AnimatorTests()
    {
        fighter = new("Fighter");
        hips = new("hips", fighter);
        chest = new("chest", hips) { LocalPosition = new(0, 1, 0) };
        hand = new("hand", chest);
        listener = fighter.Add<Listener>();
        Assets.Add("Clips", new AnimationSet("Clips",
        [
            Still("Stand", 0),
            Still("Raise", 2),
            Still("Wave", 10, "hand"),
            Still("Lean", 1, "chest"),
            new("Walk", 1, true, [Slide("hips", 0, 10)], [new(0.25f, "OnStep"), new(0.75f, "OnStep")]),
            new("Run", 0.5f, true, [Slide("hips", 0, 10)]),
            new("Shoot", 1, false, [Slide("hips", 0, 5)], [new(0.5f, "OnFire", "left"), new(1, "OnEnd")]),
            new("Turn", 1, false, [], null, Curve.Linear(0, 0, 1, 90)),
        ]));
    }

    private static AnimationClip Still(string name, float height, string node = "hips") =>
        new(name, 1, true, [new(node) { Positions = new([0], [new(0, height, 0)]) }]);

    private static NodeTrack Slide(string node, float from, float to) =>
        new(node) { Positions = new([0, 1], [new(0, from, 0), new(0, to, 0)]) };

    private Animator Play(string controller)
    {
        var animator = fighter.Add<Animator>();
        animator.Controller = new("Test", "clips Clips\n" + controller);
        return animator;
    }

    [Fact]
    public void ParametersChooseStatesAndFadesMixThem()
    {
        var animator = Play("""
            int move
            trigger up
            layer Base
              state Stand
                clip Stand
                to Raise when up over 0.2
              state Raise
                clip Raise
                tag High
                to Stand when move = 3 over 50%
            """);
        Frames();
        Assert.True(animator.CurrentState().Is("Stand"));

        animator.SetTrigger("up");
        animator.SetInt(Animator.Hash("nobody"), 7);
        Frames(5);
        Assert.Equal(1, hips.LocalPosition.Y, 3);
        Assert.True(animator.CurrentState().Is("Stand") && animator.NextState().HasTag("High"));
        Assert.False(animator.GetBool("up"));
        Frames(5);
        Assert.Equal(2, hips.LocalPosition.Y, 3);
        Assert.True(animator.CurrentState().Is("Raise"));

        // The fade is half of the outgoing state's length: 0.5 s.
        animator.SetInt("move", 3);
        Frames(24);
        Assert.True(animator.IsFading());
        Frames(1);
        Assert.False(animator.IsFading());
        Assert.Equal(0, hips.LocalPosition.Y, 3);
    }

    [Fact]
    public void AFadeThatInterruptsAnotherStartsFromWhatShows()
    {
        var animator = Play("layer Base\n  state Stand\n    clip Stand\n  state Raise\n    clip Raise");
        Frames();
        animator.CrossFade("Raise", 0.2f);
        Frames(5);
        Assert.Equal(1, hips.LocalPosition.Y, 3);
        animator.CrossFade("Stand", 0.2f);
        animator.Advance(0);
        Assert.Equal(1, hips.LocalPosition.Y, 3);
        Frames(5);
        Assert.Equal(0.5f, hips.LocalPosition.Y, 3);
    }

    [Theory]
    [InlineData(0.02, 100, 4)]
    [InlineData(2, 1, 4)]
    [InlineData(0.25, 2, 1)]
    public void EventsCallOnceInEveryPass(double frame, int frames, int calls)
    {
        Play("layer Base\n  state Walk\n    clip Walk");
        Frames(frames, frame);
        Assert.Equal(calls, listener.Calls.Count(call => call == "step"));
    }

    [Fact]
    public void EventsSeeThePoseThatWasShownAndStopWithTheirState()
    {
        var animator = Play("""
            bool fire
            layer Base
              state Stand
                clip Stand
                to Shoot when fire
              state Shoot
                clip Shoot
                to Stand when !fire over 1
            """);
        listener.Watched = hips;
        Frames();
        animator.SetBool("fire", true);
        Frames(4, 0.25);
        // The event at 0.5 s fires in the third frame, and sees the second frame's pose.
        Assert.Equal("fire left at 2.5", listener.Calls[0]);
        Assert.Equal("end", listener.Calls[^1]);
        Frames(8, 0.25);
        Assert.Equal(2, listener.Calls.Count);

        animator.Play("Shoot");
        animator.SetBool("fire", false);
        Frames(4, 0.25);
        Assert.Equal(2, listener.Calls.Count);
    }

    [Fact]
    public void LayersTakeOverOrAddBelowTheirBones()
    {
        var animator = Play("""
            bool wave
            layer Base
              state Raise
                clip Raise
            layer Arms
              bones chest -hand
              state None
                to Lean when wave
              state Lean
                clip Lean
            layer Hands
              bones hand
              weight 0.5
              state Wave
                clip Wave
            layer Breath
              additive
              state Lean
                clip Lean
            """);
        Frames();
        Assert.Equal(new(2, 1, 5), Heights());
        animator.SetBool("wave", true);
        animator.SetLayerWeight(2, 1);
        animator.SetLayerWeight(3, 0.5f);
        // A manual write lasts only until the next pose.
        chest.LocalPosition = new(0, 50, 0);
        Frames();
        Assert.Equal(new(2, 1, 10), Heights());

        Vector3 Heights() => new(hips.LocalPosition.Y, chest.LocalPosition.Y, hand.LocalPosition.Y);
    }

    [Fact]
    public void BlendsMixByParametersAndKeepStep()
    {
        var animator = Play("""
            float speed
            float pace 1
            layer Base
              state Move
                speed pace 2
                blend speed
                  0 Walk
                  4 Run
            """);
        animator.SetFloat("speed", 1);
        Frames();
        Assert.Equal(0.875f / 2, animator.CurrentState().Length, 3);
        animator.SetFloat("pace", 0);
        var time = animator.CurrentState().Time;
        Frames(10);
        Assert.Equal(time, animator.CurrentState().Time);
    }

    [Theory]
    [InlineData(0, 0, 1, 0, 0, 0)]
    [InlineData(0, 1, 0, 1, 0, 0)]
    [InlineData(2, 2, 0, 0.5, 0.5, 0)]
    [InlineData(0, 0.25, 0.75, 0.25, 0, 0)]
    [InlineData(0, -3, 0, 0, 0, 1)]
    public void ABlendOverTwoParametersFollowsItsPoints(float x, float y, float centre, float front, float right, float back)
    {
        var weights = new float[4];
        Blend.ComputeWeights([(default, 0), (new(0, 1), 1), (new(1, 0), 2), (new(0, -1), 3)], new(x, y), weights);
        Assert.Equal([centre, front, right, back], weights);
    }

    [Fact]
    public void AClipTurnsTheObject()
    {
        Play("layer Base\n  state Turn\n    clip Turn");
        Frames(25);
        Assert.Equal(45, fighter.Euler.Y, 1);
        Frames(100);
        Assert.Equal(90, fighter.Euler.Y, 1);
    }

    [Fact]
    public void EachFighterReplacesClipsForItself()
    {
        var animator = Play("layer Base\n  state Stand\n    clip Stand");
        var own = new OverrideController(animator.Controller!);
        animator.Controller = own;
        Frames();
        List<(AnimationClip Base, AnimationClip? Replacement)> pairs = [];
        own.GetOverrides(pairs);
        Assert.Equal("Stand", Assert.Single(pairs).Base.Name);
        own.ApplyOverrides([(pairs[0].Base, Still("Guns_Stand", 7, "chest")), (Still("Other", 1), null)]);
        Frames();
        Assert.Equal(7, chest.LocalPosition.Y);
        Assert.Equal(0, hips.LocalPosition.Y);
        Assert.Equal("Stand", own.Original.Clips[0].Name);
    }

    [Fact]
    public void StateCallbacksKnowTheirAnimatorAndAHiddenOnePlaysNothing()
    {
        var animator = Play("""
            bool reload yes
            layer Base
              state Stand
                clip Stand
                calls Recorder
                clears reload
                to Raise after 2 over 0.1
              state Raise
                clip Raise
            """);
        Frames(99);
        Assert.False(animator.GetBool("reload"));
        Assert.Equal(["enter Stand", "update"], listener.Calls.Distinct());
        Frames(2);
        Assert.Equal("leave", listener.Calls[^1]);

        fighter.SetActive(false);
        Assert.Equal(default, animator.CurrentState());
        fighter.SetActive(true);
        Assert.True(animator.CurrentState().Is("Stand"));
    }

    [Theory]
    [InlineData("layer Base\n  state A\n    clip Nothing", "line 4: there is no clip 'Nothing'")]
    [InlineData("layer Base\n  state A\n    to B when x", "line 4: there is no parameter 'x'")]
    [InlineData("layer Base\n  state A\n    to B", "layer 'Base' has no state 'B'")]
    public void MistakesAreToldWithTheirLine(string controller, string message) =>
        Assert.Contains(message, Assert.Throws<FormatException>(() => Play(controller)).Message);

    [Fact]
    public void PlayingAllocatesNothing()
    {
        var animator = Play("""
            float speed
            layer Base
              state Move
                blend speed
                  0 Walk
                  4 Run
                to Other after 0.2 over 0.1
              state Other
                clip Raise
                to Move after 0.2 over 0.1
            """);
        animator.SetFloat("speed", 2);
        Frames(200);
        listener.Calls.Capacity = 1000;
        var before = GC.GetAllocatedBytesForCurrentThread();
        Frames(100);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void ClipsAreWrittenAsText()
    {
        var clip = ClipText.Read("Wave", """
            length 2
            loop
            node hand
              position 0 0 0 0, 1 0 4 0
              rotation 0 0 0 0, 2 0 720 0
              scale 0 1, 2 3
            call 0.5 OnFire left hand
            turn 0 0, 2 90
            """);
        Assert.Equal(2f, clip.Length);
        Assert.True(clip.Loops);
        Assert.Equal(("OnFire", "left hand"), (clip.Events[0].Method, clip.Events[0].Argument));
        var track = clip.Tracks[0];
        Assert.Equal(new Vector3(0, 2, 0), track.Positions.At(0.5f));
        Assert.Equal(new Vector3(2), track.Scales.At(1));
        Assert.Equal(90, Mathx.Angle(Quaternion.Identity, track.Rotations.At(0.25f)), 0);
        Assert.Contains("line 2", Assert.Throws<FormatException>(() => ClipText.Read("Bad", "length 1\nmove x")).Message);
    }

    [Fact]
    public void AFrozenGameStopsWhoDoesNotIgnoreIt()
    {
        var animator = Play("layer Base\n  state Walk\n    clip Walk");
        Clock.TimeScale = 0;
        Frames(10);
        Assert.Equal(0, animator.CurrentState().Time);
        animator.IgnoresTimeScale = true;
        Frames(10);
        Assert.Equal(0.2, animator.CurrentState().Time, 3);
    }

    [Fact]
    public void ClipsSurviveTheirFile()
    {
        var turn = Mathx.Euler(10, 200, -40);
        var clip = new AnimationClip("A", 2, true,
            [new("hips")
            {
                Positions = new([0, 1, 2], [default, new(1, 2, 3), default]),
                Rotations = new([0, 2], [Quaternion.Identity, turn]),
            }],
            [new(1.5f, "OnFire", "x")], Curve.Linear(0, 0, 2, 90));
        var read = ClipFile.ReadSet("Set", ClipFile.Pack([clip])).Find("A")!;
        Assert.Equal(2, read.Length);
        Assert.True(read.Loops);
        Assert.Equal("hips", read.Tracks[0].Node);
        Assert.Equal(new(1, 2, 3), read.Tracks[0].Positions.Values[1]);
        Assert.True(Mathx.Angle(turn, read.Tracks[0].Rotations.At(2)) < 0.02f);
        Assert.Equal(clip.Events, read.Events);
        Assert.Equal(45, read.Yaw!.Evaluate(1), 3);
    }
}

public sealed class Listener : Component
{
    [NotAuthored] public SceneObject? Watched;

    public List<string> Calls { get; } = [];

    public void OnStep() => Calls.Add("step");
    public void OnFire(string hand) => Calls.Add(FormattableString.Invariant($"fire {hand} at {Watched?.LocalPosition.Y}"));
    public void OnEnd() => Calls.Add("end");
}

public sealed class Recorder : StateCallback
{
    protected internal override void WhenEntered(Animator animator, in StateInfo state, int layer) => Tell(animator, "enter " + state.Name);
    protected internal override void EachUpdate(Animator animator, in StateInfo state, int layer) => Tell(animator, "update");
    protected internal override void WhenLeft(Animator animator, in StateInfo state, int layer) => Tell(animator, "leave");

    private static void Tell(Animator animator, string call) => animator.Get<Listener>()!.Calls.Add(call);
}
