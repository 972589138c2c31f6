/*
 * Joins the still renderers under a root into batches and checks what must survive: each
 * renderer's own visibility, the bounds in the world and the facing of the triangles. Five cubes
 * cover a shared material, a mirrored scale, a second material, a place far away and a transparent
 * look. The batch of the first two is then put into a draw queue by hand so that its mesh can be
 * examined.
 */
namespace Engine.Tests.Rendering;

public sealed class BatchTests : World
{
    [Fact]
    public void StillThingsBecomeOneMeshAndStayVisibleAsTheyWere()
    {
        var root = new SceneObject("World") { Position = new(1, 0, 0) };
        var (stone, wood, glass) =
            (new Material(Shader.Plain), new Material(Shader.Plain), new Material(Shader.Plain) { RenderQueue = 3000 });
        var cube = new Mesh(Shapes.Box(Vector3.One));
        // The second cube has a negative x scale, which reverses the winding of its triangles
        // unless the batch turns them back.
        var places = new (Material Look, Vector3 At, Vector3 Scale)[]
        {
            (stone, new(1, 0, 1), Vector3.One), (stone, new(3, 0, 1), new(-1, 2, 1)), (wood, new(5, 0, 1), Vector3.One),
            (stone, new(100, 0, 1), Vector3.One), (glass, new(7, 0, 1), Vector3.One),
        };
        foreach (var (look, at, scale) in places)
        {
            var renderer = new SceneObject("Cube", root) { Position = at, LocalScale = scale }.Add<MeshRenderer>();
            renderer.Mesh = cube;
            renderer.SharedMaterial = look;
        }
        new SceneObject("Eye") { Position = new(3, 0, -10) }.Add<Camera>();

        // Two materials here, one of them far away too; glass keeps its order by distance.
        Assert.Equal(3, BatchRenderer.Combine(root));
        // A second call finds nothing left to join, so combining twice is harmless.
        Assert.Equal(0, BatchRenderer.Combine(root));
        Frames();
        // The originals still answer for themselves after joining. Only the fourth, at x = 100, is
        // outside the view.
        Assert.Equal([true, true, true, false, true], root.GetAllInChildren<MeshRenderer>().Select(renderer => renderer.IsVisible));
        var pair = root.GetAllInChildren<BatchRenderer>()[0];
        // The cubes stand at x = 1 and x = 3, so the batch runs from 1 - 0.5 to 3 + 0.5. The
        // height of 2 gives -1 to 1.
        Assert.Equal((new Vector3(0.5f, -1, 0.5f), new Vector3(3.5f, 1, 1.5f)), (pair.WorldBounds.Min, pair.WorldBounds.Max));

        var queue = new DrawQueue();
        queue.Begin(null, Vector3.Zero, Vector3.UnitZ);
        pair.AddTo(queue);
        var mesh = queue[0].Mesh;
        // Two cubes of 12 triangles with three corners each make 72 indices.
        Assert.Equal(72, mesh.Triangles.Length);
        for (var i = 0; i < mesh.Triangles.Length; i += 3)
        {
            var a = mesh.Triangles[i];
            var b = mesh.Triangles[i + 1];
            var c = mesh.Triangles[i + 2];
            // The cross product of two edges points to the side the winding faces, so it must
            // agree with the stored normal.
            var outwards = Vector3.Cross(mesh.Positions[b] - mesh.Positions[a], mesh.Positions[c] - mesh.Positions[a]);
            Assert.True(Vector3.Dot(outwards, mesh.Normals[a]) > 0, "a mirrored cube must not turn inside out");
        }
    }
}
