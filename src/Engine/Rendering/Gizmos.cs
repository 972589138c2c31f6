namespace Engine;

/// <summary>A component that shows its workings to developers, in the cameras that carry <see cref="Gizmos"/>.</summary>
public interface IGizmoSource
{
    void DrawGizmos(Gizmos gizmos);
}

/// <summary>Makes its camera a scene view: every <see cref="IGizmoSource"/> draws its debug lines over the picture.</summary>
public sealed class Gizmos : Component, ICameraListener
{
    private const int CircleSegments = 16;

    private readonly Material material = new(Assets.Find<Shader>("Shaders/Gizmo"));

    void ICameraListener.AfterDrawing(Camera camera)
    {
        if (!Gpu.IsPresent || !GameWindow.IsDrawing)
            return;
        foreach (var source in Scene.All<IGizmoSource>())
            source.DrawGizmos(this);
    }

    public void Line(Vector3 from, Vector3 to, Color color) => Draw([from, to], color);

    /// <summary>A circle around each axis.</summary>
    public void Sphere(Vector3 center, float radius, Color color)
    {
        Circle(center, Mathx.Right * radius, Mathx.Up * radius, color);
        Circle(center, Mathx.Up * radius, Mathx.Forward * radius, color);
        Circle(center, Mathx.Forward * radius, Mathx.Right * radius, color);
    }

    /// <summary>The edges of what a camera sees.</summary>
    public void Frustum(Camera camera, Color color)
    {
        Vector2[] corners = [new(0, 0), new(1, 0), new(1, 1), new(0, 1)];
        Vector3 At(int corner, float depth) => camera.ViewportToWorld(new(corners[corner % corners.Length], depth));
        for (var i = 0; i < corners.Length; i++)
        {
            var near = At(i, camera.Near);
            var far = At(i, camera.Far);
            Draw([near, far, near, At(i + 1, camera.Near), far, At(i + 1, camera.Far)], color);
        }
    }

    protected internal override void WhenDestroyed() => material.Release();

    private void Circle(Vector3 center, Vector3 u, Vector3 v, Color color)
    {
        Span<Vector3> lines = stackalloc Vector3[2 * CircleSegments];
        for (var i = 0; i < lines.Length; i++)
        {
            // Each corner ends one segment and begins the next.
            var (sin, cos) = MathF.SinCos(MathF.Tau * ((i + 1) / 2) / CircleSegments);
            lines[i] = center + u * cos + v * sin;
        }
        Draw(lines, color);
    }

    private void Draw(ReadOnlySpan<Vector3> lines, Color color)
    {
        material.Color = color;
        Painter.DrawLines(lines, material);
    }
}
