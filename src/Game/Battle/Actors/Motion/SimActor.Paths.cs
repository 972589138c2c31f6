/*
 * Works out where a timed move should be by now and gives the controller the difference, so that
 * walls still count. UpdateMovement calls Chase or Displace, and a chase goes first. A
 * displacement runs on game time and measures each step from the offset it asked for last. A chase
 * runs on real time and measures from the actual position, so it makes up for steps that were
 * blocked.
 */
namespace Vyr.Battle.Actors;

/// <summary>Timed moves: the displacement of a dodge, and the path on which a remote fighter catches up with the server.</summary>
public partial class SimActor
{
    /// <summary>
    /// A share of the duration: 1.5 s end at 1.485 s, and the sliver of way that is left is not
    /// walked.
    /// </summary>
    private const float DisplaceEnd = 0.99f;
    private const float ChaseArrivalMetres = 0.01f;

    /// <summary>Metres.</summary>
    public float DisplaceDistance = 6;

    /// <summary>Seconds.</summary>
    public float DisplaceDuration = 1.5f;

    /// <summary>How much of a displacement's way is covered at each share of its time.</summary>
    public Curve rollCurve = Curve.EaseInOut(0, 0, 1, 1);

    private Vector3 m_DisplaceDir;
    /// <summary>
    /// The offset from the start that was asked for so far, not the way really covered.
    /// </summary>
    private Vector3 lastDisplace;
    private double m_DisplaceStartTime;

    private bool m_IsChasingPath;
    private float m_ChasingTime;
    private double m_StartChasingTime;
    private Vector3 m_StartChasingPos;
    private Vector3 m_ChasingTurnPos;
    private Vector3 m_ChasingDestPos;

    public bool IsDisplace { get; set; }

    public void StartDisplace(Vector3 dir, float distance, float duration)
    {
        IsDisplace = true;
        DisplaceDistance = distance;
        DisplaceDuration = duration;
        m_DisplaceDir = Mathx.Normalize(dir);
        m_DisplaceStartTime = Clock.PreciseGameTime;
        lastDisplace = Vector3.Zero;
        velocity = Vector3.Zero;
        // Only Step uses this speed, and during a displacement Step runs just when a skill moves
        // the fighter as well.
        destVelocity = m_DisplaceDir * maxMoveSpeed * 2;
    }

    public void StopDisplace()
    {
        IsDisplace = false;
        lastDisplace = Vector3.Zero;
        // Displace sets this flag again with every step, so it has to be cleared together with the
        // local one.
        logicCharacter?.IsDisplace = false;
    }

    /// <summary>Replaces a running chase. With the turn point on the end point the path is straight.</summary>
    public void StartChasingWithBezierPath(float chasingTime, Vector3 startPos, Vector3 turnPos, Vector3 destPos)
    {
        m_IsChasingPath = true;
        m_ChasingTime = chasingTime;
        m_StartChasingTime = Clock.PreciseRealTime;
        m_StartChasingPos = startPos;
        m_ChasingTurnPos = turnPos;
        m_ChasingDestPos = destPos;
    }

    public void StopChasing() => m_IsChasingPath = false;

    private void Chase()
    {
        // A time of zero or less would break the division below, so such a chase ends without a
        // move. Within a centimetre the goal counts as reached.
        if (m_ChasingTime <= 0 || Vector3.Distance(Position, m_ChasingDestPos) < ChaseArrivalMetres)
        {
            StopChasing();
            return;
        }
        // Capped, so that a late frame ends on the goal: 0.3 s into a chase of 0.2 s gives 1, not
        // 1.5.
        var t = Math.Min((float)(Clock.PreciseRealTime - m_StartChasingTime) / m_ChasingTime, 1);
        var point = m_ChasingTurnPos == m_ChasingDestPos
            ? MathLib.LinearBezierCurve(m_StartChasingPos, m_ChasingDestPos, t)
            : MathLib.QuadraticBezierCurves(t, [m_StartChasingPos, m_ChasingTurnPos, m_ChasingDestPos]);
        // Here velocity holds this frame's way in metres, not a speed; BlendLegs needs only its
        // direction. The height is dropped because MoveOnGround puts gravity there.
        velocity = Utils.NewY(point - Position, 0);
        MoveOnGround(velocity);
        if (t >= 1)
            StopChasing();
    }

    /// <summary>False once the displacement is over.</summary>
    private bool Displace()
    {
        if (!Utils.IsTooSmall(m_DisplaceDir))
            Object.Rotation = Damp(Object.Rotation, Mathx.LookRotation(m_DisplaceDir));
        // No duration counts as over at once, which also avoids dividing by zero.
        var t = DisplaceDuration > 0 ? (float)(Clock.PreciseGameTime - m_DisplaceStartTime) / DisplaceDuration : 1;
        if (t >= DisplaceEnd)
        {
            StopDisplace();
            return false;
        }
        // With the default curve and 6 m, half the time gives 3 m from the start. If 2.9 m were
        // asked for before, this step is 0.1 m.
        var offset = m_DisplaceDir * (rollCurve.Evaluate(t) * DisplaceDistance);
        MoveOnGround(offset - lastDisplace);
        lastDisplace = offset;
        if (logicCharacter is { } fighter)
        {
            // Reported after the move, so that velocity and position are those of this step.
            fighter.IsDisplace = true;
            fighter.DispaceDir = BodyController?.Velocity ?? Vector3.Zero;
            fighter.DispacePos = Position;
        }
        return true;
    }
}
