using Packer;
using Packer.Characters;
using Packer.Machines;

namespace Vyr.Tests;

/// <summary>What battles rely on in the movements of the fighters.</summary>
public sealed class FighterMovesTests : IDisposable
{
    public FighterMovesTests() => Host.Start();

    public void Dispose() => StaticState.Reset();

    private static readonly Dictionary<string, byte[]> Made = [];

    public static TheoryData<int, string, string> Guns => new()
    {
        { 300000, "Rifles", "OnFire" }, { 300001, "Guns", "OnFire" }, { 300001, "Fire", "OnFire" }, { 300002, "Lens", "OnFire" },
            { 300003, "Guns", "OnFire" }, { 300003, "Electric", "OnFire" },
        { 300004, "Shotgun", "OnFire" }, { 300005, "Double", "OnRightFire OnLeftFire" }, { 300006, "Shrapnel", "OnFire" },
            { 300006, "Crossbow", "OnFire" }, { 300100, "Guns", "OnFire" },
    };

    /// <summary>The shot goes where the muzzle looked in the picture before, also while the legs run another way.</summary>
    [Theory, MemberData(nameof(Guns))]
    public void GunsLookAheadWheneverTheyFire(int hero, string prefix, string shots)
    {
        var (animator, body) = Fighter(hero, prefix);
        var witness = body.Add<Witness>();
        animator.SetInt("action_move", 4);
        animator.SetInt("action_weapon", 1);
        animator.SetFloat("rotate_x", 0.6f);
        animator.SetFloat("rotate_y", 0.8f);
        World.Run(200, 0.02);
        Assert.Equal(shots.Split(' ').Order(), witness.Shots.Select(shot => shot.Name).Distinct().Order());
        Assert.All(witness.Shots.Skip(2), shot => Assert.InRange(shot.Off, 0, 2));
    }

    /// <summary>One pass holds one shot of each gun in hand, however fast it plays.</summary>
    [Fact]
    public void TheFireRateFollowsItsParameter()
    {
        var (animator, body) = Fighter(300000, "Rifles");
        var witness = body.Add<Witness>();
        var length = Clips(300000).Find("Rifles_Attack_2")!.Length;
        animator.SetInt("action_move", 5);
        animator.SetInt("action_weapon", 1);
        animator.SetFloat("fire_speed", length / 0.1f);
        World.Run(250, 0.02);
        Assert.InRange(witness.Shots.Count, 49, 51);
    }

    /// <summary>Feet that stand go back as fast as the fighter goes forward.</summary>
    [Theory]
    [InlineData(300000, "Rifles_Run", 0, 1)]
    [InlineData(300001, "Guns_Aim_Run_L", -1, 0)]
    [InlineData(300004, "Shotgun_Aim_Run_B", 0, -1)]
    [InlineData(300100, "Guns_Run", 0, 1)]
    public void FeetDoNotSlide(int hero, string clip, float x, float z)
    {
        var (animator, body) = Fighter(hero, clip[..clip.IndexOf('_')]);
        animator.Controller = new("One", $"clips {PathOf(hero)}\nlayer All\n  state Run\n    clip {clip}");
        World.Run(1, 0.02);
        var toe = body.FindDeep("toe_R")!;
        var ground = float.MaxValue;
        List<(Vector3 Place, float Height)> track = [];
        for (var i = 0; i < 200; i++)
        {
            animator.Advance(0.01f);
            // The fighter itself runs on.
            track.Add((toe.Position + new Vector3(x, 0, z) * (5 * 0.01f * i), toe.Position.Y));
            ground = Math.Min(ground, toe.Position.Y);
        }
        var standing = Enumerable.Range(1, track.Count - 1)
            .Where(i => track[i].Height < ground + 0.01f && track[i - 1].Height < ground + 0.01f).ToList();
        Assert.True(standing.Count > 20);
        var slide = standing.Average(i => ((track[i].Place - track[i - 1].Place) with { Y = 0 }).Length() / 0.01f);
        Assert.InRange(slide, 0, 0.2f);
    }

