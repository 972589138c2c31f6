/*
 * Listens to the fighter's ActionHandler and turns each action it knows into a request, which Send
 * passes to RakNetManager. WhenCreated must find the agent before Activate can subscribe, and
 * Recycle undoes the subscription. Shots come in through SendShootDir instead of an action. Moves,
 * weapon lifts and skill moves also record their angle or time in fields that AfterFrame reads,
 * which keeps the periodic checks from sending the same thing again.
 */
using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using Vyr.Battle.Weapons;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Battle.Net;

/// <summary>
/// Tells the room server what the local fighter does. Actions become requests at once, before the agent applies them; what
/// changes all the time is throttled in <c>ComponentNetworkAction.Throttles.cs</c>.
/// </summary>
[Rank(AfterFrame = AfterFrameRank.ActionSender)]
public sealed partial class ComponentNetworkAction : CBehaviourBase
{
    private const float TenthsPerMetre = 10;

    private static readonly RayHit[] ThrowHits = RaycastHits.Shared(32).Results;

    // A request is encoded within the call that sends it, so the frequent ones are made once.
    private readonly InMove move = new();
    private readonly InMoveStop stop = new();
    private readonly InDoShoot shot = new();

    private AgentHuman Owner = null!;
    private BattleCharacterBase? fighter;

    /// <summary>
    /// Reads the battle's move counter without advancing it; CheckMoveDirection is what raises it.
    /// Skill moves and their stops therefore carry the number of the latest ordinary move, or 0
    /// without a battle.
    /// </summary>
    private static ushort MoveIndex => BattleDataMgr.instance?.changeStateIndex ?? 0;

    public override void Activate()
    {
        // Other logical data leaves fighter null: no action is heard and AfterFrame returns at
        // once.
        fighter = Owner.logicalData as BattleCharacterBase;
        fighter?.ActionHandler.Add(HandleAction);
        if (Owner.WeaponComponent?.GetCurrentGun() is { } gun)
            aimIntervalMs = gun is WeaponSniper ? SniperAimIntervalMs : AimIntervalMs;
    }

    public override void Recycle()
    {
        base.Recycle();
        // Must come before fighter is cleared, or the old fighter's actions would still reach this
        // component.
        fighter?.ActionHandler.Remove(HandleAction);
        fighter = null;
    }

    public void HandleAction(AgentAction? action)
    {
        // Null and actions without a case send nothing. The ability cases also need their cast or
        // skill to be present, so the helpers receive no null.
        switch (action)
        {
            case AgentActionStopMoving stopping: sendRpcStopMove(stopping); break;
            case AgentActionMove moving: sendRpcMove(moving); break;
            case AgentActionReload: Send(new InReloadGun()); break;
            case AgentActionSwitchGun switching: sendRpcSwitchGun(switching); break;
            case AgentActionAim aim: LiftWeapon(aim.Angle); break;
            case AgentActionSniperAim aim: LiftWeapon(aim.Angle); break;
            case AgentActionAimLeave or AgentActionSniperAimLeave: Send(new InWeaponPutDown()); break;
            case AgentActionRequestThrowBomb throwing: sendRpcRequestThrowBomb(throwing); break;
            case AgentActionRequestRideMecha ride: Send(new InDriveMecha { triggerId = ride.TriggerId }); break;
            case AgentActionRequestDiscardMecha: Send(new InDiscardMecha()); break;
            case AgentActionAbilityStart { CurrentSkillAction: { } cast }: StartCast(cast); break;
            case AgentActionAbilityFinish { CurrentSkillAction: { } cast }: EndCast(cast); break;
            case AgentActionAbilityCancel { CurrentSkillAction: { } cast }: CancelCast(cast); break;
            case AgentActionAbilityPerCast { CurrentSkillAction.SkillOwner: { } skill } stage: CastStage(skill, stage.Dir); break;
            case AgentActionAbilityMoveStart when fighter?.CurrentCast is { } cast:
                // The opening angle goes out in whole degrees; only the later checks in AfterFrame
                // round it to steps of ten.
                SendSkillMove(AngleOf(cast.ActionMoveDir));
                break;
            case AgentActionAbilityMoveStop:
                SendStop(MoveIndex, Owner.Position);
                lastSkillMoveAngle = 0;
                break;
        }
    }

    public void sendRpcMove(AgentActionMove action)
    {
        // Recorded so that AfterFrame sends only a later turn. Index and position come from the
        // action itself, not from the present state.
        lastMoveAngle = action.Angle;
        lastMoveCheck = Now;
        SendMove(action.Angle, action.Index, action.Position);
    }

    public void sendRpcStopMove(AgentActionStopMoving action) => SendStop(action.Index, action.Position);

    public void sendRpcSwitchGun(AgentActionSwitchGun action) => Send(new InChangeWeapon { weaponId = action.Id });

