using Vyr.Battle.Actors;
using Vyr.Battle.Net;

namespace Vyr.Battle.Skills;

/// <summary>
/// Cooldown and charges. Times are milliseconds on a clock that wraps, so only differences count, and they are
/// signed: an effect may put the start off into the future.
/// </summary>
public partial class SkillData
{
    /// <summary>When the running cooldown began; 0 until the skill has a row.</summary>
    public uint startCdTime;

    /// <summary>When charge time was last added; 0 until charging has begun.</summary>
    public uint StartChargeTime;

    public readonly OnVoidHandler<SkillData> CurrentChargeTimesTrigger = new();

    private int m_ChargedTime;

    public int CdTime => ConfigData?.CdTime ?? 0;

    public bool IsChargeSkill => MaxChargeTimes > 0;

    /// <summary>By which effects have shortened the cooldown so far, in milliseconds.</summary>
    public int SavedMs { get; private set; }

    /// <summary>Until all charges are back; 0 for a plain skill.</summary>
    public int MissingChargeMs => IsChargeSkill ? MaxChargedTime - ChargedTime : 0;

    public int MaxChargeTimes => ConfigData?.Charge ?? 0;
    public int MaxChargedTime => CdTime * MaxChargeTimes;
    public bool isChargeFull => m_ChargedTime >= MaxChargedTime;

    /// <summary>Stored charge time; each <see cref="CdTime"/> of it is one charge.</summary>
    public int ChargedTime
    {
        get
        {
            if (m_ChargedTime > MaxChargedTime)
                ChargedTime = MaxChargedTime;
            return m_ChargedTime;
        }
        set
        {
            if (m_ChargedTime == value)
                return;
            m_ChargedTime = Math.Min(value, MaxChargedTime);
            refreshChargedTime();
        }
    }

    /// <summary>Charges that are ready.</summary>
    public int CurrentChargeTimes
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            CurrentChargeTimesTrigger.Raise(this);
        }
    }

    /// <summary>The owning fighter's clock, or the transport's for any other owner.</summary>
    private uint OwnerTime =>
        Owner?.agent is AgentHuman { IsDestroyed: false, Timer: { } timer } ? timer.GetCurrentTime() : RakNetManager.currentTime;

    /// <summary>Milliseconds until the skill has cooled down; 0 when it has.</summary>
    public int GetCdLeft(uint now) => Math.Max(CdTime - Since(startCdTime, now), 0);

    /// <summary>Runs when the active phase begins: starts the cooldown and spends a charge.</summary>
    public virtual void Cast()
    {
        var now = OwnerTime;
        if (IsChargeSkill)
        {
            if (ChargedTime < 1)
                return;
            Charge(now);
            ChargedTime = Math.Max(ChargedTime - CdTime, 0);
            StartChargeTime = Begun(now);
        }
        startCdTime = now;
        destPos = default;
    }

    /// <summary>The room server never let the cast become active. A combo that has begun ends with a refused step.</summary>
    public void TakeBackCast(bool wasPaid)
    {
        if (MainComboSkill is { } head && (wasPaid || head != this))
            head.SetComboOverTime();
        if (!wasPaid)
            return;
        if (IsChargeSkill)
            ChargedTime += CdTime;
        else
            startCdTime = FullyCooled();
    }

    /// <summary>Takes over the room server's charge time.</summary>
    public void SetChargeTime(uint time)
    {
        var now = OwnerTime;
        ChargedTime = (int)time;
        StartChargeTime = Begun(now);
        startCdTime = now - time;
    }

    /// <summary>Makes the skill ready at once, with all its charges.</summary>
    public void ResetStatus()
    {
        IsAiming = false;
        m_CurSkillPhase = E_SkillActionPhase.Stop;
        LeaveChain();
        startCdTime = FullyCooled();
        if (IsChargeSkill)
        {
            ChargedTime = MaxChargedTime;
            StartChargeTime = Begun(OwnerTime);
        }
        if (IsMainCombo)
            CurrentActiveComboSkill = this;
    }

    /// <summary>Above 0 the skill is ready later, below 0 sooner. A running combo ignores it.</summary>
    public void ReduceCdTime(int amount, bool isPercent)
    {
        if (IsComboSkill && MainComboSkill is { IsDuringCombo: true })
            return;
        if (isPercent)
            amount = (int)(amount / 100f * CdTime);
        SavedMs -= amount;
        startCdTime += (uint)amount;
        if (IsChargeSkill && StartChargeTime != 0)
            StartChargeTime = Begun(StartChargeTime + (uint)amount);
    }

    /// <summary>Once per physics step, for the local hero's skills.</summary>
    public override void Update()
    {
        var now = RakNetManager.currentTime;
        Charge(now);
        if (IsDuringCombo && IsManualComboSkill && PreComboSkill?.ConfigData is { } step && Since(LastComboNextTime, now) > step.NextTime)
            SetComboOverTime();
    }

    public void refreshChargedTime()
    {
        if (CdTime < 1)
            return;
        var charges = m_ChargedTime / CdTime;
        if (charges <= MaxChargeTimes)
            CurrentChargeTimes = charges;
    }

    private void Charge(uint now)
    {
        if (StartChargeTime == 0 || !IsChargeSkill || isChargeFull)
            return;
        ChargedTime += Math.Min(Since(StartChargeTime, now), MaxChargedTime);
        StartChargeTime = Begun(now);
    }

    private uint FullyCooled() => OwnerTime - (uint)CdTime;

    private static int Since(uint moment, uint now) => (int)(now - moment);

    /// <summary>0 stands for never, so the one moment that the clock reads 0 counts as the next.</summary>
    private static uint Begun(uint now) => Math.Max(now, 1);
}
