namespace Vyr.Tests;

public sealed class PerformanceLookUpTests : IDisposable
{
    private readonly UiWorld world = new();
    private readonly LoggedLines errors = [];

    public PerformanceLookUpTests()
    {
        UiWorld.LoadTables();
        errors.Clear();
    }

    public void Dispose()
    {
        errors.Dispose();
        ConfigDataManager.instance.Clear();
        world.Dispose();
    }

    [Fact]
    [Logs("Can not find Performance data with id : -5", "PrefabSound: Cannot find soundId id :0")]
    public void ANumberLeadsToItsParts()
    {
        var whole = PerformanceCfgMgr.instance.ItemTable.Values.First(row => row is { EffectId: > 0, SoundId: > 0 });
        var effect = PrefabHelper.GetPrefabEffectByPerformanceId(whole.Id);
        Assert.Equal((whole.EffectId, effect!.PrefabName), (effect.Id, PrefabHelper.GetPrefabNameByPerformanceId(whole.Id)));
        Assert.Equal(PrefabSoundCfgMgr.instance.GetConfig(whole.SoundId)!.PrefabName, PrefabHelper.GetSoundNameByPerformanceId(whole.Id));
        Assert.Equal(("nova", ""), (PrefabHelper.GetPrefabNameByPrefabShapeId(1001), PrefabHelper.GetPrefabNameByPrefabShapeId(0)));
        Assert.Empty(errors);

        Assert.Null(PrefabHelper.GetPrefabNameByPerformanceId(-5));
        Assert.Null(PrefabHelper.GetPrefabNameByPrefabSoundId(0));
        Assert.Null(PrefabHelper.GetPrefabActionByPerformanceId(0));
        Assert.Equal(2, errors.Count);
    }

    [Fact]
    [Logs("Can not Find hook transform dic on effector", "Can not Find Attach Part Transform 99 on")]
    public void EffectsSitWhereTheirRowSays()
    {
        var model = new SceneObject("nova_D") { Position = new(5, 0, 0) };
        new SceneObject("Dummy_Head", new("neck", model) { LocalPosition = new(0, 1, 0) }) { LocalPosition = new(0, 0.5f, 0) };
        model.Add<TransformSetup>();
        var hero = model.Add<EffectsStatusCtr>();
        hero.initTransformSetupInfo();

        var stays = new SceneObject();
        var follows = new SceneObject();
        var lost = new SceneObject();
        hero.AttachEffectByConfig(new() { AttachPart = (int)CHARACTER_HOOK_TRANSFORM.Head }, stays);
        hero.AttachEffectByConfig(new() { AttachPart = (int)CHARACTER_HOOK_TRANSFORM.Head, FollowPosition = 1 }, follows);
        hero.AttachEffectByConfig(new() { AttachPart = 99 }, lost);
        Assert.Equal((new(5, 1.5f, 0), null), (stays.Position, stays.Parent));
        Assert.Equal((new Vector3(5, 1.5f, 0), "Dummy_Head"), (follows.Position, follows.Parent!.Name));
        Assert.Equal(2, errors.Count);
    }
}
