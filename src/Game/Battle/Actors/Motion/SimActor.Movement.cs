using Vyr.App;
using static Vyr.Battle.Actors.E_MovementActionID;

namespace Vyr.Battle.Actors;

/// <summary>Running, and walking during a skill. A chase or a displacement goes before both.</summary>
public partial class SimActor
{
    // A longer frame moves nothing, so that a stall is no jump.
    private const float LongestFrameSeconds = 0.3f;

    // Metres.
    private const float ArrivalDistance = 0.1f;
    private const float TeleportDistance = 2;
    private const float TeleportDropHeight = 1;

    /// <summary>The downward part of every move: per second while running, per move otherwise.</summary>
    public float gravity = -20;

    /// <summary>Metres per second squared. Networked fighters start and stop at once, as the server assumes.</summary>
    public float maxAcceleration = 40;

    protected Vector3 velocity;
    protected Vector3 destVelocity;
    protected bool moving;
    protected float curMoveSpeed;

    private bool m_SkillActionMove;
    private bool m_SkillSeparateLowerBody;

    /// <summary>Metres per second.</summary>
    public float maxMoveSpeed
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            refreshMoveSpeed();
        }
    } = 5;

    public virtual void MoveTowards(Vector3 _dir)
    {
        moving = true;
        curMoveSpeed = maxMoveSpeed;
        destVelocity = Mathx.Normalize(_dir) * curMoveSpeed;
        animator.SetFloat(AnimationIDs.MOVE_SPEED, curMoveSpeed);
        DoMoveAction(IsAiming ? run_aiming : run);
    }

    public virtual void StopMove()
    {
        moving = false;
        curMoveSpeed = 0;
        destVelocity = Vector3.Zero;
        animator.SetFloat(AnimationIDs.MOVE_SPEED, 0);
        DoMoveAction(IsAiming ? idle_aiming : idle);
    }

    /// <summary>Steers a running fighter towards a point. True once it is there.</summary>
    public virtual bool MoveTo(Vector3 targetPos)
    {
        var offset = targetPos - Position;
        moving = offset.LengthSquared() > ArrivalDistance * ArrivalDistance;
        animator.SetBool(AnimationIDs.RUNNING, moving);
        destVelocity = moving ? Mathx.Normalize(offset) * maxMoveSpeed : Vector3.Zero;
        return !moving;
    }

    public void SkillActionMoveTowards(Vector3 dir, bool separateLowerBody)
    {
        m_SkillActionMove = true;
        m_SkillSeparateLowerBody = separateLowerBody;
        destVelocity = Mathx.Normalize(dir) * maxMoveSpeed;
    }

    public void SkillActionStopMove()
    {
        animator.SetBool(AnimationIDs.ABILITY_MOVE, false);
        m_SkillActionMove = false;
        m_SkillSeparateLowerBody = false;
        destVelocity = Vector3.Zero;
    }

    /// <summary>At death, respawn and recycling: nothing that was under way may drag the body on.</summary>
    public void StopAllMotion()
    {
        StopChasing();
        StopDisplace();
        SkillActionStopMove();
        StopMove();
        velocity = Vector3.Zero;
    }

    /// <summary>A correction from the server: a short way is walked, so that walls count; a long one is a teleport.</summary>
    public void SetPosition(Vector3 pos)
    {
        var offset = pos - Utils.NewY(Position, 0);
        if (offset.LengthSquared() < TeleportDistance * TeleportDistance)
        {
            MoveOnGround(offset);
            return;
        }
        StopChasing();
        Object.Position = Utils.NewY(pos, TeleportDropHeight);
        MoveOnGround(Vector3.Zero);
    }

    public virtual void UpdateMovement()
    {
        var layer = GetCurrentMoveAction();
        if (m_IsChasingPath)
        {
            Chase();
        }
        else if (IsDisplace)
        {
            if (Displace() && m_SkillActionMove)
                Step();
        }
        else if (layer is run or run_aiming && curMoveSpeed <= 0)
        {
            moving = false;
        }
        else if (layer is run or run_aiming || m_SkillActionMove)
        {
            Step();
        }
        if (layer == run_aiming || m_SkillSeparateLowerBody)
            BlendLegs();
    }

    /// <summary>The controller's move in this frame; it advances the velocity.</summary>
    public virtual Vector3 NextStep()
    {
        if (!Config.isUsingNet)
            Accelerate(maxAcceleration);
        else if (Clock.FrameTime > LongestFrameSeconds)
            return Vector3.Zero;
        else
            velocity = destVelocity;
        return Utils.NewY(velocity, gravity) * Clock.FrameTime;
    }

    protected void Accelerate(float acceleration)
    {
        velocity = Mathx.MoveTowards(velocity, destVelocity, acceleration * Clock.FrameTime);
        if (velocity.Length() > maxMoveSpeed)
            velocity = Mathx.Normalize(velocity) * maxMoveSpeed;
    }

    private void refreshMoveSpeed() => destVelocity = Mathx.Normalize(destVelocity) * maxMoveSpeed;

    private void Step()
    {
        var step = NextStep();
        BodyController?.Move(step);
    }

    private void MoveOnGround(Vector3 offset) => BodyController?.Move(Utils.NewY(offset, gravity));

    /// <summary>Picks the strafing clips by where the fighter goes, seen from its body.</summary>
    private void BlendLegs()
    {
        if (m_SkillSeparateLowerBody)
            animator.SetBool(AnimationIDs.ABILITY_MOVE, true);
        var way = Object.DirectionToLocal(Mathx.Normalize(velocity));
        if (way == Vector3.Zero)
            return;
        animator.SetFloat(AnimationIDs.ROTATE_X, way.X);
        animator.SetFloat(AnimationIDs.ROTATE_Y, way.Z);
    }
}
