namespace Packer.Guns;

/// <summary>A gun under construction. The origin is at the grip, z runs along the barrel and y is up, to match the hand's socket.</summary>
public sealed class Gun
{
    public Sculpt Sculpt { get; } = new();

    public required Vector3 Muzzle { get; init; }
    public Vector3 ShellExit { get; init; } = new(0.03f, 0.09f, 0.05f);

    /// <summary>The left hand's grip point.</summary>
    public Vector3 ForeGrip { get; init; } = new(0, 0.055f, 0.27f);

    /// <summary>Extra sockets for effects.</summary>
    public (string Name, Vector3 Position)[] Nodes { get; init; } = [];

    public ModelData MakeModel()
    {
        var model = new ModelData();
        Node("Gun", -1, Vector3.Zero, Quaternion.Identity);
        Node("Shoot", 0, Muzzle, Quaternion.Identity);
        Node("Shell", 0, ShellExit, Mathx.LookRotation(new(1, 0.5f, -0.2f)));
        Node("Grip", 0, ForeGrip, Quaternion.Identity);
        foreach (var (name, position) in Nodes)
            Node(name, 0, position, Quaternion.Identity);
        // The mesh has a node of its own, so that a battle can thicken it without moving the muzzle.
        Node("Mesh", 0, Vector3.Zero, Quaternion.Identity);
        var mesh = new MeshMaker(Sculpt.Faces, []).Make(skinned: false);
        model.Parts.Add(new() { Node = model.Nodes.Count - 1, Mesh = mesh, Materials = ["Materials/Solid"] });
        return model;

        void Node(string name, int parent, Vector3 position, Quaternion rotation) =>
            model.Nodes.Add(new(name, parent, position, rotation, Vector3.One));
    }

    // Parts that many guns share

    /// <summary>The grip in the fist, with a trigger guard in front of it.</summary>
    public void PistolGrip(Paint paint, Paint guard, float width = 0.034f)
    {
        Sculpt.Slab(paint, width, 0.008f, (-0.022f, 0.062f), (0.026f, 0.062f), (0.020f, 0.0f),
            (0.004f, -0.062f), (-0.040f, -0.062f), (-0.030f, -0.02f));
        Sculpt.Tube(guard, 0.004f, 0.004f,
            [new(0, 0.050f, 0.085f), new(0, 0.020f, 0.080f), new(0, 0.008f, 0.055f), new(0, 0.010f, 0.022f)], 5, 1, Vector3.UnitX);
        Sculpt.Box(new(0, 0.036f, 0.040f), new(0.008f, 0.030f, 0.008f), guard, 0.002f);
    }

    public void Barrel(Paint paint, float y, float from, float to, float radius, int sides = 10) =>
        Sculpt.Within(new Vector3(0, y, 0), Vector3.Zero, () =>
            Sculpt.Barrel(paint, sides, (radius * 0.96f, from), (radius, from + 0.004f), (radius, to - 0.005f),
            (radius * 0.85f, to), (radius * 0.6f, to), (radius * 0.55f, to - 0.02f)));

    /// <summary>A ring or a band round a barrel.</summary>
    public void Ring(Paint paint, float y, float z, float radius, float length, int sides = 10) =>
        Sculpt.Within(new Vector3(0, y, 0), Vector3.Zero, () =>
            Sculpt.Barrel(paint, sides, (radius * 0.9f, z - length / 2), (radius, z - length / 2 + 0.003f),
            (radius, z + length / 2 - 0.003f), (radius * 0.9f, z + length / 2)));

    public void Scope(Paint tube, Paint lens, float y, float z, float length, float radius)
    {
        Sculpt.Within(new Vector3(0, y, z), Vector3.Zero, () =>
        {
            var half = length / 2;
            Sculpt.Barrel(tube, 12, (radius * 0.82f, -half), (radius, -half + 0.006f),
                (radius, -half * 0.6f), (radius * 0.62f, -half * 0.45f),
                (radius * 0.62f, half * 0.30f),
                (radius * 1.15f, half * 0.55f), (radius * 1.15f, half - 0.006f), (radius, half), (radius * 0.92f, half - 0.012f));
            Sculpt.Barrel(lens, 12, (radius * 0.9f, half - 0.016f), (radius * 0.9f, half - 0.010f),
                (radius * 0.4f, half - 0.006f), (0.0005f, half - 0.005f));
            Sculpt.Barrel(lens, 10, (0.0005f, -half - 0.001f), (radius * 0.75f, -half + 0.001f), (radius * 0.75f, -half + 0.006f));
            Sculpt.Box(new(0, -radius * 0.95f, -half * 0.3f), new(0.016f, radius * 0.9f, 0.022f), tube, 0.003f);
            Sculpt.Box(new(0, -radius * 0.95f, half * 0.2f), new(0.016f, radius * 0.9f, 0.022f), tube, 0.003f);
            Sculpt.Lathe(tube, 8, (radius * 0.35f, 0), (radius * 0.35f, radius * 1.05f));
        });
    }
}
