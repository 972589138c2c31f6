using Vyr.Battle.Actors;
using Vyr.Battle.Net;
using Vyr.Tables;

namespace Vyr.Battle.Skills;

/// <summary>
/// Skills of one group follow one another. The first step, the main skill, owns the chain: it stands on the button, and each
/// cast uses whichever step is next. The chain's cooldown begins when it has ended.
/// </summary>
public partial class SkillData
{
    /// <summary>Raised when the active step is set.</summary>
    public readonly OnVoidHandler ActiveComboSkillChangeTrigger = new();

    /// <summary>The index in <see cref="ComboSkills"/> of the step after the active one; above 0 while a chain runs.</summary>
    private int m_CurrentComboSkillIndex;

    /// <summary>The chain's first step, which refers to itself.</summary>
    public SkillData? MainComboSkill { get; private set; }

    /// <summary>The steps after the first.</summary>
    public List<SkillData> ComboSkills { get; } = [];

    /// <summary>The step that was cast last.</summary>
    public SkillData? PreComboSkill { get; private set; }

    /// <summary>When the active step was set or started. A manual chain times out from here.</summary>
    public uint LastComboNextTime { get; private set; }

    /// <summary>The step that the next cast uses.</summary>
    public SkillData? CurrentActiveComboSkill
    {
        get;
        set
        {
            field = value;
            ActiveComboSkillChangeTrigger.Raise();
        }
    }

    public bool IsComboSkill => ConfigData?.GroupId > 0;
    public bool IsMainCombo => IsComboSkill && ConfigData!.GroupStep == 1;

    /// <summary>Its steps follow by themselves.</summary>
    public bool IsAutoComboSkill => IsComboSkill && ConfigData!.GroupAuto > 0;

    public bool IsManualComboSkill => IsComboSkill && ConfigData!.GroupAuto < 1;
    public bool IsDuringCombo => m_CurrentComboSkillIndex > 0;

    /// <summary>Runs on the first step when the active step changes phase; from its active phase on, the chain advances.</summary>
    public void handlerComboSkillPhaseChange()
    {
        var step = CurrentActiveComboSkill!;
        if (step.CurrentSkillPhase >= E_SkillActionPhase.StartUp)
            LastComboNextTime = RakNetManager.currentTime;
        if (step.CurrentSkillPhase < E_SkillActionPhase.Active)
            return;
        if (m_CurrentComboSkillIndex < ComboSkills.Count)
        {
            PreComboSkill = step;
            CurrentActiveComboSkill = ComboSkills[m_CurrentComboSkillIndex];
            CurrentActiveComboSkill?.ResetStatus();
            m_CurrentComboSkillIndex++;
        }
        else
        {
            EndChain();
        }
    }

    /// <summary>The chain breaks off: time ran out, the server refused a step, or the fighter fell.</summary>
    public void SetComboOverTime()
    {
        foreach (var step in ComboSkills)
            step.ResetStatus();
        EndChain();
    }

    private void EndChain()
    {
        LeaveChain();
        CurrentActiveComboSkill = this;
        startCdTime = RakNetManager.currentTime;
    }

    private void LeaveChain()
    {
        LastComboNextTime = 0;
        m_CurrentComboSkillIndex = 0;
        PreComboSkill = null;
    }

    /// <summary>Appends a step, which begins at the chain's level.</summary>
    public void addComboSkill(int skillId)
    {
        if (SkillCfgMgr.instance.Has(skillId))
            ComboSkills.Add(new((uint)skillId, skillId, Level) { Owner = Owner as Character, MainComboSkill = this });
        else
            Log.Write(LogLevel.ERROR, "Cannot find combo skill id {0}!", skillId);
    }

    private void CommitCombo(SkillVo row)
    {
        var known = ComboSkills.ToArray();
        ComboSkills.Clear();
        foreach (var skillId in SkillCfgMgr.instance.ComboSkillDic.GetValueOrDefault(row.GroupId) ?? [])
        {
            if (skillId == row.SkillId)
                continue;
            // A step that was there already only changes its level: the fighter and the buttons know it.
            if (Array.Find(known, step => step.configId == skillId) is { } step)
            {
                step.Level = Level;
                ComboSkills.Add(step);
            }
            else
            {
                addComboSkill(skillId);
            }
        }
        ComboSkills.Sort(static (a, b) => (a.ConfigData?.GroupStep ?? 0).CompareTo(b.ConfigData?.GroupStep ?? 0));
        MainComboSkill = this;
        CurrentActiveComboSkill = this;
    }
}
