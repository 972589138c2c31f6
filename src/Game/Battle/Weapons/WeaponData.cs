using Vyr.Battle.Actors;
using Vyr.Battle.Skills;

namespace Vyr.Battle.Weapons;

/// <summary>
/// The guns that a fighter carries. The one in hand is the first with the current look, so guns that a skin gave the same
/// look hide behind the first of them.
/// </summary>
public sealed class WeaponData(BattleCharacterBase? owner = null)
{
    public readonly List<GunData> guns = [];

    public BattleCharacterBase? Owner = owner;

    public int CurrentGunEffectId { get; set; }

    public GunData? CurrentGunInfo => GetGunByEffectID(CurrentGunEffectId);

    public bool IsBulletsFull => CurrentGunInfo is { IsBulletsFull: true };
    public bool IsOutOfBullets => CurrentGunInfo is { IsOutOfBullets: true };

    public void SetCurrentWeapon(uint weaponID)
    {
        if (GetGunById(weaponID) is { } gun)
            CurrentGunEffectId = gun.GunEffectId;
    }

    /// <summary>The owner's skin gives the gun its look.</summary>
    public void AddGun(GunData gun)
    {
        if (Owner?.CurrentSkinConfig is { } skin)
            gun.WeaponEffectId = skin.GunEffectId;
        if (Owner is Npc { CurrentNpcSkinConfig: { } npcSkin })
            gun.WeaponEffectId = npcSkin.GunEffectId;
        guns.Add(gun);
    }

    public void Clear()
    {
        guns.Clear();
        CurrentGunEffectId = 0;
    }

    public GunData? GetGunById(uint ID)
    {
        foreach (var gun in guns)
            if (gun.Id == ID)
                return gun;
        return null;
    }

    public GunData? GetGunByEffectID(int effectId)
    {
        foreach (var gun in guns)
            if (gun.GunEffectId == effectId)
                return gun;
        return null;
    }

    public GunData? GetGunByType(WeaponType type)
    {
        foreach (var gun in guns)
            if (gun.WeaponType == type)
                return gun;
        return null;
    }

    /// <summary>The guns that a talent names: for a universal one the list itself, else the first of the kind, or null.</summary>
    public List<GunData>? GetGunsByTalentType(E_TalentEffectType type)
    {
        if (type == E_TalentEffectType.Universal)
            return guns;
        var kind = type switch
        {
            E_TalentEffectType.Rifles => WeaponType.Rifle,
            E_TalentEffectType.MachineGun => WeaponType.Automatic,
            E_TalentEffectType.Sniper => WeaponType.Lens,
            E_TalentEffectType.Shotgun => WeaponType.ShotGun,
            _ => WeaponType.None,
        };
        return kind != WeaponType.None && GetGunByType(kind) is { } gun ? [gun] : null;
    }

    public void RefullMagzine()
    {
        foreach (var gun in guns)
            gun.RefullMagzine();
    }

    public void RefullCurrentWeapon() => CurrentGunInfo?.RefullMagzine();

    /// <summary>Into the gun in hand: so many bullets, or so much of a magazine. With 0 it only shows the count again.</summary>
    public void PlusBullets(float input, bool isPercent)
    {
        if (CurrentGunInfo is not { } gun)
            return;
        var amount = (int)(isPercent ? MathF.Round(gun.Magazine * (input / 100)) : input);
        gun.BulletsRemain = Math.Max(gun.BulletsRemain + amount, 0);
        if (Owner != null)
            Owner.BulletsRemain = (uint)gun.BulletsRemain;
    }

    /// <summary>The server's count after a shot.</summary>
    public void SetCurrentBulletsRemain(int bulletRemain)
    {
        if (CurrentGunInfo is not { } gun)
            return;
        gun.BulletsRemain = bulletRemain;
        if (Owner != null)
            Owner.BulletsRemain = (uint)Math.Max(bulletRemain, 0);
    }
}
