namespace Showcase.Scenes;

/// <summary>A slow flight through the arena's three lanes.</summary>
public sealed class OldHarbour : IShowcaseScene
{
    public string About => "the first arena, from eye height in every lane and from above";

    public void Open()
    {
        Scene.Load("OldHarbour");
        var eye = new SceneObject("Eye") { Tag = "MainCamera" };
        var camera = eye.Add<Camera>();
        (camera.Near, camera.Far) = (0.1f, 400);
        eye.Add<Flight>();
    }

    private sealed class Flight : Component
    {
        private const float SecondsPerLeg = 4;

        // Where the camera is, and what it looks at.
        private static readonly (Vector3 From, Vector3 At)[] Way =
        [
            (new(-27, 1.7f, 0), new(0, 1.5f, 0)),
            (new(-18, 1.7f, 0), new(0, 1.5f, 1)),
            (new(-7, 1.9f, -2), new(0, 2.5f, 17)),
            (new(0, 2, -7), new(0, 3, 17)),
            (new(8, 1.8f, 9), new(-10, 2, 18)),
            (new(-4, 1.8f, 14), new(-30, 2, 20)),
            (new(-20, 1.8f, 15), new(0, 2, 17)),
            (new(-20, 1.8f, 0), new(-12, 2, -15)),
            (new(-20, 1.8f, -14), new(10, 2, -16)),
            (new(2, 1.8f, -13), new(24, 2, -15)),
            (new(22, 2.5f, -8), new(0, 1, 0)),
            (new(26, 14, -18), new(0, 0, 2)),
            (new(-10, 18, -30), new(0, 0, 4)),
        ];

        private float _time;

        protected override void EachFrame()
        {
            var leg = (int)_time;
            var t = _time - leg;
            t = t * t * (3 - 2 * t);
            var (from, to) = (Way[leg], Way[(leg + 1) % Way.Length]);
            Object.Position = Vector3.Lerp(from.From, to.From, t);
            Object.LookAt(Vector3.Lerp(from.At, to.At, t));
            _time = (_time + Clock.FrameTime / SecondsPerLeg) % Way.Length;
        }
    }
}
