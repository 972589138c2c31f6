namespace Engine;

/// <summary>The triangles of a mesh. Rays meet them from their visible side, everything else from both.</summary>
public sealed class MeshCollider : Collider
{
    private ModelAsset? model;
    private MeshData? mesh;
    private TriangleSoup soup = TriangleSoup.Empty;
    private Matrix4x4 toWorld, toLocal;

    /// <summary>All meshes of a model, each where its node puts it.</summary>
    [Authored]
    public ModelAsset? Model
    {
        get => model;
        set
        {
            mesh = null;
            soup = value == null ? TriangleSoup.Empty : TriangleSoup.Of(value);
            Change(ref model, value);
        }
    }

    /// <summary>A mesh that code made. Its arrays must not change afterwards; a changed mesh is a new one.</summary>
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
        toWorld = Matrix4x4.CreateTranslation(Center) * Object.LocalToWorld;
        if (!Matrix4x4.Invert(toWorld, out toLocal))
            toLocal = default;
        var bounds = soup.Bounds.Transform(toWorld);
        min = bounds.Min;
        max = bounds.Max;
    }

    internal override bool Ray(Vector3 origin, Vector3 direction, float limit, ref RayHit hit)
    {
        // The direction keeps its length through the matrix, so distances along it stay those of the world.
        Vector3 from = Vector3.Transform(origin, toLocal), localDirection = Vector3.TransformNormal(direction, toLocal);
        var sides = toWorld.GetDeterminant() < 0 ? TriangleSoup.Sides.Back : TriangleSoup.Sides.Front;
        hit.FaceIndex = soup.Ray(from, localDirection, limit, sides, out hit.Distance, out var weights);
        if (hit.FaceIndex < 0)
            return false;
        hit.Point = origin + direction * hit.Distance;
        hit.TextureCoordinate = soup.TextureCoordinate(hit.FaceIndex, weights);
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
        return hit.FaceIndex >= 0;
    }

    internal override float Distance(in Shape other, float limit, out Vector3 normal, out Vector3 point)
    {
        var reach = float.IsFinite(limit) ? new Vector3(Math.Max(limit, 0)) : new Vector3(1e6f);
        var bounds = new Bounds(other.Center, other.Extents + reach).Transform(toLocal);
        var search = new NearestSearch(this, other);
        soup.Tree.Overlap(ref search, bounds.Min, bounds.Max);
        normal = search.Normal;
        point = search.Point;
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
            if (Closest.Sweep(moving, direction, limit, new Closest.Face(mesh.InWorld(item)), out var localDirection, out var normal, out var point))
            {
                limit = localDirection;
                Hit.Distance = localDirection;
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
