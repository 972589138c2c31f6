using Vyr.Tables;

namespace Vyr.Battle;

/// <summary>
/// Something that a fighter does in three timed phases: a skill, a roll, planting the bomb. It lists what may
/// interrupt each phase, and carries the current direction and destination.
/// </summary>
public sealed class SkillActionData : BaseObject
{
    public Vector3 DestPos;
    public Vector3 StartDir;

    /// <summary>The fighter that performs it.</summary>
    public BaseObject? Owner;

    /// <summary>Null for an action that belongs to the fighter itself.</summary>
    public SkillData? SkillOwner;

    // The player's steering during the action, where its row allows any.
    public Vector3 ActionMoveDir;
    public Vector3 ActionRotateDir;
    public bool IsMoving;
    public bool IsRotating;

    public SkillActionData(uint id, SkillActionVo config) : base(id)
    {
        ConfigData = config;
        commitData();
    }

    public SkillActionVo ConfigData { get; set; }

    // E_InterruptActionType values. No list or a single 0 lets everything break the phase, a single negative value nothing.
    public int[]? StartUpInterrupts { get; private set; }
    public int[]? ActiveInterrupts { get; private set; }
    public int[]? RecoverInterrupts { get; private set; }

    /// <summary>Milliseconds.</summary>
    public int TotalTime { get; set; }

    public E_InterruptActionType SkillActionType => (E_InterruptActionType)(ConfigData?.Type ?? 0);

    public void commitData()
    {
        if (ConfigData == null) throw new InvalidOperationException("skill action config missing.");
        StartUpInterrupts = InterruptLists.Parse(ConfigData.StartupInterrupt) ?? StartUpInterrupts;
        ActiveInterrupts = InterruptLists.Parse(ConfigData.ActiveInterrupt) ?? ActiveInterrupts;
        RecoverInterrupts = InterruptLists.Parse(ConfigData.RecoverInterrupt) ?? RecoverInterrupts;
        TotalTime = ConfigData.StartupTime + ConfigData.ActiveTime + ConfigData.RecoverTime;
    }
}
