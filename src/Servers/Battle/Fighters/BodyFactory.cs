using Vyr.Battle;
using Vyr.Protocol;
using Vyr.Tables;
using static Vyr.Battle.FuncParamType;
using BodyStat = Vyr.Battle.E_CharacterParmID;
using GunStat = Vyr.Tables.E_GunParamID;

namespace Vyr.Servers.Battle;

/// <summary>Builds bodies from the tables and from what an account has gained, as far as the battle's rules allow.</summary>
internal sealed class BodyFactory(Room room)
{
    private readonly BattleTables tables = room.Tables;

    /// <param name="summoner">Who has built it, if anybody has.</param>
    public Body For(Seat seat, Seat? summoner = null)
    {
        var body = seat.IsBot ? Robot(tables.Npc(seat.HeroId, seat.Difficulty), Allowed(seat)) : Hero(Allowed(seat));
        return WeakenedFor(summoner, body);
    }

    /// <param name="caller">Who has called it, if anybody has. It wears the outfit with the number of theirs.</param>
    public Body Mecha(int heroId, Seat rider, Body? caller = null)
    {
        var body = WeakenedFor(rider, Hero(new() { FightId = "", Camp = 0, HeroId = heroId }));
        if (caller != null && SkinOf(heroId, heroId * 10 + caller.SkinId % 10) is { } skin)
            body.SkinId = skin.Id;
        return body;
    }

    private static void SetBase(Body body, BodyStat stat, float value) => body.Attributes[(int)stat, PARAM1] = value;
    private static void SetBase(Gun gun, GunStat stat, float value) => gun.Attributes[(int)stat, PARAM1] = value;

    /// <summary>What a bot rides or builds has the same share of a player's health and damage as the bot has before it grows.</summary>
    private Body WeakenedFor(Seat? user, Body body)
    {
        if (user is not { IsBot: true })
            return body;
        var bot = tables.Npc(user.HeroId, user.Difficulty);
        var gun = tables.NpcGuns[bot.UseWeapon1];
        SetBase(body, BodyStat.Hp, MathF.Round(body.MaxHealth * bot.Hp / tables.Heroes[bot.HeroSkillId].Hp));
        body.Guns[0].Attributes[(int)GunStat.Dam, PARAM1] *= gun.Dam / GunWithLook(gun.GunEffectId).Dam;
        body.Restore();
        return body;
    }

    private Body Robot(NpcHeroVo row, Seat seat)
    {
        var skin = SkinOf(row.HeroSkillId, seat.SkinId);
        var growth = 1 + seat.Gains * tables.Settings.BotGrowth[seat.Difficulty - 1] / 100;
        var body = new Body
        {
            Type = E_ServerCharacterInitType.Robot,
            RowId = row.Id,
            HeroId = row.HeroSkillId,
            SkinId = skin?.Id ?? 0,
            Radius = row.BodyRadius,
            AimingSpeedShare = row.FireDeceleration,
            LifetimeMs = row.VehicleTime,
        };
        SetBases(body, row.Hp * growth, row.Def, row.Crit, row.Spd, row.Inte);
        if (tables.NpcGuns.TryGetValue(row.UseWeapon1, out var gun))
        {
            var lookId = skin?.GunEffectId ?? gun.GunEffectId;
            // An outfit's gun may have a row of its own, under the same name.
            var worn = tables.NpcGuns.Values.FirstOrDefault(other => other.Name == gun.Name && other.GunEffectId == lookId);
            AddNpcGun(body, worn ?? gun, lookId);
            body.Guns[0].Attributes[(int)GunStat.Dam, PARAM1] *= growth;
        }
        return Finish(body);
    }

    /// <summary>Null if it is another hero's, or none.</summary>
    private SkinVo? SkinOf(int heroId, int skinId) =>
        tables.Skins.GetValueOrDefault(skinId) is { } skin && skin.HeroId == heroId ? skin : null;

