using Vyr.Battle;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>The effects that change an attribute. The arithmetic is the client's, so that both sides agree to the last bullet.</summary>
internal static class AttributeEffects
{
    /// <param name="sign">1 applies the effect, −1 takes it back.</param>
    public static void Apply(SkillEffectVo effect, Body body, Gun? gun, int sign)
    {
        var amount = effect.EffectBase * sign;
        var input = effect.IsPercentage ? FuncParamType.PARAM3 : FuncParamType.PARAM2;
        switch (effect.Kind)
        {
            case SkillEffectType.Defense:
                body.Attributes.Add((int)E_CharacterParmID.Def, input, amount);
                break;
            case SkillEffectType.MoveSpeed:
                body.Attributes.Add((int)E_CharacterParmID.Spd, input, effect.IsPercentage ? amount : amount / TableUnits.Speed);
                break;
            case SkillEffectType.MaxHpUp:
                var before = body.MaxHealth;
                body.Attributes.Add((int)E_CharacterParmID.Hp, input, amount);
                body.Health = Math.Max(body.Health + body.MaxHealth - before, Math.Min(body.Health, 1));
                break;
            case SkillEffectType.ReloadSpeedPlus:
                gun?.Attributes.Add((int)E_GunParamID.Reload, input, amount / 1000);
                break;
            case SkillEffectType.MagazineCapacityPlus when gun != null:
                gun.Attributes.Add((int)E_GunParamID.BoxMagazine, input, amount);
                var bullets = (int)(effect.IsPercentage ? gun.MagazineSize * amount / 100 : amount);
                if (sign > 0)
                    gun.Bullets = Math.Min(gun.Bullets + bullets, gun.MagazineSize);
                break;
            default:
                if (GunAttributeOf(effect.Kind) is { } attribute)
                    gun?.Attributes.Add((int)attribute, input, amount);
                break;
        }
    }

    private static E_GunParamID? GunAttributeOf(SkillEffectType kind) => kind switch
    {
        SkillEffectType.Attack => E_GunParamID.Dam,
        SkillEffectType.ShootSpeed => E_GunParamID.FireSpd,
        SkillEffectType.ShootRange => E_GunParamID.Range,
        SkillEffectType.Accurate => E_GunParamID.Accu,
        SkillEffectType.Recoil => E_GunParamID.Recoil,
        _ => null,
    };
}
