using Vyr.Battle;
using Vyr.Tables;
using static Vyr.Tables.E_GunParamID;

namespace Vyr.Servers.Battle;

/// <summary>A gun's constant data.</summary>
/// <param name="RowId">A row of the gun table; for an NPC's gun, the player's gun that it looks like.</param>
internal sealed record GunModel(int RowId, WeaponType Type, float BlastRadius, float BlastEdgeShare, ProjectileVo Projectile);

/// <summary>A gun in a fighter's hands: its attributes, its magazine and its rate of fire.</summary>
internal sealed class Gun(uint id, GunModel model)
{
    private const int MinReloadMs = 500;

    public uint Id => id;
    public GunModel Model => model;
    public AttributeBlock Attributes { get; } = new((int)Crit, Enum.GetValues<E_GunParamID>().Length);

    public int Bullets { get; set; }

    /// <summary>A fraction, because few rates of fire are a whole number of milliseconds.</summary>
    public double NextShotAtMs { get; set; }

    public float this[E_GunParamID attribute] => Attributes.Result((int)attribute);

    public int MagazineSize => (int)MathF.Round(this[BoxMagazine]);
    public float ShotIntervalMs => 10_000 / this[FireSpd];
    public int ReloadMs => Math.Max((int)(this[Reload] * 1000), MinReloadMs);
    public float Reach => this[E_GunParamID.Range];
    public bool IsScoped => model.Type == WeaponType.Lens;

    /// <summary>In metres per second. A flame burns along its whole length at once; its row's speed is only for show.</summary>
    public float BulletSpeed => model.Type == WeaponType.FlameProjector ? float.MaxValue : model.Projectile.Speed;

    /// <summary>The whole angle over which pellets fan out.</summary>
    public float SpreadDegrees => MathF.Abs(15 - 0.15f * this[Accu]);

    public float Base(E_GunParamID attribute) => Attributes[(int)attribute, FuncParamType.PARAM1];

    public void Refill() => Bullets = MagazineSize;
}
