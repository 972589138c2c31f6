using Vyr;

namespace Packer;

/// <summary>Where a picture is taken from, and how much it shows. Without a distance it has no perspective.</summary>
/// <param name="Middle">What lies in the middle of the picture.</param>
/// <param name="Height">How much of the world, there, fits from the lower to the upper edge.</param>
/// <param name="Yaw">Degrees to the right around the middle, 0 looks at somebody's face.</param>
/// <param name="Pitch">Degrees from above.</param>
internal sealed record View(Vector3 Middle, float Height, float Yaw = 0, float Pitch = 0, float Distance = 0)
{
    /// <summary>The way from the eye to the middle.</summary>
    public Vector3 Forward => Mathx.Euler(Pitch, 180 + Yaw, 0).Rotate(Vector3.UnitZ);

    public Vector3 Eye => Middle - Forward * (Distance > 0 ? Distance : 100);

    public Camera At(int width, int height) => new(this, width, height);

    /// <summary>Turns places in the world into places on a picture of a certain size.</summary>
    internal readonly struct Camera(View view, int width, int height)
    {
        private readonly Vector3 middle = view.Middle;
        private readonly Vector3 right = Mathx.Euler(view.Pitch, 180 + view.Yaw, 0).Rotate(Vector3.UnitX);
        private readonly Vector3 up = Mathx.Euler(view.Pitch, 180 + view.Yaw, 0).Rotate(Vector3.UnitY);
        private readonly Vector3 forward = view.Forward;
        private readonly float distance = view.Distance, scale = height / view.Height, x = width / 2f, y = height / 2f;

        /// <summary>
        /// Pixels from the upper left corner, then how near it is (linear on the screen, more is nearer), then the weight of its values
        /// there.
        /// </summary>
        public Vector4 Project(Vector3 point)
        {
            var way = point - middle;
            var depth = Vector3.Dot(way, forward);
            var weight = distance > 0 ? distance / Math.Max(depth + distance, 0.01f) : 1;
            return new(x + Vector3.Dot(way, right) * weight * scale, y - Vector3.Dot(way, up) * weight * scale, distance > 0 ? weight : -depth, weight);
        }
    }
}
