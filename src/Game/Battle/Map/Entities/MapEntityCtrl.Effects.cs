using Vyr.Battle.Actors;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Map;

/// <summary>The performances of the entity's skin: as it spawns, while it stands, when it is touched, damaged and destroyed.</summary>
public partial class MapEntityCtrl
{
    protected Animator? m_Animator;

    private SceneObject? m_CurrentBodyEffect;
    private SceneObject? m_BrushEffect;
    private SceneObject? secondPhaseEffect;

    private TriggerPerformanceVo? Looks => logicalEntityData?.TriggerPerformance;

    public void SpawnEffect()
    {
        if (Looks is not { SpawnPerformance: > 0 } looks)
            return;
        GiveBackIfAttached(ref m_BrushEffect);
        m_BrushEffect = AttachPerformance(looks.SpawnPerformance);
    }

    public void initTriggerEffect() => m_CurrentBodyEffect = AttachPerformance(Looks?.EffectId ?? 0);

    public void PlayTriggeredEffect() => Play(AnimationIDs.ABILITY_PHASE_TRIGGER, Looks?.ContactPerformance ?? 0);

    public void PlayDestroyEffect() => Play(AnimationIDs.DEAD, Looks?.DestroyPerformance ?? 0);

    /// <summary>Swaps the model for its damaged one.</summary>
    public void RefreshPhrasePerformance()
    {
        m_mapEnityRender?.Show(false);
        if (logicalEntityData?.secondModel is { } damaged)
        {
            damaged.SetActive(true);
            m_mapEnityRender?.ChangeEnityRender(damaged.GetInChildren<MeshRenderer>());
        }
        if (Looks is { NextPerformance: > 0 } looks)
            secondPhaseEffect = PrefabHelper.instance.CastPerformanceEffect(looks.NextPerformance, logicalEntityData, true);
    }

    /// <summary>Gives back the effects that would otherwise go into the cache with the model.</summary>
    public void forceStopSkill()
    {
        GiveBack(m_CurrentBodyEffect);
        m_CurrentBodyEffect = null;
        GiveBackIfAttached(ref m_BrushEffect);
        GiveBackIfAttached(ref secondPhaseEffect);
    }

    /// <returns>The effect, which returns to its pool by itself if its row gives it a time; null for none.</returns>
    public SceneObject? AttachPerformance(int performanceId)
    {
        if (performanceId < 1 || SkillEffectCache.Instance?.GetEffectByPerformanceId(performanceId, true) is not { } effect)
            return null;
        AttachEffectByPerformanceId(performanceId, effect);
        return effect;
    }

    protected void ReplaceBodyEffect(int performanceId)
    {
        if (performanceId < 1)
            return;
        forceStopSkill();
        m_CurrentBodyEffect = AttachPerformance(performanceId);
    }

    /// <summary>Detaches an effect, and returns it to its pool if it has one.</summary>
    internal static void GiveBack(SceneObject? effect)
    {
        if (!effect.IsAlive())
            return;
        effect.SetParent(null);
        effect.Get<PoolableParticleRecycle>()?.DestroyOrReturnPool();
    }

    // An effect that has run out is back in its pool, or already plays for another entity.
    private void GiveBackIfAttached(ref SceneObject? effect)
    {
        if (effect.IsAlive() && effect.GetInParents<MapEntityCtrl>() == this)
            GiveBack(effect);
        effect = null;
    }

    private void Play(int animatorTrigger, int performanceId)
    {
        if (logicalEntityData?.TriggerConfigData is { Animator: > 0 })
            m_Animator?.SetTrigger(animatorTrigger);
        AttachPerformance(performanceId);
    }
}
