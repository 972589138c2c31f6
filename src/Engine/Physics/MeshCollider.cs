/*
 * Keeps the triangles in their own local space and takes each query there through toLocal to
 * search the soup's tree. Candidate triangles for sweeps and distances come back through InWorld
 * and are measured by Closest in world space, since an uneven scale would distort the other shape
 * in local space. UpdateWorldShape sets both matrices and so has to run before a query.
 */
namespace Engine;

/// <summary>A triangle mesh collider. Rays hit front faces only; other queries hit both sides.</summary>
public sealed class MeshCollider : Collider
{
    private ModelAsset? model;
    private MeshData? mesh;
    private TriangleSoup soup = TriangleSoup.Empty;
    private Matrix4x4 toWorld, toLocal;

    /// <summary>Collides with all meshes of a model, each at its node's transform.</summary>
    [Authored]
    public ModelAsset? Model
    {
        get => model;
        set
        {
            // Model and mesh exclude each other: setting one clears the other. The soup is
            // replaced before Change queues the collider, so the next update takes its bounds from
            // the new triangles.
            mesh = null;
            soup = value == null ? TriangleSoup.Empty : TriangleSoup.Of(value);
            Change(ref model, value);
        }
    }

    /// <summary>Collides with a procedural mesh. Its tree is cached, so the arrays must not change afterwards.</summary>
    public MeshData? Mesh
    {
        get => mesh;
        set
        {
            model = null;
            soup = value == null ? TriangleSoup.Empty : TriangleSoup.Of(value);
            Change(ref mesh, value);
        }
    }

    internal override void UpdateWorldShape(out Vector3 min, out Vector3 max)
    {
        // The offset comes first in the product, so the object's scale and rotation apply to it
        // too.
        toWorld = Matrix4x4.CreateTranslation(Center) * Object.LocalToWorld;
        // A scale of zero on an axis has no inverse. The zero matrix then sends every point to the
        // local origin instead of spreading NaN.
        if (!Matrix4x4.Invert(toWorld, out toLocal))
            toLocal = default;
        var bounds = soup.Bounds.Transform(toWorld);
        min = bounds.Min;
        max = bounds.Max;
    }

    internal override bool Ray(Vector3 origin, Vector3 direction, float limit, ref RayHit hit)
    {
        // The direction is not renormalized, so hit distances stay in world units.
        Vector3 from = Vector3.Transform(origin, toLocal), localDirection = Vector3.TransformNormal(direction, toLocal);
        // A mirroring scale such as (-1, 1, 1) has a negative determinant and reverses the
        // winding, so world front faces are back faces in local space.
        var sides = toWorld.GetDeterminant() < 0 ? TriangleSoup.Sides.Back : TriangleSoup.Sides.Front;
        hit.FaceIndex = soup.Ray(from, localDirection, limit, sides, out hit.Distance, out var weights);
        if (hit.FaceIndex < 0)
            return false;
        hit.Point = origin + direction * hit.Distance;
        hit.TextureCoordinate = soup.TextureCoordinate(hit.FaceIndex, weights);
        // Computed from the transformed corners, which keeps it perpendicular to the face under
        // uneven scale.
        hit.Normal = InWorld(hit.FaceIndex).Normal;
        if (Vector3.Dot(hit.Normal, direction) > 0)
            hit.Normal = -hit.Normal;
        return true;
    }

    internal override bool Sweep(in Shape moving, Vector3 direction, float limit, ref RayHit hit)
    {
        var bounds = new Bounds(moving.Center, moving.Extents).Transform(toLocal);
        var search = new SweepSearch(this, moving, direction, limit, hit);
        soup.Tree.Ray(ref search, bounds.Center, Vector3.TransformNormal(direction, toLocal), bounds.Extents, limit);
        hit = search.Hit;
        // A miss leaves FaceIndex as the caller passed it, so it must be negative on entry for a
        // miss to return false.
        return hit.FaceIndex >= 0;
    }

    internal override float Distance(in Shape other, float limit, out Vector3 normal, out Vector3 point)
    {
        // An infinite limit becomes a large finite reach, as infinity times a zero matrix element
        // would give NaN. A negative limit still searches the shape's own box.
        var reach = float.IsFinite(limit) ? new Vector3(Math.Max(limit, 0)) : new Vector3(1e6f);
        var bounds = new Bounds(other.Center, other.Extents + reach).Transform(toLocal);
        var search = new NearestSearch(this, other);
        soup.Tree.Overlap(ref search, bounds.Min, bounds.Max);
        normal = search.Normal;
        point = search.Point;
        // Stays at positive infinity, with a zero normal and point, when the search visits no
        // triangle.
        return search.MinDistance;
    }

    private Triangle InWorld(int face)
    {
        var t = soup.Triangle(face);
        return new(Vector3.Transform(t.A, toWorld), Vector3.Transform(t.B, toWorld), Vector3.Transform(t.C, toWorld));
    }

    private struct SweepSearch(MeshCollider mesh, Shape moving, Vector3 direction, float limit, RayHit hit) : BoundsTree.IVisitor
    {
        public RayHit Hit = hit;

        public float Visit(int item, float _)
        {
            var face = new Closest.Face(mesh.InWorld(item));
            if (Closest.Sweep(moving, direction, limit, face, out var distance, out var normal, out var point))
            {
                // Each hit shortens the sweep for the triangles after it: after a hit at 4, one at
                // 6 is rejected by Closest.Sweep. The last hit recorded is therefore the nearest.
                limit = distance;
                Hit.Distance = distance;
                Hit.Normal = normal;
                Hit.Point = point;
                Hit.FaceIndex = item;
            }
            return limit;
        }
    }

    private struct NearestSearch(MeshCollider mesh, Shape other) : BoundsTree.IVisitor
    {
        public float MinDistance = float.PositiveInfinity;
        public Vector3 Normal, Point;

        public float Visit(int item, float _)
        {
            var distance = Closest.Between(other, mesh.InWorld(item), out var normal, out var point);
            // Distances are signed, so among penetrated triangles the deepest wins: -0.2 replaces
            // -0.1. On a tie the first one visited stays.
            if (distance < MinDistance)
            {
                MinDistance = distance;
                Normal = normal;
                Point = point;
            }
            return 0;
        }
    }
}
