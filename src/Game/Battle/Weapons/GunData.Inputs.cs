using Vyr.Tables;
using static Vyr.Battle.FuncParamType;
using static Vyr.Tables.E_GunParamID;

namespace Vyr.Battle.Weapons;

/// <summary>The attributes' inputs by name: the servers' values go into the bases, and scripts read all three.</summary>
public partial class GunData
{
    public float RangeBase { get => Read(E_GunParamID.Range, PARAM1); set => Write(E_GunParamID.Range, PARAM1, value); }
    public float RangeBasePlus { get => Read(E_GunParamID.Range, PARAM2); set => Write(E_GunParamID.Range, PARAM2, value); }
    public float RangeRatioPlus { get => Read(E_GunParamID.Range, PARAM3); set => Write(E_GunParamID.Range, PARAM3, value); }
    public float RecoilBase { get => Read(E_GunParamID.Recoil, PARAM1); set => Write(E_GunParamID.Recoil, PARAM1, value); }
    public float RecoilBasePlus { get => Read(E_GunParamID.Recoil, PARAM2); set => Write(E_GunParamID.Recoil, PARAM2, value); }
    public float RecoilRatioPlus { get => Read(E_GunParamID.Recoil, PARAM3); set => Write(E_GunParamID.Recoil, PARAM3, value); }
    public float CritBase { get => Read(Crit, PARAM1); set => Write(Crit, PARAM1, value); }
    public float CritBasePlus { get => Read(Crit, PARAM2); set => Write(Crit, PARAM2, value); }
    public float CritRatioPlus { get => Read(Crit, PARAM3); set => Write(Crit, PARAM3, value); }
    public float BoxMagazineBase { get => Read(BoxMagazine, PARAM1); set => Write(BoxMagazine, PARAM1, value); }
    public float BoxMagazineBasePlus { get => Read(BoxMagazine, PARAM2); set => Write(BoxMagazine, PARAM2, value); }
    public float BoxMagazineRatioPlus { get => Read(BoxMagazine, PARAM3); set => Write(BoxMagazine, PARAM3, value); }
    public float AccuBase { get => Read(Accu, PARAM1); set => Write(Accu, PARAM1, value); }
    public float AccuBasePlus { get => Read(Accu, PARAM2); set => Write(Accu, PARAM2, value); }
    public float AccuRatioPlus { get => Read(Accu, PARAM3); set => Write(Accu, PARAM3, value); }
    public float DamBase { get => Read(Dam, PARAM1); set => Write(Dam, PARAM1, value); }
    public float DamBasePlus { get => Read(Dam, PARAM2); set => Write(Dam, PARAM2, value); }
    public float DamRatioPlus { get => Read(Dam, PARAM3); set => Write(Dam, PARAM3, value); }
    public float FireSpdBase { get => Read(FireSpd, PARAM1); set => Write(FireSpd, PARAM1, value); }
    public float FireSpdBasePlus { get => Read(FireSpd, PARAM2); set => Write(FireSpd, PARAM2, value); }
    public float FireSpdRatioPlus { get => Read(FireSpd, PARAM3); set => Write(FireSpd, PARAM3, value); }
    public float ReloadBase { get => Read(Reload, PARAM1); set => Write(Reload, PARAM1, value); }
    public float ReloadBasePlus { get => Read(Reload, PARAM2); set => Write(Reload, PARAM2, value); }
    public float ReloadRatioPlus { get => Read(Reload, PARAM3); set => Write(Reload, PARAM3, value); }
    public float PassDamBase { get => Read(PassDam, PARAM1); set => Write(PassDam, PARAM1, value); }
    public float PassDamBasePlus { get => Read(PassDam, PARAM2); set => Write(PassDam, PARAM2, value); }
    public float PassDamRatioPlus { get => Read(PassDam, PARAM3); set => Write(PassDam, PARAM3, value); }
    public float ArmorPassBase { get => Read(ArmorPass, PARAM1); set => Write(ArmorPass, PARAM1, value); }
    public float ArmorPassBasePlus { get => Read(ArmorPass, PARAM2); set => Write(ArmorPass, PARAM2, value); }
    public float ArmorPassRatioPlus { get => Read(ArmorPass, PARAM3); set => Write(ArmorPass, PARAM3, value); }
}
