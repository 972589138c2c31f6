using Vyr.Battle.Actors;
using Vyr.Battle.Weapons;

namespace Vyr.Rendering;

/// <summary>The short, frequent effects of gunfire: muzzle flashes, shell cases, impacts and blood, pooled and frustum-culled.</summary>
public sealed class BattleFXMgr : Component
{
    private const int PerformancePoolSize = 10, BloodPoolSize = 5;

    private static Shader? highlightShader, ghostShader, fadeoutGhostShader;

    private readonly EccentricFXPool bloodHit = new() { PrefabPath = "Effects/Role_Hit_Flesh_big" };
    private readonly Dictionary<int, EccentricFXPool> m_PerformanceFXPoolDic = [];

    public static BattleFXMgr? Instance { get => field.OrNull(); private set; }

    public static Shader? HighlightShader => Find(ref highlightShader, "Dravlen/Characters/Highlighted Diffuse");
    public static Shader? GhostShader => Find(ref ghostShader, "Dravlen/Characters/Semi Visible");
    public static Shader? FadeoutGhostShader => Find(ref fadeoutGhostShader, "Dravlen/Characters/Semi Visible Fadeout");
    public static Shader? MapEnityShader => Shader.Find("Dravlen/Environment/Diffuse With Virtual Gloss Only(Opaque)");

    protected override void WhenCreated()
    {
        Instance = this;
        bloodHit.Init(BloodPoolSize);
    }

    protected override void WhenDestroyed()
    {
        highlightShader = ghostShader = fadeoutGhostShader = null;
        m_PerformanceFXPoolDic.Clear();
    }

    protected override void AfterFrame()
    {
        foreach (var pool in m_PerformanceFXPoolDic.Values)
            pool.Update();
        bloodHit.Update();
    }

    /// <summary>The impact of a shot at <paramref name="pos"/>, facing along the surface normal <paramref name="dir"/>.</summary>
    public void RaycastHit(SceneObject? parent, Vector3 pos, Vector3 dir, float amplitude, float duration,
        E_ProjectileType inProjectileType, int hitPerformance) => Impact(parent, pos, dir, hitPerformance);

    public void RaycastHit(int layer, Vector3 pos, Vector3 dir, float amplitude, float duration,
        E_ProjectileType inProjectileType, int hitPerformance) => Impact(null, pos, dir, hitPerformance);

    /// <summary>An impact without a performance shows nothing.</summary>
    public void RaycastHit(int layer, Vector3 pos, Vector3 dir, float amplitude, float duration) => Impact(null, pos, dir, 0);

    public void PlayMuzzleFX(WeaponGun gun, bool isOwner) =>
        PlayMuzzleFX(gun.LogicalData as GunData, gun.ShootPos, gun.ShootDir, gun.ShellPos, gun.ShellDir, isOwner);

    public void PlayMuzzleFX(GunData? gunData, Vector3 ShootPos, Vector3 ShootDir, Vector3 ShellPos, Vector3 ShellDir, bool isOwner)
    {
        if (gunData?.GunEffectConfig is not { } look)
            return;
        var showShell = isOwner || EffectThinning.Keeps();
        if (isOwner || IsGunFXVisible(ShootPos, ShootDir, ShellPos, ShellDir, ref showShell))
            getPoolByPerformanceId(look.Muzzle)?.Play(ShootPos, ShootDir, isOwner);
        if (showShell)
            getPoolByPerformanceId(look.Shellcase)?.Play(ShellPos, ShellDir, isOwner);
    }

    /// <summary>Hits that the local player deals or takes show in full, even off screen.</summary>
    public void Bleeding(Agent? attacker, Agent victim, Vector3 dir)
    {
        var isOwner = victim.agentLogicData is BattleHero || attacker.OrNull()?.agentLogicData is BattleHero;
        if (isOwner || IsInView(victim.ChestPosition))
            bloodHit.Play(victim.ChestPosition, dir, isOwner);
    }

    public void Bleeding(Vector3 pos, Vector3 dir, float amplitude, float duration)
    {
        if (IsInView(pos))
            bloodHit.Play(pos, dir, isOwner: false);
    }

    /// <summary>Whether the muzzle is in view. Clears <paramref name="showShell"/> when the ejection port is not.</summary>
    public bool IsGunFXVisible(Vector3 ShootPos, Vector3 ShootDir, Vector3 ShellPos, Vector3 ShellDir, ref bool showShell)
    {
        showShell = showShell && IsInView(ShellPos);
        return IsInView(ShootPos);
    }

    public bool IsGunFXVisible(WeaponGun gun, ref bool showShell) =>
        IsGunFXVisible(gun.ShootPos, gun.ShootDir, gun.ShellPos, gun.ShellDir, ref showShell);

    /// <summary>Fills the pool of a performance ahead of its first use.</summary>
    public void Prewarm(int performanceId) => getPoolByPerformanceId(performanceId);

    /// <summary>A boss's entrance is seen by a camera of its own, which flies about.</summary>
    internal static bool IsInView(Vector3 point)
    {
        if (BossSceneCamera.Playing != null)
            return true;
        Frustum.SetupCamera(GameCamera.Instance, Frustum.CameraFar);
        return Frustum.PointInFrustum(point) != Frustum.E_Location.Outside;
    }

    private void Impact(SceneObject? struck, Vector3 pos, Vector3 dir, int hitPerformance)
    {
        if (hitPerformance <= 0 || !IsInView(pos))
            return;
        getPoolByPerformanceId(hitPerformance)?.Play(pos, dir, isOwner: false);
        if (PrefabHelper.GetSoundNameByPerformanceId(hitPerformance) is { Length: > 0 } sound)
            BattleAudioManager.Instance?.SoundPlay(PrefabHelper.SoundPath(ImpactSounds.On(struck, sound)), pos, PrefabHelper.PerformanceVolume);
    }

    private EccentricFXPool? getPoolByPerformanceId(int performanceId)
    {
        if (performanceId < 1)
            return null;
        if (m_PerformanceFXPoolDic.TryGetValue(performanceId, out var pool))
            return pool;
        if (PrefabHelper.GetPrefabNameByPerformanceId(performanceId) is not { Length: > 0 } name)
            return null;
        pool = new() { PrefabPath = PrefabHelper.EffectPath(name) };
        pool.Init(PerformancePoolSize);
        return m_PerformanceFXPoolDic[performanceId] = pool;
    }

    private static Shader? Find(ref Shader? cached, string name) => cached = cached.OrNull() ?? Shader.Find(name);
}
