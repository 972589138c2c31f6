using Vyr.Battle.Actors;
using Vyr.Tables;

namespace Vyr.Battle.Skills;

/// <summary>The aim of the next cast, and the phase of the last.</summary>
public partial class SkillData
{
    /// <summary>Of a skill that plays at once.</summary>
    private static readonly SkillActionVo NoPhases = new();

    /// <summary>Chosen by the aim, for the cast that follows it.</summary>
    public List<BaseObject> targets = [];

    /// <summary>Where the aim points. Its length may be a part of the range.</summary>
    public Vector3 AimingDir;

    public readonly OnVoidHandler SkillPhaseChangeTrigger = new();

    private SkillActionData? latestCast;
    private Vector3 startDir, destPos;

    private E_SkillActionPhase m_CurSkillPhase;

    /// <summary>Where it points until the stick is dragged. Scripts that set it turn a cast that has begun, too.</summary>
    public Vector3 StartDir
    {
        get => startDir;
        set
        {
            startDir = value;
            setStartDir();
        }
    }

    /// <summary>Where scripts want the cast that has begun, and the next one, to end; zero leaves it to the aim.</summary>
    public Vector3 DestPos
    {
        get => destPos;
        set
        {
            destPos = value;
            setDestPos();
        }
    }

    /// <summary>Of the cast that began last.</summary>
    public ushort warningDuration
    {
        get => latestCast?.warningDuration ?? 0;
        set => latestCast?.warningDuration = value;
    }

    /// <summary>The player is aiming it.</summary>
    public bool IsAiming { get; set; }

    public E_SkillActionPhase CurrentSkillPhase
    {
        get => m_CurSkillPhase;
        set
        {
            if (m_CurSkillPhase == value)
                return;
            m_CurSkillPhase = value;
            SkillPhaseChangeTrigger.Raise();
            if (MainComboSkill?.CurrentActiveComboSkill == this)
                MainComboSkill.handlerComboSkillPhaseChange();
        }
    }

    public void SetSkillPhase(E_SkillActionPhase newSkillPhase) => CurrentSkillPhase = newSkillPhase;

    public SkillActionData NewCast(Vector3 direction = default) =>
        latestCast = new((uint)(SkillActionConfig?.Id ?? 0), SkillActionConfig ?? NoPhases)
        {
            SkillOwner = this,
            SkillLevel = Level,
            Owner = Owner as Character,
            StartDir = direction,
            DestPos = DestPos,
        };

    public void setStartDir() => latestCast?.StartDir = startDir;
    public void setDestPos() => latestCast?.DestPos = destPos;

    /// <summary>The cast before may still run, and keeps its direction.</summary>
    internal void BeginAim(Vector3 direction)
    {
        startDir = AimingDir = direction;
        IsAiming = true;
    }

    /// <summary>Forgets what the aim has chosen.</summary>
    public void ResetDynamicData()
    {
        targets.Clear();
        StartDir = DestPos = default;
    }
}
