// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
namespace Vyr.Rendering;

/// <summary>How camera rigs look in a scene view.</summary>
internal static class RigGizmos
{
    private const float Radius = 0.2f;

    private static readonly Color Eye = new(1, 1, 0, 0.8f), LookAt = new(1, 0, 0, 0.8f), Goal = new(0, 1, 1, 0.8f);

    public static void DrawView(this Gizmos gizmos, Vector3 camera, Vector3 lookAt)
    {
        gizmos.Sphere(camera, Radius, Eye);
        gizmos.Line(camera, lookAt, Eye.WithAlpha(1));
        gizmos.Sphere(lookAt, Radius, LookAt);
    }

    /// <param name="goal">Where the camera is heading.</param>
    public static void DrawGoal(this Gizmos gizmos, Vector3 goal, Vector3 lookAt)
    {
        gizmos.Sphere(goal, Radius, Goal);
        gizmos.Line(goal, lookAt, Goal);
    }

    public static void DrawAxes(this Gizmos gizmos, SceneObject of)
    {
        gizmos.Line(of.Position, of.Position + of.Right, Color.Red);
        gizmos.Line(of.Position, of.Position + of.Up, Color.Green);
        gizmos.Line(of.Position, of.Position + of.Forward, Color.Blue);
    }
}
