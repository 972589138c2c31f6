using System.Globalization;
using Vyr.Battle;
using Vyr.Tables;

namespace Vyr.Servers;

/// <summary>What the lobby needs to know of battles: what can be played, who fills empty seats, and what it pays.</summary>
internal sealed class MatchTables(GameTables tables)
{
    private readonly RankSeasonVo[] seasons = [.. tables.Load<RankSeasonCfgMgr>("rank_season").ItemTable.Values];

    private readonly NpcHeroVo[] npcs =
        [.. tables.Load<NpcHeroCfgMgr>("npc_hero").ItemTable.Values.Select(difficulties => difficulties[0])];

    public IReadOnlyDictionary<int, MapVo> Maps { get; } = tables.Load<MapCfgMgr>("map").ItemTable;
    public IReadOnlyDictionary<int, LevelVo> Levels { get; } = tables.Load<LevelCfgMgr>("level").ItemTable;
    public IReadOnlyDictionary<int, RankInfoVo> Ranks { get; } = tables.Load<RankInfoCfgMgr>("rank_info").ItemTable;
    public IReadOnlyDictionary<int, FastCommandVo> QuickChats { get; } = tables.Load<FastCommandCfgMgr>("fast_command").ItemTable;

    public NpcHeroSkinVo[] BotSkins { get; } =
        [.. tables.Load<NpcHeroSkinCfgMgr>("npc_hero_skin").ItemTable.Values.SelectMany(skins => skins)];

    public NpcNameVo[] BotNames { get; } = [.. tables.Load<NpcNameCfgMgr>("npc_name").ItemTable.Values];

    /// <summary>By rising level.</summary>
    public AgainstRewardVo[] BattleRewards { get; } = [.. tables.Load<AgainstRewardCfgMgr>("against_reward").ItemTable.Values];

    /// <summary>By the rank's tier.</summary>
    public IReadOnlyDictionary<int, RankFightDropVo> RankedRewards { get; } = tables.Load<RankFightDropCfgMgr>("rank_fight_drop").ItemTable;

    /// <summary>By place, like the next.</summary>
    public IReadOnlyDictionary<int, MixModeRewardVo> SoloRewards { get; } = tables.Load<MixModeRewardCfgMgr>("mix_mode_reward").ItemTable;

    public IReadOnlyDictionary<int, TeamMixModeRewardVo> CrewRewards { get; } =
        tables.Load<TeamMixModeRewardCfgMgr>("team_mix_mode_reward").ItemTable;

    public BossModeRewardVo[] BossRewards { get; } = [.. tables.Load<BossModeRewardCfgMgr>("boss_mode_reward").ItemTable.Values];

    public int DuelOpponent { get; } = tables.DuelOpponent;
    public IEnumerable<int> Bots => npcs.Where(npc => (EAgentType)npc.NpcType == EAgentType.Robot).Select(npc => npc.Id);
    public int[] Bosses => [.. npcs.Where(npc => (EAgentType)npc.NpcType == EAgentType.Boss).Select(npc => npc.Id)];

    /// <summary>
    /// The shorter battle against easier bots that newcomers play in this one's place: on the same map, for as many players. Not every battle
    /// has one.
    /// </summary>
    public MapVo? EasierThan(MapVo map)
    {
        FightMode? forNewcomers = ((FightMode)map.FightType, (BattleMode)map.ModeType) switch
        {
            (FightMode.Battle, BattleMode.HeadMode) => FightMode.NewbieTeamBattle,
            (FightMode.TangledFight, _) => FightMode.NewcomerTangledFight,
            _ => null,
        };
        return Maps.Values.FirstOrDefault(row =>
            (FightMode)row.FightType == forNewcomers && row.MapId == map.MapId && row.LimitUsers == map.LimitUsers);
    }

    /// <summary>The bosses take turns by the week.</summary>
    /// <returns>The boss's number, from 1, which clients announce.</returns>
    public int BossOn(int day) => day / 7 % Bosses.Length + 1;

    /// <summary>The ranked season of that time; 0 between two.</summary>
    public int SeasonAt(DateTime time)
    {
        return Array.Find(seasons, season => Time(season.StartTime) <= time && time <= Time(season.EndTime))?.SeasonId ?? 0;

        static DateTime Time(string cell) => DateTime.Parse(cell, CultureInfo.InvariantCulture);
    }
}
