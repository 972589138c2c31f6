/*
 * Codes the kinds of item consecutively from 1, so a kind inserted midway renumbers those after
 * it.
 */
namespace Vyr.Battle;

public enum ItemType
{
    WeaponMaterial = 1,
    EquipMaterial,
    WeaponComponent,
    WeaponDebris,
    Grenade,
    WeaponExpCard,
    MagzineBox,
    SweepTicket,
    NameModifyCard,
}
