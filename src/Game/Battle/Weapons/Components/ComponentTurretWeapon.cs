using Vyr.Battle.Actors;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Weapons;

/// <summary>A turret's built-in gun. Its firing animation pulls the trigger.</summary>
public sealed class ComponentTurretWeapon : CBehaviourBase
{
    private const float GroundProbeDistance = 3;

    public SceneObject? transformShot, transformShell;
    public WeaponGun.SoundsInfo soundsInfo = new();

    private AudioSource? audioComponent;

    public AgentTurret Owner { get; set; } = null!;
    public GunData? weaponData { get; private set; }

    /// <summary>Null until the first shot.</summary>
    public ProjectileSettings? projectileSettings { get; set; }

    public Vector3 ShootPos => (transformShot ?? Object).Position;
    public Vector3 ShootDir => (transformShot ?? Object).Forward;
    public Vector3 ShellPos => (transformShell ?? Object).Position;
    public Vector3 ShellDir => (transformShell ?? Object).Forward;

    public override void Activate()
    {
        base.Activate();
        Owner = Get<AgentTurret>()!;
        audioComponent = Object.GetOrAdd<AudioSource>();
        weaponData = (Owner.agentLogicData as Character)?.EquippedWeapons?.CurrentGunInfo;
    }

    /// <summary>Animation event.</summary>
    public void OnFire() => Fire(ShootDir, 1);

    public void Fire(Vector3 direction, float directionMagnitude)
    {
        if (weaponData == null)
            return;
        BattleFXMgr.Instance?.PlayMuzzleFX(weaponData, ShootPos, ShootDir, ShellPos, ShellDir, isOwner: false);
        PlaySoundFire(soundsInfo.soundFire);
        SpawnProjectile(ShootPos, direction, directionMagnitude);
    }

    public void SpawnProjectile(Vector3 fromPos, Vector3 direction, float magnitude)
    {
        ModifyProjectile(weaponData?.GunEffectConfig?.Projectile ?? 0);
        if (projectileSettings is not { } settings)
            return;
        if (direction == Vector3.Zero)
            direction = ShootDir;
        if (!Owner.IsOwner && EngineUtil.OutOfCamera(fromPos, direction, settings.attackRange))
            return;
        ModifyLaunchParam(direction, magnitude);
        ProjectileManager.Instance?.SpawnProjectile(Owner, settings, doVisibleTest: false);
    }

    /// <summary>Null for an unknown id, which leaves the settings as they were.</summary>
    public ProjectileSettings? ModifyProjectile(int projectileID) =>
        ProjectileSettings.FindRow(projectileID) is { } row ? ModifyProjectile(row) : null;

    public ProjectileSettings ModifyProjectile(ProjectileVo projectileConfig)
    {
        projectileSettings ??= new();
        projectileSettings.TakeGun(weaponData!, projectileConfig, ShootPos);
        return projectileSettings;
    }

    /// <summary>A grenade is lobbed to <paramref name="ratio"/> of the range.</summary>
    public void ModifyLaunchParam(Vector3 direction, float ratio)
    {
        if (projectileSettings is not { } settings)
            return;
        settings.launchDirection = direction;
        settings.launchPos = ShootPos;
        settings.emitLight = Owner.IsOwner;
        if (settings.projectileType != E_ProjectileType.Grenade)
            return;
        settings.launchDirection = ProjectileSettings.Elevate(direction, settings.launchAngle);
        settings.launchDistance = settings.attackRange * ratio;
        if (!Physics.RayCast(settings.launchPos, -Mathx.Up, out var ground, GroundProbeDistance, CollisionUtil.Default))
            return;
        var angle = settings.launchAngle * Mathx.Deg2Rad;
        var fall = MathF.Tan(angle) * settings.launchDistance + ground.Distance;
        settings.launchTime = MathF.Sqrt(2 * fall / MathLib.Gravity_Magnitude);
        settings.speed = settings.launchDistance / (MathF.Cos(angle) * settings.launchTime);
    }

    public void PlaySoundFire(AudioClip?[]? sounds)
    {
        if (Owner.IsVisible)
            SourceSounds.Play(audioComponent, SourceSounds.PickRandom(sounds), Owner.IsOwner);
    }
}
