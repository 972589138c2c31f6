using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>The triangles of a mesh. Rays meet them from their visible side, everything else from both.</summary>
public sealed class MeshCollider : Collider
{
    private Model? _model;
    private MeshData? _mesh;
    private TriangleSoup _soup = TriangleSoup.Empty;
    private Matrix4x4 _toWorld, _toLocal;

    /// <summary>All meshes of a model, each where its node puts it.</summary>
    [Authored]
    public Model? Model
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
        var search = new RaySearch(_soup, from, way, limit, _toWorld.GetDeterminant() < 0);
        _soup.Tree.Ray(ref search, from, way, Vector3.Zero, limit);
        if (search.Face < 0)
            return false;
        hit.Distance = search.Limit;
        hit.Point = origin + direction * search.Limit;
        hit.FaceIndex = search.Face;
        hit.TextureCoordinate = _soup.TextureCoordinate(search.Face, search.Weights);
        hit.Normal = InWorld(search.Face).Normal;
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

    private struct RaySearch(TriangleSoup soup, Vector3 origin, Vector3 direction, float limit, bool mirrored) : BoundsTree.IVisitor
    {
        public float Limit = limit;
        public int Face = -1;
        public Vector2 Weights;

        public float Visit(int item, float _)
        {
            var t = soup.Triangle(item);
            Vector3 ab = t.B - t.A, ac = t.C - t.A;
            var across = Vector3.Cross(direction, ac);
            var facing = Vector3.Dot(ab, across);
            if (mirrored ? facing >= 0 : facing <= 0)
                return Limit;
            var from = origin - t.A;
            var u = Vector3.Dot(from, across) / facing;
            if (u is < 0 or > 1)
                return Limit;
            var q = Vector3.Cross(from, ab);
            var v = Vector3.Dot(direction, q) / facing;
            if (v < 0 || u + v > 1)
                return Limit;
            var distance = Vector3.Dot(ac, q) / facing;
            if (distance > Closest.Touch && distance <= Limit)
            {
                Limit = distance;
                Face = item;
                Weights = new(u, v);
            }
            return Limit;
        }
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

/// <summary>Triangles with a tree over them, made once for each mesh and model.</summary>
internal sealed class TriangleSoup
{
    private static readonly ConditionalWeakTable<object, TriangleSoup> Known = [];

    public static readonly TriangleSoup Empty = new();

    private readonly List<Vector3> _corners = [];
    private readonly List<Vector2> _uv = [];

    public BoundsTree Tree { get; } = new();
    public Bounds Bounds { get; private set; }

    public static TriangleSoup Of(MeshData mesh) => Known.GetValue(mesh, _ =>
    {
        var soup = new TriangleSoup();
        soup.Add(mesh, Matrix4x4.Identity);
        return soup;
    });

    public static TriangleSoup Of(Model model) => Known.GetValue(model, _ =>
    {
        var soup = new TriangleSoup();
        var nodes = model.Data.Nodes;
        foreach (var part in model.Data.Parts)
        {
            var place = Matrix4x4.Identity;
            for (var at = part.Node; at >= 0; at = nodes[at].Parent)
                place *= SceneObject.Compose(nodes[at].Position, nodes[at].Rotation, nodes[at].Scale);
            soup.Add(part.Mesh, place);
        }
        return soup;
    });

    public Triangle Triangle(int face) => new(_corners[face * 3], _corners[face * 3 + 1], _corners[face * 3 + 2]);

    public Vector2 TextureCoordinate(int face, Vector2 weights)
    {
        if (_uv.Count == 0)
            return default;
        Vector2 a = _uv[face * 3], b = _uv[face * 3 + 1], c = _uv[face * 3 + 2];
        return a + (b - a) * weights.X + (c - a) * weights.Y;
    }

    private void Add(MeshData mesh, in Matrix4x4 place)
    {
        var textured = mesh.Uv.Length == mesh.Positions.Length;
        for (var i = 0; i + 2 < mesh.Triangles.Length; i += 3)
        {
            for (var corner = 0; corner < 3; corner++)
            {
                var index = mesh.Triangles[i + corner];
                _corners.Add(Vector3.Transform(mesh.Positions[index], place));
                if (textured)
                    _uv.Add(mesh.Uv[index]);
            }
            var t = Triangle(_corners.Count / 3 - 1);
            Tree.Add(_corners.Count / 3 - 1, Vector3.Min(t.A, Vector3.Min(t.B, t.C)), Vector3.Max(t.A, Vector3.Max(t.B, t.C)));
        }
        Bounds = Bounds.Of(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(_corners));
    }
}