    public void sendRpcRequestThrowBomb(AgentActionRequestThrowBomb action)
    {
        var landing = CaculateThrowRoomBombDestPos(Owner, Owner.Forward);
        Send(new InThrowRoomBomb { locX = landing.X, locY = landing.Z });
    }

    /// <summary>The bomb flies its full distance, or as far as the thrower could walk.</summary>
    public Vector3 CaculateThrowRoomBombDestPos(AgentHuman thrower, Vector3 throwDir)
    {
        var dir = Mathx.Normalize(throwDir);
        var distance = GlobalVarCfgMgr.BOMB_THROW_DIS;
        var body = thrower.BodyController!;
        var count = Physics.SphereCastAll(thrower.Position + body.Center, body.Radius, dir, ThrowHits, distance, CollisionUtil.Wall);
        // Hits may come in any order, so the nearest solid one is kept: with a full distance of 10
        // and walls at 7 and 4, the bomb lands at 4. The buffer is reused, and only its first
        // count entries belong to this cast.
        foreach (var hit in ThrowHits.AsSpan(0, count))
            if (!hit.IsTrigger)
                distance = Math.Min(distance, hit.Distance);
        return Utils.NewY(thrower.Position, 0) + dir * distance;
    }

    /// <summary>One shot, with the muzzle's offset from the fighter.</summary>
    public void SendShootDir(Vector3 dir, Vector3 shootPos)
    {
        // Tenths of a metre, cut toward zero by the casts to short: 0.57 m becomes 5 and -0.34 m
        // becomes -3. Height is dropped, and fixY carries the world's Z.
        var offset = (shootPos - Owner.Position) * TenthsPerMetre;
        shot.angle = AngleOf(dir);
        shot.fixX = (short)offset.X;
        shot.fixY = (short)offset.Z;
        Send(shot);
    }

    protected override void WhenCreated() => Owner = Get<AgentHuman>()!;

    private void LiftWeapon(ushort angle)
    {
        // Restarts the aim interval, since the lift already carries the angle.
        lastAimCheck = Now;
        Send(new InWeaponLiftUp { angle = angle });
    }

    private void StartCast(SkillActionData cast)
    {
        if (cast.SkillOwner is not { } skill)
            return;
        // The order decides for a skill that is both: it goes out as a mode skill. Without an
        // owner nothing is sent and no answer is awaited.
        if (skill.IsMapModeSkill)
            Send(skill.CreateModeSkill());
        else if (skill.IsComboSkill)
            Send(skill.CreateComboSkill(cast));
        else
            Send(skill.CreateInCast(cast));
        BattleDataMgr.instance?.AwaitAnswer(cast);
    }

    private void CastStage(SkillData skill, Vector3 dir)
    {
        // Other skills pass their stages without a request.
        if (skill.SkillTargetType == SkillTargetType.Target_RandomSectorLine || skill.IsDisplaceSkill)
            Send(skill.CreateInCastNext(null, dir));
    }

    /// <summary>A dash reports where it ended.</summary>
    private void EndCast(SkillActionData cast)
    {
        // Cleared for casts without a dash too, so the next skill move is not compared with this
        // one's angle.
        lastSkillMoveAngle = 0;
        if (cast.SkillOwner is { IsDisplaceSkill: true } skill)
            Send(skill.CreateInCastNext(null, cast.StartDir));
    }

    private void CancelCast(SkillActionData cast)
    {
        // A cancelled dash still reports its end, and does so ahead of the cancel request. A cast
        // already marked IsBrokenOff sends no cancel.
        EndCast(cast);
        if (!cast.IsBrokenOff)
            Send(new InDoActionProcessExt { modelId = (uint)cast.ConfigData.Id, process = (byte)E_SkillActionPhase.Cancel });
    }

    private void SendMove(ushort angle, ushort index, Vector3 from)
    {
        // The request object is shared, so each field must be set on each call or it would carry
        // the previous move's value. The ground plane is X and Z; locY is the world's Z.
        move.angle = angle;
        move.indexId = index;
        move.locX = from.X;
        move.locY = from.Z;
        Send(move);
    }

    private void SendStop(ushort index, Vector3 at)
    {
        stop.indexId = index;
        stop.locX = at.X;
        stop.locY = at.Z;
        Send(stop);
    }

    /// <summary>
    /// Whole degrees, with 0 along the world's X axis; requests and the recorded angles share this
    /// measure, so they can be compared directly.
    /// </summary>
    private static ushort AngleOf(Vector3 dir) => Utils.AngleAroundAxisRange360(Vector3.UnitX, dir, -Vector3.UnitY);

    private static void Send(BaseMessage? request)
    {
        // Null is let through quietly, so callers can pass on the result of a cast without an
        // owner.
        if (request != null)
            RakNetManager.instance.SendServerPackage(request);
    }
}
