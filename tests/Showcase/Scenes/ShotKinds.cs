namespace Showcase.Scenes;

/// <summary>The flight models and trails that no gun or skill of the tables uses, side by side and slowed down.</summary>
public sealed class ShotKinds : IShowcaseScene
{
    private const float LaneWidth = 1.9f, MuzzleZ = -1, MuzzleHeight = 1.2f, WallZ = -10.5f, OrnamentZ = 4.5f;
    private const float VolleySeconds = 2.5f, Range = 12, LobDegrees = 45;
    private const int StoneHit = 130114, SmallBlast = 130815;

    // The sniper's streak starts at its owner's gun, so its lane is the hero's, in the middle.
    private static readonly (string Name, float Speed)[] Lanes =
    [
        ("Cheap", 16), ("Rifle", 600), ("Rush", 600), ("Bullet", 16), ("Bullet1", 16), ("Machinegun", 16), ("Sniper", 16),
        ("Laser", 0), ("Fire", 16), ("Boomerang", 16), ("Grenade", 12), ("Homing", 14), ("Missile", 14),
    ];

    private readonly List<(Label Label, Vector3 Place)> captions = [];
    private UiRoot root = null!;

    public string About => "spare projectiles and trails: stepped shots, laser, boomerang, missiles; small effect components";

    public void Open()
    {
        var hero = DrillYard.Open().agent!;
        hero.Object.Rotation = Mathx.LookRotation(-Mathx.Forward);
        DrillYard.Solid("Wall", new(0, 0, WallZ), new(30, 2, 0.6f), "3F8F93");
        root = UiRoot.Create(layer: 5);
        captions.Clear();
        foreach (var (index, (name, speed)) in Lanes.Index())
        {
            var place = new Vector3((Lanes.Length / 2 - index) * LaneWidth, MuzzleHeight, MuzzleZ);
            var lane = new SceneObject(name) { Position = place }.Add<Lane>();
            lane.Shooter = hero;
            lane.Speed = speed;
            Caption(name, place with { Y = 0, Z = 1 });
        }
        ShowOrnaments();
        hero.CallEvery(0, 0.02f, PlaceCaptions);
    }

    private void ShowOrnaments()
    {
        var row = Assets.Find<Template>("Weapons/Range/Ornaments")!.Instantiate(new(0, 0, OrnamentZ), Quaternion.Identity);
        var sheet = Assets.Find<Texture>("Textures/Effects/Flame");
        var flame = row.Find("SpriteAnimator")!.Add<SpriteAnimator>();
        Rect[] quarters = [new(0, 0, 0.5f, 0.5f), new(0.5f, 0, 0.5f, 0.5f), new(0, 0.5f, 0.5f, 0.5f), new(0.5f, 0.5f, 0.5f, 0.5f)];
        var frames = quarters.Select(quarter => new SpriteAnimator.Frame { texture = sheet, part = quarter });
        flame.animations = [new() { name = "burn", frames = [.. frames] }];
        flame.Play("burn");

        var ring = new SceneObject(nameof(PulseCircle), row) { LocalPosition = new(-2, 0.1f, 0) };
        var material = new Material(Shader.Find("Effects/Beam"));
        material.Set("_TintColor", Color.Hex("7FD4FF"));
        FXRendererUtil.CreateUnlitTorusMesh(ring, material, quarterSections: 8, ratio0: 1, ratio1: 0.85f, out _, simpleMode: true);
        var pulse = ring.Add<PulseCircle>();
        pulse.scalingSpeed = pulse.fadeSpeed = 4;
        pulse.FadeOutDelay = 0.5f;
        pulse.Spawn();
        foreach (var ornament in row.Children)
            Caption(ornament.Name, ornament.Position with { Y = 0, Z = OrnamentZ + 1.4f });
    }

    private void Caption(string text, Vector3 place)
    {
        var label = new SceneObject("Caption", root.Object).Add<Label>();
        label.Text = text;
        label.FontSize = 15;
        label.Overflow = TextOverflow.Shrink;
        label.Width = 130;
        captions.Add((label, place));
    }

    private void PlaceCaptions()
    {
        var uiCamera = root.Object.GetInChildren<Camera>()!;
        foreach (var (label, place) in captions)
            label.Object.Position = uiCamera.ScreenToWorld(Camera.Main!.WorldToScreen(place)) with { Z = root.Object.Position.Z };
    }

    /// <summary>Launches one projectile again and again, in place of the projectile manager and its pool.</summary>
    private sealed class Lane : Component
    {
        public Agent Shooter = null!;
        public float Speed;

        private Projectile shot = null!;
        private MuzzleFX muzzle = null!;

        private TrailMachinegun? LooseTrail => shot.Object.GetInChildren<TrailMachinegun>();

        protected override void WhenStarted()
        {
            shot = Assets.Find<Template>("Weapons/Range/Shots/" + Object.Name)!.Instantiate().Get<Projectile>()!;
            shot.Object.SetActive(false);
            muzzle = Assets.Find<Template>("Weapons/Range/Muzzle")!.Instantiate(Object).Get<MuzzleFX>()!;
            CallEvery(0.5f, VolleySeconds, Fire);
        }

        protected override void EachStep()
        {
            if (!shot.Object.ActiveSelf)
                return;
            shot.Advance();
            LooseTrail?.UpdatePos(shot.Position);
            if (shot.IsFinished())
                shot.Object.SetActive(false);
        }

        private void Fire()
        {
            var direction = shot is ProjectileGrenade ? ProjectileSettings.Elevate(-Mathx.Forward, LobDegrees) : -Mathx.Forward;
            var settings = new ProjectileSettings
            {
                speed = Speed,
                attackRange = Range,
                launchPos = Object.Position,
                launchDistance = MuzzleZ - WallZ - 2,
                colliderMask = CollisionUtil.RaycastProjectile,
                hitPerformance = StoneHit,
                effectPerformance = shot is ProjectileTargetBack ? 0 : SmallBlast,
            };
            shot.Object.SetActive(true);
            shot.Object.LocalScale = Vector3.One;
            // A predicted shot would cast from its owner's place, which is not in this lane.
            shot.Init(shot is ProjectileSniper ? Shooter : null, Object.Position, direction, settings, 0, emitLight: true);
            LooseTrail?.Init(Object.Position);
            muzzle.Play();
        }
    }
}
