namespace Vyr.Battle;

/// <summary>
/// When the skill is ready again. Times are milliseconds on a clock that wraps, so only differences count, and they are
/// signed: an effect may put the start off into the future.
/// </summary>
public partial class SkillData
{
    /// <summary>When the running cool-down began; 0 for a skill that doesn't know its row yet.</summary>
    public uint startCdTime;

    /// <summary>When charging last went on; 0 while it has not begun.</summary>
    public uint StartChargeTime;

    public readonly OnVoidHandler<SkillData> CurrentChargeTimesTrigger = new();

    private int m_ChargedTime;

    public int CdTime => ConfigData?.CdTime ?? 0;

    /// <summary>It saves up uses.</summary>
    public bool IsChargeSkill => MaxChargeTimes > 0;

    public int MaxChargeTimes => ConfigData?.Charge ?? 0;
    public int MaxChargedTime => CdTime * MaxChargeTimes;
    public bool isChargeFull => m_ChargedTime >= MaxChargedTime;

    /// <summary>Time saved up; each <see cref="CdTime"/> of it is one use.</summary>
    public int ChargedTime
    {
        get
        {
            if (m_ChargedTime > MaxChargedTime) ChargedTime = MaxChargedTime;
            return m_ChargedTime;
        }
        set
        {
            if (m_ChargedTime == value) return;
            m_ChargedTime = Math.Min(value, MaxChargedTime);
            refreshChargedTime();
        }
    }

    /// <summary>Uses saved up.</summary>
    public int CurrentChargeTimes
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            CurrentChargeTimesTrigger.Raise(this);
        }
    }

    /// <summary>The fighter's clock; the room's for whoever has none.</summary>
    private uint OwnerTime =>
        Owner?.agent is AgentHuman { IsDestroyed: false, Timer: { } timer } ? timer.GetCurrentTime() : RakNetManager.currentTime;

    /// <summary>Milliseconds until the skill has cooled down; 0 when it has.</summary>
    public int GetCdLeft(uint now) => Math.Max(CdTime - Since(startCdTime, now), 0);

    /// <summary>The action begins to act: the cool-down starts, or one saved use goes.</summary>
    public virtual void Cast()
    {
        var now = OwnerTime;
        if (IsChargeSkill)
        {
            if (ChargedTime < 1) return;
            ChargedTime = Math.Max(ChargedTime - CdTime, 0);
            StartChargeTime = Begun(now);
        }
        startCdTime = now;
    }

    /// <summary>What the room server says about the saved time.</summary>
    public void SetChargeTime(uint time)
    {
        var now = OwnerTime;
        ChargedTime = (int)time;
        StartChargeTime = Begun(now);
        startCdTime = now - time;
    }

    /// <summary>Ready at once, with every use saved up.</summary>
    public void ResetStatus()
    {
        IsAiming = false;
        m_CurSkillPhase = E_SkillActionPhase.Stop;
        LeaveChain();
        ResetDynamicData();
        startCdTime = FullyCooled();
        if (IsChargeSkill)
        {
            ChargedTime = MaxChargedTime;
            StartChargeTime = Begun(OwnerTime);
        }
        if (IsMainCombo) CurrentActiveComboSkill = this;
    }

    /// <summary>Above 0 the skill is ready later, below 0 sooner. A running chain takes no notice.</summary>
    public void ReduceCdTime(int amount, bool isPercent)
    {
        if (IsComboSkill && MainComboSkill is { IsDuringCombo: true }) return;
        if (isPercent) amount = (int)(amount / 100f * CdTime);
        startCdTime += (uint)amount;
        if (IsChargeSkill && StartChargeTime != 0) StartChargeTime = Begun(StartChargeTime + (uint)amount);
    }

    /// <summary>Once per physics step, for the local hero's skills.</summary>
    public override void Update()
    {
        var now = RakNetManager.currentTime;
        if (StartChargeTime != 0 && IsChargeSkill && !isChargeFull)
        {
            ChargedTime += Math.Min(Since(StartChargeTime, now), MaxChargedTime);
            StartChargeTime = Begun(now);
        }
        if (IsDuringCombo && IsManualComboSkill && PreComboSkill?.ConfigData is { } step && Since(LastComboNextTime, now) > step.NextTime)
            SetComboOverTime();
    }

    public void refreshChargedTime()
    {
        if (CdTime < 1) return;
        var uses = m_ChargedTime / CdTime;
        if (uses <= MaxChargeTimes) CurrentChargeTimes = uses;
    }

    private uint FullyCooled() => OwnerTime - (uint)CdTime;

    private static int Since(uint moment, uint now) => (int)(now - moment);

    /// <summary>0 stands for never, so the one moment that the clock reads 0 counts as the next.</summary>
    private static uint Begun(uint now) => Math.Max(now, 1);
}
