/*
 * Checks when a trigger tells its own object and the visitor of entering and leaving. The
 * constructor sets up a trigger box, a character at the origin and a solid wall, and puts a
 * Listener on the zone and on the walker. The tests move or switch the objects, let frames pass
 * and compare the names each Listener wrote down, with + for entering and - for leaving.
 */
namespace Engine.Tests;

public class TriggerTests : PhysicsWorld
{
    private sealed class Listener : Component
    {
        public readonly List<string> Heard = [];
        protected internal override void WhenTriggerEntered(Collider other) => Heard.Add("+" + other.Name);
        protected internal override void WhenTriggerLeft(Collider other) => Heard.Add("-" + other.Name);
    }

    private readonly Listener zone, walker;

    public TriggerTests()
    {
        var zone = Box(new(5, 1, 0), new(2), name: "zone");
        zone.IsTrigger = true;
        this.zone = zone.Object.Add<Listener>();
        var walker = new SceneObject("walker");
        walker.Add<CharacterController>();
        this.walker = walker.Add<Listener>();
        // The wall is no trigger, so its name must not turn up in either list.
        Box(new(5, 1, 3), new(1), name: "wall");
    }

    [Fact]
    public void BothSidesHearOfEnteringAndLeavingOnce()
    {
        // These frames pass with the walker outside, so the lists below also show that nothing is
        // raised early.
        Frames(2);
        walker.Object.Position = new(5, 1, 0);
        Frames(3);
        walker.Object.Position = Vector3.Zero;
        Frames(3);
        Assert.Equal(["+zone", "-zone"], walker.Heard);
        Assert.Equal(["+walker", "-walker"], zone.Heard);
    }

    [Fact]
    public void SwitchingOffOrDestroyingEitherRaisesNothing()
    {
        walker.Object.Position = new(5, 1, 0);
        Frames();
        // Switching the zone off adds no "-zone" for the walker. Switching it on again counts as a
        // new entry, hence the second "+walker" below, and destroying the walker adds no
        // "-walker".
        zone.Object.SetActive(false);
        Frames(2);
        Assert.Equal(["+zone"], walker.Heard);
        zone.Object.SetActive(true);
        Frames();
        SceneObject.Destroy(walker.Object);
        Frames(2);
        Assert.Equal(["+walker", "+walker"], zone.Heard);
    }

    [Fact]
    public void WhatIsReusedWithinAFrameLeavesNothingBehind()
    {
        walker.Object.Position = new(5, 1, 0);
        Frames();
        // Off, away and on again happen with no frame between, so the zone hears neither a leaving
        // nor a second entry.
        walker.Object.SetActive(false);
        walker.Object.Position = Vector3.Zero;
        walker.Object.SetActive(true);
        Frames();
        Assert.Equal(["+walker"], zone.Heard);
    }

    [Fact]
    public void LayersThatDoNotMeetStaySilent()
    {
        Physics.SetLayerCollision(0, 7, false);
        zone.Object.Layer = 7;
        walker.Object.Position = new(5, 1, 0);
        Frames();
        // Switching the pair back on lets the next frame report the entry, although the walker has
        // not moved.
        Physics.SetLayerCollision(0, 7, true);
        Assert.Empty(walker.Heard);
        Frames();
        Assert.Equal(["+zone"], walker.Heard);
    }
}
