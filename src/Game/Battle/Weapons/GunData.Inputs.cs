using static Vyr.E_GunParamID;
using static Vyr.FuncParamType;

namespace Vyr;

/// <summary>What the attributes are made of, by name: servers write the bases, scripts read all.</summary>
public partial class GunData
{
    public float RangeBase { get => Input(E_GunParamID.Range, PARAM1); set => Input(E_GunParamID.Range, PARAM1) = value; }
    public float RangeBasePlus { get => Input(E_GunParamID.Range, PARAM2); set => Input(E_GunParamID.Range, PARAM2) = value; }
    public float RangeRatioPlus { get => Input(E_GunParamID.Range, PARAM3); set => Input(E_GunParamID.Range, PARAM3) = value; }
    public float RecoilBase { get => Input(E_GunParamID.Recoil, PARAM1); set => Input(E_GunParamID.Recoil, PARAM1) = value; }
    public float RecoilBasePlus { get => Input(E_GunParamID.Recoil, PARAM2); set => Input(E_GunParamID.Recoil, PARAM2) = value; }
    public float RecoilRatioPlus { get => Input(E_GunParamID.Recoil, PARAM3); set => Input(E_GunParamID.Recoil, PARAM3) = value; }
    public float CritBase { get => Input(Crit, PARAM1); set => Input(Crit, PARAM1) = value; }
    public float CritBasePlus { get => Input(Crit, PARAM2); set => Input(Crit, PARAM2) = value; }
    public float CritRatioPlus { get => Input(Crit, PARAM3); set => Input(Crit, PARAM3) = value; }
    public float BoxMagazineBase { get => Input(BoxMagazine, PARAM1); set => Input(BoxMagazine, PARAM1) = value; }
    public float BoxMagazineBasePlus { get => Input(BoxMagazine, PARAM2); set => Input(BoxMagazine, PARAM2) = value; }
    public float BoxMagazineRatioPlus { get => Input(BoxMagazine, PARAM3); set => Input(BoxMagazine, PARAM3) = value; }
    public float AccuBase { get => Input(Accu, PARAM1); set => Input(Accu, PARAM1) = value; }
    public float AccuBasePlus { get => Input(Accu, PARAM2); set => Input(Accu, PARAM2) = value; }
    public float AccuRatioPlus { get => Input(Accu, PARAM3); set => Input(Accu, PARAM3) = value; }
    public float DamBase { get => Input(Dam, PARAM1); set => Input(Dam, PARAM1) = value; }
    public float DamBasePlus { get => Input(Dam, PARAM2); set => Input(Dam, PARAM2) = value; }
    public float DamRatioPlus { get => Input(Dam, PARAM3); set => Input(Dam, PARAM3) = value; }
    public float FireSpdBase { get => Input(FireSpd, PARAM1); set => Input(FireSpd, PARAM1) = value; }
    public float FireSpdBasePlus { get => Input(FireSpd, PARAM2); set => Input(FireSpd, PARAM2) = value; }
    public float FireSpdRatioPlus { get => Input(FireSpd, PARAM3); set => Input(FireSpd, PARAM3) = value; }
    public float ReloadBase { get => Input(Reload, PARAM1); set => Input(Reload, PARAM1) = value; }
    public float ReloadBasePlus { get => Input(Reload, PARAM2); set => Input(Reload, PARAM2) = value; }
    public float ReloadRatioPlus { get => Input(Reload, PARAM3); set => Input(Reload, PARAM3) = value; }
    public float PassDamBase { get => Input(PassDam, PARAM1); set => Input(PassDam, PARAM1) = value; }
    public float PassDamBasePlus { get => Input(PassDam, PARAM2); set => Input(PassDam, PARAM2) = value; }
    public float PassDamRatioPlus { get => Input(PassDam, PARAM3); set => Input(PassDam, PARAM3) = value; }
    public float ArmorPassBase { get => Input(ArmorPass, PARAM1); set => Input(ArmorPass, PARAM1) = value; }
    public float ArmorPassBasePlus { get => Input(ArmorPass, PARAM2); set => Input(ArmorPass, PARAM2) = value; }
    public float ArmorPassRatioPlus { get => Input(ArmorPass, PARAM3); set => Input(ArmorPass, PARAM3) = value; }
}
