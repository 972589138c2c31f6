using Vyr.Battle.Actors;
using Vyr.Battle.Flow;

namespace Vyr.Battle.Weapons;

/// <summary>
/// Launches, advances and retires all projectiles of a battle. They are presentation only: damage is the room server's decision.
/// </summary>
[Rank(Step = StepRank.Projectiles)]
public sealed partial class ProjectileManager : Component
{
    // In launch order.
    private readonly List<Projectile> activeProjectiles = [];

    // A hit receiver may stop projectiles while the list is being walked; then they are only marked.
    private bool isAdvancing;

    public static ProjectileManager? Instance { get => field.OrNull(); private set; }

    public IReadOnlyList<Projectile> ActiveProjectiles => activeProjectiles;

    protected override void WhenCreated()
    {
        Instance = this;
        m_DelayCallPool.Init(DelayCallPoolSize);
    }

    protected override void WhenDestroyed() => activeProjectiles.Clear();

    protected override void EachStep()
    {
        AdvanceAll();
        for (var i = activeProjectiles.Count - 1; i >= 0; i--)
        {
            var projectile = activeProjectiles[i];
            if (projectile.IsAlive() && !projectile.ForceStop && !projectile.IsFinished())
                continue;
            activeProjectiles.RemoveAt(i);
            ReturnProjectile(projectile);
        }
        CastDuePerformances();
    }

    /// <summary>With <paramref name="doVisibleTest"/>, another fighter's shot that stays out of view is not launched.</summary>
    public void SpawnProjectile(Agent? inActor, ProjectileSettings inSettings, bool doVisibleTest)
    {
        var launcher = Object.GetOrAdd<ComponentProjectileLauncher>();
        if (inSettings.projectilesNum >= 1)
        {
            launcher.SpawnMulti(inActor, inSettings, activeProjectiles);
            return;
        }
        var reach = inSettings.attackRange + inSettings.effectRadius;
        var mayCull = doVisibleTest && inActor is not { IsOwner: true };
        if (mayCull && EngineUtil.OutOfCamera(inSettings.launchPos, inSettings.horizontalDirection, reach))
            return;
        launcher.Spawn(inActor, inSettings, activeProjectiles);
    }

    public void StopProjectile(Projectile? projectile)
    {
        if (projectile == null || !activeProjectiles.Contains(projectile))
            return;
        projectile.ForceStop = true;
        if (isAdvancing)
            return;
        activeProjectiles.Remove(projectile);
        ReturnProjectile(projectile);
    }

    public void ReturnProjectile(Projectile? inProjectile)
    {
        if (!inProjectile.IsAlive())
            return;
        inProjectile.Enabled = false;
        BattleDataMgr.instance?.cache?.ReturnWithPath(inProjectile.settings.entityPath, inProjectile.Object);
    }

    /// <summary>Ends every projectile in flight. Delayed performances still come.</summary>
    public void Reset()
    {
        foreach (var projectile in activeProjectiles)
        {
            projectile.ForceStop = true;
            projectile.Deinit();
            if (!isAdvancing)
                ReturnProjectile(projectile);
        }
        if (!isAdvancing)
            activeProjectiles.Clear();
    }

    private void AdvanceAll()
    {
        isAdvancing = true;
        try
        {
            // Projectiles that are launched meanwhile wait for the next step.
            for (int i = 0, count = activeProjectiles.Count; i < count; i++)
            {
                var projectile = activeProjectiles[i];
                if (projectile.IsAlive() && !projectile.ForceStop && !projectile.IsFinished())
                    projectile.Advance();
            }
        }
        finally
        {
            isAdvancing = false;
        }
    }
}

public sealed class ProjectileTypeComparer : IEqualityComparer<E_ProjectileType>
{
    public static readonly ProjectileTypeComparer Instance = new();

    public bool Equals(E_ProjectileType x, E_ProjectileType y) => x == y;

    public int GetHashCode(E_ProjectileType obj) => (int)obj;
}
