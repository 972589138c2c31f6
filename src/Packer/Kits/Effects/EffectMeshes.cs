/*
 * Builds the effect models in two ways. Make hands a fresh Sculpt to one of the builders listed in
 * Solid, then turns the faces it collected into an unskinned mesh with the shared solid material.
 * Wall fills its vertex arrays directly and uses a material made from an effect picture. Both end
 * in Model, which hangs the mesh on a single node.
 */
namespace Packer.Effects;

/// <summary>Small meshes for projectiles and attached effects, and the wall of light around an area. Forward is +z.</summary>
internal static class EffectMeshes
{
    private static readonly Paint Dark = new(Color.Hex("2A3140"), 0.4f), Steel = Paint.Metal("A9B4C0");

    /// <summary>
    /// The name becomes the end of the model's path, such as Models/Effects/bolt, so renaming an
    /// entry breaks whatever loads it by that path.
    /// </summary>
    public static readonly (string Name, Action<Sculpt> Build)[] Solid =
    [
        ("bolt", Bolt),
        ("burr", Burr),
        ("rocket", Rocket),
        ("coil", Coil),
        ("vines", Vines),
        ("marker", Marker),
        ("danger", DangerSign),
        ("flag", Flag),
    ];

    public static ModelData Make(Action<Sculpt> build)
    {
        var sculpt = new Sculpt();
        build(sculpt);
        return Model(new MeshMaker(sculpt.Faces, []).Make(skinned: false), "Materials/Solid");
    }

    /// <summary>An open cylinder of radius 1 and height 1. The template scales it and chooses its material.</summary>
    public static ModelData Wall()
    {
        const int sides = 48;
        // There are 49 columns for 48 sides, because the seam needs u = 12 on one side and u = 0
        // on the other. With a shared column, the last side would run backwards through almost
        // twelve repeats.
        var mesh = new MeshData
        {
            Positions = new Vector3[(sides + 1) * 2],
            Normals = new Vector3[(sides + 1) * 2],
            Uv = new Vector2[(sides + 1) * 2],
        };
        List<int> triangles = [];
        for (var i = 0; i <= sides; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
            for (var up = 0; up < 2; up++)
            {
                var v = i * 2 + up;
                mesh.Positions[v] = new(sin, up, cos);
                mesh.Normals[v] = new(sin, 0, cos);
                // u grows by 1 every four sides, so the picture repeats twelve times round the
                // wall. v runs from 0.03 to 0.97, which stays off the clear rows that
                // FormulaPicture leaves at the top and bottom.
                mesh.Uv[v] = new(i / 4f, 0.03f + up * 0.94f);
            }
            // Even vertices are at the foot and odd ones at the top, so side 0 is the triangles 0,
            // 1, 3 and 0, 3, 2. The last column only closes the ring and starts no side.
            if (i < sides)
                triangles.AddRange([i * 2, i * 2 + 1, i * 2 + 3, i * 2, i * 2 + 3, i * 2 + 2]);
        }
        mesh.Triangles = [.. triangles];
        return Model(mesh, "Materials/Effects/WallGlow");
    }

    private static ModelData Model(MeshData mesh, string material)
    {
        var model = new ModelData();
        model.Nodes.Add(new("Body", -1, Vector3.Zero, Quaternion.Identity, Vector3.One));
        model.Parts.Add(new() { Mesh = mesh, Materials = [material] });
        return model;
    }

    private static void Bolt(Sculpt s)
    {
        s.Barrel(new Paint(Color.Hex("8A5A34"), 0.1f), 6, (0.012f, -0.30f), (0.012f, 0.22f));
        // The head begins at z = 0.20, inside the shaft that ends at 0.22, so no gap shows between
        // them.
        s.Barrel(Steel, 6, (0.030f, 0.20f), (0.001f, 0.32f));
        for (var i = 0; i < 3; i++)
            s.Within(Vector3.Zero, new Vector3(0, 0, i * 120), () =>
                s.Box(new(0, 0.035f, -0.24f), new(0.006f, 0.05f, 0.10f), "F0F5FC", 0.001f));
    }

    private static void Burr(Sculpt s)
    {
        s.Ball(Vector3.Zero, new(0.10f), new Paint(Color.Hex("4F6B3A"), 0.2f), 10, 6);
        s.Lathe(Paint.Glow("FF9A2E"), 12, (0.099f, -0.012f), (0.105f, 0), (0.099f, 0.012f));
        for (var i = 0; i < 12; i++)
        {
            // The spikes step 30 degrees round y while their tilt cycles through -50, 0 and 50: i
            // = 4 lies level at 120 degrees. They start at 0.085, inside the ball's radius of
            // 0.10.
            var turn = new Vector3((i % 3 - 1) * 50, i * 30, 0);
            s.Within(Vector3.Zero, turn, () => s.Barrel("C9B28A", 5, (0.022f, 0.085f), (0.001f, 0.165f)));
        }
    }

    private static void Rocket(Sculpt s)
    {
        s.Barrel("F0F2F5", 10, (0.035f, -0.18f), (0.045f, -0.15f), (0.045f, 0.10f));
        s.Barrel(new Paint(Color.Hex("E2483D"), 0.4f), 10, (0.046f, 0.08f), (0.036f, 0.16f), (0.004f, 0.24f));
        for (var i = 0; i < 4; i++)
            s.Within(Vector3.Zero, new Vector3(0, 0, i * 90 + 45), () =>
                s.Box(new(0, 0.07f, -0.13f), new(0.010f, 0.06f, 0.10f), "E2483D", 0.002f));
    }

