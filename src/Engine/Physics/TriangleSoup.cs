/*
 * Flattens the triangles of a mesh, or of all parts of a model, into one list and answers ray
 * queries on them through a tree of their boxes. The Of methods build a soup on the first request
 * and cache it by its source object: Add appends corners, then Finish derives the triangles, the
 * bounds and the tree from them. Ray returns a face index and barycentric weights, which Triangle
 * and TextureCoordinate take to look up the details of the hit.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Triangles with a BVH, built once per mesh or model.</summary>
internal sealed class TriangleSoup
{
    /// <summary>
    /// Keys are compared by reference and held weakly, so an entry does not keep its mesh or model
    /// alive. Changes to a source after its first request are not picked up.
    /// </summary>
    private static readonly ConditionalWeakTable<object, TriangleSoup> Known = [];

    public static readonly TriangleSoup Empty = new();

    /// <summary>
    /// Three entries per triangle, with shared vertices repeated: face i owns entries 3i to 3i + 2.
    /// </summary>
    private readonly List<Vector3> corners = [];
    private readonly List<Vector2> uv = [];
    private Triangle[] triangles = [];

    public BoundsTree Tree { get; } = new();
    public Bounds Bounds { get; private set; }

    public static TriangleSoup Of(MeshData mesh) => Known.GetValue(mesh, _ =>
    {
        var soup = new TriangleSoup();
        soup.Add(mesh, Matrix4x4.Identity);
        return soup.Finish();
    });

    public static TriangleSoup Of(ModelAsset model) => Known.GetValue(model, _ =>
    {
        var soup = new TriangleSoup();
        var nodes = model.Data.Nodes;
        foreach (var part in model.Data.Parts)
        {
            // Climbs from the part's node to the root, where a negative parent ends the loop.
            // Vectors are multiplied from the left, so each parent's matrix goes on the right and
            // applies after the child's. A part without a node keeps the identity.
            var transform = Matrix4x4.Identity;
            for (var at = part.Node; at >= 0; at = nodes[at].Parent)
                transform *= SceneObject.Compose(nodes[at].Position, nodes[at].Rotation, nodes[at].Scale);
            soup.Add(part.Mesh, transform);
        }
        return soup.Finish();
    });

    public Triangle Triangle(int face) => triangles[face];

    public enum Sides { Front, Back, Both }

    /// <summary>The first triangle that a ray hits, or −1. The distance is in multiples of the direction's length.</summary>
    public int Ray(Vector3 origin, Vector3 direction, float limit, Sides sides, out float distance, out Vector2 barycentric)
    {
        var search = new RaySearch(this, origin, direction, limit, sides);
        Tree.Ray(ref search, origin, direction, Vector3.Zero, limit);
        // On a miss this is the limit that was passed in, so callers must check the face before
        // using the distance.
        distance = search.Limit;
        barycentric = search.Barycentric;
        return search.Face;
    }

    public Vector2 TextureCoordinate(int face, Vector2 barycentric)
    {
        if (uv.Count == 0)
            return default;
        Vector2 a = uv[face * 3], b = uv[face * 3 + 1], c = uv[face * 3 + 2];
        // X is the weight of B, Y that of C, and A gets the rest: (0.25, 0.5) weighs A by 0.25, B
        // by 0.25 and C by 0.5.
        return a + (b - a) * barycentric.X + (c - a) * barycentric.Y;
    }

    public void Add(MeshData mesh, in Matrix4x4 transform)
    {
        // Texture coordinates are taken only when there is one per position, since both are read
        // with the same index.
        var textured = mesh.Uv.Length == mesh.Positions.Length;
        // Leftover indices that do not fill a triangle are skipped: 7 indices give two faces.
        for (var i = 0; i + 2 < mesh.Triangles.Length; i += 3)
        {
            for (var corner = 0; corner < 3; corner++)
            {
                var index = mesh.Triangles[i + corner];
                corners.Add(Vector3.Transform(mesh.Positions[index], transform));
                if (textured)
                    uv.Add(mesh.Uv[index]);
            }
        }
    }

    /// <summary>Builds the tree. Call it after the last mesh is added and before the first query.</summary>
    public TriangleSoup Finish()
    {
        // The span looks straight into the list's storage, so nothing may be added to the list
        // while it is in use.
        var corners = CollectionsMarshal.AsSpan(this.corners);
        Bounds = Bounds.Of(corners);
        triangles = new Triangle[corners.Length / 3];
        var boxes = new Bounds[triangles.Length];
        for (var i = 0; i < boxes.Length; i++)
        {
            var face = corners.Slice(i * 3, 3);
            triangles[i] = new(face[0], face[1], face[2]);
            // Box i must belong to triangle i, because the tree hands this index back to RaySearch
            // as the item.
            boxes[i] = Bounds.Of(face);
        }
        Tree.Build(boxes);
        return this;
    }

    private struct RaySearch(TriangleSoup soup, Vector3 origin, Vector3 direction, float limit, Sides sides) : BoundsTree.IVisitor
    {
        public float Limit = limit;
        public int Face = -1;
        public Vector2 Barycentric;

        public float Visit(int item, float _)
        {
            var t = soup.Triangle(item);
            Vector3 ab = t.B - t.A, ac = t.C - t.A;
            var across = Vector3.Cross(direction, ac);
            var facing = Vector3.Dot(ab, across);
            // A positive value means that the ray runs against the normal ab × ac. Zero means a
            // ray parallel to the plane or a triangle without area, and must leave here before the
            // divisions below.
            if (sides == Sides.Front && facing <= 0 || sides == Sides.Back && facing >= 0 || facing == 0)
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
            // The lower bound ignores a triangle that the ray starts on. For A (0,0,0), B (1,0,0),
            // C (0,1,0), a ray from (0.25, 0.25, 1) along (0,0,−1) gives facing 1, u and v 0.25
            // and distance 1.
            if (distance > Closest.Epsilon && distance <= Limit)
            {
                Limit = distance;
                Face = item;
                Barycentric = new(u, v);
            }
            return Limit;
        }
    }
}
