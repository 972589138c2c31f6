using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Battle.Flow;

/// <summary>The room's seats. Players are looked up by fight id; of two seats with the same id the first counts.</summary>
public sealed partial class BattleRoomData
{
    private const int NoSeatCountryImgId = 11;

    /// <summary>The local player's camp; 0 without a seat.</summary>
    public uint HeroCamp => PlayerOf(Model.instance().player?.fightId)?.Camp ?? 0;

    public SeatData? GetSeatDataById(string? id)
    {
        if (id == null || Seats == null)
            return null;
        foreach (var seat in Seats)
            if (seat?.Player?.Id == id)
                return seat;
        return null;
    }

    public string GetPlayerNameByPlayerId(string? id) => PlayerOf(id)?.Name ?? "";

    public int GetHeroIdByPlayerId(string? id) => PlayerOf(id)?.HeroId ?? 0;

    public uint GetIconIdByPlayerId(string? id) => PlayerOf(id)?.Icon ?? 0;

    public int GetPlayerCountryImgIdByPlayerId(string? id) => PlayerOf(id)?.CountryImgId ?? NoSeatCountryImgId;

    public void SetJoinPlayerInfo(int index, string playerInfo)
    {
        var seat = (Seats ?? [])[index] ??= new();
        seat.Player = LobbyJson.Read<PlayerData>(LobbyJson.Parse(playerInfo));
        seat.Status = (uint)SeatStatus.Taken;
    }

    /// <summary>A bot that stands in for no player is named after its hero.</summary>
    public void UpdateSelectHero(string? playerId, int heroId)
    {
        if (PlayerOf(playerId) is not { } player)
            return;
        if (player is { IsRobot: true, IsMatch: false } && HeroCfgMgr.instance.GetConfig(heroId) is { } hero)
            player.Name = hero.Name + Language.GetValue("NewTeamRoomView_16");
        player.HeroId = heroId;
    }

    public void UpdatePlayerGunInfo(string? playerId, uint gunId) => PlayerOf(playerId)?.GunId1 = gunId;

    public void UpdatePlayerSkinId(string? playerId, int skinId) => PlayerOf(playerId)?.Skin = skinId;

    private PlayerData? PlayerOf(string? id) => GetSeatDataById(id)?.Player;

    public sealed class SeatData
    {
        public PlayerData? Player;
        public uint Status;
    }

    public sealed class PlayerData
    {
        private const int DefaultCountry = 1;

        /// <summary>The fight id; null for an empty seat.</summary>
        public string? Id;

        public string? Name;
        public uint Lv;
        public int Skin;
        public uint Camp;
        public uint Icon;
        public int HeroId;
        public uint GunId1;
        public bool Prepare;

        /// <summary>The deadline of the hero selection, in server time.</summary>
        public uint SelectHeroTime;

        /// <summary>The deadline of the loading screen, in server time.</summary>
        public uint BattleLoading;

        public bool IsRobot;
        public bool IsMatch;
        public int RankIndex;
        public int NpcDifficulty = 1;
        public uint JoinRoomTime;
        public int CountryId;

        public int CountryImgId => FlagOf(Math.Max(CountryId, DefaultCountry)) ?? FlagOf(DefaultCountry) ?? 0;

        private static int? FlagOf(int country) => CountryCfgMgr.instance.GetConfig(country)?.ImgId;
    }
}
