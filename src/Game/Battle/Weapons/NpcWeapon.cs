using Vyr.Tables;

namespace Vyr.Battle.Weapons;

/// <summary>An NPC's gun. It has a row of its own kind, and no projectile until a skin brings a look.</summary>
public sealed class NpcWeapon : GunData
{
    public NpcWeapon(uint id, NpcWeaponsVo config) : base(id)
    {
        ConfigData = config;
        if (config.GunEffectId > 0 && GunEffectCfgMgr.instance.GetConfig(config.GunEffectId) is { } look)
            GunEffectConfig = look;
        foreach (var param in Enum.GetValues<E_GunParamID>())
            Attributes[(int)param, FuncParamType.PARAM1] = config.GetParam(param);
        RefreshProperties();
    }

    public NpcWeaponsVo ConfigData { get; set; }

    public override int IconId => ConfigData.ImgId;
    public override WeaponType WeaponType => (WeaponType)ConfigData.Type;

    // An NPC's magazine is the room server's alone.
    public void Reload() { }
    public void ReloadFinish() { }
}
