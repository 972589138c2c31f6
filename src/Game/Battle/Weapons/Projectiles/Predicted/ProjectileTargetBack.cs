/*
 * Flies a shot out and back by steering towards m_TargetPos, which is first the planned end and
 * then the launch position. Each Advance picks one action from the distance left: Travel moves,
 * TurnAround handles the first arrival, and EndAtHome the second. TurnAround casts the
 * performance, reports the planned hit and starts the pause, which Travel waits out before the way
 * back. The thrower gets its Recover action once, when the return starts or at the latest at home.
 */
using Vyr.Battle.Actors;
using Vyr.Controls;

namespace Vyr.Battle.Weapons;

/// <summary>A boomerang on a line: it flies out to its planned end, pauses, and comes back to where it was launched.</summary>
public sealed class ProjectileTargetBack : Projectile
{
    private const float ArrivalDistance = 0.1f;

    /// <summary>The largest change of velocity in one physics step.</summary>
    public float m_Acceleration = 20;

    /// <summary>Real seconds at the far point.</summary>
    public float m_WaitDuration = 0.2f;

    private readonly List<RayHit> m_PassThroughHits = [];
    private bool hitted, m_IsReachTarget, m_IsChangedState;
    private Vector3 m_TargetPos, m_CurrentVec;
    private double m_StartWaitTime;
    private LineRenderer m_LineRenderer = null!;

    public override void Init(Agent? actor, Vector3 pos, Vector3 dir, ProjectileSettings projectileSettings, float flyTime, bool emitLight)
    {
        base.Init(actor, pos, dir, projectileSettings, flyTime, emitLight);
        Predicate(pos, settings.attackRange, m_PassThroughHits);
        hitted = m_IsReachTarget = m_IsChangedState = false;
        m_CurrentVec = Vector3.Zero;
        m_LineRenderer = Object.GetOrAdd<LineRenderer>();
        m_LineRenderer.SetPoints([settings.launchPos, settings.launchPos]);
        m_LineRenderer.StartColor = m_LineRenderer.EndColor = Color.Gray;
        m_TargetPos = settings.launchPos + Direction * HitDistance;
    }

    public override void Advance()
    {
        if (hitted)
            return;
        // Height is left out, so arrival is judged on the ground plane and the steering never
        // changes the projectile's height.
        var offset = Utils.NewY(m_TargetPos - Position, 0);
        // A shot without speed could never arrive, so it skips Travel: it turns around in one step
        // and ends in the next.
        if (offset.Length() > ArrivalDistance && settings.speed > 0)
            Travel(offset);
        else if (m_IsReachTarget)
            EndAtHome();
        else
            TurnAround();
    }

    public override bool IsFinished() => hitted;

    private void Travel(Vector3 offset)
    {
        if (m_IsReachTarget)
        {
            if (Clock.PreciseRealTime - m_StartWaitTime < m_WaitDuration)
                return;
            ReleaseThrower();
        }
        Steering.Steer(ref m_CurrentVec, Steering.Arrive(offset, settings.speed), m_Acceleration, settings.speed);
        Position += m_CurrentVec * Clock.FrameTime;
        m_LineRenderer.SetPoint(1, Position);
    }

    private void TurnAround()
    {
        m_IsReachTarget = true;
        m_TargetPos = settings.launchPos;
        m_StartWaitTime = Clock.PreciseRealTime;
        Arrive();
    }

    private void EndAtHome()
    {
        // A throw straight into a wall has no way back on which to do it.
        ReleaseThrower();
        hitted = true;
    }

    private void ReleaseThrower()
    {
        // Both Travel and EndAtHome come here, and Travel does so on every step of the return, so
        // the flag keeps the action from being queued again.
        if (m_IsChangedState || Owner is not { } owner)
            return;
        m_IsChangedState = true;
        var action = AgentActionFactory.Create<AgentActionChangeAbilityState>();
        action.State = PlayerActionState.ActionState.Recover;
        owner.ActionAdd(action);
    }
}
