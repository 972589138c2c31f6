namespace Vyr.Rendering;

// Aim panning: while the aim holds steady, the view moves ahead of it.
public partial class GameCamera
{
    private const float RunInSpeedWithoutCurve = 5;
    private const float ReturnedDistance = 0.1f;

    /// <summary>Speed factor after the run-in, by the angle between offset and destination as a share of 180°.</summary>
    public Curve? PannigRotateCurve;

    /// <summary>Speed factor over the run-in, from 0 to 1.</summary>
    public Curve? PanningToDestCurve;

    /// <summary>Metres a second after the run-in.</summary>
    public float MaxAngleVelocity = 25;

    /// <summary>Length of the run-in in seconds.</summary>
    public float PanningToDestTime = 3;

    private float m_ReturnSpeed, m_PanningDelay, m_TracingSpeed, m_ToleranceDist, m_ToleranceAngle, m_RefTime;
    private bool m_PanningOn, m_PanningStart;
    private int m_PanningTimerID = NoTimer;
    private Vector3 m_RefDirection, m_DestDirection;
    private float panningTime;
    private Vector3 targetPanningOffset;
    private Vector3 panVelocity;

    /// <summary>How far the panning has moved the view by now. The rest of the view's way is the fighter's own.</summary>
    public Vector3 PannedBy { get; private set; }

    /// <summary>Called every frame while the player aims.</summary>
    public void StartPanning(
        float angleTolerance, float panningDelay, float tracingSpeed, float returnSpeed, Vector3 destDir, float panningDist)
    {
        if (!targetPlayer.IsAlive())
            return;
        m_ReturnSpeed = returnSpeed;
        m_PanningDelay = panningDelay;
        m_TracingSpeed = tracingSpeed;
        m_ToleranceDist = panningDist;
        m_ToleranceAngle = angleTolerance;
        m_DestDirection = destDir;
        m_PanningOn = true;
        if (m_PanningTimerID != NoTimer)
            return;
        m_PanningStart = false;
        m_RefTime = Clock.RealTime;
        m_PanningTimerID = ActionTimer.timer.AddTimer(0, OnFramePanning);
    }

    public void StopPanning() => m_PanningOn = false;

    public void OnFramePanning()
    {
        if (!targetPlayer.IsAlive())
            return;
        if (!m_PanningStart)
            WaitForSteadyAim();
        else if (m_PanningOn)
            PanOut();
        else
            PanBack();
        if (!m_PanningOn && !m_PanningStart)
            RemoveTimer(ref m_PanningTimerID);
    }

    private void WaitForSteadyAim()
    {
        if (!m_PanningOn || Mathx.Angle(m_DestDirection, m_RefDirection) > m_ToleranceAngle)
        {
            m_RefDirection = m_DestDirection;
            m_RefTime = Clock.RealTime;
        }
        else if (Clock.RealTime - m_RefTime >= m_PanningDelay)
        {
            panningTime = 0;
            m_PanningStart = true;
        }
    }

    private void PanOut()
    {
        var isRunIn = panningTime < PanningToDestTime;
        if (isRunIn)
            panningTime += Clock.FrameTime;
        var destination = m_DestDirection * m_ToleranceDist;
        var speed = isRunIn
            ? PanningToDestCurve?.Evaluate(panningTime / PanningToDestTime) * m_TracingSpeed ?? RunInSpeedWithoutCurve
            : (PannigRotateCurve?.Evaluate(Mathx.Angle(targetPanningOffset, destination) / 180) ?? 1) * MaxAngleVelocity;
        var velocity = Mathx.Normalize(destination - targetPanningOffset) * speed;
        targetPanningOffset += velocity * Clock.FrameTime;
        if (Vector3.Dot(Mathx.Normalize(destination - targetPanningOffset), Mathx.Normalize(velocity)) <= 0)
            targetPanningOffset = destination;
        if (targetPanningOffset.Length() > m_ToleranceDist)
            targetPanningOffset = Mathx.Normalize(targetPanningOffset) * m_ToleranceDist;
    }

    private void PanBack()
    {
        panningTime = 0;
        m_PanningStart = targetPanningOffset.Length() > ReturnedDistance;
        // The step stops at zero: a long one would swing from side to side and never come close enough.
        targetPanningOffset = m_PanningStart
            ? Mathx.MoveTowards(targetPanningOffset, Vector3.Zero, m_ReturnSpeed * Clock.FrameTime)
            : Vector3.Zero;
    }
}
