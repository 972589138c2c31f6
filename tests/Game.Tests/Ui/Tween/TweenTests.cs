using static Vyr.Ui.gLisk;

namespace Vyr.Tests;

public sealed class TweenTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> errors = [];
    private readonly SceneObject ob = new("Box");
    private readonly Listener heard;

    public TweenTests()
    {
        heard = ob.Add<Listener>();
        EngineLog.Written += Hear;
    }

    public void Dispose()
    {
        EngineLog.Written -= Hear;
        world.Dispose();
    }

    private void Hear(LogKind kind, string text)
    {
        if (kind == LogKind.Error)
            errors.Add(text);
    }

    private static bool Near(float a, float b, float by = 1e-3f) => Math.Abs(a - b) <= by;
    private static bool Near(Vector3 a, Vector3 b, float by = 1e-3f) => Vector3.Distance(a, b) <= by;

    [Fact]
    public void ValuesAreToldFromTheFirstToTheLast()
    {
        ValueTo(ob, Hash("from", 0, "to", 1.0, "time", 1, "onUpdate", "OnValue", "onComplete", "OnEnd", "onCompleteParams", "done"));
        World.Run(5);
        Assert.Equal(0f, heard.Updates[0]);
        Assert.True(Near(0.4f, (float)heard.Updates[4]!));
        World.Run(10);
        Assert.Equal((1f, 1), (heard.Updates[^1], heard.Updates.Count(value => value is 1f)));
        Assert.Equal("done", Assert.Single(heard.Ends));
        Assert.Equal(0, Count());
    }

    [Fact]
    public void VectorsColoursAndRectanglesAreValuesToo()
    {
        var goals = new object[] { new Vector2(1, 2), new Vector3(1, 2, 3), new Color(1, 0.5f, 0), new Rect(1, 2, 3, 4) };
        foreach (var goal in goals)
            ValueTo(ob, Hash("from", Activator.CreateInstance(goal.GetType()), "to", goal, "time", 0.2f, "onupdate", "OnValue"));
        World.Run(8);
        Assert.All(goals, goal => Assert.Contains(goal, heard.Updates));
    }

    [Fact]
    [Logs("gLisk Error")]
    public void ATweenWithoutTimeArrivesAtItsEnd()
    {
        Clock.TimeScale = 0;
        MoveTo(ob, new Vector3(1, 2, 3), 0);
        World.Run(2);
        Assert.Equal(new Vector3(1, 2, 3), ob.Position);

        MoveTo(ob, Hash("position", Vector3.Zero, "speed", 0));
        Assert.Contains("'speed'", Assert.Single(errors));
        Assert.Equal(0, Count());
    }

    [Fact]
    public void OfTwoMotionsOfAKindTheNewOneHolds()
    {
        MoveTo(ob, Hash("x", 10, "time", 1, "easetype", "LINEAR", "oncomplete", "OnEnd"));
        World.Run(3);
        MoveTo(ob, Hash("x", 10, "time", 1, "easetype", "LINEAR", "oncomplete", "OnEnd"));
        ScaleTo(ob, Vector3.Zero, 5);
        World.Run(8);
        // The same again changed nothing, and a tween of another kind is no rival.
        Assert.Equal((10, 1), (ob.Position.X, heard.Ends.Count));

        MoveTo(ob, Hash("x", 20, "time", 1));
        World.Run(1);
        MoveTo(ob, Hash("x", 0, "time", 1));
        Assert.Equal(1, Count(ob, "move"));
        World.Run(12);
        Assert.Equal(0, ob.Position.X);
    }

    [Theory]
    [InlineData("loop", new[] { 0, 0.5f, 0, 0, 0.5f })]
    [InlineData("pingPong", new[] { 0, 0.5f, 1, 1, 0.5f, 0 })]
    public void RunsAreRepeatedAfterTheSameDelay(string loopType, float[] seen)
    {
        MoveTo(ob, Hash("x", 1, "time", 0.2, "delay", 0.2, "easetype", EaseType.linear, "looptype", loopType,
            "onstart", "OnBegin", "oncomplete", "OnEnd"));
        List<float> places = [];
        for (var i = 0; i < 24; i++)
        {
            World.Run(1);
            if (places.Count == 0 || !Near(places[^1], ob.Position.X))
                places.Add(MathF.Round(ob.Position.X, 2));
        }
        Assert.Equal(seen.Where((place, i) => i == 0 || place != seen[i - 1]).Take(3), places.Take(3));
        Assert.True(heard.Starts >= 4 && heard.Ends.Count >= heard.Starts - 1);
        Stop(ob);
        Assert.Equal(0, Count());
    }

    [Fact]
    public void APauseInTheDelayKeepsWhatIsLeftOfIt()
    {
        MoveTo(ob, Hash("x", 1, "time", 1, "delay", 1, "onstart", "OnBegin"));
        World.Run(3);
        Pause(ob);
        World.Run(20);
        Resume(ob);
        World.Run(6);
        Assert.Equal(0, heard.Starts);
        World.Run(2);
        Assert.Equal(1, heard.Starts);
        World.Run(3);
        var reached = ob.Position.X;
        Pause("MOVE");
        World.Run(5);
        Assert.Equal(reached, ob.Position.X);
        Resume();
        World.Run(1);
        Assert.InRange(ob.Position.X, reached + 1e-4f, 0.999f);
    }

    [Fact]
    public void RealTimeGoesOnWhenTheGameStandsStill()
    {
        MoveTo(ob, Hash("x", 1, "time", 1, "ignoretimescale", true));
        var waiting = new SceneObject();
        MoveTo(waiting, Hash("x", 1, "time", 1, "ignoretimescale", true, "delay", 0.1));
        Clock.TimeScale = 0;
        World.Run(12);
        Assert.Equal((1, 0), (ob.Position.X, waiting.Position.X));
        Clock.TimeScale = 1;
        World.Run(3);
        Assert.InRange(waiting.Position.X, 0.1f, 0.9f);
    }

    [Fact]
    public void WhatIsDestroyedIsForgotten()
    {
        var other = new SceneObject().Add<Listener>();
        MoveTo(ob, Hash("x", 1, "time", 0.2, "oncomplete", "OnEnd"));
        CallBackLater(other.Object, Hash("time", 0.2, "oncomplete", "OnEnd", "oncompletetarget", ob));
        SceneObject.DestroyNow(ob);
        World.Run(5);
        Assert.Equal((0, 0), (Count(), heard.Ends.Count));
        Assert.Empty(errors);
    }

    [Fact]
    [Logs("There is no Template 'Scenes/Next'")]
    public void TweensOfSurvivorsOutliveTheirScene()
    {
        ob.SurvivesSceneLoads = true;
        CallBackLater(ob, Hash("time", 0.3, "delay", 0.3, "oncomplete", "OnEnd"));
        World.Run(2);
        Scene.Load("Next");
        World.Run(8);
        Assert.Single(heard.Ends);
    }

    [Fact]
    public void CallbacksMayLaunchAndStop()
    {
        var next = 0;
        var rest = new SceneObject();
        heard.AtEnd = () =>
        {
            Assert.True(GliskUtils.Has(ob));
            Stop();
            if (next++ == 0)
                CallBackLater(ob, Hash("time", 0.1, "oncomplete", "OnEnd"));
        };
        MoveTo(rest, Vector3.One, 1);
        CallBackLater(ob, Hash("time", 0.1, "oncomplete", "OnEnd"));
        World.Run(8);
        Assert.Equal((2, 0), (heard.Ends.Count, Count()));
        Assert.NotEqual(Vector3.One, rest.Position);
    }

    [Fact]
    public void TurnsGoTheShortWayAndAddUp()
    {
        ob.Euler = new(0, 350, 0);
        RotateTo(ob, Hash("y", 10, "time", 1, "easetype", EaseType.linear));
        World.Run(6);
        Assert.True(Near(0, MathF.IEEERemainder(ob.Euler.Y, 360), 0.1f));
        Stop(ob);

        ob.Euler = Vector3.Zero;
        RotateBy(ob, Hash("z", 0.25, "time", 0.5, "easetype", EaseType.easeOutBack));
        World.Run(8);
        Assert.True(Near(new(0, 0, 90), ob.Euler, 0.01f));

        LookTo(ob, Hash("looktarget", new SceneObject { Position = new(5, 5, 0) }, "axis", "y", "time", 0));
        World.Run(2);
        Assert.True(Near(90, ob.Euler.Y, 0.01f));
    }

    [Fact]
    public void ShakesAndPunchesComeToRestWhereTheyBegan()
    {
        ob.Position = Vector3.One;
        ShakePosition(ob, new(1, 0, 0), 0.5f);
        PunchScale(ob, Vector3.One, 0.5f);
        PunchRotation(ob, new(0, 0, 40), 0.5f);
        World.Run(3, 0.05);
        Assert.True(ob.Position.X != 1 && ob.Position.Y == 1 && ob.LocalScale != Vector3.One && ob.Euler.Z != 0);
        World.Run(10);
        Assert.True(Near(Vector3.One, ob.Position) && Near(Vector3.One, ob.LocalScale));
        Assert.True(Near(0, MathF.IEEERemainder(ob.Euler.Z, 360), 0.01f));
    }

    [Fact]
    public void ColoursReachWidgetsChildrenMaterialsAndLights()
    {
        var widget = ob.Add<Widget>();
        var light = new SceneObject("Lamp", ob).Add<Light>();
        ColorTo(ob, Hash("r", 0, "alpha", 0.5, "time", 0.3, "oncomplete", "OnEnd"));
        World.Run(6);
        Assert.Equal(new Color(0, 1, 1, 0.5f), widget.Color);
        Assert.Equal(new Color(0, 1, 1, 0.5f), light.Color);
        Assert.Single(heard.Ends);
        FadeFrom(ob, 0, 0.3f);
        Assert.Equal(0, widget.Color.A);
        World.Run(6);
        Assert.Equal(0.5f, widget.Color.A);

        var renderer = new SceneObject().Add<MeshRenderer>();
        renderer.Material.Set("_Emission", Color.Black);
        ColorTo(renderer.Object, Hash("color", Color.Red, "namedcolorvalue", "_emission", "time", 0.1));
        World.Run(3);
        Assert.Equal(Color.Red, renderer.Material.GetColor("_Emission"));
    }

    [Fact]
    [Logs("gLisk Error")]
    public void SoundsFadeAndTimersFollowTheirClip()
    {
        AudioTo(ob, 0, 1, 1);
        Assert.Contains("AudioTo requires", Assert.Single(errors));
        var source = ob.Add<AudioSource>();
        AudioFrom(ob, 0, 2, 0.4f);
        Assert.Equal((0, 2), (source.Volume, source.Pitch));
        World.Run(7);
        Assert.Equal((1, 1), (source.Volume, source.Pitch));
    }

    [Fact]
    [Logs("gLisk Error")]
    public void PathsAreSmoothAndMayTurnTheirTraveller()
    {
        Vector3[] straight = [Vector3.Zero, new(10, 0, 0)], round = [Vector3.Zero, new(4, 0, 4), new(8, 0, 0), Vector3.Zero];
        Assert.True(Near(10, PathLength(straight)) && Near(new(5, 0, 0), PointOnPath(straight, 0.5f)));
        Assert.True(Near(PointOnPath(round, 0), PointOnPath(round, 1)));
        var leaving = PointOnPath(round, 0.001f);
        var arriving = -PointOnPath(round, 0.999f);
        Assert.True(Mathx.Angle(leaving, arriving) < 2);

        ob.Position = new(0, 0, -10);
        MoveTo(ob, Hash("path", straight, "time", 1, "easetype", EaseType.linear, "orienttopath", true, "looktime", 0.1));
        World.Run(4);
        Assert.True(ob.Position.Z is > -10 and < 0);
        World.Run(12);
        Assert.True(Near(new(10, 0, 0), ob.Position) && Near(90, ob.Euler.Y, 15));

        MoveTo(ob, Hash("path", (Vector3[])[Vector3.Zero], "time", 1));
        Assert.Contains("more than 1 entry", Assert.Single(errors));
    }

    [Fact]
    public void BodiesAreMovedByThePhysics()
    {
        var body = ob.Add<RigidBody>();
        body.IsKinematic = true;
        MoveTo(ob, Hash("x", 2, "time", 0.5, "easetype", EaseType.linear));
        World.Run(1, 0.02);
        Assert.Equal(0, ob.Position.X);
        World.Run(40, 0.02);
        Assert.True(Near(2, ob.Position.X));
    }

    [Fact]
    [Logs("Tween Error: Hash requires an even number", "gLisk Error")]
    public void NamesArePreparedAndMistakesAreTold()
    {
        var args = Hash("Time", 2, "luaFun", "F", "EaseType", EaseType.easeInSine, "delay", null)!;
        var clean = CleanArgs(args);
        Assert.Equal(3, clean.Count);
        Assert.Equal(2f, clean["time"]);
        Assert.Equal(2f, args["Time"]);
        Assert.Equal("F", clean["luaFun"]);
        Assert.Null(Hash("time", 1, "delay"));
        ValueTo(ob, Hash("from", 0, "to", 1));
        CallBackLater(ob, Hash("time", 1));
        LookTo(ob, Hash("time", 1));
        CallBackLater(ob, Hash("oncomplete", 7, "time", 0));
        World.Run(3);
        string[] told =
        [
            "Tween Error: Hash requires", "gLisk Error: ValueTo()", "gLisk Error: CallBackLater()", "gLisk Error: LookTo needs",
            "gLisk Error: Callback method",
        ];
        Assert.Equal(told.Length, errors.Count);
        Assert.All(told.Zip(errors), line => Assert.StartsWith(line.First, line.Second));
        MoveTo(ob, Hash("x", 1, "easetype", 27, "time", 0));
        World.Run(2);
        Assert.Throws<InvalidCastException>(() => MoveTo(ob, Hash("x", "far")));
        Assert.Equal((1, 0), (ob.Position.X, Count()));
    }

    [Fact]
    public void CurvesStartAndEndInPlace()
    {
        foreach (var type in Enum.GetValues<EaseType>())
        {
            var curve = GetEasingFunction(type);
            Assert.True(Near(0, curve(0), 0.002f) && Near(1, curve(1), 0.002f), type.ToString());
        }
        Assert.True(Near(0.5f, GetEasingFunction(EaseType.easeInOutElastic)(0.5f)) && Near(360, clerp(350, 10, 0.5f)));
        Assert.Equal(("linear", 32), (gLiskX.Ease(EaseType.linear), gLiskX.easeTypes.Length));
    }

    [Fact]
    public void ChildrenFollowOnRequestAndNamesAreExact()
    {
        var child = new SceneObject("Child", new SceneObject("Between", ob));
        MoveTo(ob, Hash("x", 1, "name", "slide"));
        MoveTo(child, Hash("x", 1));
        ScaleTo(child, Hash("x", 2));
        Stop(ob, "movet", true);
        Assert.Equal((0, 1), (Count(ob), Count(child)));
        MoveTo(ob, Hash("x", 1, "name", "slide"));
        StopByName("slid");
        Assert.Equal(2, Count());
        Assert.Equal(1, Count("scale"));
        Assert.Equal(1, Count("MoveTo"));
        StopByName("slide");
        Stop(ob, true);
        Assert.Equal(0, Count());
    }

    [Fact]
    [Logs("gLisk Error")]
    public void TheScreenFadesUnderOneLayer()
    {
        CameraFadeTo(1, 1);
        Assert.Contains("CameraFadeAdd()", Assert.Single(errors));
        var layer = CameraFadeAdd()!;
        Assert.Null(CameraFadeAdd());
        CameraFadeTo(1, 0.3f);
        World.Run(5);
        Assert.Equal(1, layer.GetInChildren<TextureWidget>()!.Color.A);
        CameraFadeDestroy();
        World.Run(1);
        Assert.False(layer.IsAlive());
    }

    [Fact]
    public void FollowersComeCloserEveryFrame()
    {
        var goal = new SceneObject { Position = new(10, 0, 0) };
        for (var i = 0; i < 10; i++)
        {
            World.Run(1, 0.02);
            MoveUpdate(ob, Hash("position", goal, "time", 2, "looktarget", goal)!);
        }
        Assert.InRange(ob.Position.X, 3, 9.99f);
        Assert.True(Near(90, ob.Euler.Y, 10));
    }
}
