/*
 * Steps through a skill's animations as its phases advance. QueuePerformances makes the first one
 * current and queues the rest. Each frame OnActionAimUpdate asks IsPerformanceOver, and when it
 * agrees, triggerToNextPerformance takes the next entry and fades it in.
 */
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Skills;

/// <summary>A cast of up to four animations, each of which belongs to a phase.</summary>
public partial class SkillEffectSurface
{
    /// <summary>As a share of the state's length.</summary>
    private const float CrossFadeShare = 0.15f;

    private const string WeaponStatePrefix = "Rifles_";

    private readonly Queue<PerformancePhaseInfo> m_PerformanceQueue = [];
    /// <summary>
    /// Its default has the phase None, which IsPerformanceOver treats as not over.
    /// </summary>
    private PerformancePhaseInfo m_CurrentPerformanceInfo;

    /// <summary>
    /// Cast from the numbers in the performance row, so the order must match the data.
    /// </summary>
    public enum PhasePerformanceType
    {
        None,
        Startup,
        Active,
        Recover,
        Finish,
    }

    public static E_SkillActionPhase transformPerformancePhase(PhasePerformanceType phase) => phase switch
    {
        PhasePerformanceType.Startup => E_SkillActionPhase.StartUp,
        PhasePerformanceType.Active => E_SkillActionPhase.Active,
        PhasePerformanceType.Recover => E_SkillActionPhase.Recover,
        PhasePerformanceType.Finish => E_SkillActionPhase.Finish,
        _ => E_SkillActionPhase.Stop,
    };

    public void triggerToNextPerformance()
    {
        // With nothing waiting, the current animation stays, even if its phase has passed.
        if (!m_PerformanceQueue.TryDequeue(out var next))
            return;
        m_CurrentPerformanceInfo = next;
        crossFadeAnimation(next.performanceId);
    }

    public void crossFadeAnimation(int performanceId)
    {
        if (PrefabHelper.GetPrefabActionByPerformanceId(performanceId) is not { } action)
            return;
        // A weapon animation named Fire, for example, becomes the state Rifles_Fire.
        var state = action.WeaponAnimation > 0 ? WeaponStatePrefix + action.Name : action.Name;
        caster.OrNull()?.Get<Animator>()?.CrossFade(state, CrossFadeShare);
    }

    /// <summary>More than one performance of that phase still waits.</summary>
    public bool isExistMulti(PhasePerformanceType phase)
    {
        var count = 0;
        foreach (var waiting in m_PerformanceQueue)
            if (waiting.Phase == phase)
                count++;
        return count > 1;
    }

    private bool IsPerformanceOver()
    {
        var current = m_CurrentPerformanceInfo;
        if (!skillData.isActionSkill || current.Phase == PhasePerformanceType.None)
            return false;
        var phase = transformPerformancePhase(current.Phase);
        // Relies on E_SkillActionPhase values rising in playing order. Within one phase, a
        // non-looping entry yields only while two or more of that phase wait: of three, the first
        // gives way and the second stays.
        return phase < curSkillPhase || (phase == curSkillPhase && !current.loop && isExistMulti(current.Phase));
    }

    private void QueuePerformances(SkillPerformanceVo look)
    {
        m_PerformanceQueue.Clear();
        // Not queued, because CastSkill fades the first performance in itself. Ids of zero are
        // skipped, so the third can directly follow the first.
        if (look.Performance1 > 0)
            m_CurrentPerformanceInfo = Entry(look.Performance1, look.PerformanceLoop1, look.PerformanceType1);
        if (look.Performance2 > 0)
            m_PerformanceQueue.Enqueue(Entry(look.Performance2, look.PerformanceLoop2, look.PerformanceType2));
        if (look.Performance3 > 0)
            m_PerformanceQueue.Enqueue(Entry(look.Performance3, look.PerformanceLoop3, look.PerformanceType3));
        if (look.Performance4 > 0)
            m_PerformanceQueue.Enqueue(Entry(look.Performance4, look.PerformanceLoop4, look.PerformanceType4));

        static PerformancePhaseInfo Entry(int id, int loop, int phase) => new(id, loop > 0, (PhasePerformanceType)phase);
    }

    public readonly record struct PerformancePhaseInfo(int performanceId, bool loop, PhasePerformanceType Phase);
}
