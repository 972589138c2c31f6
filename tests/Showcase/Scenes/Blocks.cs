/*
 * Makes bevelled boxes as scene objects, placed by the middle of their underside. Add looks for a
 * mesh of the same size, colour and mark in a shared table and has Block build one only if none is
 * there or the old one is no longer alive. The objects then share mesh and material, so a change
 * to either shows on other blocks too.
 */
namespace Showcase.Scenes;

/// <summary>Plain things to fill a test scene with: bevelled blocks with darkened feet.</summary>
internal static class Blocks
{
    /// <summary>
    /// The name is no part of the key: a mesh keeps the name of the first block that needed it.
    /// </summary>
    private static readonly Dictionary<(Vector3, Color, float), Mesh> Known = [];

    public static Material Solid => Assets.Find<Material>("Materials/Solid")!;

    public static SceneObject Add(string name, Vector3 foot, Vector3 size, Color color, float yaw = 0, SceneObject? parent = null,
        float mark = 0)
    {
        // The mesh is centred on its origin, so the object is raised by half its height to stand
        // on the given foot.
        var o = new SceneObject(name, parent) { LocalPosition = foot + new Vector3(0, size.Y / 2, 0), LocalEuler = new(0, yaw, 0) };
        var renderer = o.Add<MeshRenderer>();
        // A cached mesh may have been destroyed meanwhile, so being in the table is not enough.
        // The bevel is a fifth of the shortest side, at most 0.08: a 0.2 cube gets 0.04, a post
        // 0.6 wide gets 0.08.
        if (!Known.TryGetValue((size, color, mark), out var mesh) || !mesh.IsAlive())
            Known[(size, color, mark)] = mesh =
                new(Block(size, Math.Min(0.08f, Math.Min(size.X, Math.Min(size.Y, size.Z)) * 0.2f), color, mark), name);
        renderer.Mesh = mesh;
        renderer.SharedMaterial = Solid;
        return o;
    }

    /// <summary>
    /// Every corner has three vertices, one for each axis, so that the faces keep flat normals
    /// while the bevels blend between them.
    /// </summary>
    private static MeshData Block(Vector3 size, float bevel, Color color, float mark)
    {
        var half = size / 2;
        var mesh = new MeshData { Positions = new Vector3[24], Normals = new Vector3[24], Uv = new Vector2[24], Colors = new uint[24] };
        for (var v = 0; v < 24; v++)
        {
            // Vertices 0 to 7 belong to the x faces, 8 to 15 to y, 16 to 23 to z. The three low
            // bits give the corner's signs: vertex 13 is axis 1, corner 5, thus (1, -1, 1).
            var (axis, corner) = (v / 8, Sign(v % 8));
            var inner = half - new Vector3(bevel);
            // Only the vertex's own axis reaches the full half size; the other two stay back by
            // the bevel, which leaves the gap that the strips and corner triangles close.
            inner[axis] = half[axis];
            mesh.Positions[v] = inner * corner;
            mesh.Normals[v][axis] = corner[axis];
            mesh.Uv[v] = new(0.08f, mark);
            mesh.Colors[v] = color.WithAlpha(corner.Y < 0 ? 0.62f : 1).ToRgba8();
        }
        List<int> triangles = [];
        for (var axis = 0; axis < 3; axis++)
        {
            // Corners are bit sets, with b and c the bits of the two other axes. For axis 0 the
            // side at 0 runs through corners 0, 2, 6, 4, around the face and not across it.
            int b = 1 << (axis + 1) % 3, c = 1 << (axis + 2) % 3, next = (axis + 1) % 3;
            foreach (var side in new[] { 0, 1 << axis })
                Quad(At(axis, side), At(axis, side | b), At(axis, side | b | c), At(axis, side | c));
            // The four edges along the third axis join this side and the next one.
            for (var edge = 0; edge < 4; edge++)
            {
                // Bit 0 of edge picks the side on this axis, bit 1 the side on the next one. For
                // axis 0, edge 3 gives corner 3, and the strip runs from there to corner 7.
                var corner = (edge & 1) * (1 << axis) | (edge >> 1) * b;
                Quad(At(axis, corner), At(axis, corner | c), At(next, corner | c), At(next, corner));
            }
        }
        for (var corner = 0; corner < 8; corner++)
            Triangle(At(0, corner), At(1, corner), At(2, corner));
        mesh.Triangles = [.. triangles];
        return mesh;

        static int At(int axis, int corner) => axis * 8 + corner;
        static Vector3 Sign(int corner) => new((corner & 1) * 2 - 1, (corner >> 1 & 1) * 2 - 1, (corner >> 2 & 1) * 2 - 1);

        void Quad(int a, int b, int c, int d)
        {
            Triangle(a, b, c);
            Triangle(a, c, d);
        }

        void Triangle(int a, int b, int c)
        {
            var p = mesh.Positions;
            // The block is convex and centred on the origin, so a triangle faces outwards when its
            // normal points the same way as the sum of its corners. This spares the callers any
            // care about winding.
            var outwards = Vector3.Dot(Vector3.Cross(p[b] - p[a], p[c] - p[a]), p[a] + p[b] + p[c]) > 0;
            triangles.AddRange(outwards ? [a, b, c] : [a, c, b]);
        }
    }
}
