/*
 * Sets up the smallest scene in which shots, hits and effects work, as a base for tests of
 * weapons. The constructor builds camera, managers and templates, and then the shooter, which
 * needs the managers. Tests add targets with Solid or Fighter, describe a shot with Shot, let time
 * pass with Run and read Hits or Blasts.
 */
namespace Vyr.Tests;

/// <summary>A battle's managers under a camera that looks down on the origin, with bare fighters and effects. Shots fly along +x.</summary>
public abstract class FiringRange : BattleWorld, IDisposable
{
    protected const int Blast = 130815;
    protected const float MuzzleHeight = 1;

    /// <summary>
    /// A field initializer runs before the base class's constructor, so the engine's world exists
    /// by the time BattleWorld sets itself up.
    /// </summary>
    private readonly World world = new();

    protected FiringRange()
    {
        Rand.Seed(1);
        ComponentNames.Add(typeof(Projectile).Assembly);
        var rig = new SceneObject("Rig");
        // Kept inactive while it is built, so that GameCamera is already disabled when the rig
        // comes to life.
        rig.SetActive(false);
        new SceneObject("Eye", rig) { Position = new(0, 30, 0), Euler = new(90, 0, 0) }.Add<Camera>().FieldOfView = 60;
        rig.Add<GameCamera>().Enabled = false;
        rig.SetActive(true);
        // Has to come before the fighters, which enter themselves in its mapCharacters.
        BattleDataMgr.instance = new() { cache = new() };
        Shots = new SceneObject("Shots").Add<ProjectileManager>();
        new SceneObject("Effects").Add<SkillEffectCache>();
        Pool("shot");
        Pool(PrefabHelper.GetPrefabNameByPerformanceId(Blast)!, "ParticleSystem\n    duration 0.1\n    lifeTime 0.2\n  HostileTint\n    hostileColor FF0000");
        Shooter = Fighter("shooter", camp: 1, x: -0.5f);
    }

    protected ProjectileManager Shots { get; }
    protected AgentHuman Shooter { get; }

    /// <summary>The names of the objects that were told of a hit, in order.</summary>
    protected List<string> Hits { get; } = [];

    /// <summary>The effects of the performance <see cref="Blast"/> that are playing.</summary>
    protected static List<PoolableParticleRecycle> Blasts => Scene.All<PoolableParticleRecycle>();

    /// <summary>
    /// Takes over the interface from the base class, so that a test's end closes the world too. The
    /// call inside goes to the inherited Dispose, not back to this method.
    /// </summary>
    void IDisposable.Dispose()
    {
        world.Dispose();
        Dispose();
    }

    /// <summary>
    /// Rounds to whole frames: 0.3 / 0.1 is slightly below 3 in floating point and would lose a
    /// frame if it were cut.
    /// </summary>
    protected static void Run(double seconds, double frame = 0.02) => World.Run((int)Math.Round(seconds / frame), frame);

    protected static TemplatePools.Item Pool(string name, string parts = "")
    {
        // The template is text in which indentation tells what belongs to what. The first line of
        // parts is indented here; further lines have to bring their own spaces.
        var item = new TemplatePools.Item("Effect", new(name, $"object {name}\n  {parts}\n"), 0, 0, 0);
        TemplatePools.Instance.Register(name, item);
        return item;
    }

    protected static ProjectileSettings Shot(E_ProjectileType type, float speed = 40) => new()
    {
        entityPath = "Effects/shot",
        projectileType = type,
        speed = speed,
        attackRange = 12,
        launchDistance = 12,
        launchTime = speed > 0 ? 12 / speed : 0,
        launchPos = new(0, MuzzleHeight, 0),
        launchDirection = Vector3.UnitX,
        skillTargetCamp = E_SkillTargetCamp.Enemy,
        colliderMask = CollisionUtil.RaycastProjectile,
        triggerMask = CollisionUtil.BulletPenetrate,
    };

    protected AgentHuman Fighter(string name, uint camp, float x, float z = 0)
    {
        var body = Solid(name, x, SceneLayer.Actor, z).Object;
        var mesh = body.Add<MeshRenderer>();
        mesh.Mesh = new(Shapes.Box(Vector3.One));
        var agent = body.Add<AgentHuman>();
        agent.Enabled = false; // its visibility rule would hide it without a local hero
        agent.Renderer = body.Add<ComponentHumanRenderer>();
        agent.Renderer.Renderer = mesh;
        var fighter = new ServerCharacter { campId = camp, agent = agent, model = body };
        // Entered under the id of the scene object, so that code that hits the body can look up
        // its fighter.
        agent.agentLogicData = BattleDataMgr.instance!.mapCharacters[(uint)body.Id] = fighter;
        // One frame lets the new components come up before the test uses them.
        Run(0.02);
        return agent;
    }

    protected Target Solid(string name, float x, int layer = SceneLayer.Default, float z = 0)
    {
        var solid = new SceneObject(name) { Position = new(x, 0, z), Layer = layer };
        // Four units high around the object's origin, so a shot at MuzzleHeight 1 meets it.
        solid.Add<BoxCollider>().Size = new(0.4f, 4, 1);
        var target = solid.Add<Target>();
        // Notes the hit by name; a test may put its own action here, and then Hits no longer
        // learns of this target.
        target.WhenHit = _ => Hits.Add(name);
        return target;
    }

    protected sealed class Target : Component
    {
        public Action<Projectile>? WhenHit;

        public void OnProjectileHit(Projectile projectile) => WhenHit?.Invoke(projectile);
    }
}
