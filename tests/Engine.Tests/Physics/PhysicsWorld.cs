namespace Engine.Tests;

/// <summary>Helpers that build colliders.</summary>
public abstract class PhysicsWorld : World
{
    protected static BoxCollider Box(Vector3 center, Vector3 size, Vector3 euler = default, string name = "box", int layer = 0)
    {
        var o = new SceneObject(name) { LocalPosition = center, LocalRotation = Mathx.Euler(euler), Layer = layer };
        var box = o.Add<BoxCollider>();
        box.Size = size;
        return box;
    }

    protected static SphereCollider Sphere(Vector3 center, float radius, string name = "sphere")
    {
        var sphere = new SceneObject(name) { LocalPosition = center }.Add<SphereCollider>();
        sphere.Radius = radius;
        return sphere;
    }

    protected static CapsuleCollider Capsule(Vector3 center, float radius, float height, Vector3 euler = default, string name = "capsule")
    {
        var capsule = new SceneObject(name) { LocalPosition = center, LocalRotation = Mathx.Euler(euler) }.Add<CapsuleCollider>();
        capsule.Radius = radius;
        capsule.Height = height;
        return capsule;
    }

    /// <summary>A square floor of two triangles, seen from above.</summary>
    protected static MeshCollider Sheet(Vector3 center, float size, Vector3 euler = default)
    {
        var h = size / 2;
        var mesh = new SceneObject("sheet") { LocalPosition = center, LocalRotation = Mathx.Euler(euler) }.Add<MeshCollider>();
        mesh.Mesh = new()
        {
            Positions = [new(-h, 0, -h), new(-h, 0, h), new(h, 0, h), new(h, 0, -h)],
            Uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        return mesh;
    }

    protected static void Near(Vector3 expected, Vector3 actual, float tolerance = 1e-3f) =>
        Assert.True(Vector3.Distance(expected, actual) <= tolerance, $"{actual} is not {expected}");

    protected static void Near(float expected, float actual, float tolerance = 1e-3f) =>
        Assert.True(Math.Abs(expected - actual) <= tolerance, $"{actual} is not {expected}");
}
