// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Globalization;
using Vyr.Tables;

namespace Vyr.Rendering;

/// <summary>A camera whose field of view, offset and angles come from the row of the table "cameraPosition" that bears its name.</summary>
public class CameraPlugin : Component
{
    /// <summary>A lock value that leaves its coordinate or angle as it is.</summary>
    private const float Keep = -1;
    private const float NoReset = -1;

    /// <summary>The offset along the camera's right, up and back axes.</summary>
    public Vector3 lockPosition;
    public float lockPositionLerp = 1;
    public Vector3 lockRotation;
    public float lockRotationLerp = 1;

    /// <summary>Whether it follows <see cref="mTargetPosition"/>.</summary>
    public bool _bStart;

    private float m_fResetTime, m_fResetTick;

    public static SceneObject? mTargetPosition { get => field.OrNull(); set; }

    protected override void WhenStarted()
    {
        if (Csv.Get("cameraPosition")?.FindByKey(Name) is not { } row)
            return;
        lockPosition = ParseVector(row.QueryString("position"));
        lockPositionLerp = row.QueryInt("posLerp");
        lockRotation = ParseVector(row.QueryString("rotation"));
        lockRotationLerp = row.QueryInt("rotationLerp");
        Get<Camera>()?.FieldOfView = row.QueryInt("fieldView");
    }

    protected override void EachFrame()
    {
        if (!_bStart)
            return;
        if (m_fResetTime > 0)
            m_fResetTick = Math.Min(m_fResetTick + Clock.FrameTime, m_fResetTime);
        UpdatePosition(Clock.FrameTime * lockPositionLerp);
        UpdateRotation(Clock.FrameTime * lockRotationLerp);
        if (m_fResetTime <= m_fResetTick)
            m_fResetTime = NoReset;
    }

    /// <summary>The interpolation factor: a running reset overrides the table's rate, so the first frame goes all the way.</summary>
    public float CalcResetTime(float fLerp)
    {
        if (m_fResetTime < 0)
            return fLerp;
        return m_fResetTick >= m_fResetTime ? 1 : m_fResetTick / m_fResetTime;
    }

    public void UpdatePosition(float fLerp)
    {
        if (mTargetPosition is not { } target)
            return;
        var goal = target.Position + Object.DirectionToWorld(lockPosition with { Z = -lockPosition.Z });
        Object.Position = Mathx.Lerp(Object.Position, Unlocked(lockPosition, goal, Object.Position), CalcResetTime(fLerp));
    }

    public void UpdateRotation(float fLerp)
    {
        var goal = Mathx.Euler(Unlocked(lockRotation, lockRotation, Object.Euler));
        Object.Rotation = Mathx.Lerp(Object.Rotation, goal, CalcResetTime(fLerp));
    }

    private static Vector3 Unlocked(Vector3 locks, Vector3 goal, Vector3 current) =>
        Vector3.ConditionalSelect(Vector3.Equals(locks, new Vector3(Keep)), current, goal);

    private static Vector3 ParseVector(string text) =>
        new(Array.ConvertAll(text.Trim('{', '}').Split(','), number => float.Parse(number, CultureInfo.InvariantCulture)));
}
