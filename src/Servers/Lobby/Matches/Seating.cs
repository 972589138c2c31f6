using System.Security.Cryptography;
using Vyr.Battle;
using Vyr.Servers.Battle;
using Vyr.Tables;

namespace Vyr.Servers;

/// <summary>Puts people, with all that their accounts hold, and bots on the seats of a match.</summary>
internal static class Seating
{
    private const int Easy = 1, Medium = 2, Hard = 3;
    private const int MediumBotsLevel = 5, HardBotsLevel = 20;

    public static Participant Person(GameTables tables, PlayerRecord player, int camp)
    {
        // A hero that is only free today has no record.
        var hero = player.Heroes.GetValueOrDefault(player.ChosenHero);
        var skin = tables.Skins[hero?.Skin ?? tables.Heroes[player.ChosenHero].DefaultSkin];
        var seat = new Seat
        {
            FightId = $"{LobbyServer.ServerId}_{player.Id}",
            Camp = camp,
            HeroId = player.ChosenHero,
            Name = player.Name,
            Icon = player.Icon,
            Token = RandomNumberGenerator.GetHexString(32),
            SkinId = skin.Id,
            OwnedSkins = [.. player.Heroes.Values.SelectMany(owned => owned.Skins).Append(skin.Id).Distinct()],
            Level = player.Level,
            GunLevel = GunLevel(tables, player, skin),
            Parts = [.. player.Pages.GetValueOrDefault(hero?.Page ?? 1)?.Parts.Values.AsEnumerable() ?? []],
            Talents = new Dictionary<int, int>(hero?.Talents ?? []),
        };
        seat = seat with { Gains = Gains(tables, seat) };
        return new(seat) { Account = player.Account, PlayerId = player.Id, RankIndex = player.Rank.Index, Country = player.Country };
    }

    /// <summary>A hero that the camp lacks, under a name that the room lacks.</summary>
    public static Participant Bot(MatchTables tables, Match match, int seatIndex, Random random)
    {
        var camp = match.CampOf(seatIndex);
        var others = match.Seats.OfType<Participant>().Select(other => other.Seat).ToList();
        var rivals = match.Map.CampAmount == 1 ? others : others.Where(other => other.Camp == camp);
        var takenSkins = rivals.Select(other => other.SkinId).ToHashSet();
        int[] heroes = match.FightType == FightMode.NewcomerGuide ? [tables.DuelOpponent] : [.. tables.Bots];
        var skins = tables.BotSkins.Where(skin => skin.SkinId != 0 && heroes.Contains(skin.NpcHeroId)).ToArray();
        random.Shuffle(skins);
        var look = skins.MinBy(skin => skins.Count(other => other.NpcHeroId == skin.NpcHeroId && takenSkins.Contains(other.SkinId)))!;

        var seat = new Seat
        {
            FightId = $"0_{seatIndex + 1}",
            Camp = camp,
            HeroId = look.NpcHeroId,
            SkinId = look.SkinId,
            Name = BotNames.Pick(random, tables.BotNames, others.Select(other => other.Name)),
            Difficulty = BotDifficulty(match),
            Gains = match.Players.Where(player => player.Seat.Camp != camp).Select(player => player.Seat.Gains).DefaultIfEmpty().Average(),
        };
        return new(seat) { RankIndex = match.Players.First().RankIndex, Country = random.Next(1, 6) };
    }

    /// <summary>Each level from which hunts pay more brings a harder boss.</summary>
    public static int BossDifficulty(MatchTables tables, Match match)
    {
        var steps = tables.BossRewards.Where(row => row.MapId == match.Map.Id && row.MinLv <= Level(match)).Select(row => row.MinLv);
        return Math.Clamp(steps.Distinct().Count(), Easy, Hard);
    }

    /// <summary>The average level of all people who began the battle, which sets the boss that they meet and what it pays.</summary>
    public static double Level(Match match) =>
        match.Seats.OfType<Participant>().Where(player => player.Account != 0).Average(player => player.Seat.Level);

    private static int BotDifficulty(Match match) => match.FightType switch
    {
        FightMode.Rank => Hard,
        // A hunt is the person's to win or lose.
        FightMode.BossFight => Easy,
        FightMode.NewcomerGuide or FightMode.NewbieTeamBattle or FightMode.NewcomerTangledFight => Easy,
        // Nobody is outclassed by the bots that others ask for.
        _ => match.Players.Min(player => player.Seat.Level) switch
        {
            < MediumBotsLevel => Easy,
            < HardBotsLevel => Medium,
            _ => Hard,
        },
    };

    /// <summary>Level, gun, parts and talents weigh the same, as each wins about as many battles as the others.</summary>
    private static float Gains(GameTables tables, Seat seat)
    {
        var parts = tables.Items.Values.Where(item => item.ItemType == (int)ItemType.WeaponComponent);
        var talents = tables.Talents.Values.Where(talent => talent.HeroId == seat.HeroId && talent.TriggerType == 0);
        float[] shares =
        [
            (seat.Level - 1f) / (tables.TopLevel - 1),
            (seat.GunLevel - 1f) * tables.GunLevelExp / tables.MostGunExp,
            (float)seat.Parts.Sum(part => tables.Items.GetValueOrDefault(part)?.Quality ?? 0)
                / (tables.Places.Count * parts.Max(part => part.Quality)),
            (float)seat.Talents.Values.Sum() / talents.Sum(talent => talent.MaxLv),
        ];
        return shares.Average();
    }

    /// <summary>The outfit decides the gun, and the guns of one class share their upgrades.</summary>
    private static int GunLevel(GameTables tables, PlayerRecord player, SkinVo skin)
    {
        var gunClass = tables.Guns.Values.FirstOrDefault(gun => gun.GunEffectId == skin.GunEffectId)?.Type;
        var exp =
            player.GunExp.Where(gun => tables.Guns[player.Guns[gun.Key]].Type == gunClass).Select(gun => gun.Value).DefaultIfEmpty().Max();
        return 1 + Math.Min(exp, tables.MostGunExp) / tables.GunLevelExp;
    }
}
