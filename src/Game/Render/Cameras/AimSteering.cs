// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using Vyr.App;
using Vyr.Battle;
using Vyr.Battle.Actors;

namespace Vyr.Rendering;

/// <summary>
/// Shifts the look-at offset of the <see cref="GameCameraCtrl"/> on its object ahead of a fighter who holds a rifle steady.
/// Distances and speeds count in <see cref="Config.lengthUnit"/>.
/// </summary>
public abstract class AimSteering : Component
{
    public AgentHuman? player;

    /// <summary>Seconds for which the aim must stay within <see cref="toleranceDegree"/>.</summary>
    public float startDelay = 2;
    public float toleranceDegree = 5;
    public float maxDistance = 30;
    public float tracingSpeed = 10, returnSpeed = 20;

    private GameCameraCtrl camera = null!;
    private bool isPanning;
    private float timeToCompare;
    private Vector3 dirToCompare;

    public virtual bool shouldMove => player?.logicalData is { } fighter
        && player.WeaponComponent?.GetCurrentWeapon() is { AnimationSlot: E_WeaponAssortedAnimationSlot.Rifle }
        && (fighter.IsFiring || fighter.IsAiming);

    protected virtual bool HasPlayer => player is { IsDestroyed: false };

    /// <summary>Normalized, because a fighter who has locked a target aims with the whole vector to it.</summary>
    protected virtual Vector3 AimDirection => Mathx.Normalize(player?.logicalData?.DestAimDir ?? Vector3.Zero);

    /// <summary>The fraction of <see cref="tracingSpeed"/> at which the view moves out now.</summary>
    protected virtual float SpeedFactor => 1;

    protected virtual void OnSteeringStarted() { }

    protected override void WhenStarted()
    {
        camera = Get<GameCameraCtrl>()!;
        if (camera.IsAlive() && HasPlayer)
            return;
        EngineLog.Error("Can not find GameCameraCtrl");
        Enabled = false;
    }

    protected override void AfterFrame()
    {
        if (isPanning)
            Steer();
        else
            WaitForSteadyAim();
    }

    private void WaitForSteadyAim()
    {
        if (!shouldMove || Mathx.Angle(AimDirection, dirToCompare) > toleranceDegree)
        {
            timeToCompare = Clock.GameTime;
            dirToCompare = AimDirection;
        }
        else if (Clock.GameTime - timeToCompare >= startDelay)
        {
            OnSteeringStarted();
            isPanning = true;
        }
    }

    private void Steer()
    {
        var isOutward = shouldMove;
        var speed = Config.lengthUnit * (isOutward ? tracingSpeed * SpeedFactor : returnSpeed);
        var goal = isOutward ? Config.lengthUnit * maxDistance : 0;
        var shift = camera.offset with { Y = 0 };
        var length = Mathx.MoveTowards(shift.Length(), goal, speed * Clock.FrameTime);
        isPanning = isOutward || length > 0;
        var direction = goal != 0 ? AimDirection : Mathx.Normalize(shift);
        camera.offset = (direction * length) with { Y = camera.offset.Y };
    }
}

/// <summary>Aim steering that eases in, and goes a distance of its own in each of four directions.</summary>
public class TargetCameraCtrl : AimSteering
{
    private const float SectorHalfAngle = 45;

    public float maxTopDistance = 30, maxDownDistance = 30, maxLeftDistance = 30, maxRightDistance = 30;

    /// <summary>Speed factor over the seconds since steering started.</summary>
    public Curve? tracingSpeedCurve;

    private readonly Dictionary<tempVector3Type, Vector3> tempVector3 = [];
    private float tracingStartTime;

    public enum tempVector3Type { top = 1, down, left, right }

    public static TargetCameraCtrl? instance { get => field.OrNull(); private set; }

    protected override float SpeedFactor => tracingSpeedCurve!.Evaluate(Clock.GameTime - tracingStartTime);

    protected override void WhenCreated() => instance = this;

    protected override void WhenStarted()
    {
        SetTempVector3();
        tracingSpeedCurve ??= Curve.EaseInOut(0, 0, 1, 1);
        base.WhenStarted();
    }

    protected override void OnSteeringStarted()
    {
        SetMaxDistance();
        tracingStartTime = Clock.GameTime;
    }

    public void SetTempVector3()
    {
        tempVector3.Clear();
        tempVector3[tempVector3Type.top] = -Mathx.Right;
        tempVector3[tempVector3Type.down] = Mathx.Right;
        tempVector3[tempVector3Type.left] = -Mathx.Forward;
        tempVector3[tempVector3Type.right] = Mathx.Forward;
    }

    public void SetMaxDistance()
    {
        ReadOnlySpan<float> distances = [maxTopDistance, maxDownDistance, maxLeftDistance, maxRightDistance];
        for (var i = 0; i < tempVector3.Count; i++)
        {
            var angle = Mathx.Angle(tempVector3[tempVector3Type.top + i], AimDirection);
            if (angle > SectorHalfAngle)
                continue;
            maxDistance = MathF.Abs(distances[i] * MathF.Cos(angle * Mathx.Deg2Rad));
            return;
        }
    }
}

/// <summary>Aim steering at an even speed, equally far in every direction.</summary>
public class PveTargetCameraCtrl : AimSteering
{
    public static PveTargetCameraCtrl? instance { get => field.OrNull(); private set; }

    protected override void WhenCreated() => instance = this;
}
