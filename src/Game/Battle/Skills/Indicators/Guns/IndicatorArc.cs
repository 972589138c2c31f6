using Vyr.App;
using Vyr.Battle.Weapons;

namespace Vyr.Battle.Skills;

/// <summary>The spread of a gun as an arc at its range; with aim assist on, also the assist's sector and the line of the shot.</summary>
public sealed class IndicatorArc : Indicator
{
    /// <summary>Degrees.</summary>
    public const float MINIMAL_ARC_ANGLE = 10;

    public FanOrArc rangeArc = null!;
    public FanOrArc assistAimSector = null!;
    public LineRenderer assistAimLine = null!;

    // The line's colours while an enemy is locked.
    public Color AssistAimLine_LockStart;
    public Color AssistAimLine_LockEnd;

    /// <summary>Metres added to the gun's range.</summary>
    public float rangeOffset = 1;

    private Color AssistAimLine_NormalStart;
    private Color AssistAimLine_NormalEnd;
    private bool knowsNormalColors;

    // What the arcs were last sized for.
    private float fireRange;
    private float dispersion;

    private float Reach => fireRange + rangeOffset;

    public override void Init(WeaponBase weapon)
    {
        parent = weapon as WeaponGun;
        if (parent is not WeaponGun gun)
            return;
        // Not at creation: the cache may hand the indicator out before it was ever active.
        if (!knowsNormalColors)
        {
            AssistAimLine_NormalStart = assistAimLine.StartColor;
            AssistAimLine_NormalEnd = assistAimLine.EndColor;
            knowsNormalColors = true;
        }
        fireRange = gun.FireRange;
        dispersion = gun.Dispersion;
        rangeArc.SetRange(Reach, dispersion);
        assistAimSector.SetRange(Reach, gun.AssitAimAngle);
        ShowAssist(gun);
    }

    public override void Detect(Vector3 direction) => Detect(direction, direction);

    public override void Detect(Vector3 direction, Vector3 assistDir)
    {
        if (Utils.IsTooSmall(direction) || Utils.IsTooSmall(assistDir) || parent is not WeaponGun { Owner: { } owner } gun)
            return;
        FollowGunValues(gun);
        var feet = owner.Position;
        rangeArc.Object.SetPose(feet, Mathx.LookRotation(direction));
        if (!ShowAssist(gun))
            return;

        var isLocked = owner.Target.IsAlive();
        assistAimLine.StartColor = isLocked ? AssistAimLine_LockStart : AssistAimLine_NormalStart;
        assistAimLine.EndColor = isLocked ? AssistAimLine_LockEnd : AssistAimLine_NormalEnd;
        assistAimLine.SetPoints([feet, feet + Mathx.Normalize(direction) * Reach]);
        assistAimSector.Object.SetPose(feet, Mathx.LookRotation(assistDir));
    }

    private bool ShowAssist(WeaponGun gun)
    {
        var assists = gun.AssitAimAngle > 0 && SystemSettings.instance.WeakEnemyLockState;
        assistAimLine.Object.SetActive(assists);
        assistAimSector.Show(assists);
        return assists;
    }

    private void FollowGunValues(WeaponGun gun)
    {
        if (gun.FireRange != fireRange)
        {
            fireRange = gun.FireRange;
            rangeArc.SetRadius(Reach);
            assistAimSector.SetRadius(Reach);
        }
        if (gun.Dispersion == dispersion)
            return;
        dispersion = gun.Dispersion;
        rangeArc.SetAngle(Math.Max(dispersion, MINIMAL_ARC_ANGLE));
    }
}
