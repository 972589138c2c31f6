using Vyr.Servers;
using Vyr.Servers.Battle;

namespace Vyr.Tests;

/// <summary>Battles as the lobby would order them for certain accounts. Bots play for the people: for balancing and tests.</summary>
internal sealed class TrialMatch(GameTables tables)
{
    /// <summary>A person in the first battles, who hits now and then.</summary>
    public static readonly BotSkill Beginner = BotSkill.Of(1) with { ReactionMs = 900, WanderDegrees = 14, SkillDelayMs = 5000 };

    private readonly MatchTables matches = new(tables);

    public static TrialMatch FromPack(string folder) => new(GameTables.FromPack(folder));

    public PlayerRecord Newcomer(int heroId)
    {
        var player = new PlayerRecord { Account = 1, ChosenHero = heroId, Pages = { [1] = new() } };
        HeroCommands.Grant(tables, player, heroId);
        return player;
    }

    /// <summary>An account that has gained all there is for its hero.</summary>
    public PlayerRecord Veteran(int heroId)
    {
        var player = Newcomer(heroId);
        player.Level = tables.TopLevel;
        player.GunExp = player.Guns.Keys.ToDictionary(gun => gun, _ => tables.MostGunExp);
        foreach (var talent in tables.Talents.Values.Where(talent => talent.HeroId == heroId && talent.TriggerType == 0))
            player.Heroes[heroId].Talents[talent.TalentId] = talent.MaxLv;
        var parts = tables.Items.Values.Where(item => item.ItemType == (int)ItemType.WeaponComponent).ToLookup(part => part.ItemSubType);
        foreach (var place in tables.Places.Values)
            player.Pages[1].Parts[place.Id] = parts[place.Type].MaxBy(part => part.Quality)!.Id;
        return player;
    }

    /// <summary>The people take the first seats, which take turns among the camps.</summary>
    public RoomOrder Order(int mapId, int seed, params PlayerRecord[] people)
    {
        var random = new Random(seed);
        var match = new Match(seed, matches.Maps[mapId], brawlId: 0, date: default, startsAt: default);
        for (var seat = 0; seat < match.Seats.Length; seat++)
            match.Seats[seat] = seat < people.Length
                ? Seating.Person(tables, people[seat], match.CampOf(seat))
                : Seating.Bot(matches, match, seat, random);
        return new(seed, mapId, [.. match.Seats.Select(player => player!.Seat with { Token = "" })]) { Seed = seed };
    }
}
