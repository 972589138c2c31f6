namespace Vyr.Servers;

/// <summary>How an account climbs: levels by experience, ranks by stars.</summary>
internal static class Progress
{
    public static void AddExp(MatchTables tables, PlayerRecord player, int exp)
    {
        player.Exp += exp;
        while (tables.Levels.ContainsKey(player.Level + 1) && player.Exp >= tables.Levels[player.Level].UpgExp)
        {
            player.Exp -= tables.Levels[player.Level].UpgExp;
            player.Level++;
        }
        player.Exp = Math.Min(player.Exp, tables.Levels[player.Level].UpgExp);
    }

    /// <summary>A full row of stars becomes the next rank; one less than none leads back to the rank below.</summary>
    public static void AddStars(MatchTables tables, PlayerRecord player, int change)
    {
        var index = player.Rank.Index;
        var stars = player.Rank.Stars + change;
        while (stars >= tables.Ranks[index].RankStar && tables.Ranks.ContainsKey(index + 1))
            stars -= tables.Ranks[index++].RankStar;
        while (stars < 0 && tables.Ranks.ContainsKey(index - 1))
            stars += tables.Ranks[--index].RankStar;
        player.Rank = player.Rank with { Index = index, Stars = Math.Max(stars, 0) };
        player.BestRank = Math.Max(player.BestRank, index);
    }
}
