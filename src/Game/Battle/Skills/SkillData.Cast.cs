namespace Vyr.Battle;

/// <summary>The current cast: where it goes, whom it meets, how far it is.</summary>
public partial class SkillData
{
    /// <summary>Whom the cast has chosen.</summary>
    public List<BaseObject> targets = [];

    /// <summary>Where the stick points, or pointed.</summary>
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
    /// The skill leaves the hand after its cool-down began, and an automatic combo repeats the first step's direction: so the
    /// values of a cast stay until it has ended, and those of a chain's first step until the chain has.
    /// </summary>
    private void ForgetCast()
    {
        if (!IsDuringCombo && CurrentSkillPhase is E_SkillActionPhase.Stop or E_SkillActionPhase.Cancel or E_SkillActionPhase.Finish)
            ResetDynamicData();
    }
}
