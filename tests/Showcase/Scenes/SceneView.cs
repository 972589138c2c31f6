namespace Showcase.Scenes;

/// <summary>A second camera that looks at the scene's middle from outside and shows its gizmos.</summary>
internal static class SceneView
{
    /// <param name="size">Its share of the window's width and height, in the upper right corner.</param>
    public static void Add(Vector3 position, float size = 0.3f)
    {
        var camera = new SceneObject("Scene view") { Position = position }.Add<Camera>();
        camera.Area = new(1 - size, 1 - size, size, size);
        camera.Depth = 1;
        camera.Object.LookAt(Mathx.Up * 2);
        camera.Object.Add<Gizmos>();
    }
}
