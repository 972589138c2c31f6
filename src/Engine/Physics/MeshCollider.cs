namespace Engine;

/// <summary>The triangles of a mesh. Rays meet them from their visible side, everything else from both.</summary>
public sealed class MeshCollider : Collider
{
    private ModelAsset? _model;
    private MeshData? _mesh;
    private TriangleSoup _soup = TriangleSoup.Empty;
    private Matrix4x4 _toWorld, _toLocal;

    /// <summary>All meshes of a model, each where its node puts it.</summary>
    [Authored]
    public ModelAsset? Model
    {
        get => _model;
        set
        {
            _mesh = null;
            _soup = value == null ? TriangleSoup.Empty : TriangleSoup.Of(value);
            Change(ref _model, value);
        }
    }

    /// <summary>A mesh that code made. Its arrays must not change afterwards; a changed mesh is a new one.</summary>
    public MeshData? Mesh
    {
        get => _mesh;
        set
        {
            _model = null;
            _soup = value == null ? TriangleSoup.Empty : TriangleSoup.Of(value);
            Change(ref _mesh, value);
        }
    }

    internal override void Place(out Vector3 min, out Vector3 max)
    {
        _toWorld = Matrix4x4.CreateTranslation(Center) * Object.LocalToWorld;
        if (!Matrix4x4.Invert(_toWorld, out _toLocal))
            _toLocal = default;
        var bounds = _soup.Bounds.Transform(_toWorld);
        min = bounds.Min;
        max = bounds.Max;
    }

    internal override bool Ray(Vector3 origin, Vector3 direction, float limit, ref RayHit hit)
    {
        // The direction keeps its length through the matrix, so distances along it stay those of the world.
        Vector3 from = Vector3.Transform(origin, _toLocal), way = Vector3.TransformNormal(direction, _toLocal);
        var sides = _toWorld.GetDeterminant() < 0 ? TriangleSoup.Sides.Back : TriangleSoup.Sides.Front;
        hit.FaceIndex = _soup.Ray(from, way, limit, sides, out hit.Distance, out var weights);
        if (hit.FaceIndex < 0)
            return false;
        hit.Point = origin + direction * hit.Distance;
        hit.TextureCoordinate = _soup.TextureCoordinate(hit.FaceIndex, weights);
        hit.Normal = InWorld(hit.FaceIndex).Normal;
        if (Vector3.Dot(hit.Normal, direction) > 0)
            hit.Normal = -hit.Normal;
        return true;
    }

    internal override bool Sweep(in Shape moving, Vector3 direction, float limit, ref RayHit hit)
    {
        var bounds = new Bounds(moving.Center, moving.Extents).Transform(_toLocal);
        var search = new SweepSearch(this, moving, direction, limit, hit);
        _soup.Tree.Ray(ref search, bounds.Center, Vector3.TransformNormal(direction, _toLocal), bounds.Extents, limit);
        hit = search.Hit;
        return hit.FaceIndex >= 0;
    }

    internal override float Distance(in Shape other, float limit, out Vector3 normal, out Vector3 point)
    {
        var reach = float.IsFinite(limit) ? new Vector3(Math.Max(limit, 0)) : new Vector3(1e6f);
        var bounds = new Bounds(other.Center, other.Extents + reach).Transform(_toLocal);
        var search = new NearestSearch(this, other);
        _soup.Tree.Overlap(ref search, bounds.Min, bounds.Max);
        normal = search.Normal;
        point = search.Point;
        return search.Least;
    }

    private Triangle InWorld(int face)
    {
        var t = _soup.Triangle(face);
        return new(Vector3.Transform(t.A, _toWorld), Vector3.Transform(t.B, _toWorld), Vector3.Transform(t.C, _toWorld));
    }

    private struct SweepSearch(MeshCollider mesh, Shape moving, Vector3 direction, float limit, RayHit hit) : BoundsTree.IVisitor
    {
        public RayHit Hit = hit;

        public float Visit(int item, float _)
        {
            if (Closest.Sweep(moving, direction, limit, new Closest.Face(mesh.InWorld(item)), out var way, out var normal, out var point))
            {
                limit = way;
                Hit.Distance = way;
                Hit.Normal = normal;
                Hit.Point = point;
                Hit.FaceIndex = item;
            }
            return limit;
        }
    }

    private struct NearestSearch(MeshCollider mesh, Shape other) : BoundsTree.IVisitor
    {
        public float Least = float.PositiveInfinity;
        public Vector3 Normal, Point;

        public float Visit(int item, float _)
        {
            var distance = Closest.Between(other, mesh.InWorld(item), out var normal, out var point);
            if (distance < Least)
                (Least, Normal, Point) = (distance, normal, point);
            return 0;
        }
    }
}
