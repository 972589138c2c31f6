using System.Collections;
using static Vyr.Battle.Map.OccupyAreaData;

namespace Vyr.Battle.Map;

/// <summary>A capture area's view: its body effect tells who holds it.</summary>
public sealed class OccupyAreaCtrl : MapEntityCtrl
{
    /// <summary>How long a temporary area shows its winner before it closes.</summary>
    private const float CloseDelaySeconds = 2;

    private Routine? m_OccupiedCoroutine;

    /// <summary>The first of the four performances of its kind; they follow one another in the order of the statuses.</summary>
    private int firstEffect;

    public enum E_TempAreaEffect
    {
        Normal_Effect = 54301,
        Neutral_Effect,
        Left_Effect,
        Right_Effect,
    }

    public enum E_FixedAreaEffect
    {
        Normal_Effect = 54311,
        Neutral_Effect,
        Left_Effect,
        Right_Effect,
    }

    public enum E_FixedExAreaEffect
    {
        Normal_Effect = 54321,
        Neutral_Effect,
        Left_Effect,
        Right_Effect,
    }

    public OccupyAreaData? AreaData => agentLogicData as OccupyAreaData;

    public bool IsActive
    {
        get => Object.ActiveSelf;
        set => Object.SetActive(value);
    }

    public E_OccupyAreaStatus Status
    {
        get;
        set
        {
            field = value;
            if (value != E_OccupyAreaStatus.None)
                m_Animator?.SetTrigger("trigger");
            if (firstEffect > 0)
                ReplaceBodyEffect(firstEffect + (int)value);
        }
    }

    public override void Activate()
    {
        base.Activate();
        if (AreaData is not { } area)
            return;
        StopRoutine(m_OccupiedCoroutine);
        if (area.IsTemporary)
            firstEffect = (int)E_TempAreaEffect.Normal_Effect;
        else if (area.TriggerPerformance?.EffectId == (int)E_FixedExAreaEffect.Normal_Effect)
            firstEffect = (int)E_FixedExAreaEffect.Normal_Effect;
        else
            firstEffect = (int)E_FixedAreaEffect.Normal_Effect;
        Status = area.OccupyStatus;
    }

    // A closed area is switched off only after its other parts have been activated: they look for active renderers.
    public override void AfterPrefabAwake()
    {
        base.AfterPrefabAwake();
        IsActive = AreaData is { IsActive: true };
    }

    public void Occupied()
    {
        StopRoutine(m_OccupiedCoroutine);
        if (IsActive)
            m_OccupiedCoroutine = StartRoutine(CloseSoon());
    }

    private IEnumerator CloseSoon()
    {
        yield return new WaitSeconds(CloseDelaySeconds);
        if (AreaData != null)
            AreaData.IsActive = false;
    }
}
