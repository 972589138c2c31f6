namespace Engine;

/// <summary>
/// Carries the host's frames to the scripts: their frame events (the script table "Loop") and their routines ("Routine").
/// The host calls each step at its place in the frame; errors of single listeners and routines go to the log.
/// </summary>
public sealed class ScriptLoop
{
    private readonly ScriptFunction _frame, _physicsStep, _afterUpdate, _routines, _endOfFrame;

    internal ScriptLoop(ScriptState state)
    {
        var functions = state.RunLoopLibrary();
        _frame = functions[0];
        _physicsStep = functions[1];
        _afterUpdate = functions[2];
        _routines = functions[3];
        _endOfFrame = functions[4];
    }

    /// <param name="delta">The frame's length in seconds.</param>
    /// <param name="unscaledDelta">The same in real time.</param>
    public void FrameUpdate(float delta, float unscaledDelta) => _frame.Call(delta, unscaledDelta);

    public void PhysicsStep(float delta) => _physicsStep.Call(delta);

    public void AfterUpdate() => _afterUpdate.Call();

    /// <summary>Goes on with the routines whose wait is over at this time, in seconds.</summary>
    public void Routines(double time) => _routines.Call(time);

    public void EndOfFrame() => _endOfFrame.Call();
}