    /// <summary>Clients put an outfit's gun in a bot's hands. It then works like that gun, weakened as much as the bot's own is.</summary>
    private void AddNpcGun(Body body, NpcWeaponsVo row, int lookId)
    {
        if (lookId != row.GunEffectId)
        {
            var worn = GunWithLook(lookId);
            SetBase(AddGun(body, worn, level: 1), GunStat.Dam, worn.Dam * row.Dam / GunWithLook(row.GunEffectId).Dam);
            return;
        }
        var gun = AddGun(body, row.GunEffectId, row.GunEffectId, row.Type, row.BlastRange, row.BlastParam);
        foreach (var stat in Enum.GetValues<GunStat>())
            SetBase(gun, stat, row.GetParam(stat));
    }

    private GunVo GunWithLook(int lookId) => tables.Guns.Values.First(gun => gun.GunEffectId == lookId);

    /// <summary>Ranked battles leave out all that an account gains, and a brawl may leave out outfits and parts.</summary>
    private Seat Allowed(Seat seat)
    {
        if (room.IsRanked)
            return seat with { Level = 1, GunLevel = 1, Gains = 0, Parts = [], Talents = new Dictionary<int, int>() };
        if (room.Brawl is not { } brawl)
            return seat;
        return seat with { SkinId = brawl.SkinOpen > 0 ? seat.SkinId : 0, Parts = brawl.PartOpen > 0 ? seat.Parts : [] };
    }

    private Body Hero(Seat seat)
    {
        var row = tables.Heroes[seat.HeroId];
        var skin = SkinOf(row.Id, seat.SkinId) ?? tables.Skins[row.DefaultSkin];
        var body = new Body
        {
            Type = row.HeroType == (int)E_HeroType.Mecha ? E_ServerCharacterInitType.Mecha : E_ServerCharacterInitType.Character,
            RowId = row.Id,
            HeroId = row.Id,
            SkinId = skin.Id,
            Radius = row.BodyRadius,
            AimingSpeedShare = row.FireDeceleration,
            LifetimeMs = row.VehicleTime,
        };
        var levels = seat.Level - 1;
        SetBases(
            body,
            row.Hp + row.HpUp * levels,
            row.Def + row.DefUp * levels,
            row.Crit + row.CritUp * levels,
            row.Spd + row.SpdUp * levels,
            row.Inte + row.InteUp * levels);

        AddGun(body, GunWithLook(skin.GunEffectId), seat.GunLevel);
        if (tables.Guns.TryGetValue(seat.SpareGunId, out var spare))
            AddGun(body, spare, level: 1);
        AddGains(body, seat);
        return Finish(body);
    }

    /// <summary>Parts and talents. Clients know base values only, and add their own record of buffs to them.</summary>
    private void AddGains(Body body, Seat seat)
    {
        foreach (var itemId in seat.Parts)
            if (tables.Items.TryGetValue(itemId, out var item) && tables.PartBonuses.TryGetValue(item.EffectId, out var part))
                Mount(body, part);
        foreach (var (talentId, level) in seat.Talents)
            if (level > 0 && tables.Talents.TryGetValue(talentId, out var talent))
                Learn(body, talent, level);

        foreach (var stat in Enum.GetValues<BodyStat>())
            FoldIntoBase(body.Attributes, (int)stat);
        foreach (var stat in Enum.GetValues<GunStat>())
            FoldIntoBase(body.Guns[0].Attributes, (int)stat);
    }

    private void SetBases(Body body, float health, float defence, float crit, float speed, float skillPower)
    {
        SetBase(body, BodyStat.Hp, health * Room.Share(room.Brawl?.LifeCoefficient));
        SetBase(body, BodyStat.Def, defence);
        SetBase(body, BodyStat.Crit, crit);
        SetBase(body, BodyStat.Spd, speed / TableUnits.Speed);
        SetBase(body, BodyStat.Inte, skillPower * Room.Share(room.Brawl?.InteCoefficient));
    }

