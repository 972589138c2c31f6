/*
 * Checks which level of detail a renderer puts into the draw queue for a given distance and scale.
 * The chosen mesh is recognised by its LodError, which differs between the three levels.
 */
namespace Engine.Tests.Rendering;

public sealed class LodTests : World
{
    /// <summary>
    /// What counts is error times scale over distance. At 40 m the error 0.02 gives 0.0005 and is
    /// accepted, while 0.2 gives 0.005 and is refused. Ten times the scale lifts 0.02 to 0.005 as
    /// well, so the full mesh stays.
    /// </summary>
    [Theory]
    [InlineData(2, 1, 0)]
    [InlineData(40, 1, 0.02f)]
    [InlineData(40, 10, 0)]         // ten times as large, so its errors show ten times as much
    [InlineData(450, 1, 0.2f)]
    public void AMeshIsAsCoarseAsNobodyCanTell(float away, float scale, float error)
    {
        var data = Shapes.Box(Vector3.One);
        data.NextLod = Shapes.Box(Vector3.One);
        data.NextLod.LodError = 0.02f;
        data.NextLod.NextLod = Shapes.Box(Vector3.One);
        data.NextLod.NextLod.LodError = 0.2f;
        var box = new SceneObject("Box") { Position = new(0, 0, away), LocalScale = new(scale) }.Add<MeshRenderer>();
        box.Mesh = new(data);
        box.SharedMaterial = new(Shader.Plain);
        var camera = new SceneObject("Eye").Add<Camera>();
        // A fixed target size keeps the choice independent of the screen.
        camera.Target = new(720, 720);

        var queue = new DrawQueue();
        queue.Begin(camera);
        queue.BeginOwner(box, DrawQueue.NoLights);
        box.AddTo(queue);
        Assert.Equal(error, queue[0].Mesh.LodError);
    }
}
