using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Rendering;

namespace Vyr.Battle.Weapons;

/// <summary>A gun with one continuous flame effect. Each of its shots is a hitscan instead of a projectile.</summary>
public sealed class WeaponFlameGun : WeaponGun
{
    private readonly RaycastHits m_Caster = new();
    private bool m_IsFiring;
    private Light? m_GunLight;
    private float m_LightIntensity;
    private ParticleSystem? m_MainPS;
    private int m_ProjectileHitMask;
    private SceneObject? m_flameEffect;

    public override Vector3 RandomizedShootDir => ShootDir;

    public override void Initialize(AgentHuman? actor, Weapon weaponData)
    {
        base.Initialize(actor, weaponData);
        m_ProjectileHitMask = projectileSettings.colliderMask | projectileSettings.triggerMask;
        m_flameEffect = BattleDataMgr.instance?.cache?.GetSceneEffect(projectileSettings.entityPath);
        if (m_flameEffect == null)
            return;
        m_flameEffect.SetActive(false);
        Utils.ResetTransformation(m_flameEffect);
        m_GunLight = m_flameEffect.Find("Lamplight")?.Get<Light>();
        m_LightIntensity = m_GunLight?.Intensity ?? 0;
        m_MainPS = m_flameEffect.Find("Base_Fire")?.Get<ParticleSystem>();
        foreach (var flame in m_MainPS?.Object.GetAllInChildren<ParticleSystem>(includeInactive: true) ?? [])
            flame.CollisionMask = projectileSettings.colliderMask;
    }

    public override void Recycle()
    {
        StopFlame();
        // The effect's next gun reads the light's intensity from it.
        m_GunLight.OrNull()?.Intensity = m_LightIntensity;
        if (m_flameEffect.IsAlive())
            BattleDataMgr.instance?.cache?.ReturnWithPath(projectileSettings.entityPath, m_flameEffect);
        m_flameEffect = null;
        m_GunLight = null;
        m_MainPS = null;
    }

    protected override void EachFrame() => m_flameEffect.OrNull()?.SetPose(ShootPos, Shoot.Rotation);

    protected override void WhenDisabled() => StopFlame();

    public override bool Fire(Vector3 direction, float directionMagnitude)
    {
        SpendBullet();
        SpawnProjectile(ShootPos, direction, directionMagnitude);
        return true;
    }

    public override void SpawnProjectile(Vector3 fromPos, Vector3 direction, float directionMagnitude)
    {
        direction = OrShootDir(direction);
        if (Owner is not { logicalData: null or { IsFiring: true } } owner || IsOutOfView(fromPos, direction) || !IsVisible)
        {
            StopFlame();
            return;
        }
        var settings = projectileSettings;
        ModifyLaunchParam(direction);
        StartFlame();
        ShotCast.Sweep(m_Caster, owner.ChestPosition, direction, settings.attackRange, settings.projectileWidth, m_ProjectileHitMask);
        var penetration = gunInfo?.MaxPassDamage ?? 0;
        ProjectileManager.Instance?.ProjectileCollisionDetect(owner, settings, m_Caster, E_SkillTargetCamp.Enemy, penetration);
    }

    public override void ShowAimming(bool show)
    {
        if (!show)
            StopFlame();
    }

    public override void StopAutoFire() => StopFlame();

    private void StartFlame()
    {
        if (m_IsFiring)
            return;
        m_IsFiring = true;
        m_flameEffect.OrNull()?.Get<HostileTint>()?.Apply(LooksHostile);
        m_flameEffect.OrNull()?.SetActive(true);
        if (m_MainPS.OrNull() is { Object.ActiveInTree: true } flame)
            flame.Play();
        m_GunLight?.Intensity = m_LightIntensity;
        audioComponent?.Loop = true;
        PlaySoundFire(soundsInfo.soundFire);
    }

    private void StopFlame()
    {
        if (!m_IsFiring)
            return;
        m_IsFiring = false;
        m_MainPS.OrNull()?.Stop();
        m_GunLight?.Intensity = 0;
        audioComponent?.Loop = false;
        audioComponent?.Stop();
    }
}
