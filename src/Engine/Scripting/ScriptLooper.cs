/*
 * Forwards the engine's step, frame and after-frame callbacks to the script loop, and uses two
 * routines for the phases without a callback here: due coroutines and the end of the frame.
 * Without a state, all of them do nothing.
 */
using System.Collections;

namespace Engine;

/// <summary>The component that calls a state's <see cref="ScriptLoop"/> from the engine's frame.</summary>
public sealed class ScriptLooper : Component
{
    private Routine? frames, ends;

    [NotAuthored] public ScriptState? State;

    protected internal override void WhenEnabled()
    {
        // Disabling only the component leaves its routines running.
        frames?.Stop();
        ends?.Stop();
        frames = StartRoutine(Frames());
        ends = StartRoutine(Ends());
    }

    protected internal override void EachStep() => State?.Loop.PhysicsStep(Clock.FrameTime);
    protected internal override void EachFrame() => State?.Loop.FrameUpdate(Clock.FrameTime, Clock.RealFrameTime);
    protected internal override void AfterFrame() => State?.Loop.AfterUpdate();

    private IEnumerator Frames()
    {
        // Has no exit of its own, and reads State anew on each turn, so a state set later is
        // picked up.
        while (true)
        {
            yield return null;
            State?.Loop.Routines(Clock.PreciseGameTime);
        }
    }

    private IEnumerator Ends()
    {
        while (true)
        {
            yield return WaitEndOfFrame.Instance;
            State?.Loop.EndOfFrame();
        }
    }
}
