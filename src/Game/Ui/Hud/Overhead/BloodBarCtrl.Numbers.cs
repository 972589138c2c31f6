using Vyr.Battle;
using Vyr.Battle.Actors;

namespace Vyr.Ui;

// Chooses the kind and the start of the numbers that float from this bar.
public sealed partial class BloodBarCtrl
{
    private static readonly Vector3 NumberStart = new(0, -50, 0), BossNumberStart = new(50, 100, 0);

    public void onBattleFloatNumShow(FloatEntryType type, int floatNum, Vector3 dir, bool isShow, BaseObject? attacker)
    {
        var start = NumberStart;
        if (HudRoom.IsBoss(data))
        {
            start = BossNumberStart;
            dir = Vector3.Zero;
            type = FloatEntryType.be_Normal_Boss_Attacked;
        }
        else if (dir == Vector3.Zero && type != FloatEntryType.be_Normal_Treat)
        {
            type = FloatEntryType.be_Normal_Entity_Attacked;
        }
        else if (type is FloatEntryType.be_Normal_Currency_Attacked or FloatEntryType.be_Normal_Currency_CritAttacked)
        {
            type = AttachFloatEntryTypeByWeaponType(type == FloatEntryType.be_Normal_Currency_CritAttacked, attacker);
        }
        start.X += floatNumberObj.Position.X;
        var isFacingRight = Rand.Cosmetic.Range(0, 2) == 0;
        FloatEntryManager.Instance.AddEntry(start, isFacingRight, type, floatNum, dir, floatNumberObj, isShow);
    }

    public static FloatEntryType AttachFloatEntryTypeByWeaponType(bool isCrit, BaseObject? attacker)
    {
        var gun = attacker is BattleCharacterBase fighter && !HudRoom.IsBoss(fighter) ? fighter.GetGunInfo() : null;
        var plain = gun?.WeaponType switch
        {
            WeaponType.Rifle => FloatEntryType.Firearms_Rifle_Attacked,
            WeaponType.Automatic => FloatEntryType.Firearms_Gun_Attacked,
            WeaponType.Lens => FloatEntryType.Firearms_Lens_Attacked,
            WeaponType.ShotGun => FloatEntryType.Firearms_Shotgun_Attacked,
            WeaponType.FlameProjector => FloatEntryType.Firearms_Fire_Attacked,
            WeaponType.Crossbow => FloatEntryType.Firearms_Crossbow_Attacked,
            WeaponType.Electric => FloatEntryType.Firearms_Electric_Attacked,
            WeaponType.Shrapnel => FloatEntryType.Firearms_Shrapnel_Attacked,
            _ => FloatEntryType.be_Normal_Currency_Attacked,
        };
        return isCrit ? plain + 1 : plain;
    }
}
