namespace Engine;

/// <summary>
/// Carries the host's frames to the scripts: their frame events (the script table "Loop") and their routines ("Routine").
/// The host calls each step at its place in the frame; errors of single listeners and routines go to the log.
/// </summary>
public sealed class ScriptLoop
{
    private readonly ScriptFunction frame, physicsStep, afterUpdate, routines, endOfFrame;

    internal ScriptLoop(ScriptState state)
    {
        var functions = state.RunLoopLibrary();
        frame = functions[0];
        physicsStep = functions[1];
        afterUpdate = functions[2];
        routines = functions[3];
        endOfFrame = functions[4];
    }

    /// <param name="delta">The frame's length in seconds.</param>
    /// <param name="unscaledDelta">The same in real time.</param>
    public void FrameUpdate(float delta, float unscaledDelta) => frame.Call(delta, unscaledDelta);

    public void PhysicsStep(float delta) => physicsStep.Call(delta);

    public void AfterUpdate() => afterUpdate.Call();

    /// <summary>Goes on with the routines whose wait is over at this time, in seconds.</summary>
    public void Routines(double time) => routines.Call(time);

    public void EndOfFrame() => endOfFrame.Call();
}