    /// <summary>Skills and rolls are faded in by the names that the tables give.</summary>
    [Fact]
    public void EveryActionOfTheTablesHasItsState()
    {
        var (fighter, _) = Fighter(300000, "Rifles");
        var boss = Controller("boss_crane");
        foreach (var row in File.ReadLines(Path.Combine(SourceTree.Content, "Database/prefab_action.csv")).Skip(1)
            .Select(line => line.Split(',')))
        {
            var state = (row[2] == "1" ? "Rifles_" : "") + row[3];
            Assert.True(int.Parse(row[0]) < 200 ? fighter.HasState(state) : boss.HasState(state), state);
        }
    }

    /// <summary>A boss turns by any angle, in the time that its warning leaves.</summary>
    [Fact]
    public void ABossTurnsByWhatItIsTold()
    {
        var boss = Controller("boss_manta");
        boss.SetBool("skip", true);
        World.Run(20, 0.02);
        boss.SetFloat("rotation", -70);
        boss.SetFloat("rotation_speed", 1.5f / 0.9f);
        boss.CrossFade("Rotation", 0.2f);
        World.Run(44, 0.02);
        Assert.Equal(290, boss.Object.Euler.Y, 0);
        World.Run(10, 0.02);
        Assert.False(boss.CurrentState().Is("Rotation"));
    }

    private static Animator Controller(string name)
    {
        Add<AnimationSet>($"Animations/{name}");
        var animator = new SceneObject(name).Add<Animator>();
        animator.Controller = Add<AnimatorController>($"Controllers/{name}");
        return animator;
    }

    private static (Animator, SceneObject) Fighter(int hero, string prefix)
    {
        Add<AnimationSet>("Animations/Human");
        var shared =
            new AnimatorController("Fighter", File.ReadAllText(Path.Combine(SourceTree.Content, "Controllers/Fighter.controller")));
        var own = new OverrideController(shared);
        List<(AnimationClip Base, AnimationClip? Replacement)> pairs = [];
        own.GetOverrides(pairs);
        own.ApplyOverrides([.. pairs.Select(pair => (pair.Base, Clips(hero).Find(pair.Base.Name.Replace("Rifles", prefix))))]);
        var body = new SceneObject("Fighter");
        Bones(Model(hero), body);
        var animator = body.Add<Animator>();
        animator.Controller = own;
        return (animator, body);
    }

    private static ModelData Model(int hero) => ModelData.Read(
        new BinaryReader(new MemoryStream(Bytes($"Models/Players/{Packer.Characters.Hero.All.First(known => known.Id == hero).Name}"))));

    private static void Bones(ModelData model, SceneObject root)
    {
        List<SceneObject> nodes = [];
        foreach (var node in model.Nodes)
        {
            nodes.Add(new(node.Name, node.Parent < 0 ? root : nodes[node.Parent]));
            nodes[^1].LocalPosition = node.Position;
            nodes[^1].LocalRotation = node.Rotation;
        }
    }

    private static string PathOf(int hero) => $"AnimationScriptObject/anims_{hero}";
    private static AnimationSet Clips(int hero) => Add<AnimationSet>(PathOf(hero));

    private static T Add<T>(string path) where T : EngineObject
    {
        if (Assets.TryFind<T>(path) is { } known)
            return known;
        var made = (T)AssetKind.For(typeof(T))!.Read(path, Bytes(path));
        Assets.Add(path, made);
        return made;
    }

    private static byte[] Bytes(string path)
    {
        if (!Made.TryGetValue(path, out var bytes))
            Made[path] = bytes = ((IKit[])[new CharacterKit(), new ClipKit(), new MachineKit()]).SelectMany(kit => kit.Recipes)
                .First(recipe => recipe.Path == path).Make();
        return bytes;
    }

    private sealed class Witness : Component
    {
        public List<(string Name, float Off)> Shots { get; } = [];

        public void OnFire() => See("OnFire", "rightHandHook");
        public void OnRightFire() => See("OnRightFire", "rightHandHook");
        public void OnLeftFire() => See("OnLeftFire", "leftHandHook");

        private void See(string name, string hand) => Shots.Add((name, Mathx.Angle(Object.FindDeep(hand)!.Forward, Object.Forward)));
    }
}
