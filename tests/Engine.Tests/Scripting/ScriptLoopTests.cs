/*
 * Checks when script listeners and routines run within a frame. Two tests drive the script loop by
 * hand through Frame, and one lets the engine's Host do it through a ScriptLooper in the scene.
 * The scripts append a letter to the global log at each step, so one expected string fixes both
 * the order inside a frame and the frame in which a step happens. Each test case gets its own
 * state, since xunit builds the class anew and disposes it afterwards.
 */
using System.Collections.Concurrent;

namespace Engine.Tests.Scripting;

public sealed class ScriptLoopTests : IDisposable
{
    private readonly ScriptState state = new();
    /// <summary>
    /// Seconds since the start. Routines takes this total, while FrameUpdate takes the step alone.
    /// </summary>
    private double time;

    public void Dispose() => state.Dispose();

    private string Log => state.Find<string>("log")!;

    /// <summary>
    /// Plays one frame by hand. The order of the four calls is what the expected logs spell out:
    /// frame listeners, due routines, afterUpdate listeners, then routines waiting for the end of
    /// the frame. The step 0.25 is exact in binary, so two frames make exactly 0.5.
    /// </summary>
    private void Frame()
    {
        time += 0.25;
        state.Loop.FrameUpdate(0.25f, 0.25f);
        state.Loop.Routines(time);
        state.Loop.AfterUpdate();
        state.Loop.EndOfFrame();
    }

    [Fact]
    public void RoutinesWaitForSecondsFramesAndEndsOfFrames()
    {
        state.Run("""
            log = ''
            local function say(text) log = log .. text end
            Loop.afterUpdate.add(function() say('|') end)
            Routine.start(function(first)
              say(first)
              Routine.wait(0.5) say('s')
              Routine.frames(2) say('f')
              Routine.endOfFrame() say('e')
              Routine.endOfFrame() say('e')
              coroutine.yield() say('y')
            end, 'a')
            stopped = Routine.start(function() Routine.frames(1) say('never') end)
            Routine.stop(stopped)
            """, "a.lua");
        // A routine runs up to its first wait inside Routine.start, before any frame.
        Assert.Equal("a", Log);
        for (var i = 0; i < 7; i++)
            Frame();
        // Each bar closes one frame's update. The 0.5 seconds are over in frame 2 (s), two frames
        // later comes f, and the first e follows the bar of that same frame 4. The second e has to
        // wait for the end of frame 5, and the plain yield resumes in frame 6.
        Assert.Equal("a|s||f|e|ey||", Log);
    }

    [Fact]
    public void TheEnginesFramesReachTheScripts()
    {
        Host.Start();
        state.SetGlobal("state", state);
        state.Register("", typeof(SceneObject));
        state.Register("", typeof(ScriptLooper));
        state.Run("""
            log = ''
            local object = SceneObject('scripts')
            object:Add(ScriptLooper).State = state
            object.Position = Vector3(1, 2, 3)
            local child = SceneObject('child', object)
            assert(child.Position.Y == 2 and object:Find('child') == child and child:GetInParents(ScriptLooper) == object:Get(ScriptLooper))
            local function say(text) log = log .. text end
            Loop.frame.add(function(delta) say('f') end)
            Loop.physicsStep.add(function(delta) say('p') end)
            Loop.afterUpdate.add(function() say('a|') end)
            Routine.start(function() Routine.wait(0.03) say('r') Routine.endOfFrame() say('e') end)
            """, "a.lua");
        // Three steps of 0.02 put the wait of 0.03 between frames 1 and 2, so r appears in the
        // second frame.
        for (var i = 0; i < 3; i++)
            Host.Frame(0.02);
        Host.Stop();
        // The physics step comes before the frame listeners, and e follows the second bar because
        // the end of the frame comes after afterUpdate.
        Assert.Equal("pfa|pfra|epfa|", Log);
    }

    [Fact]
    [Logs("bad listener", "bad routine")]
    public void AnErrorEndsOneListenerCallOrRoutineAlone()
    {
        var errors = new ConcurrentQueue<string>();
        void Listen(LogKind kind, string text) => errors.Enqueue(text);
        state.Run("""
            log = ''
            local function bad() error('bad listener') end
            Loop.frame.add(bad)
            Loop.frame.add(function(delta) log = log .. delta Loop.frame.remove(bad) end)
            Routine.start(function() Routine.frames(1) error('bad routine') end)
            Routine.start(function() Routine.frames(1) log = log .. 'r' end)
            """, "a.lua");
        // The log event outlives this test, so the listener is taken off again below.
        EngineLog.Written += Listen;
        Frame();
        Frame();
        EngineLog.Written -= Listen;
        // The second listener still runs after the first one fails, then removes it, and the
        // second routine still adds r. In frame 2 only the working listener is left.
        Assert.Equal("0.25r0.25", Log);
        // The messages carry the chunk name and the line in the script, so moving lines in the
        // script text changes them. Single also shows that the failed listener and routine did not
        // run again.
        Assert.Single(errors, text => text.Contains("a.lua:2: bad listener"));
        Assert.Single(errors, text => text.Contains("a.lua:5: bad routine"));
    }
}
