using Vyr.Battle.Actors;
using Vyr.Battle.Net;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Battle.Skills;

/// <summary>
/// One cast: a skill, a roll or planting the bomb, in three timed phases. It is made when the player asks for it or the room server
/// announces it, and all that follows reads it here, because by then the player may be aiming the same skill anew.
/// </summary>
public sealed class SkillActionData : BaseObject
{
    /// <summary>Not always of length 1: its length may be a part of the range.</summary>
    public Vector3 StartDir;

    public Vector3 DestPos;

    /// <summary>Chosen by the aim.</summary>
    public IReadOnlyList<BaseObject> targets = [];

    /// <summary>How long the server announces the cast before it, in milliseconds.</summary>
    public ushort warningDuration;

    /// <summary>The fighter that performs it.</summary>
    public BaseObject? Owner;

    /// <summary>Null for an action that belongs to the fighter itself.</summary>
    public SkillData? SkillOwner;

    /// <summary>The skill may rise while the cast's effects last.</summary>
    public int SkillLevel;

    // The player's steering during the action, where its row allows any.
    public Vector3 ActionMoveDir;
    public Vector3 ActionRotateDir;
    public bool IsMoving;
    public bool IsRotating;

    private bool isPaid;
    private bool isConfirmed;

    // When it was paid: the time, what shorter cooldowns had saved, and how much more the skill could have saved. All in milliseconds.
    private uint paidAt;
    private int savedMs, missingMs;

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

    /// <summary>The room has refused it, or has broken it off.</summary>
    public bool IsBrokenOff { get; private set; }

    public E_InterruptActionType SkillActionType => (E_InterruptActionType)(ConfigData?.Type ?? 0);

    public void commitData()
    {
        if (ConfigData == null)
            throw new InvalidOperationException("skill action config missing.");
        StartUpInterrupts = InterruptLists.Parse(ConfigData.StartupInterrupt) ?? StartUpInterrupts;
        ActiveInterrupts = InterruptLists.Parse(ConfigData.ActiveInterrupt) ?? ActiveInterrupts;
        RecoverInterrupts = InterruptLists.Parse(ConfigData.RecoverInterrupt) ?? RecoverInterrupts;
        TotalTime = ConfigData.StartupTime + ConfigData.ActiveTime + ConfigData.RecoverTime;
    }

    /// <summary>The active phase begins, and with it the skill's cooldown.</summary>
    public void Pay()
    {
        if (isPaid || IsBrokenOff)
            return;
        isPaid = true;
        if (SkillOwner is not { } skill)
            return;
        (paidAt, savedMs, missingMs) = (RakNetManager.currentTime, skill.SavedMs, skill.MissingChargeMs);
        skill.Cast();
    }

    /// <summary>The active phase has begun in the room, so the cast has its price, even if the player broke it off here.</summary>
    public void Confirm()
    {
        Pay();
        isConfirmed = true;
        if (SkillOwner is not { } skill)
            return;
        // In the room, what has shortened the cooldown since then came before the cast, and a ready skill saves nothing. On a bad line the
        // cooldown also began noticeably later there.
        var lateMs = Math.Max((int)(RakNetManager.currentTime - paidAt) - RakNetManager.recievDelayTime - RoomLink.JitterSlackMs, 0);
        var excessMs = skill.SavedMs - savedMs + lateMs - missingMs;
        if (excessMs > 0)
            skill.ReduceCdTime(excessMs, isPercent: false);
    }

    /// <summary>The room ends the cast. Without an active phase there it costs nothing.</summary>
    public void BreakOff()
    {
        if (!IsBrokenOff && !isConfirmed)
            SkillOwner?.TakeBackCast(isPaid);
        IsBrokenOff = true;
    }
}
