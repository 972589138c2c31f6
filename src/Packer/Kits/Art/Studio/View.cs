namespace Packer.Art;

/// <summary>A camera orbiting a point. Without a distance it is orthographic.</summary>
/// <param name="Middle">The point at the image's centre.</param>
/// <param name="Height">The view's height at that point, in world units.</param>
/// <param name="Yaw">Degrees to the right around the point; 0 faces a character's front.</param>
/// <param name="Pitch">Degrees from above.</param>
internal sealed record View(Vector3 Middle, float Height, float Yaw = 0, float Pitch = 0, float Distance = 0)
{
    /// <summary>The view direction.</summary>
    public Vector3 Forward => Mathx.Euler(Pitch, 180 + Yaw, 0).Rotate(Vector3.UnitZ);

    public Vector3 Eye => Middle - Forward * (Distance > 0 ? Distance : 100);

    public Camera At(int width, int height) => new(this, width, height);

    /// <summary>Projects world positions onto an image of a given size.</summary>
    internal readonly struct Camera(View view, int width, int height)
    {
        private readonly Vector3 middle = view.Middle;
        private readonly Vector3 right = Mathx.Euler(view.Pitch, 180 + view.Yaw, 0).Rotate(Vector3.UnitX);
        private readonly Vector3 up = Mathx.Euler(view.Pitch, 180 + view.Yaw, 0).Rotate(Vector3.UnitY);
        private readonly Vector3 forward = view.Forward;
        private readonly float distance = view.Distance, scale = height / view.Height, x = width / 2f, y = height / 2f;

        /// <summary>Returns x and y in pixels from the upper left, a screen-linear depth (larger is nearer), and 1/w.</summary>
        public Vector4 Project(Vector3 point)
        {
            var offset = point - middle;
            var depth = Vector3.Dot(offset, forward);
            var weight = distance > 0 ? distance / Math.Max(depth + distance, 0.01f) : 1;
            var onImage = new Vector2(Vector3.Dot(offset, right), Vector3.Dot(offset, up)) * weight * scale;
            return new(x + onImage.X, y - onImage.Y, distance > 0 ? weight : -depth, weight);
        }
    }
}
