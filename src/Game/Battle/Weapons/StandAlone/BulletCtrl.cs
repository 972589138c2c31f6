using Vyr.App;

namespace Vyr.Battle.Weapons;

/// <summary>A pooled bullet that moves itself, without the projectile manager.</summary>
public sealed class BulletCtrl : Component
{
    /// <summary>Seconds.</summary>
    public float lifeTime = 3;

    /// <summary>Units a second.</summary>
    public float speed = 100;

    /// <summary>The layers that stop it.</summary>
    public int layerMask;

    public ParticleSystem? bulletTrail;

    // The spawner sets both.
    [NotAuthored] public exGameObjectPool? pool;
    [NotAuthored] public GunData? weapon;

    private Vector3 startPoint;

    public void Fly()
    {
        Object.SetActive(true);
        bulletTrail?.Play();
        startPoint = Object.Position;
        CallLater(lifeTime, Dead);
    }

    public void Dead()
    {
        // Otherwise the life time of this flight would end the next one.
        CancelCalls();
        bulletTrail?.Stop();
        pool?.Return(Object);
    }

    /// <summary>Hits have no effect of their own.</summary>
    public void OnBulletHit(Vector3 hitPoint, RayHit hitInfo) { }

    protected override void EachFrame()
    {
        var step = speed * Clock.FrameTime;
        var isSpent = Config.isUsingNet && Vector3.Distance(Object.Position, startPoint) >= weapon?.Range;
        if (isSpent || Physics.RayCast(Object.Position, Object.Forward, out _, step, layerMask))
            Dead();
        else
            Object.Position += Object.Forward * step;
    }
}

/// <summary>A pooled bullet hole that returns after its life time.</summary>
public sealed class BulletHoleCtrl : Component
{
    /// <summary>Seconds.</summary>
    public float lifeTime = 10;

    [NotAuthored] public exGameObjectPool? pool;

    // At every activation, because a pooled hole is shown many times.
    protected override void WhenEnabled() => CallLater(lifeTime, Dead);

    protected override void WhenDisabled() => CancelCalls();

    public void Dead()
    {
        Object.SetActive(false);
        pool?.Return(Object);
    }
}
