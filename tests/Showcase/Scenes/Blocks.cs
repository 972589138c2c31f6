namespace Showcase.Scenes;

/// <summary>Plain things to fill a test scene with: bevelled blocks with darkened feet, and figures made of them.</summary>
internal static class Blocks
{
    private static readonly Dictionary<(Vector3, Color, float), Mesh> Known = [];

    public static Material Solid => Assets.Find<Material>("Materials/Solid")!;

    public static SceneObject Add(string name, Vector3 foot, Vector3 size, Color color, float yaw = 0, SceneObject? parent = null, float mark = 0)
    {
        var o = new SceneObject(name, parent) { LocalPosition = foot + new Vector3(0, size.Y / 2, 0), LocalEuler = new(0, yaw, 0) };
        var renderer = o.Add<MeshRenderer>();
        if (!Known.TryGetValue((size, color, mark), out var mesh) || !mesh.IsAlive())
            Known[(size, color, mark)] = mesh = new(Block(size, Math.Min(0.08f, Math.Min(size.X, Math.Min(size.Y, size.Z)) * 0.2f), color, mark), name);
        renderer.Mesh = mesh;
        renderer.SharedMaterial = Solid;
        return o;
    }

    /// <summary>A fighter at rest: enough to judge light, size and camp colour by.</summary>
    public static SceneObject Figure(Vector3 foot, Color suit, Color camp, float yaw = 0)
    {
        var figure = new SceneObject("Figure") { Position = foot, Euler = new(0, yaw, 0) };
        Color dark = Color.Hex("2A3142"), plate = Color.Hex("E9E6DF"), skin = suit;
        foreach (var side in new[] { -1, 1 })
        {
            Add("Boot", new(side * 0.14f, 0, 0.03f), new(0.17f, 0.14f, 0.32f), dark, 0, figure);
            Add("Shin", new(side * 0.14f, 0.12f, 0), new(0.15f, 0.42f, 0.17f), plate, 0, figure);
            Add("Thigh", new(side * 0.13f, 0.5f, 0), new(0.19f, 0.42f, 0.21f), skin, 0, figure);
            Add("Arm", new(side * 0.34f, 1.02f, 0.06f), new(0.13f, 0.4f, 0.15f), skin, 0, figure);
            Add("Shoulder", new(side * 0.34f, 1.32f, 0), new(0.2f, 0.16f, 0.24f), plate, 0, figure, 1);
        }
        Add("Hips", new(0, 0.86f, 0), new(0.36f, 0.18f, 0.23f), dark, 0, figure);
        Add("Chest", new(0, 1.0f, 0), new(0.5f, 0.46f, 0.3f), skin, 0, figure);
        Add("Plate", new(0, 1.14f, 0.13f), new(0.34f, 0.28f, 0.08f), plate, 0, figure, 0.8f);
        Add("Pack", new(0, 1.08f, -0.2f), new(0.32f, 0.34f, 0.14f), dark, 0, figure);
        Add("Light", new(0, 1.2f, -0.275f), new(0.16f, 0.05f, 0.03f), camp, 0, figure, 2);
        Add("Head", new(0, 1.52f, 0.01f), new(0.24f, 0.27f, 0.27f), plate, 0, figure);
        Add("Visor", new(0, 1.6f, 0.135f), new(0.2f, 0.07f, 0.05f), Color.Hex("FFB826"), 0, figure, 2);
        Add("Gun", new(0.18f, 1.06f, 0.35f), new(0.08f, 0.12f, 0.75f), dark, -8, figure);
        var look = new PropertySet();
        look.Set("_CampColor", camp.WithAlpha(0.85f));
        look.Set("_RimColor", camp.WithAlpha(0.35f));
        foreach (var renderer in figure.GetAllInChildren<Renderer>())
            renderer.Overrides = look;
        return figure;
    }

    private static MeshData Block(Vector3 size, float bevel, Color color, float mark)
    {
        var half = size / 2;
        var mesh = new MeshData { Positions = new Vector3[24], Normals = new Vector3[24], Uv = new Vector2[24], Colors = new uint[24] };
        for (var v = 0; v < 24; v++)
        {
            var (axis, corner) = (v / 8, Sign(v % 8));
            var inner = half - new Vector3(bevel);
            inner[axis] = half[axis];
            mesh.Positions[v] = inner * corner;
            mesh.Normals[v][axis] = corner[axis];
            mesh.Uv[v] = new(0.08f, mark);
            mesh.Colors[v] = color.WithAlpha(corner.Y < 0 ? 0.62f : 1).ToRgba8();
        }
        List<int> triangles = [];
        for (var axis = 0; axis < 3; axis++)
        {
            int b = 1 << (axis + 1) % 3, c = 1 << (axis + 2) % 3, next = (axis + 1) % 3;
            foreach (var side in new[] { 0, 1 << axis })
                Quad(At(axis, side), At(axis, side | b), At(axis, side | b | c), At(axis, side | c));
            // The four edges along the third axis join this side and the next one.
            for (var edge = 0; edge < 4; edge++)
            {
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
            var outwards = Vector3.Dot(Vector3.Cross(p[b] - p[a], p[c] - p[a]), p[a] + p[b] + p[c]) > 0;
            triangles.AddRange(outwards ? [a, b, c] : [a, c, b]);
        }
    }
}
