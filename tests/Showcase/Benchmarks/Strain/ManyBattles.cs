namespace Showcase.Benchmarks;

/// <summary>
/// A hundred battles of all modes and heroes in one run of the client, with short rounds. It fails on an error line, a desync or a leak.
/// </summary>
public sealed class ManyBattles : Strain
{
    private const int BaselineBattle = 5, ReportEvery = 15;

    /// <summary>Shares no factor with the number of rows, so that the first five battles already differ in map and mode.</summary>
    private const int RowStride = 7;

    protected override IEnumerable<string> Apply()
    {
        var battles = Math.Max(Count ?? 100, BaselineBattle + 1);
        var rows = BattleRows;
        var monkey = new Monkey(Game);
        using var audit = new RoomAudit(Game);
        RoundMs = 20_000;
        HeapCensus? baseline = null;
        for (var battle = 1; battle <= battles; battle++)
        {
            Game.StartBattle(rows[battle * RowStride % rows.Length], FirstHero + battle % Heroes);
            monkey.PlayUntil(() => Room == null, LongestBattleSeconds);
            LeaveResult();
            if (battle != BaselineBattle && battle % ReportEvery != 0 && battle != battles)
                continue;

            var census = TakeCensusAtRest();
            baseline ??= census;
            yield return $"after {battle}: {census}";
            if (battle < battles)
                continue;
            foreach (var line in census.DescribeDestroyed().Concat(census.DescribeGrowth(baseline)))
                yield return line;
            census.RequireNoLeakSince(baseline);
        }
    }
}
