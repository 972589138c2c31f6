namespace Vyr.Battle;

/// <summary>The current cast: its direction, destination, targets and phase.</summary>
public partial class SkillData
{
    public List<BaseObject> targets = [];

    /// <summary>The last direction of the aim stick, or of the server's cast.</summary>
    public Vector3 AimingDir;

    /// <summary>How long the server announces the cast before it, in milliseconds.</summary>
    public ushort warningDuration;

    public readonly OnVoidHandler SkillPhaseChangeTrigger = new();

    private E_SkillActionPhase m_CurSkillPhase;

    /// <summary>The player is aiming it.</summary>
    public bool IsAiming { get; set; }

    /// <summary>Not always of length 1: its length may be a part of the range.</summary>
    public Vector3 StartDir
    {
        get;
        set
        {
            field = value;
            setStartDir();
        }
    }

    public Vector3 DestPos
    {
        get;
        set
        {
            field = value;
            setDestPos();
        }
    }

    public E_SkillActionPhase CurrentSkillPhase
    {
        get => m_CurSkillPhase;
        set
        {
            if (m_CurSkillPhase == value) return;
            m_CurSkillPhase = value;
            SkillPhaseChangeTrigger.Raise();
            if (MainComboSkill?.CurrentActiveComboSkill == this) MainComboSkill.handlerComboSkillPhaseChange();
            ForgetCast();
        }
    }

    public void SetSkillPhase(E_SkillActionPhase newSkillPhase) => CurrentSkillPhase = newSkillPhase;

    public void setStartDir()
    {
        if (SkillActionConfig != null) SkillActionConfig.StartDir = StartDir;
    }

    public void setDestPos()
    {
        if (SkillActionConfig != null) SkillActionConfig.DestPos = DestPos;
    }

    public void ResetDynamicData()
    {
        targets.Clear();
        DestPos = default;
        StartDir = default;
    }

    /// <summary>
    /// The release comes after the cooldown has begun, and an automatic combo reuses the first step's direction. So a cast's
    /// values stay until it has ended, and a first step's until its chain has.
    /// </summary>
    private void ForgetCast()
    {
        if (!IsDuringCombo && CurrentSkillPhase is E_SkillActionPhase.Stop or E_SkillActionPhase.Cancel or E_SkillActionPhase.Finish)
            ResetDynamicData();
    }
}
