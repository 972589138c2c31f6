using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Weapons;

/// <summary>What all shots have in common. The fire rules themselves are in <see cref="WeaponGun"/> and its subclasses.</summary>
public abstract partial class WeaponBase
{
    /// <summary>The full spread angle before recoil, in degrees.</summary>
    protected float dispersion;

    /// <summary>Rewritten for every shot.</summary>
    public ProjectileSettings projectileSettings { get; } = new();

    public virtual bool IsOutOfLoad { get; set; }
    public virtual Vector3 ShootPos => Object.Position;
    public virtual Vector3 ShootDir => Vector3.Zero;
    public virtual float Dispersion => Math.Min(dispersion, GlobalVarCfgMgr.WEAPON_RECOIL_MAX);
    public virtual float FireSpeed => projectileSettings.speed;
    public float FireRange => projectileSettings.attackRange;

    // Hooks for the kinds of gun; a plain weapon neither aims nor fires.
    public virtual void ResetProjectile() { }
    public virtual void ShowAimming(bool show) { }
    public virtual void StopAutoFire() { }
    public virtual void Aim(Vector3 direction) { }
    public virtual bool Fire(Vector3 direction, float directionMagnitude) => false;
    public virtual void SpawnProjectile(Vector3 fromPos, Vector3 direction, float directionMagnitude) { }

    public void FireShakeCamera() => GameCamera.Instance?.Shake(projectileSettings.shakeAmplitude, projectileSettings.shakeDuration);

    public void PlaySoundFire(AudioClip?[]? sounds)
    {
        if (Owner is { IsVisible: true } owner)
            SourceSounds.Play(audioComponent, SourceSounds.PickRandom(sounds), owner.IsOwner);
    }

    /// <summary>Null for an unknown id, which leaves the settings as they were.</summary>
    public ProjectileSettings? ModifyProjectile(int projectileID) =>
        ProjectileSettings.FindRow(projectileID) is { } row ? ModifyProjectile(row) : null;

    public ProjectileSettings ModifyProjectile(ProjectileVo projectileConfig)
    {
        projectileSettings.TakeGun((GunData)weaponData, projectileConfig, ShootPos);
        return projectileSettings;
    }

    /// <summary>Completes the settings for one shot.</summary>
    public void ModifyLaunchParam(Vector3 direction, float ratio = 1)
    {
        var settings = projectileSettings;
        var isLobbed = settings.projectileType == E_ProjectileType.Grenade;
        settings.launchPos = ShootPos;
        settings.launchDirection = isLobbed ? ProjectileSettings.Elevate(direction, settings.launchAngle) : direction;
        settings.emitLight = Owner is { IsOwner: true };
    }
}
