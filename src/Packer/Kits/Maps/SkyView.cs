namespace Packer.Maps;

/// <summary>Ray-traced ambient occlusion: near hits over the hemisphere darken a point.</summary>
internal sealed class SkyView(IEnumerable<Sculpt.Face> faces)
{
    private const int Rays = 40;
    private const float Reach = 5;

    /// <summary>The ray bias. It clears details mounted flat on a wall, whose occlusion would otherwise spread over the wall.</summary>
    private const float RayBias = 0.11f;

    private static readonly Vector3[] Directions = [.. Enumerable.Range(0, Rays).Select(Direction)];

    private readonly TriangleSoup soup = SoupOf(faces);

    public static TriangleSoup SoupOf(IEnumerable<Sculpt.Face> faces)
    {
        var soup = new TriangleSoup();
        var corners = faces.SelectMany(face => new[] { face.A, face.B, face.C }).ToArray();
        soup.Add(new() { Positions = corners, Triangles = [.. Enumerable.Range(0, corners.Length)] }, Matrix4x4.Identity);
        return soup.Finish();
    }

    /// <summary>1 under the open sky, near 0 in a dark corner, and NaN inside geometry.</summary>
    public float At(Vector3 point, Vector3 normal)
    {
        var rotation = Mathx.FromTo(Vector3.UnitY, normal);
        var from = point + normal * RayBias;
        var hidden = 0f;
        var inside = 0;
        foreach (var ray in Directions)
        {
            var direction = rotation.Rotate(ray);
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

    /// <summary>Whether a point lies inside other geometry or directly behind it, and so is never visible.</summary>
    public bool IsBuried(Vector3 point, Vector3 normal)
    {
        var rotation = Mathx.FromTo(Vector3.UnitY, normal);
        var from = point + normal * 0.004f;
        for (var i = 0; i < Rays; i += 4)
        {
            var direction = rotation.Rotate(Directions[i]);
            var face = soup.Ray(from, direction, 15, TriangleSoup.Sides.Both, out var distance, out _);
            if (face < 0 || distance > 0.02f && !IsBack(face, direction))
                return false;
        }
        return true;
    }

    // Cosine-weighted hemisphere samples on a golden-angle spiral, so that all rays weigh the same.
    private static Vector3 Direction(int i)
    {
        var radius = MathF.Sqrt((i + 0.5f) / Rays);
        var (sin, cos) = MathF.SinCos(i * 2.3999632f);
        return new(sin * radius, MathF.Sqrt(1 - radius * radius), cos * radius);
    }
}
