using System.Runtime.InteropServices;
using Vyr.Battle.Net;

namespace Vyr.Battle.Actors;

/// <summary>Dead reckoning: the model chases the predicted position along a short curve, and snaps when it is too far behind.</summary>
public sealed partial class ComponentPlayerProxy
{
    // Milliseconds.
    private const uint m_MaxChaseInterval = 300;
    private const uint StopChaseInterval = 100;
    private const int LowLatency = 50;

    // Metres between the model and where it should be.
    private const float SnapDrift = 4;
    private const float CurvedDrift = 2;
    private const float HurriedDrift = 1.5f;
    private const float JammedDrift = 1;
    private const float HarmlessDrift = 0.5f;

    private const float HurriedLeadSeconds = 0.05f;

    private uint chaseInterval = 150;
    private uint? m_StartToChaseTime;
    private ServerCharacterInput lastHandledMoveInput;

    /// <summary>Where the running chase must end; null while the fighter walks on.</summary>
    private Vector3? stopPosition;

    private SimActor Motor => Owner.AnimComponent.animCtrl;

    private Vector3 GroundPosition => Utils.NewY(Owner.Position, 0);

    /// <summary>Milliseconds since the server sent the input: its time on the wire and in the queue.</summary>
    private static int DelayOf(in ServerCharacterInput input)
    {
        var age = Math.Max((int)(RakNetManager.currentTime - input.timeStamp), 0);
        return Math.Max(input.delayTime + age, 0);
    }

    /// <summary>How long a chase takes, and how far ahead of the predicted position it ends.</summary>
    private static (uint IntervalMs, float LeadSeconds) PlanChase(int delay, float drift)
    {
        var period = (uint)RakNetManager.MoveDirSendFrequency;
        if (delay >= LowLatency)
            return (2 * period, period / 1000f);
        if (drift > HurriedDrift)
            return (2 * period, HurriedLeadSeconds);
        var untilNextInput = period - (uint)delay;
        return (2 * untilNextInput, untilNextInput / 1000f);
    }

    /// <summary>
    /// A pull, a correction or a respawn places the model at once, while moves wait in the queue. The moves that are queued or being
    /// chased are older than that position, and would drag the model back: they keep their direction, but start from here.
    /// </summary>
    private void OnPlaced(Vector3 position)
    {
        foreach (ref var input in CollectionsMarshal.AsSpan(serverInputs))
            if (IsMove(input))
                input.pos = position;
        if (m_StartToChaseTime == null)
            return;
        stopPosition = null;
        Motor.StopChasing();
        EndChase();
    }

    private void handStandInput(in ServerCharacterInput input)
    {
        m_StartToChaseTime = null;
        var drift = input.pos - GroundPosition;
        if (DelayOf(input) >= m_MaxChaseInterval || drift.Length() > SnapDrift)
        {
            Snap(input.pos);
            StopMoving();
        }
        else if (drift.Length() > HarmlessDrift)
        {
            Chase(StopChaseInterval, input.pos, input.pos);
            stopPosition = input.pos;
            setMovingStatus(Mathx.Normalize(drift));
        }
        else
        {
            // The last walk's chase would carry a standing fighter on past its place.
            Motor.StopChasing();
            StopMoving();
        }
    }

    private void handleMoveRelatedInput(in ServerCharacterInput input)
    {
        if (Fighter.IsDead)
        {
            Log.Write(LogLevel.DEBUG, "receive move input after proxy {0} dead !", Fighter.unitId);
            return;
        }
        m_StartToChaseTime = null;
        var heading = Utils.toVec3(input.speedVec);
        var velocity = heading * Fighter.CSpd;
        var delay = DelayOf(input);
        var predicted = input.pos + velocity * (delay / 1000f);
        var drift = predicted - GroundPosition;
        var distance = drift.Length();
        if (delay > m_MaxChaseInterval || distance > SnapDrift)
        {
            Snap(input.pos);
            setMovingStatus(heading);
            return;
        }

        var (interval, lead) = PlanChase(delay, distance);
        var end = predicted + velocity * lead;
        var way = Mathx.Normalize(drift);
        var turn = distance > CurvedDrift ? predicted + way * ((distance + Vector3.Distance(end, predicted)) / 2) : end;
        Chase(interval, turn, end);
        // A fighter that sets off from exactly its place has no drift to face along.
        setMovingStatus(way == Vector3.Zero ? velocity : way * Fighter.CSpd);
    }

    private void Chase(uint intervalMs, Vector3 turn, Vector3 end)
    {
        chaseInterval = intervalMs;
        stopPosition = null;
        m_StartToChaseTime = RakNetManager.currentTime;
        Motor.StartChasingWithBezierPath(intervalMs / 1000f, GroundPosition, turn, end);
    }

    private void Snap(Vector3 position)
    {
        Motor.StopChasing();
        Owner.PlaceOnGround(position);
    }

    /// <summary>Without news the fighter walks on as it was last reported.</summary>
    private void EndChase()
    {
        m_StartToChaseTime = null;

        // A chase collides, so it can jam at a corner that the server passed. No later message would correct a standing fighter.
        if (stopPosition is { } stop && !Fighter.IsRolling && Vector3.Distance(stop, GroundPosition) > JammedDrift)
            Snap(stop);
        if (lastHandledMoveInput.actionId != CHARACTER_ACTION.ACTION_WALK || Fighter.IsDead)
        {
            StopMoving();
            return;
        }
        Motor.maxMoveSpeed = Fighter.MaxMoveSpeed;
        Fighter.MoveDir = Utils.toVec3(lastHandledMoveInput.speedVec);
    }

    /// <summary>A fighter that walked during its cast keeps its legs going, instead of gliding until the next input.</summary>
    private void WalkOn()
    {
        if (lastHandledMoveInput.actionId == CHARACTER_ACTION.ACTION_WALK && Owner.IsAlive)
            setMovingStatus(Utils.toVec3(lastHandledMoveInput.speedVec));
    }

    private void setMovingStatus(Vector3 dir)
    {
        if (Fighter.CurrentCast is not { } cast)
        {
            Fighter.MoveDir = dir;
            Fighter.IsMoving = true;
            return;
        }
        Fighter.IsMoving = false;
        if (cast.SkillOwner is { IsDisplaceSkill: true } || cast.ConfigData.ActiveMove < 1)
            return;
        cast.ActionMoveDir = dir;
        if (cast.IsMoving)
            return;
        cast.IsMoving = true;
        var start = AgentActionFactory.Create<AgentActionAbilityMoveStart>();
        start.CurrentSkill = cast.SkillOwner;
        Owner.ActionAdd(start);
    }

    private void StopMoving()
    {
        if (Fighter.CurrentCast is { IsMoving: true } cast)
        {
            cast.IsMoving = false;
            var stop = AgentActionFactory.Create<AgentActionAbilityMoveStop>();
            stop.CurrentSkill = cast.SkillOwner;
            Owner.ActionAdd(stop);
        }
        var idle = AgentActionFactory.Create<AgentActionStopMoving>();
        idle.Position = Owner.Position;
        Owner.ActionAdd(idle);
    }
}
