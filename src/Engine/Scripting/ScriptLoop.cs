namespace Engine;

/// <summary>
/// Drives Lua's frame events (the table "Loop") and coroutines ("Routine"). The host calls each method in its phase of the frame; an error
/// in one listener or coroutine is logged and does not stop the others.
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
    /// <param name="unscaledDelta">The frame's length without the time scale.</param>
    public void FrameUpdate(float delta, float unscaledDelta) => frame.Call(delta, unscaledDelta);

    public void PhysicsStep(float delta) => physicsStep.Call(delta);

    public void AfterUpdate() => afterUpdate.Call();

    /// <summary>Resumes the coroutines that are due at this game time.</summary>
    public void Routines(double time) => routines.Call(time);

    public void EndOfFrame() => endOfFrame.Call();
}