    private static void Coil(Sculpt s)
    {
        s.Barrel(Dark, 10, (0.035f, -0.10f), (0.035f, 0.10f));
        // The five bands are 0.024 long and 0.035 apart, so 0.011 of the dark core shows between
        // neighbours.
        for (var i = -2; i <= 2; i++)
            s.Barrel(new Paint(Color.Hex("D98A3C"), 0.6f), 12, (0.060f, i * 0.035f - 0.012f),
                (0.066f, i * 0.035f), (0.060f, i * 0.035f + 0.012f));
        foreach (var end in (ReadOnlySpan<float>)[-0.11f, 0.11f])
            s.Ball(new(0, 0, end), new(0.030f), Paint.Glow("57BEFF"), 8, 6);
    }

    /// <summary>Three shoots that wind around a pair of legs, with thorns.</summary>
    private static void Vines(Sculpt s)
    {
        for (var vine = 0; vine < 3; vine++)
        {
            var start = vine * 120f;
            Vector3 At(float part)
            {
                var (sin, cos) = MathF.SinCos((start + part * 400) * Mathx.Deg2Rad);
                // The shoot closes in from 0.52 to 0.28, gets there at part = 0.625 and then keeps
                // that radius while it climbs. Over its length it turns 400 degrees, a little more
                // than once round.
                var radius = 0.52f - 0.24f * MathF.Min(part * 1.6f, 1);
                return new(sin * radius, 0.02f + part * part * 0.85f, cos * radius);
            }
            s.Tube("4C7A34", 0.045f, 0.010f, [.. Enumerable.Range(0, 15).Select(i => At(i / 14f))], 5);
            for (var i = 2; i < 14; i += 2)
            {
                var at = At(i / 14f);
                // Thorns point away from the y axis and slightly up. The fixed 0.25 also keeps the
                // vector from having zero length.
                var away = Vector3.Normalize(new(at.X, 0.25f, at.Z));
                s.Tube(i % 4 == 0 ? "8DBB4E" : "B98A52", 0.018f, 0.001f, [at, at + away * 0.13f], 4);
            }
        }
    }

    /// <summary>An arrow that points down at the origin. It leans back, so that the battle camera sees its face.</summary>
    private static void Marker(Sculpt s) => s.Within(Vector3.Zero, new Vector3(-45, 0, 0), () =>
        s.Within(Vector3.Zero, new Vector3(0, 90, 0), () =>
        {
            // A slab's outline lies in the zy plane, so the inner turn of 90 degrees makes it face
            // along z before the outer one tilts it. In the opposite order the tilt would only
            // spin the outline in its own plane. The dark slab is larger but thinner than the
            // coloured one, so it shows as a border from both faces.
            s.Slab(Dark, 0.06f, 0.01f, (0, -0.09f), (0.5f, 0.48f), (0.21f, 0.48f), (0.21f, 0.88f), (-0.21f, 0.88f), (-0.21f, 0.48f),
                (-0.5f, 0.48f));
            s.Slab(new Paint(Color.Hex("FFB826"), 0.5f), 0.16f, 0.04f, (0, 0), (0.37f, 0.42f), (0.15f, 0.42f), (0.15f, 0.82f),
                (-0.15f, 0.82f), (-0.15f, 0.42f), (-0.37f, 0.42f));
        }));

    /// <summary>A red triangle with an exclamation mark, turned to the battle camera like the marker.</summary>
    private static void DangerSign(Sculpt s) => s.Within(Vector3.Zero, new Vector3(-45, 0, 0), () =>
        s.Within(Vector3.Zero, new Vector3(0, 90, 0), () =>
        {
            var white = new Paint(Color.Hex("FFF6EC"), 0.6f);
            // Thickness grows from 0.06 to 0.14 to 0.2, so each layer stands out from the one
            // behind it on both faces.
            s.Slab(Dark, 0.06f, 0.01f, (-0.62f, -0.06f), (0.62f, -0.06f), (0, 1.02f));
            s.Slab(new Paint(Color.Hex("F0402E"), 0.5f), 0.14f, 0.03f, (-0.5f, 0.01f), (0.5f, 0.01f), (0, 0.88f));
            s.Slab(white, 0.2f, 0.01f, (-0.035f, 0.25f), (0.035f, 0.25f), (0.065f, 0.6f), (-0.065f, 0.6f));
            s.Slab(white, 0.2f, 0.01f, (-0.055f, 0.08f), (0.055f, 0.08f), (0.055f, 0.18f), (-0.055f, 0.18f));
        }));

    /// <summary>The cloth on an area's post. Its material gives it a colour.</summary>
    private static void Flag(Sculpt s)
    {
        var cloth = new Vector3[9, 4];
        for (var i = 0; i < 9; i++)
        {
            // Column 0 is at the post and stays flat; the wave grows with i, up to about 0.09 at
            // the free end, where the cloth also hangs 0.096 lower.
            for (var j = 0; j < 4; j++)
                cloth[i, j] = new(0.04f + i * 0.13f, 2.18f + j * 0.25f - i * 0.012f, MathF.Sin(i * 0.95f) * 0.012f * i);
        }
        var white = new Paint(Color.White, 0.2f);
        s.Sheet(cloth, white, white, 0.012f);
    }
}
