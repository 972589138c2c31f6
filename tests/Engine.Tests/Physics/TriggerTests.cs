namespace Engine.Tests;

public class TriggerTests : PhysicsWorld
{
    private sealed class Listener : Component
    {
        public readonly List<string> Heard = [];
        protected internal override void WhenTriggerEntered(Collider other) => Heard.Add("+" + other.Name);
        protected internal override void WhenTriggerLeft(Collider other) => Heard.Add("-" + other.Name);
    }

    private readonly Listener _zone, _walker;

    public TriggerTests()
    {
        var zone = Box(new(5, 1, 0), new(2), name: "zone");
        zone.IsTrigger = true;
        _zone = zone.Object.Add<Listener>();
        var walker = new SceneObject("walker");
        walker.Add<CharacterController>();
        _walker = walker.Add<Listener>();
        Box(new(5, 1, 3), new(1), name: "wall");
    }

    [Fact]
    public void BothSidesHearOfEnteringAndLeavingOnce()
    {
        Frames(2);
        _walker.Object.Position = new(5, 1, 0);
        Frames(3);
        _walker.Object.Position = Vector3.Zero;
        Frames(3);
        Assert.Equal(["+zone", "-zone"], _walker.Heard);
        Assert.Equal(["+walker", "-walker"], _zone.Heard);
    }

    [Fact]
    public void SwitchingOffOrDestroyingEitherRaisesNothing()
    {
        _walker.Object.Position = new(5, 1, 0);
        Frames();
        _zone.Object.SetActive(false);
        Frames(2);
        Assert.Equal(["+zone"], _walker.Heard);
        _zone.Object.SetActive(true);
        Frames();
        SceneObject.Destroy(_walker.Object);
        Frames(2);
        Assert.Equal(["+walker", "+walker"], _zone.Heard);
    }

    [Fact]
    public void WhatIsReusedWithinAFrameLeavesNothingBehind()
    {
        _walker.Object.Position = new(5, 1, 0);
        Frames();
        _walker.Object.SetActive(false);
        _walker.Object.Position = Vector3.Zero;
        _walker.Object.SetActive(true);
        Frames();
        Assert.Equal(["+walker"], _zone.Heard);
    }

    [Fact]
    public void LayersThatDoNotMeetStaySilent()
    {
        Physics.SetLayerCollision(0, 7, false);
        _zone.Object.Layer = 7;
        _walker.Object.Position = new(5, 1, 0);
        Frames();
        Physics.SetLayerCollision(0, 7, true);
        Assert.Empty(_walker.Heard);
        Frames();
        Assert.Equal(["+zone"], _walker.Heard);
    }
}
