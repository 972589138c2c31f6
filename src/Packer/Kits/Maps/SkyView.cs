using Vyr;

namespace Packer;

/// <summary>How open a place is: rays go out over half the sky, and what they meet nearby takes light away.</summary>
internal sealed class SkyView(IEnumerable<Sculpt.Face> faces)
{
    private const int Rays = 40;
    private const float Reach = 5;

    /// <summary>Rays start this far out, beyond what is mounted flat on a wall: otherwise its shade would spread over the wall.</summary>
    private const float Lift = 0.11f;

    private static readonly Vector3[] Directions = [.. Enumerable.Range(0, Rays).Select(Direction)];

    private readonly TriangleSoup soup = SoupOf(faces);

    public static TriangleSoup SoupOf(IEnumerable<Sculpt.Face> faces)
    {
        var soup = new TriangleSoup();
        var corners = faces.SelectMany(face => new[] { face.A, face.B, face.C }).ToArray();
        soup.Add(new() { Positions = corners, Triangles = [.. Enumerable.Range(0, corners.Length)] }, Matrix4x4.Identity);
        return soup.Finish();
    }

    /// <summary>1 under the open sky, near 0 in a dark corner, and not a number inside something.</summary>
    public float At(Vector3 point, Vector3 normal)
    {
        var turn = Mathx.FromTo(Vector3.UnitY, normal);
        var from = point + normal * Lift;
        var hidden = 0f;
        var inside = 0;
        foreach (var ray in Directions)
        {
            var direction = turn.Rotate(ray);
            var face = soup.Ray(from, direction, Reach, TriangleSoup.Sides.Both, out var distance, out _);
            if (face < 0)
                continue;
            var near = 1 - distance / Reach;
            hidden += near * near;
            if (IsBack(face, direction))
                inside++;
        }
        return inside > Rays * 0.6f ? float.NaN : Math.Clamp(1 - 1.05f * hidden / Rays, 0.06f, 1);
    }

    // A ray that meets the back of a face comes from inside.
    private bool IsBack(int face, Vector3 direction) => Vector3.Dot(soup.Triangle(face).Normal, direction) > 0;

    /// <summary>Whether a place lies inside something or right behind it, so that nobody sees it.</summary>
    public bool IsBuried(Vector3 point, Vector3 normal)
    {
        var turn = Mathx.FromTo(Vector3.UnitY, normal);
        var from = point + normal * 0.004f;
        for (var i = 0; i < Rays; i += 4)
        {
            var direction = turn.Rotate(Directions[i]);
            var face = soup.Ray(from, direction, 15, TriangleSoup.Sides.Both, out var distance, out _);
            if (face < 0 || distance > 0.02f && !IsBack(face, direction))
                return false;
        }
        return true;
    }

    // Evenly over the disc below the half ball: so each ray stands for the same share of light.
    private static Vector3 Direction(int i)
    {
        var radius = MathF.Sqrt((i + 0.5f) / Rays);
        var (sin, cos) = MathF.SinCos(i * 2.3999632f);
        return new(sin * radius, MathF.Sqrt(1 - radius * radius), cos * radius);
    }
}
