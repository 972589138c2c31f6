using Vyr.Battle.Skills;
using Vyr.Rendering;

namespace Vyr.Battle.Actors;

/// <summary>How skill effects and buffs show on a fighter.</summary>
public sealed partial class AgentHuman
{
    // Within this share of a flashbang's range the flash is at its brightest.
    private const float FullFlashShare = 0.4f;
    private const float WeakestFlash = 0.5f;
    private const float DefaultMarkSeconds = 10;

    private PlayingEffect m_TransportMarkEffect;

    /// <summary>How bright a flashbang is at a distance from where it went off.</summary>
    internal static float FlashIntensity(float distance, float range) =>
        Math.Max(1 - Mathx.InverseLerp(range * FullFlashShare, range, distance), WeakestFlash);

    private void initBuffEffect(BattleCharacterBase fighter)
    {
        foreach (var buff in fighter.buffList.Values)
            handleSkillBuffEffectActive(buff);
    }

    private void handleSkillBuffEffectActive(SkillEffectData buff)
    {
        if (buff.EffectType == SkillEffectType.Blind)
        {
            Target = null;
            handleBlindEffect(buff);
        }
        ShowBuff(buff);
    }

    private void handleBlindEffect(SkillEffectData buff)
    {
        if (!IsOwner || !IsAlive || buff is not { Owner: SkillData { ConfigData: { } skill }, ConfigData: { } effect })
            return;
        var distance = Utils.NewY(buff.CastPosition - Position, 0).Length();
        SSVGBasedPostFX.Instance?.SpawnFlashbang(Color.White, FlashIntensity(distance, skill.TargetRange), effect.EffectTime / 1000f);
    }

    private void handleSkillEffectActive(SkillEffectData skillEffectData)
    {
        if (skillEffectData.EffectType == SkillEffectType.Transport)
            StopTransportMark();
        if (ShowSkillEffect(skillEffectData) is not { } effect || skillEffectData.EffectType != SkillEffectType.TransportMark)
            return;
        StopTransportMark();
        m_TransportMarkEffect = new(effect.Get<PoolableParticleRecycle>());
        m_TransportMarkEffect.Effect?.ReturnTime =
            skillEffectData.Owner is SkillData { ConfigData: { } skill } ? skill.NextTime / 1000f : DefaultMarkSeconds;
    }

    private void StopTransportMark() => m_TransportMarkEffect.Stop();
}
