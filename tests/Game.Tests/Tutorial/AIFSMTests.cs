namespace Vyr.Tests;

public sealed class AIFSMTests
{
    private readonly List<string> calls = [];
    private readonly AIFSM machine = new();
    private readonly Recorder first, second, global;

    public AIFSMTests()
    {
        machine[0] = first = new("first", calls);
        machine[1] = second = new("second", calls);
        global = new("global", calls);
        machine.Init(null, first, global);
        calls.Clear();
    }

    [Fact]
    public void AStateWhoseConditionHolds_IsLeftAfterTheFrame_AndStillFinishesIt()
    {
        first.targetStateID = second.ID;
        first.IsDone = true;
        machine.OnUpdate();
        machine.OnLateUpdate();
        Assert.Equal(["global update", "first update", "global late", "first exit", "second enter", "first late"], calls);
    }

    [Fact]
    public void TheGlobalStateSwitches_BeforeTheCurrentOneUpdates_AndNeverRestartsIt()
    {
        global.targetStateID = second.ID;
        global.IsDone = true;
        machine.OnUpdate();
        machine.OnUpdate();
        Assert.Equal(["global update", "first exit", "second enter", "second update", "global update", "second update"], calls);
    }

    [Fact]
    public void APausedMachineDoesNothing()
    {
        machine.Pause(true);
        machine.OnUpdate();
        machine.OnLateUpdate();
        machine.Switch(1);
        Assert.Empty(calls);
    }

    private sealed class Recorder(string name, List<string> calls) : AIState
    {
        public bool IsDone;

        public override bool CheckCondition() => IsDone;
        public override void OnEnter() => calls.Add($"{name} enter");
        public override void OnUpdate() => calls.Add($"{name} update");
        public override void OnLateUpdate() => calls.Add($"{name} late");
        public override void OnExit() => calls.Add($"{name} exit");
    }
}
