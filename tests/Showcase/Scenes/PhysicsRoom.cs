namespace Showcase.Scenes;

/// <summary>Every kind of query against every kind of collider, while things fall, and a capsule that walks stairs.</summary>
public sealed class PhysicsRoom : IShowcaseScene
{
    public string About => "queries that sweep a room of colliders, falling crates, a capsule on stairs";

    private static readonly Color Missed = Color.Hex("6FA7D8"), Met = Color.Hex("FFB826");

    public void Open()
    {
        Block(new(0, -0.5f, 6), new(30, 1, 26), "C6BBA6");
        Block(new(0, 3, 19), new(30, 7, 1), "8FA6B8");
        for (var i = 0; i < 6; i++)
            Block(new(9.5f, 0.15f * (i + 1), 8 + i * 0.5f), new(3, 0.3f * (i + 1), 0.5f), "B7A37E");
        Block(new(9.5f, 0.9f, 12.5f), new(3, 1.8f, 3), "B7A37E");
        Target<BoxCollider>(new(-6, 1, 12), Shapes.Box(new(1.6f)), c => c.Size = new(1.6f));
        Target<SphereCollider>(new(-2, 1, 12), Shapes.Sphere(0.9f), c => c.Radius = 0.9f);
        Target<CapsuleCollider>(new(2, 1.4f, 12), Shapes.Capsule(0.6f, 2.6f), c => (c.Radius, c.Height) = (0.6f, 2.6f));
        Target<MeshCollider>(new(6, 1, 12), Shapes.Sphere(0.9f, rings: 3), c => c.Mesh = Shapes.Sphere(0.9f, rings: 3));

        new SceneObject("Ray").Add<Probe>().Kind = Probe.Query.Ray;
        new SceneObject("Sphere").Add<Probe>().Kind = Probe.Query.Sphere;
        new SceneObject("Box").Add<Probe>().Kind = Probe.Query.Box;
        new SceneObject("Crates").Add<Rain>();

        var walker = Show(new(9.5f, 0, 4), Shapes.Capsule(0.4f, 1.8f), "E2574C", "Walker");
        var capsule = walker.Add<CharacterController>();
        capsule.Height = 1.8f;
        capsule.Radius = 0.4f;
        walker.Add<Walk>();

        var eye = new SceneObject("Eye") { Tag = "MainCamera", Position = new(0, 7, -5) };
        eye.LookAt(new(0.8f, 1, 10));
        eye.Add<Camera>();
    }

    private static SceneObject Show(Vector3 at, MeshData mesh, string color, string name = "Shape")
    {
        var o = new SceneObject(name) { Position = at };
        var renderer = o.Add<MeshRenderer>();
        renderer.Mesh = new(mesh);
        renderer.SharedMaterial = Assets.Find<Material>("Materials/Solid");
        renderer.Material.Color = Color.Hex(color);
        return o;
    }

    private static void Block(Vector3 at, Vector3 size, string color) =>
        Show(at, Shapes.Box(size), color, "Block").Add<BoxCollider>().Size = size;

    private static void Target<T>(Vector3 at, MeshData mesh, Action<T> shape) where T : Collider, new()
    {
        var o = Show(at, mesh, "F0EADC", "Target");
        shape(o.Add<T>());
        o.Add<Lit>();
    }

    /// <summary>A collider that shows for a moment that something met it.</summary>
    private sealed class Lit : Component
    {
        private MeshRenderer renderer = null!;
        private float heat;

        public void Touch() => heat = 1;

        protected override void WhenCreated() => renderer = Get<MeshRenderer>()!;

        protected override void EachFrame()
        {
            heat = Math.Max(heat - Clock.FrameTime * 3, 0);
            renderer.Material.Color = Color.Lerp(Color.Hex("F0EADC"), Met, heat);
        }
    }

    /// <summary>Casts its shape to and fro across the targets and stands where it met something.</summary>
    private sealed class Probe : Component
    {
        public enum Query { Ray, Sphere, Box }

        public Query Kind;
        private SceneObject way = null!, end = null!;

        protected override void WhenStarted()
        {
            way = Show(Vector3.Zero, Shapes.Box(new(0.04f, 0.04f, 1)), "6FA7D8", "Way");
            end = Show(Vector3.Zero, Kind switch
            {
                Query.Sphere => Shapes.Sphere(0.35f),
                Query.Box => Shapes.Box(new(0.6f)),
                _ => Shapes.Sphere(0.09f),
            }, "6FA7D8", "End");
        }

        protected override void EachFrame()
        {
            var row = (int)Kind;
            var from = new Vector3(-1.5f + row * 1.5f, 0.9f + row * 0.35f, 0);
            var at = new Vector3(8 * MathF.Sin(Clock.GameTime * (0.5f + row * 0.13f) + row * 2), 1, 12);
            var direction = Vector3.Normalize(at - from);
            var turn = Mathx.LookRotation(direction);
            RayHit hit;
            var met = Kind switch
            {
                Query.Sphere => Physics.SphereCast(from, 0.35f, direction, out hit, 30),
                Query.Box => Physics.BoxCast(from, new(0.3f), turn, direction, out hit, 30),
                _ => Physics.RayCast(from, direction, out hit, 30),
            };
            var distance = met ? hit.Distance : 30;
            if (met)
                hit.Object.Get<Lit>()?.Touch();
            end.SetPose(from + direction * distance, turn);
            way.SetPose(from + direction * (distance / 2), turn);
            way.LocalScale = new(1, 1, distance);
            foreach (var part in new[] { way, end })
                part.Get<MeshRenderer>()!.Material.Color = met ? Met : Missed;
        }
    }

    /// <summary>Drops a crate now and then.</summary>
    private sealed class Rain : Component
    {
        protected override void WhenStarted() => CallEvery(0, 0.5f, () =>
        {
            var size = new Vector3(Rand.Range(0.3f, 0.9f), Rand.Range(0.2f, 0.6f), Rand.Range(0.3f, 0.9f));
            var crate = Show(new(Rand.Range(-11f, -8f), 7, Rand.Range(6f, 13f)), Shapes.Box(size), "B07C46", "Crate");
            crate.Euler = new(Rand.Range(0, 360), Rand.Range(0, 360), 0);
            crate.Add<BoxCollider>().Size = size;
            crate.Add<RigidBody>();
            SceneObject.Destroy(crate, 12);
        });
    }

    private sealed class Walk : Component
    {
        protected override void EachStep()
        {
            var forth = (int)(Clock.GameTime / 4) % 2 == 0;
            Get<CharacterController>()!.Move(new Vector3(0, -6, forth ? 2.3f : -2.3f) * Clock.FrameTime);
        }
    }
}
