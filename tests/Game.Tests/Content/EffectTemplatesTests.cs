/*
 * Instantiates the real effect templates from the content folder and steps the world to see when
 * they are visible. Templates are loaded on demand: a lookup that misses calls Load, which reads
 * the sources of that path and adds them as assets. Everything the engine logs is collected, so a
 * test can demand silence as well as the right picture. Shows decides visibility from the
 * renderers and particles below an effect.
 */
using Packer;

namespace Vyr.Tests;

/// <summary>The effects that the tables name, as battles and the lobby make them.</summary>
public sealed class EffectTemplatesTests : IDisposable
{
    private static readonly ILookup<string, Source> Sources =
        Source.InFolder(SourceTree.Content).Concat(Source.FromKits(SourceTree.Content)).ToLookup(source => source.Path);

    private readonly World world = new();
    private readonly List<string> log = [];

    public EffectTemplatesTests()
    {
        EngineLog.Written += Listen;
        Assets.LoadMissing = Load;
        new SceneObject("Eye") { Position = new(0, 2, -20) }.Add<Camera>();
    }

    public void Dispose()
    {
        EngineLog.Written -= Listen;
        Assets.LoadMissing = null;
        world.Dispose();
    }

    private void Listen(LogKind kind, string text) => log.Add(text);

    private static bool Load(string path)
    {
        // One path can have sources of several kinds, and each is added. An unknown path gives an
        // empty group, so nothing is added and the result is false.
        foreach (var source in Sources[path])
            Assets.Add(path, AssetKind.Find(source.Kind)!.Read(path, source.Read()));
        return Sources.Contains(path);
    }

    [Fact]
    public void EffectsPlayAndEndBeforeTheyAreTakenBack()
    {
        Rand.Seed(1);
        PrefabEffectCfgMgr.instance.Init(SourceTree.Table("Database/prefab_effect"));
        var effects = PrefabEffectCfgMgr.instance.ItemTable.Values.DistinctBy(effect => effect.PrefabName)
            .Select(effect => (effect, Made: Assets.Find<Template>("Effects/" + effect.PrefabName)!.Instantiate()))
            .Where(e => e.Made.Get<ProjectileContrail>() == null) // a gun's shot shows nothing until it is launched
            .ToList();
        Assets.Find<Template>("Effects/Role_Hit_Flesh_big")!.Instantiate(); // the battle's own, in no table
        World.Run(2, 1 / 60.0);
        Assert.Empty(log);
        Assert.Empty(effects.Where(e => !Shows(e.Made)).Select(e => e.effect.PrefabName));

        List<string> wrong = [];
        // The two frames above took 2/60 s, so the clock starts there. Each effect is checked
        // right after the step in which it ends: an end at 1.01 s lies in the step from about 1.0
        // to 1.033, after which nothing of it may show.
        for (var time = 2 / 60f; time < 6; time += 1 / 30f)
        {
            World.Run(1, 1 / 30.0);
            foreach (var (effect, made) in effects.Where(e =>
                e.effect.Time > 0 && e.effect.Time / 1000 is var end && end > time && end <= time + 1 / 30f))
            {
                if (Shows(made))
                    wrong.Add(effect.PrefabName);
            }
        }
        Assert.Empty(wrong);
        // A Time of 0 sets no end, so these effects must still show after the six seconds.
        Assert.Empty(effects.Where(e => e.effect.Time == 0 && !Shows(e.Made)).Select(e => e.effect.PrefabName));
    }

    [Fact]
    public void LobbyEffectsPlayAgainWhenTheirHeroShowsOff()
    {
        var ring = Assets.Find<Template>("UIs/Effects/fx_ui_show")!.Instantiate();
        World.Run(60, 1 / 30.0);
        Assert.False(Shows(ring));
        ring.Get<Animator>()!.SetTrigger(EffectsStatusCtr.UI_ANIM_TRIGGER);
        World.Run(3, 1 / 30.0);
        Assert.True(Shows(ring));
        Assert.Empty(log);
    }

    // A muzzle's glow is switched off by its pool, with the last particle.
    private static bool Shows(SceneObject effect) => effect.GetAllInChildren<Renderer>().Any(part =>
        part is ParticleSystem particles ? particles.IsPlaying || particles.Count > 0 : effect.Get<WeaponMuzzle>() == null);
}
