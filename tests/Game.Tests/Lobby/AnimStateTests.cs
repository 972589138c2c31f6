using Vyr.Lobby.fsm;

namespace Vyr.Tests;

/// <summary>A body with two nodes, and clips that hold them at some height.</summary>
public sealed class AnimStateTests : IDisposable
{
    private readonly World world = new();
    private readonly Machine machine = new();
    private readonly SceneObject arm, leg;
    private readonly ClipPlayer player;

    public AnimStateTests()
    {
        var body = new SceneObject("Body");
        arm = new("arm", body);
        leg = new("leg", body);
        player = body.Add<ClipPlayer>();
        (string, float, bool)[] clips = [("Stand", 0, true), ("Walk", 2, true), ("Wave", 10, false), ("Nod", 20, false)];
        foreach (var (name, height, loops) in clips)
            player.Add(new AnimationClip(name, 1, loops, [Hold("arm", height), Hold("leg", height)]));

        static NodeTrack Hold(string node, float height) => new(node) { Positions = new([0], [new(0, height, 0)]) };
    }

    public void Dispose() => world.Dispose();

    private (float Arm, float Leg) Run(double seconds)
    {
        for (var left = seconds; left > 0.01; left -= 0.1)
        {
            machine.Tick();
            Host.Frame(0.1);
        }
        return (MathF.Round(arm.LocalPosition.Y, 1), MathF.Round(leg.LocalPosition.Y, 1));
    }

    [Fact]
    public void StatesFadeIntoEachOther()
    {
        var walks = false;
        var rests = false;
        var stand = new AnimState("Stand", player, machine);
        var walk = new AnimState("Walk", player, machine);
        var wave = new AnimState("Wave", player, machine);
        var rest = new NullBlendToStopAnimState("Rest", player, machine);
        stand.to(walk, 1, syncNTime: true).when(() => walks);
        walk.to(wave, 0).from("Nobody");
        walk.to(wave, 0).after(3).from("Stand");
        wave.to(rest, 0.5f).when(() => rests);
        machine.Start();
        Assert.Equal((0, 0), Run(0.5));
        walks = true;
        Assert.Equal((1, 1), Run(0.5));
        Assert.InRange(walk.normalizedTime, 0.9f, 1.1f);
        Run(1);
        Assert.True(machine.IsActiveState(walk));
        Assert.Equal((2, 2), Run(0.5));
        // It doesn't loop, and yet its last pose stays.
        Assert.Equal((10, 10), Run(3));
        rests = true;
        Run(1);
        Assert.True(machine.IsActiveState(rest));
        Assert.False(player["Wave"]!.IsPlaying);
    }

    [Fact]
    public void PartsGroupsAndListsPlayTheirClips()
    {
        var next = false;
        var inside = 0;
        machine.mode = State.Mode.Parallel;
        var body = new GroupAnimState("Body", player, machine);
        var stand = new AnimState("Stand", player, body);
        var moves = new GroupAnimState("Moves", player, body);
        var list = new MultiAnimState("List", "Walk;;Stand", player, moves);
        var nod = new AnimState("Nod", player, moves);
        moves.routeIn(nod, 0).when(() => inside == 1);
        moves.routeIn(list, 0);
        stand.to(moves, 0).when(() => next);
        moves.to(stand, 0).when(() => !next);
        _ = new BodypartAnimState("Wave", player, arm, machine);
        machine.Start();
        Assert.Equal((10, 0), Run(0.5));
        foreach (var (way, height) in ((int, float)[])[(0, 2), (0, 0), (0, 2), (1, 20)])
        {
            next = true;
            inside = way;
            Assert.Equal((10, height), Run(0.5));
            next = false;
            Assert.Equal((10, 0), Run(0.5));
        }
    }
}
