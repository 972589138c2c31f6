using Vyr.Battle.Actors;
using Vyr.Battle.Flow;
using Vyr.Battle.Skills;
using Vyr.Rendering;
using Vyr.Tables;

namespace Vyr.Battle.Weapons;

/// <summary>Turns gun records into scene weapons from the battle's pools, and takes them back.</summary>
public sealed class WeaponManager : Component
{
    private readonly Dictionary<int, string> m_WeaponResPathDic = [];

    public static WeaponManager? Instance { get => field.OrNull(); private set; }

    protected override void WhenCreated() => Instance = this;

    /// <summary>The switched-off aim indicator that all weapons of a slot share.</summary>
    public static Indicator? GetIndicator(E_WeaponAssortedAnimationSlot slot)
    {
        var indicator = BattleDataMgr.instance?.cache?.GetWeaponIndicatorByType(slot);
        indicator?.SetActive(false);
        return indicator?.Get<Indicator>();
    }

    public WeaponBase? GetGun(AgentHuman? actor, GunData gunInfo)
    {
        if (PathOf(gunInfo.GunEffectId) is not { } path)
            return null;
        if (BattleDataMgr.instance?.cache?.GetWeapon(path)?.Get<WeaponBase>() is not { } weapon)
            return null;
        weapon.PoolPath = path;
        weapon.Initialize(actor, gunInfo);
        return weapon;
    }

    public void Return(WeaponBase? gun)
    {
        if (gun.OrNull()?.PoolPath is not { } path)
            return;
        gun!.PoolPath = null;
        gun.Detach();
        gun.Recycle();
        gun.ReleaseIndicator();
        BattleDataMgr.instance?.cache?.ReturnWithPath(path, gun.Object);
    }

    public void Clear()
    {
        m_WeaponResPathDic.Clear();
        Instance = null;
    }

    private string? PathOf(int gunEffectId)
    {
        if (m_WeaponResPathDic.TryGetValue(gunEffectId, out var path))
            return path;
        if (GunEffectCfgMgr.instance.GetConfig(gunEffectId) is not { } look)
            return null;
        var name = PrefabHelper.GetPrefabNameByPrefabShapeId(look.PrefabId);
        return name.Length == 0 ? null : m_WeaponResPathDic[gunEffectId] = "Weapons/" + name;
    }
}
