/*
 * Checks the order in which a draw queue hands out its entries and which point lights are chosen
 * for a renderer. Thing is a minimal renderer that adds a single entry, so the sorted entries can
 * be read back as the names of their owners. The first test drives the queue by hand, from Begin
 * through BeginOwner and AddTo to Sort.
 */
namespace Engine.Tests.Rendering;

public sealed class DrawOrderTests : World
{
    private sealed class Thing : Renderer
    {
        public override Bounds LocalBounds => new(Vector3.Zero, Vector3.One);
        protected internal override void AddTo(DrawQueue queue) => queue.Add(Cube, 0, MaterialOf(0), Object.LocalToWorld);
        private static readonly Mesh Cube = new(Shapes.Box(Vector3.One));
    }

    /// <summary>
    /// The smaller queue wins first, then the smaller sorting order, then distance. Queue 2000
    /// draws the near thing first and 3000 the far one. In "first second" the queue 3000 goes ahead
    /// although its sorting order is 9 against -7, and equal entries stay as they were added.
    /// </summary>
    [Theory]
    // Name, render queue, sorting order, distance.
    [InlineData("near far", "far 2000 0 90, near 2000 0 5")]
    [InlineData("far near", "near 3000 0 5, far 3000 0 90")]
    [InlineData("solid glass", "glass 3000 0 5, solid 2000 0 90")]
    [InlineData("under over", "over 3000 1 90, under 3000 0 5")]
    [InlineData("first second", "second 3001 -7 5, first 3000 9 5")]
    [InlineData("one two three", "one 3000 0 10, two 3000 0 10, three 3000 0 10")]
    public void ThingsAreDrawnByQueueThenOrderThenDistance(string expected, string things)
    {
        var queue = new DrawQueue();
        queue.Begin(null, Vector3.Zero, Vector3.UnitZ);
        foreach (var line in things.Split(", "))
        {
            var words = line.Split(' ');
            // The queue looks from the origin along z, so the fourth word is the distance itself.
            var thing = new SceneObject(words[0]) { Position = new(0, 0, int.Parse(words[3])) }.Add<Thing>();
            thing.SharedMaterial = new(Shader.Plain) { RenderQueue = int.Parse(words[1]) };
            thing.SortingOrder = int.Parse(words[2]);
            // BeginOwner goes before AddTo, since the entries added next carry that owner.
            queue.BeginOwner(thing, DrawQueue.NoLights);
            thing.AddTo(queue);
        }
        queue.Sort();
        Assert.Equal(expected, string.Join(' ', Enumerable.Range(0, queue.Count).Select(i => queue[i].Owner!.Name)));
    }

    [Fact]
    public void TheNearestPointLightsReachAThing()
    {
        for (var i = 0; i < 6; i++)
        {
            // Light i stands at x = 5 - i. Light 1 is 3 from the mesh's edge and within its range
            // of 4.5, but four others are nearer.
            var light = new SceneObject { Position = new(5 - i, 0, 0) }.Add<Light>();
            light.Type = LightType.Point;
            light.Range = 4.5f;
        }
        var thing = new SceneObject().Add<Thing>();
        Lights.Collect();
        // The mesh extends to x = 1. Light 5 is inside it, and light 0 is not among the nearest four.
        var numbers = Lights.Unpack(Lights.Near(thing));
        // Sorting the numbers leaves open in which order the four are packed.
        Assert.Equal([2, 3, 4, 5], new[] { numbers.X, numbers.Y, numbers.Z, numbers.W }.Order());
        thing.Object.Position = new(0, 50, 0);
        Assert.Equal(DrawQueue.NoLights, Lights.Near(thing));
    }
}
