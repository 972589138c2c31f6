namespace Showcase.Scenes;

/// <summary>
/// The shot pieces that work without a battle: the test gun, the sprite muzzle flash, and self-moving bullets with their holes.
/// </summary>
public sealed class ShootingRange : IShowcaseScene
{
    private const float WallX = 6;

    public string About => "a test gun (mouse, R, Q) that topples crates, and a gun that fires pooled bullets by itself";

    public void Open()
    {
        Solid("Floor", new(0, -1, 0), new(30, 1, 20), "A89F90");
        Solid("Wall", new(WallX + 0.25f, 0, 0), new(0.5f, 3, 8), "8FA6B8");
        Solid("Bench", new(2.5f, 0, -1.5f), new(1.6f, 0.9f, 1), "B7A37E");
        for (var i = 0; i < 3; i++)
            Solid("Crate", new(2 + i * 0.5f, 0.9f, -1.5f), new(0.4f), "B07C46").Add<RigidBody>();

        Assets.Find<Template>("Weapons/Range/TestGun")!.Instantiate(new(-3, 1.1f, -1.5f), Quaternion.Identity);
        Assets.Find<Template>("Weapons/Range/FlareGun")!.Instantiate(new(-3, 1.3f, 1.5f), Quaternion.Identity).Add<AutoFire>();

        var eye = new SceneObject("Eye") { Tag = "MainCamera", Position = new(-3, 3.6f, -7) };
        eye.LookAt(new(1, 1, 0));
        eye.Add<Camera>();
        eye.Add<AudioListener>();
    }

    private static SceneObject Solid(string name, Vector3 foot, Vector3 size, string color)
    {
        var block = Blocks.Add(name, foot, size, Color.Hex(color));
        block.Add<BoxCollider>().Size = size;
        return block;
    }

    /// <summary>Spawns the bullets and holes, and gives them their pools.</summary>
    private sealed class AutoFire : Component
    {
        private const float ShotSeconds = 0.2f, SpreadDegrees = 7;

        private readonly exGameObjectPool bullets = new() { isAutoIncrease = true }, holes = new() { isAutoIncrease = true };

        protected override void WhenStarted()
        {
            bullets.Init(Assets.Find<Template>("Weapons/Range/Bullet"), 4);
            holes.Init(Assets.Find<Template>("Weapons/Range/BulletHole"), 4);
            CallEvery(ShotSeconds, ShotSeconds, Fire);
        }

        private void Fire()
        {
            Get<GunFlare>()!.PlayGunFlare();
            var muzzle = Object.Find("Flash")!.Position;
            var direction = MathLib.RandomVectorInsideCone(Object.Right, SpreadDegrees);
            var bullet = bullets.Request<BulletCtrl>(muzzle, Mathx.LookRotation(direction))!;
            bullet.pool = bullets;
            bullet.Fly();
            if (Physics.RayCast(muzzle, direction, out var hit))
                CallLater(hit.Distance / bullet.speed, () => LeaveHole(hit));
        }

        private void LeaveHole(RayHit hit) =>
            holes.Request<BulletHoleCtrl>(hit.Point + hit.Normal * 0.01f, Mathx.LookRotation(-hit.Normal))!.pool = holes;
    }
}
