using Vyr.Battle.Actors;
using Vyr.Tables;

namespace Vyr.Rendering;

/// <summary>Plays performances in a running battle: on a caster, at a point, or on a fighter that was hit.</summary>
public sealed partial class PrefabHelper
{
    public const float PerformanceVolume = 0.6f;

    // Every shot asks for a path, so each one is concatenated once.
    private static readonly Dictionary<string, string> EffectPaths = [], SoundPaths = [];

    private int m_LastTimeFrame;
    private AgentHuman? m_LastAgent;
    private int m_LastPerformanceId;

    public static string EffectPath(string? name) => Prefixed(EffectPaths, "Effects/", name ?? "");

    public static string SoundPath(string name) => Prefixed(SoundPaths, "Audios/SoundEffect/SceneEntities/", name);

    /// <summary>Requests the sound of a performance, if it has one.</summary>
    /// <param name="struck">What the performance is a hit on.</param>
    public static void PlaySound(PerformanceVo performance, Vector3 pos, float volume = PerformanceVolume, SceneObject? struck = null)
    {
        if (performance.SoundId > 0 && PrefabSoundCfgMgr.instance.GetConfig(performance.SoundId) is { } sound)
            BattleAudioManager.Instance?.SoundPlay(SoundPath(ImpactSounds.On(struck, sound.PrefabName)), pos, volume);
    }

    /// <summary>Attaches the effect to the caster's agent. Without an agent the effect is returned switched off.</summary>
    public SceneObject? CastPerformanceEffect(int performanceId, BaseObject? caster, bool isAuto)
    {
        if (performanceId <= 0 || Performance(performanceId) is not { } performance)
            return null;
        if (caster?.model.OrNull() is { } model)
            PlaySound(performance, model.Position);
        if (TakeEffect(performance, isAuto) is not { } effect)
            return null;
        if (caster?.agent.OrNull() is { } agent)
            agent.AttachEffectByConfig(Effect(performance.EffectId)!, effect, agent);
        return effect;
    }

    /// <summary>The local player's effects (<paramref name="isOwner"/>) show in full at every quality.</summary>
    /// <param name="isHostile">It wears the enemy's colour, if it has one.</param>
    public SceneObject? CastPerformanceEffect(int performanceId, Vector3 pos, bool isOwner, bool isHostile = false)
    {
        if (performanceId <= 0 || Performance(performanceId) is not { } performance)
            return null;
        PlaySound(performance, pos);
        if (TakeEffect(performance, isAuto: true) is not { } effect)
            return null;
        effect.Position = pos;
        effect.Get<HostileTint>()?.Apply(isHostile);
        effect.SetActive(true);
        if (effect.Get<PoolableParticleRecycle>() is not { } recycler)
            return effect;
        recycler.Enabled = true;
        recycler.path = EffectPath(GetPrefabNameByPerformanceId(performanceId));
        recycler.isFollowParentRot = false;
        recycler.OriginRotation = effect.Rotation;
        recycler.SetLOD(isOwner);
        recycler.StartToPlay();
        return effect;
    }

    /// <summary>A volley that hits one fighter within a frame shows one effect.</summary>
    public void CastEffectOnAgent(AgentHuman? hitActor, int preformanceId)
    {
        if (preformanceId <= 0 || !hitActor.IsAlive())
            return;
        if (hitActor == m_LastAgent && preformanceId == m_LastPerformanceId && Clock.FrameNumber == m_LastTimeFrame)
            return;
        m_LastAgent = hitActor;
        m_LastPerformanceId = preformanceId;
        m_LastTimeFrame = Clock.FrameNumber;
        if (SkillEffectCache.Instance?.GetEffectByPerformanceId(preformanceId, isAuto: true) is { } effect)
            hitActor.AttachEffectByPerformanceId(preformanceId, effect);
    }

    private static SceneObject? TakeEffect(PerformanceVo performance, bool isAuto)
    {
        if (performance.EffectId > 0)
            return SkillEffectCache.Instance?.GetEffectByPrefabEffectId(performance.EffectId, isAuto);
        Log.Write(LogLevel.WARN, NoEffect, performance.Id);
        return null;
    }

    private static string Prefixed(Dictionary<string, string> paths, string folder, string name)
    {
        if (!paths.TryGetValue(name, out var path))
            paths[name] = path = folder + name;
        return path;
    }
}
