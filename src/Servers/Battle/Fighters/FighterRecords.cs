using Vyr.Battle;
using Vyr.Protocol;
using Vyr.Tables;

namespace Vyr.Servers.Battle;

/// <summary>Describes fighters in the protocol's records.</summary>
internal static class FighterRecords
{
    /// <param name="viewer">The client that will read it; null for a record without running buffs.</param>
    public static OutPlayerInfo Describe(Fighter fighter, RoomConnection? viewer, int nowMs)
    {
        var info = Describe(fighter, fighter.Body, DescribeBody(fighter, viewer, nowMs));
        if (fighter.Driver is { } driver)
            info.heros.Insert(0, DescribeBody(fighter, driver, driver.ShownHealth));
        return info;
    }

    /// <summary>The record with which clients will rebuild it as another hero.</summary>
    public static OutPlayerInfo DescribeAs(Fighter fighter, Body body) => Describe(fighter, body, DescribeBody(fighter, body, body.Health));

    public static OutHeroInfo DescribeBody(Fighter fighter, RoomConnection? viewer, int nowMs)
    {
        var hero = DescribeBody(fighter, fighter.Body, fighter.IsAlive ? fighter.Body.ShownHealth : 0);
        if (fighter.Body.LifetimeMs > 0)
            hero.param.Add((uint)(nowMs - fighter.BodySinceMs));
        if (viewer != null)
            hero.buffs.AddRange(fighter.Buffs.Where(buff => buff.IsShown).Select(buff => buff.Describe(fighter, viewer)));
        return hero;
    }

    public static OutGetSkillActionInfo DescribeSkills(Fighter fighter, int nowMs) => new()
    {
        skills =
        [
            .. fighter.Body.Skills.Concat(fighter.Driver?.Skills ?? []).Where(slot => slot.Row.CdTime > 0).Select(slot => new SkillActionInfo
            {
                skillId = (uint)slot.SkillId,
                remainTimes = (byte)(slot.SavedMs(nowMs) / slot.Row.CdTime),
                chargeTime = (uint)(slot.SavedMs(nowMs) % slot.Row.CdTime),
            }),
        ],
    };

    private static OutPlayerInfo Describe(Fighter fighter, Body body, OutHeroInfo hero) => new()
    {
        playerId = fighter.Id,
        originId = fighter.Seat.FightId,
        playerName = fighter.Seat.Name,
        icon = (uint)fighter.Seat.Icon,
        campId = (byte)fighter.Camp,
        difficulty = (byte)fighter.Seat.Difficulty,
        exp = (ushort)fighter.Result.Exp,
        sourceId = fighter.Summoner?.Id ?? 0,
        heroId = (uint)body.RowId,
        heros = [hero],

        // The last kind in the list is the one in hand.
        firesets = [.. fighter.Grenades.OrderBy(slot => slot == fighter.GrenadeInHand).Select(DescribeGrenades)],
    };

    private static OutFiresetInfo DescribeGrenades(SkillSlot slot) => new()
    {
        id = (uint)slot.ItemId,
        typeId = (ushort)SERVER_OBJECT_TYPE.Bomb,
        firesetId = (uint)slot.ItemId,
        amount = (uint)slot.ItemCount,
    };

    private static OutHeroInfo DescribeBody(Fighter fighter, Body body, int health)
    {
        var hero = new OutHeroInfo
        {
            typeId = (byte)body.Type,
            heroId = (uint)body.RowId,
            skinId = (uint)body.SkinId,
            baseHp = (uint)body.Base(E_CharacterParmID.Hp),
            baseSpeed = body.Base(E_CharacterParmID.Spd),
            hp = (uint)health,
            expLv = (ushort)fighter.Result.BattleLevel,
            angle = fighter.Facing.Yaw(),
            locX = fighter.Position.X,
            locY = fighter.Position.Y,
            equipWeapon = body.Gun?.Id ?? 0,
            guns = [.. body.Guns.Select(DescribeGun)],
            buffs = [],
        };
        foreach (var (level, index) in fighter.TalentChoices)
            hero.altTalents.AddRange([(uint)level, (uint)index]);
        return hero;
    }

    private static OutGunInfo DescribeGun(Gun gun) => new()
    {
        id = gun.Id,
        gunId = (uint)gun.Model.RowId,
        bulletAmount = (ushort)gun.Bullets,
        dam = gun.Base(E_GunParamID.Dam),
        accu = gun.Base(E_GunParamID.Accu),
        range = gun.Base(E_GunParamID.Range),
        recoil = gun.Base(E_GunParamID.Recoil),
        fire_spd = gun.Base(E_GunParamID.FireSpd),
        box_magazine = gun.Base(E_GunParamID.BoxMagazine),
        reload = gun.Base(E_GunParamID.Reload) * 1000,
    };
}
