using Vyr.Battle.Actors;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Weapons;

/// <summary>A scene gun: it knows its muzzle, sounds and spread, and turns one trigger pull into one launch.</summary>
public partial class WeaponGun : WeaponBase
{
    /// <summary>Where the shell cases leave.</summary>
    public SceneObject? transformShell;

    public SoundsInfo soundsInfo = new();

    /// <summary>Degrees that each shot of a burst adds to the spread.</summary>
    protected float recoilDispersion;

    protected GunData? gunInfo;

    private float fireSpeed, reloadSpeed;
    private SceneObject? transformShot;

    /// <summary>The direction that the last local shot took.</summary>
    public Vector3 testDir { get; private set; }

    public uint ID => weaponData.Id;
    public int GunID => WeaponEffectId;
    public WeaponType GunType => WeaponType;
    public uint Capasity => gunInfo?.Magazine ?? 0;
    public string Icon => weaponData.IconId.ToString();
    public int BulletsRemain => gunInfo?.BulletsRemain ?? 0;
    public float ReloadSpeed => reloadSpeed;
    public override float FireSpeed => fireSpeed;
    public override bool IsOutOfLoad => BulletsRemain < 1;

    /// <summary>The muzzle.</summary>
    public SceneObject Shoot => transformShot ?? Object;

    public override Vector3 ShootPos => Shoot.Position;
    public override Vector3 ShootDir => Shoot.Forward;
    public Vector3 ShellPos => (transformShell ?? Object).Position;
    public Vector3 ShellDir => (transformShell ?? Object).Forward;

    public int AssitAimAngle => Look?.AssistAimSector ?? 0;
    public float PanningTopTolerance => Look?.PanningTopTolerance ?? 0;
    public float PanningDownTolerance => Look?.PanningDownTolerance ?? 0;
    public float PanningLeftTolerance => Look?.PanningLeftTolerance ?? 0;
    public float PanningRightTolerance => Look?.PanningRightTolerance ?? 0;
    public float PanningAngleTolerance => Look?.PanningAngleTolerance ?? 0;
    public float PanningDelay => Look?.PanningDelay ?? 0;
    public float PanningTracingSpeed => Look?.PanningTracingSpeed ?? 0;
    public float PanningReturnSpeed => Look?.PanningReturnSpeed ?? 0;

    public override bool IsAlive => Owner is { IsAlive: true };
    public override bool IsVisible => Renderer is { isVisible: true };
    public override bool IsInvulnerable => throw HasNoBody();
    public override Vector3 ChestPosition => throw HasNoBody();

    private GunEffectVo? Look => gunInfo?.GunEffectConfig;

    public override void Initialize(AgentHuman? actor, Weapon weaponData)
    {
        base.Initialize(actor, weaponData);
        gunInfo = weaponData as GunData;
        if (gunInfo?.GunEffectConfig == null)
            return;
        fireSpeed = gunInfo.FireSpeed;
        reloadSpeed = gunInfo.ReloadSpeed;
        dispersion = gunInfo.InitDispersion;
        recoilDispersion = gunInfo.RecoilDispersion;
        transformShot = Object.FindDeep("Shoot");
        ResetProjectile();
    }

    public override void ShowModel(bool show) => Renderer?.Show(show);
    public override bool IsEnemy(Agent? target) => Owner?.IsEnemy(target) ?? false;
    public override void KnockDown(AgentHuman? humanAttacker, Vector3 direction) => throw HasNoBody();

    /// <summary>Undoes a projectile that a skill swapped in.</summary>
    public override void ResetProjectile() => ModifyProjectile(Look?.Projectile ?? 0);

    /// <summary>Only the sound; the room server refills the magazine.</summary>
    public void Reload() => SourceSounds.PlayOnce(audioComponent, soundsInfo.soundReload, Owner is { IsOwner: true });

    private static NotImplementedException HasNoBody() => new("A gun has no body of its own.");

    [Authored]
    public sealed class SoundsInfo
    {
        public AudioClip? soundShow;

        /// <summary>Each shot plays one at random.</summary>
        public AudioClip?[] soundFire = [];

        public AudioClip? soundNoAmmo, soundReload, soundClipEmpty;
    }
}