    private Gun AddGun(Body body, GunVo row, int level)
    {
        var gun = AddGun(body, row.Id, row.GunEffectId, row.Type, row.BlastRange, row.BlastParam);
        ReadOnlySpan<(GunStat, float)> growth =
        [
            (GunStat.Crit, row.CritInc),
            (GunStat.Dam, row.DamInc),
            (GunStat.PassDam, row.PassDamInc),
            (GunStat.BoxMagazine, row.BoxMagazineInc),
            (GunStat.Accu, row.AccuInc),
            (GunStat.Recoil, row.RecoilInc),
            (GunStat.Range, row.RangeInc),
            (GunStat.Reload, row.ReloadInc),
            (GunStat.FireSpd, row.FireSpdInc),
            (GunStat.ArmorPass, row.ArmorPassInc),
        ];
        foreach (var (stat, perLevel) in growth)
            SetBase(gun, stat, row.GetParam(stat) + perLevel * (level - 1));
        return gun;
    }

    private Gun AddGun(Body body, int rowId, int lookId, int type, float blastRadius, float blastEdgeShare)
    {
        var projectile = tables.Projectiles[tables.GunLooks[lookId].Projectile];
        var gun = new Gun(room.NewId(), new(rowId, (WeaponType)type, blastRadius, blastEdgeShare, projectile));
        body.Guns.Add(gun);
        body.Gun ??= gun;
        return gun;
    }

    private static void Mount(Body body, PartAttrVo part)
    {
        AddToGun(GunStat.Dam, part.DamType, part.Dam);
        AddToGun(GunStat.PassDam, part.PassDamType, part.PassDam);
        AddToGun(GunStat.Crit, part.CritType, part.Crit);
        AddToGun(GunStat.FireSpd, part.FireSpdType, part.FireSpd);
        AddToGun(GunStat.BoxMagazine, part.BoxMagazineType, part.BoxMagazine);
        AddToGun(GunStat.Range, part.RangeType, part.Range);
        AddToGun(GunStat.Reload, part.ReloadType, part.Reload);
        AddToGun(GunStat.ArmorPass, part.ArmorPassType, part.ArmorPass);
        AddToBody(BodyStat.Spd, part.SpdType, part.SpdType > 0 ? part.Spd : part.Spd / TableUnits.Speed);
        AddToBody(BodyStat.Hp, part.HpType, part.Hp);
        AddToBody(BodyStat.Def, part.DefType, part.Def);
        AddToBody(BodyStat.Inte, part.InteType, part.Inte);

        void AddToGun(GunStat stat, int type, float amount) => body.Guns[0].Attributes.Add((int)stat, BonusOf(type), amount);
        void AddToBody(BodyStat stat, int type, float amount) => body.Attributes.Add((int)stat, BonusOf(type), amount);
        static FuncParamType BonusOf(int type) => type > 0 ? PARAM3 : PARAM2;
    }

    private void Learn(Body body, TalentVo talent, int level)
    {
        if (talent.TriggerType != 0)
            return;
        foreach (var effect in tables.EffectsOf(talent, level))
            if (effect.Kind == SkillEffectType.CDTimeReduce)
                body.CooldownShare *= 1 + effect.EffectBase / 100;
            else
                AttributeEffects.Apply(effect, body, body.Gun, sign: 1);
    }

    private static void FoldIntoBase(AttributeBlock block, int id)
    {
        block[id, PARAM1] = block.Result(id);
        block[id, PARAM2] = 0;
        block[id, PARAM3] = 0;
    }

    private void AddSkills(Body body)
    {
        foreach (var entry in tables.HeroSkills[body.HeroId])
        {
            var skill = tables.Skill(entry.SkillId, 1);
            if (skill.Type == (int)SkillCastType.Passive)
            {
                if (tables.Talents.TryGetValue(skill.TalentId, out var talent))
                    body.Traits.Add(new(talent));
                continue;
            }
            var steps = skill.GroupId > 0 ? tables.ComboSteps(skill.GroupId) : [skill.SkillId];
            body.Skills.Add(new(steps, skill, (E_HeroSkillPos)entry.SkillPos));
        }
    }

    private Body Finish(Body body)
    {
        AddSkills(body);
        if (room.Brawl is { SkillCdCoefficient: > 0 and < 100 } brawl)
            body.CooldownShare *= Room.Share(brawl.SkillCdCoefficient);

        // The protocol carries whole health points.
        SetBase(body, BodyStat.Hp, body.MaxHealth);
        body.Restore();
        return body;
    }
}
