using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Servers.Battle;

namespace Vyr.Servers;

/// <summary>A battle's result as all its players read it: the room's statistics, with titles and grades.</summary>
internal sealed class BattleReport(Match match, BattleEnded ended)
{
    /// <summary>Titles 2 to 6: each goes to the player with the most of something. The first is the best player's.</summary>
    private static readonly Func<PlayerResult, int>[] Titles =
    [
        player => player.Kills,
        player => player.Damage,
        player => player.Healing,
        player => player.DamageTaken,
        player => player.Assists,
    ];

    private JObject? description;

    public Match Match => match;
    public BattleEnded Ended => ended;

    public PlayerResult? ResultOf(Participant player) => ended.Players.FirstOrDefault(result => result.Seat.FightId == player.Seat.FightId);

    /// <summary>In a boss fight: 1 to 3 for a win, by the share of the damage and the deaths; 4 for a loss.</summary>
    public int GradeOf(PlayerResult player)
    {
        if (ended.WinCamp != player.Seat.Camp)
            return 4;
        var shareOfFair = DamagePercent(player) * match.Map.LimitUsers / 100f;
        return shareOfFair >= 1 && player.Deaths <= 1 ? 1 : shareOfFair >= 0.7f && player.Deaths <= 4 ? 2 : 3;
    }

    public JObject Describe() => description ??= new()
    {
        ["MapId"] = match.Map.Id,
        ["BrawlId"] = match.BrawlId,
        ["WinCamp"] = ended.WinCamp,
        ["CombatDur"] = ended.DurationMs / 1000,
        ["IsCutShort"] = ended.Ending == BattleEnding.Interrupted,
        ["IsAbandoned"] = ended.Ending == BattleEnding.Abandoned,
        ["Score"] = new JArray(ended.Scores.Concat([0, 0]).Take(Math.Max(ended.Scores.Count, 2))),
        ["Balance"] = new JArray(ended.Players.Select(Describe)),
    };

    /// <summary>By the figures that the result page orders its rows by, so that the best player is the first of a camp.</summary>
    private PlayerResult? Best()
    {
        var stayed = ended.Players.Where(player => !player.Escaped && player.Score > 0);
        var ranking = match.Mode switch
        {
            BattleMode.IOMode or BattleMode.NewbieMode or BattleMode.TeamIOMode =>
                stayed.OrderBy(player => player.Rank).ThenByDescending(player => player.Exp),
            BattleMode.BossMode => stayed.OrderBy(GradeOf),
            _ => stayed.OrderByDescending(player => player.Kills).ThenByDescending(player => player.Assists),
        };
        return ranking.ThenByDescending(player => player.Damage).FirstOrDefault();
    }

    private int DamagePercent(PlayerResult player) =>
        (int)Math.Round(100.0 * player.Damage / Math.Max(ended.Players.Sum(other => (long)other.Damage), 1));

    private JObject Describe(PlayerResult player) => new()
    {
        ["PlayerOnlyId"] = player.Seat.FightId,
        ["PlayerName"] = player.Seat.Name,
        ["Icon"] = $"{player.Seat.Icon}",
        ["HeroId"] = player.HeroId,
        ["Camp"] = player.Seat.Camp,
        ["KillNum"] = player.Kills,
        ["DeadNum"] = player.Deaths,
        ["AssistsTimes"] = player.Assists,
        ["Score"] = player.Score,
        ["Escape"] = player.Escaped,
        ["Damage"] = new JObject
        {
            ["Guns"] = JObject.FromObject(player.GunDamage),
            ["Bomb"] = new JObject { ["0"] = player.GrenadeDamage },
            ["Skills"] = new JObject { ["0"] = player.SkillDamage },
        },
        ["BearDamage"] = player.DamageTaken,
        ["Title"] = DescribeTitles(player),
        ["Rank"] = player.Rank,
        ["BattleLv"] = player.BattleLevel,
        ["Exp"] = player.Exp,
        ["FightScoreLv"] = match.Mode == BattleMode.BossMode ? GradeOf(player) : 0,
        ["DamagePercent"] = DamagePercent(player),
        ["IsRobot"] = player.Seat.IsBot,
        ["IsMatch"] = true,
    };

    private JObject DescribeTitles(PlayerResult player)
    {
        var earned = Titles.Select(measure => HasMost(player, measure)).Prepend(ReferenceEquals(Best(), player));
        return new(earned.Select((isEarned, i) => new JProperty($"{i + 1}", isEarned ? 1 : 0)));
    }

    private bool HasMost(PlayerResult player, Func<PlayerResult, int> measure) =>
        measure(player) > 0 && ended.Players.Where(other => !other.Escaped).MaxBy(measure) is { } best && ReferenceEquals(best, player);
}
