using Vyr.Battle.Actors;
using Vyr.Lobby;
using Vyr.Rendering;

namespace Vyr.Battle.Map;

/// <summary>The bomb's view: it glows in one way while it lies about, and in another once it is planted.</summary>
public sealed class CFourBombCtrl : MapEntityCtrl
{
    /// <summary>Performances by status. A status without one keeps the effect before it.</summary>
    private readonly Dictionary<E_RoomBombStatus, int> m_BodyEffectDic = [];

    private RoomBombData? m_BombData;
    private AudioSource? work;

    public enum RoomBombEffect
    {
        PutBodyEffect = 54081,
        PutDoneEffect = 54082,
        PutWork = 54083,
        DigWork = 54084,
    }

    public override void Activate()
    {
        base.Activate();
        m_BombData = agentLogicData as RoomBombData;
        initBombEffect();
        refreshStatusEffect(m_BombData);
        Model.instance().RoomBombStatusUpdate.Add(refreshStatusEffect);
    }

    public override void Recycle()
    {
        base.Recycle();
        Model.instance().RoomBombStatusUpdate.Remove(refreshStatusEffect);
    }

    // The bomb is never recycled: it goes with the battle's scene, and the signal lives on.
    protected override void WhenDestroyed()
    {
        base.WhenDestroyed();
        Model.instance().RoomBombStatusUpdate.Remove(refreshStatusEffect);
    }

    public void refreshStatusEffect(RoomBombData? _)
    {
        if (m_BombData == null)
            return;
        updateBodyEffect();
        // It flares up again whenever somebody begins or stops work on it.
        if (m_BombData.Status == E_RoomBombStatus.Put)
            AttachPerformance((int)RoomBombEffect.PutDoneEffect);
        SoundWork(m_BombData);
    }

    /// <summary>Planting and defusing are heard for as long as they take.</summary>
    private void SoundWork(RoomBombData bomb)
    {
        RoomBombEffect? performance = bomb.OperateStatus switch
        {
            E_Operate.PutEnter => RoomBombEffect.PutWork,
            E_Operate.DigEnter => RoomBombEffect.DigWork,
            _ => null,
        };
        if (performance is not { } kind)
            work?.Stop();
        else if (PrefabHelper.GetSoundNameByPerformanceId((int)kind) is { } sound)
        {
            work ??= Object.Add<AudioSource>();
            work.Loop = true;
            var clip = BattleAudioManager.Instance?.GetAudioClip(PrefabHelper.SoundPath(sound));
            SourceSounds.Play(work, clip, bomb.Owner is BattleHero);
        }
    }

    private void initBombEffect()
    {
        m_BodyEffectDic[E_RoomBombStatus.Put] = (int)RoomBombEffect.PutBodyEffect;
        m_BodyEffectDic[E_RoomBombStatus.Idle] = m_BombData?.TriggerPerformance?.EffectId ?? 0;
    }

    private void updateBodyEffect() => ReplaceBodyEffect(m_BodyEffectDic.GetValueOrDefault(m_BombData!.Status));
}
