/*
 * Loads the dry dock and places a main camera in it at eye height, which looks along positive x
 * and sways slowly to both sides.
 */
namespace Showcase.Scenes;

/// <summary>The boss's arena, from the middle of its floor.</summary>
public sealed class DryDock : IShowcaseScene
{
    public string About => "the stone basin in which the boss waits";

    public void Open()
    {
        Scene.Load("DryDock");
        var eye = new SceneObject("Eye") { Tag = "MainCamera", Position = new(-18, 1.8f, 0), Euler = new(-4, 90, 0) };
        var camera = eye.Add<Camera>();
        (camera.Near, camera.Far) = (0.1f, 400);
        eye.Add<Turn>();
    }

    private sealed class Turn : Component
    {
        /// <summary>
        /// The yaw swings between 40 and 140 degrees, and one full swing takes 2π / 0.25, about 25
        /// seconds.
        /// </summary>
        protected override void EachFrame() => Object.Euler = new(-4, 90 + 50 * MathF.Sin(Clock.GameTime * 0.25f), 0);
    }
}
