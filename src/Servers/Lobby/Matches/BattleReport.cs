using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Servers.Battle;

namespace Vyr.Servers;

/// <summary>A battle's result as all its players read it: the room's statistics, with titles and grades.</summary>
internal sealed class BattleReport(Match match, BattleEnded ended)
{
    /// <summary>Titles 1 to 6: each goes to the player with the most of something.</summary>
    private static readonly Func<PlayerResult, int>[] Titles =
    [
        player => player.Score,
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
        ["WinCamp"] = ended.WinCamp,
        ["CombatDur"] = ended.DurationMs / 1000,
        ["IsCutShort"] = ended.Ending == BattleEnding.Interrupted,
        ["Score"] = new JArray(ended.Scores.Concat([0, 0]).Take(Math.Max(ended.Scores.Count, 2))),
        ["Balance"] = new JArray(ended.Players.Select(Describe)),
    };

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
        ["Title"] = new JObject(Titles.Select((measure, i) => new JProperty($"{i + 1}", HasMost(player, measure) ? 1 : 0))),
        ["Rank"] = player.Rank,
        ["BattleLv"] = player.BattleLevel,
        ["Exp"] = player.Exp,
        ["FightScoreLv"] = match.Mode == BattleMode.BossMode ? GradeOf(player) : 0,
        ["DamagePercent"] = DamagePercent(player),
        ["IsRobot"] = player.Seat.IsBot,
        ["IsMatch"] = false,
    };

    private bool HasMost(PlayerResult player, Func<PlayerResult, int> measure) =>
        measure(player) > 0 && ended.Players.Where(other => !other.Escaped).MaxBy(measure) is { } best && ReferenceEquals(best, player);
}
