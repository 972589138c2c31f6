using Newtonsoft.Json.Linq;
using Vyr.Battle.Actors;
using Vyr.Lobby;
using Vyr.Protocol;

namespace Vyr.Battle.Flow;

/// <summary>The scoreboard's data. It is keyed by the lobby's fight id, whereas room messages use the unit id.</summary>
public sealed partial class BattleDataMgr
{
    /// <summary>By fight id. Static, because the lobby's room fills it before there is a battle.</summary>
    public static Dictionary<string, StatsCharacterBase> mapStatsCharacters { get; internal set; } = [];

    public static StatsCharacterBase? GetCharacterStats(string? idOnLogicServer) =>
        string.IsNullOrEmpty(idOnLogicServer) ? null : mapStatsCharacters.GetValueOrDefault(idOnLogicServer);

    public static StatsCharacterBase? GetCharacterStats(uint playerID) => GetCharacterStats(instance?.FindFighter(playerID)?.fightId);

    /// <summary>The fight id of a unit; empty for an unknown one.</summary>
    public string GetIDOnLogicServer(uint id) => GetBattleHero() == null ? "" : FindFighter(id)?.fightId ?? "";

    /// <summary>The unit id of another player; 0 for an unknown one and for the local player.</summary>
    public uint GetPlayerIDOnMatchServer(string idOnLogicServer)
    {
        foreach (var (unitId, fighter) in mapCharacters)
            if (fighter.fightId == idOnLogicServer)
                return unitId;
        return 0;
    }

    public void handleCharacterStatisticInfo(BattleCharacterBase characterInfo)
    {
        // A bot's mecha is built like a person's.
        var npc = (characterInfo.MechaDriver ?? characterInfo) as Npc;
        if (npc?.NpcType == EAgentType.Monster)
            return;
        var stats = StatsOfPresentPlayer(characterInfo.fightId, battleRoomData);
        stats.isNpc = npc != null;
        stats.NpcDifficulty = npc?.NPcDifficulty ?? 0;
        // The seat tells neither of a change of hero nor of a bot that stands in for somebody.
        stats.heroId = npc?.NpcConfigData?.Id ?? (characterInfo.MechaDriver ?? characterInfo).configData?.Id ?? stats.heroId;
        stats.playerName = characterInfo.owner?.playerName ?? "";
        stats.campId = characterInfo.campId;
        stats.exp = characterInfo.BattleExp;
    }

    public static void handleCharacterStatisticInfo(BattleRoomData data_)
    {
        foreach (var seat in data_.Seats ?? [])
        {
            if (seat?.Player is not { Id: { } fightId } player)
                continue;
            var stats = StatsOfPresentPlayer(fightId, data_);
            stats.isNpc = player.IsRobot;
            stats.NpcDifficulty = player.NpcDifficulty;
            stats.playerName = player.Name ?? "";
            stats.campId = player.Camp;
        }
    }

    public void RoomStatistInfo(OutRoomStatistInfo data)
    {
        foreach (var info in data.infos)
        {
            if (GetIDOnLogicServer(info.playerId) is not { Length: > 0 } fightId)
                continue;
            var status = mapStatsCharacters.ContainsKey(fightId) ? StatsCharacterBase.Present : StatsCharacterBase.Away;
            var stats = StatsOf(fightId);
            stats.status = status;
            stats.killsCount = info.killNum;
            stats.deathsCount = info.dieNum;
            stats.assistCount = info.assistsNum;
            stats.CurKillsCount = info.lifeKillNum;
        }
        NetController.SendPackage(Opcode.GET_AWAYPLAYER_INFO);

        // Every round brings statistics, and the teardown removes one hook.
        MsgM.RemoveDoneHook(Opcode.UPDATE_AWAY_PLAYER_INFO, UpdateAwayPlayerInfo);
        MsgM.RegisterDoneHook(Opcode.UPDATE_AWAY_PLAYER_INFO, nameof(BattleScene), UpdateAwayPlayerInfo);
        GiveInput(BattleHero, CHARACTER_ACTION.ACTION_REFRESHSTATISTIC);
    }

    private static void UpdateAwayPlayerInfo(string cmd, JObject? para)
    {
        if (para?["error"] is { Type: not JTokenType.Null } error)
        {
            Log.Write("Get Away Players info Failed, error: {0}!", error);
            return;
        }
        if (para?["infos"] is not JObject infos)
            return;
        foreach (var info in infos.PropertyValues())
        {
            if (info["PlayerOnlyId"].AsString is not { Length: > 0 } fightId)
                continue;
            var stats = StatsOf(fightId);
            stats.playerName = info["PlayerName"].AsString ?? "";
            stats.campId = info["Camp"].AsUint;
            stats.heroId = info["HeroId"].AsInt;
            stats.iconId = info["Icon"].AsInt;
            stats.status = StatsCharacterBase.Away;
        }
    }

    /// <summary>Marks the player's entry as present, and fills in hero, icon and flag from the seat.</summary>
    private static StatsCharacterBase StatsOfPresentPlayer(string fightId, BattleRoomData? room)
    {
        var stats = StatsOf(fightId);
        stats.status = StatsCharacterBase.Present;
        if (room == null)
            return stats;
        if (room.GetHeroIdByPlayerId(fightId) is not 0 and var hero)
            stats.heroId = hero;
        if (room.GetIconIdByPlayerId(fightId) is not 0 and var icon)
            stats.iconId = (int)icon;
        if (room.GetPlayerCountryImgIdByPlayerId(fightId) is not 0 and var flag)
            stats.countryImgId = flag;
        return stats;
    }

    private static StatsCharacterBase StatsOf(string fightId)
    {
        if (!mapStatsCharacters.TryGetValue(fightId, out var stats))
            mapStatsCharacters[fightId] = stats = new(1, fightId);
        return stats;
    }
}
