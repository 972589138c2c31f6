using Vyr.Battle.Flow;
using Vyr.Tables;

namespace Vyr.Rendering;

/// <summary>Hands out switched-off effects from the battle's pools, armed to return by themselves if the caller wants that.</summary>
public sealed class SkillEffectCache : Component
{
    public static SkillEffectCache? Instance { get => field.OrNull(); private set; }

    protected override void WhenCreated() => Instance = this;

    /// <summary>The caller places the effect and switches it on; its return time counts from then.</summary>
    public SceneObject? GetEffectByPrefabEffectId(int effectId, bool isAuto = true)
    {
        if (PrefabHelper.Effect(effectId) is not { } row || BattleDataMgr.instance?.cache is not { } cache)
            return null;
        if (row.PrefabName.Length == 0)
        {
            Log.Write(LogLevel.ERROR, "PrefabName: prefab effect id of {0} does not fill in prefab name {1}!", effectId, row.PrefabName);
            return null;
        }
        if (cache.GetSceneEffect(row.PrefabName) is not { } effect)
        {
            Log.Write(LogLevel.ERROR, "Something wrong with the game object pool, effect id is {0}, path is {1}", effectId, row.PrefabName);
            return null;
        }
        if (isAuto)
        {
            var recycler = effect.GetOrAdd<PoolableParticleRecycle>();
            if (row.Time > 0)
                recycler.ReturnTime = row.Time / 1000;
            recycler.Enabled = true;
        }
        effect.SetActive(false);
        return effect;
    }

    public SceneObject? GetEffectByPerformanceId(int performanceId, bool isAuto = true) =>
        WithEffect(performanceId) is { } performance ? GetEffectByPrefabEffectId(performance.EffectId, isAuto) : null;

    /// <summary>Also gives the row, for callers that play its sound themselves.</summary>
    public SceneObject? GetEffectByPerformanceId(int performanceId, ref PerformanceVo? performanceVo)
    {
        if (WithEffect(performanceId) is not { } performance)
            return null;
        performanceVo = performance;
        return GetEffectByPrefabEffectId(performance.EffectId);
    }

    public void Return(SceneObject? effect, int effectId = 0)
    {
        if (!effect.IsAlive())
        {
            EngineLog.Error("SkillEffectCache: Some body is trying return null object to cache!");
            return;
        }
        // Otherwise its next use would still ride on the last fighter, with the last return time.
        effect.Get<PoolableParticleRecycle>()?.EndUse();
        effect.SetParent(null, keepWorld: false);
        BattleDataMgr.instance?.cache?.ReturnWithPath("", effect);
    }

    public void Clear() => Instance = null;

    private static PerformanceVo? WithEffect(int performanceId)
    {
        if (performanceId < 1 || PrefabHelper.Performance(performanceId) is not { } performance)
            return null;
        if (performance.EffectId >= 1)
            return performance;
        Log.Write(LogLevel.ERROR, PrefabHelper.NoEffect, performanceId);
        return null;
    }
}
