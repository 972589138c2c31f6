using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Servers.Battle;

namespace Vyr.Servers;

/// <summary>What one battle has done to one account.</summary>
internal sealed class Payout
{
    /// <summary>Of a winner's reward, for a draw or a loss.</summary>
    public const int ConsolationPercent = 60;

    private readonly MatchTables tables;
    private readonly BattleReport report;
    private readonly JObject before;
    private Reward reward;

    private Payout(MatchTables tables, BattleReport report, Participant player, PlayerRecord record)
    {
        this.tables = tables;
        this.report = report;
        Player = player;
        Record = record;
        before = DescribeProgress();
    }

    public Participant Player { get; }
    public PlayerRecord Record { get; }

    private bool IsLesson => report.Match.FightType == FightMode.NewcomerGuide;
    private bool IsCutShort => report.Ended.Ending == BattleEnding.Interrupted;

    /// <summary>Changes the player's record; the caller saves it.</summary>
    public static Payout Book(MatchTables tables, BattleReport report, Participant player, PlayerRecord record)
    {
        var payout = new Payout(tables, report, player, record);
        if (report.Ended.Ending != BattleEnding.Failed && report.ResultOf(player) is { } result)
            payout.Book(result);
        return payout;
    }

    private void Book(PlayerResult result)
    {
        // Who skips the duel is still expected back, and would be paid if the game was closed soon after.
        if (IsLesson && report.Ended.Ending != BattleEnding.Played)
            return;

        var hasLeft = Player.HasLeft || result.Escaped || report.Ended.Ending == BattleEnding.Abandoned;
        var isWin = !hasLeft && report.Ended.WinCamp == Player.Seat.Camp;
        if (!hasLeft)
        {
            reward = RewardFor(result, isWin).Times(report.Ended.Progress);
            Pay();
            if (!IsLesson && !IsCutShort)
                NoteBattle(isWin);
        }
        var movesRank = report.Match.FightType == FightMode.Rank && !IsCutShort && (hasLeft || report.Ended.WinCamp != 0);
        if (movesRank)
            MoveRank(isWin);
        // Whoever left by the menu was told there what it costs.
        if (!IsLesson && (reward != default || movesRank && !Player.HasLeft && !result.Escaped))
            Record.UnseenResult = Describe();
    }

    public JObject DescribeAccount() => new()
    {
        ["gold"] = Record.MoneyOf(GoodsType.Gold),
        ["stone"] = Record.MoneyOf(GoodsType.Pearls),
        ["exp"] = Record.Exp,
        ["lv"] = Record.Level,
    };

    /// <summary>The data of "RoomBattleEnd". "before" and "after" are for the scripts, which show the way from one to the other.</summary>
    public JObject Describe()
    {
        var awards = new JArray(Award(GoodsType.Gold, reward.Gold), Award(GoodsType.Experience, reward.Exp));
        if (reward.Pearls > 0)
            awards.Add(Award(GoodsType.Pearls, reward.Pearls));
        return new() { ["result"] = report.Describe(), ["awards"] = awards, ["before"] = before, ["after"] = DescribeProgress() };

        static JObject Award(GoodsType type, int count) => new() { ["type"] = (int)type, ["count"] = count };
    }

    private JObject DescribeProgress() =>
        new() { ["lv"] = Record.Level, ["exp"] = Record.Exp, ["rank_index"] = Record.Rank.Index, ["stars"] = Record.Rank.Stars };

    private Reward RewardFor(PlayerResult result, bool isWin)
    {
        switch (report.Match.Mode)
        {
            case BattleMode.IOMode or BattleMode.NewbieMode:
                // Whoever has left keeps a place, so there may be more places than rewards.
                var solo = tables.SoloRewards[Math.Min(result.Rank, tables.SoloRewards.Count)];
                return new(solo.Coin, solo.Exp);
            case BattleMode.TeamIOMode:
                return tables.CrewRewards.TryGetValue(result.Rank, out var crew) ? new(crew.Coin, crew.Exp) : default;
            case BattleMode.BossMode:
                var boss = tables.BossRewards.LastOrDefault(row =>
                    row.MapId == report.Match.Map.Id && row.FightScoreLv == report.GradeOf(result) &&
                    row.MinLv <= Seating.Level(report.Match));
                return boss == null ? default : new(boss.Coin, boss.Exp, boss.Stone);
        }

        var percent = isWin ? 100 : ConsolationPercent;
        if (report.Match.FightType == FightMode.Rank)
        {
            var ranked = tables.RankedRewards[tables.Ranks[Record.Rank.Index].RankLv];
            return new(ranked.RewardCoin * percent / 100, ranked.RewardExp * percent / 100);
        }
        var row = tables.BattleRewards.Last(row => row.PlayerLv <= Record.Level);
        return new(row.RewardCoin * percent / 100, row.RewardExp * percent / 100);
    }

    private void NoteBattle(bool isWin)
    {
        Record.Battles++;
        if (isWin)
            Record.Wins++;
        Record.Seasons.Add(tables.SeasonAt(report.Match.Date.DateTime));
    }

    private void Pay()
    {
        Record.Money[(int)GoodsType.Gold] = Record.MoneyOf(GoodsType.Gold) + reward.Gold;
        Record.Money[(int)GoodsType.Pearls] = Record.MoneyOf(GoodsType.Pearls) + reward.Pearls;
        Progress.AddExp(tables, Record, reward.Exp);
    }

    /// <summary>A win adds a star, two in a winning streak; a loss takes one.</summary>
    private void MoveRank(bool isWin)
    {
        var streak = isWin ? Record.Rank.WinStreak + 1 : 0;
        Record.Rank = Record.Rank with { WinStreak = streak };
        Progress.AddStars(tables, Record, !isWin ? -1 : streak >= tables.Ranks[Record.Rank.Index].ExtraStarSeries ? 2 : 1);
    }

    private readonly record struct Reward(int Gold, int Exp, int Pearls = 0)
    {
        public Reward Times(float share) => new((int)(Gold * share), (int)(Exp * share), (int)(Pearls * share));
    }
}
