/*
 * Builds the scene that the fighter tests share and gives them helpers to spawn fighters, send
 * them inputs, advance time and check positions. The constructor works in a fixed order: content
 * first, then the battle data, the camera and managers, the floor, and last the local hero. A
 * derived test usually spawns with Remote or Machine, queues inputs with Tell, and calls Run to
 * have them played.
 */
namespace Vyr.Tests;

/// <summary>
/// Real fighters from the content pack on a flat floor, under the battle's camera and without a server. The local hero stands at
/// the origin, in camp 1.
/// </summary>
public abstract class FighterStage : BattleWorld
{
    protected const double FrameSeconds = 0.02;

    private readonly World world = new();

    protected FighterStage()
    {
        ComponentNames.Add(typeof(Agent).Assembly);
        ContentPack.Open(Path.Combine(SourceTree.Root, "out", "pack"));
        // The room time is static and a test may leave it set, so it is cleared before fighters
        // are built.
        RakNetManager.RoomTime = null;
        BattleDataMgr.instance = new() { HeroCampId = 1, cache = new() };
        BattleDataMgr.instance.surfacePool.Init(4);
        Asset.Instantiate("Battle/CameraRig", null);
        Asset.Instantiate("Battle/Managers", null);
        // The box is 1 high and centred at -0.5, which puts the floor's surface at height 0.
        Wall(new(0, -0.5f, 0), new(200, 1, 200));
        Local = BattleDataMgr.instance.BattleHero = Hero();
        Local.campId = 1;
        Local.isNetObject = false;
        Local.InitModel();
        Run(0.1);
    }

    protected BattleHero Local { get; }

    /// <summary>
    /// Rounding keeps a tiny error in the division from losing a frame: 0.14 seconds are 7 frames.
    /// </summary>
    protected static void Run(double seconds) => World.Run((int)Math.Round(seconds / FrameSeconds), FrameSeconds);

    protected static void Wall(Vector3 center, Vector3 size) =>
        new SceneObject("Wall") { Position = center }.Add<BoxCollider>().Size = size;

    protected static ServerCharacter Remote(Vector3 at, uint camp = 2, int heroId = Nova, int skinId = 0)
    {
        var fighter = new ServerCharacter(0, at, HeroCfgMgr.instance[heroId]) { campId = camp };
        if (skinId > 0)
            fighter.usedSkinId = (uint)skinId;
        SetUp(fighter);
        fighter.InitModel();
        return fighter;
    }

    protected static Npc Machine(int npcId, Vector3 at)
    {
        var npc = new Npc(0, at, NpcHeroCfgMgr.instance[npcId]![0]) { campId = 2, HpBase = 100, owner = new() };
        npc.RefreshProperties();
        // Current health is taken from the maximum, so it can only be set once RefreshProperties
        // has worked that out.
        npc.health = npc.CHp;
        npc.InitModel();
        return npc;
    }

    /// <summary>
    /// Without a place the input carries the origin, so stops and respawns should name one.
    /// </summary>
    protected static void Tell(
        BattleCharacterBase fighter, CHARACTER_ACTION action, Vector3 way = default, Vector3 place = default, int delay = 0) =>
        fighter.HandleInputs(new(Now, Utils.ToVec2(way), place, action, delay, null));

    /// <summary>
    /// Measures the model's position, which may lag behind the fighter's own while it glides or
    /// chases.
    /// </summary>
    protected static void AssertAt(Vector3 expected, BaseObject fighter, float tolerance = 0.05f) =>
        Assert.True(Vector3.Distance(expected, fighter.agent!.Position) <= tolerance, $"{fighter.agent.Position} instead of {expected}");
}
