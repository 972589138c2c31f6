using System.Globalization;
using System.Text;
using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Servers;

/// <summary>The player's role, profile and guide progress.</summary>
internal static class PlayerCommands
{
    private const int ShortestName = 2, LongestName = 14;

    public static void Add(CommandList list, ServerOptions options)
    {
        list.Changes(Opcode.PlayerInfo, request => Describe(request, options));
        list.Changes(Opcode.CreateRole, CreateRole);
        list.Reads(Opcode.CheckRole, request => new() { ["has_role"] = request.HasPlayer });
        list.Reads(Opcode.ServerInfo, DescribeServer);
        list.Reads(Opcode.GET_GUIDES, request => new() { ["guide"] = JObject.FromObject(request.Player.Guides) });
        list.Changes(Opcode.UPDATE_GUIDE, SetGuide);
        list.Changes(LobbyCommand.ChangeName, ChangeName);
        list.Changes(Opcode.ChangePlayerIcon, ChangeIcon);
        list.Reads(LobbyCommand.GetHeadFrames, request =>
            new() { ["frames"] = new JArray(request.Tables.HeadFrames.Values.Where(frame => HasWon(request, frame)).Select(frame => frame.Id)) });
        list.Changes(Opcode.ChangePlayerHeadFrame, ChangeHeadFrame);
        list.Changes(Opcode.SetCountryByCountryId, ChangeCountry);
    }

    private static JObject Describe(LobbyRequest request, ServerOptions options)
    {
        if (!request.HasPlayer && options.MakesRoles)
            MakeRole(request);
        var player = request.Player;
        var account = request.Account;
        HeroCommands.ReturnFree(player);
        return new()
        {
            ["player"] = new JObject
            {
                ["user_id"] = player.Account,
                ["server_id"] = LobbyServer.ServerId,
                ["country_id"] = player.Country,
                ["user_name"] = account.Name,
                ["create_time"] = player.Created,
                ["update_time"] = player.LastSeen,
                ["offlineTime"] = Time(player.LastSeen),
                ["last_signin_time"] = account.LastLogin,
            },
            ["player_money"] = new JObject
            {
                ["gold"] = Money(GoodsType.Gold),
                ["stone"] = Money(GoodsType.Pearls),
                ["coupon"] = Money(GoodsType.Coupons),
                ["part_point"] = Money(GoodsType.PartPoints),
                ["honor_point"] = Money(GoodsType.Honour),
            },
            ["player_attr"] = new JObject
            {
                ["player_id"] = player.Id,
                ["player_name"] = player.Name,
                ["lv"] = player.Level,
                ["exp"] = player.Exp,
                ["vip_lv"] = player.VipLevel,
                ["create_time"] = player.Created,
                ["icon"] = player.Icon,
                ["head_frame"] = player.HeadFrame,
                ["country_id"] = player.Country,
            },
        };

        int Money(GoodsType kind) => player.MoneyOf(kind);
    }

    public static string Time(uint seconds) =>
        DateTimeOffset.FromUnixTimeSeconds(seconds).ToString("yyyy-MM-ddTHH:mm:ssZ", CultureInfo.InvariantCulture);

    private static void MakeRole(LobbyRequest request)
    {
        var account = request.Account;
        var name = account.Kind == AccountCommands.Own ? account.Name : "Sailor" + account.Id;
        var hero = request.Tables.FirstHeroes[0];
        for (var number = 2; !request.Create(NewPlayer(request, name, hero)); number++)
            name = $"Sailor{account.Id}_{number}";
    }

    private static JObject CreateRole(LobbyRequest request)
    {
        var arguments = request.Arguments;
        if (request.HasPlayer || arguments.Id(0) != request.Client.Account)
            throw new Refusal(ErrorCode.NotPossible);
        var name = arguments.Text(3);
        var hero = arguments.Int(4);
        CheckName(request, name);
        if (!request.Tables.FirstHeroes.Contains(hero))
            throw new Refusal(ErrorCode.NotPossible);
        if (!request.Create(NewPlayer(request, name, hero)))
            throw new Refusal(ErrorCode.NameTaken);
        return new() { ["player_id"] = request.Player.Id, ["player_name"] = name };
    }

    private static PlayerRecord NewPlayer(LobbyRequest request, string name, int chosen)
    {
        var tables = request.Tables;
        var player = new PlayerRecord
        {
            Name = name,
            Created = request.Server.Now,
            LastSeen = request.Server.Now,
            ChosenHero = chosen,
            Icon = chosen,
            HeadFrame = tables.DefaultHeadFrame,
            Money = { [(int)GoodsType.Gold] = tables.StartGold, [(int)GoodsType.Pearls] = tables.StartPearls },
            Pages = { [1] = new() },
        };
        if (!request.Server.Options.TeachesNewPlayers)
            foreach (var guide in GuideIds.All)
                player.Guides[guide] = -1;
        foreach (var hero in tables.FirstHeroes)
            HeroCommands.Grant(tables, player, hero);
        foreach (var part in tables.Items.Values.Where(item => item is { ItemType: (int)ItemType.WeaponComponent, Quality: 1 }))
            player.Items[part.Id] = 1;
        return player;
    }

    public static void CheckName(LobbyRequest request, string name)
    {
        if (name.Trim() != name || name.Length is < ShortestName or > LongestName || !IsReadable(name))
            throw new Refusal(ErrorCode.NameNotAllowed);
        if (request.Tables.BadWords.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase)))
            throw new Refusal(ErrorCode.NameNotAllowed);
    }

    /// <summary>No markup, and nothing invisible or direction-changing by which one name could pose as another.</summary>
    private static bool IsReadable(string name)
    {
        // These count as letters or marks, but draw nothing.
        const string Fillers = "\u115F\u1160\u3164\uFFA0\u2800\u034F\u17B4\u17B5";
        return name.Any(char.IsLetterOrDigit) && name.EnumerateRunes().All(rune => Rune.GetUnicodeCategory(rune) switch
        {
            UnicodeCategory.SpaceSeparator => rune.Value == ' ',
            UnicodeCategory.Control or UnicodeCategory.Format => false,
            UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator => false,
            UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned => false,
            _ => rune.Value is not (>= 0xFE00 and <= 0xFE0F or >= 0xE0000) && !("[]<>{}\"\\%" + Fillers).Contains(rune.ToString()),
        });
    }

    private static JObject? ChangeName(LobbyRequest request)
    {
        var player = request.Player;
        var name = request.Arguments.Text(0);
        CheckName(request, name);
        if (request.FindByName(name) is { } other && other.Id != player.Id)
            throw new Refusal(ErrorCode.NameTaken);
        ShopCommands.TakeItem(request, request.Tables.NameCard, 1);
        player.Name = name;
        request.Push(player, Opcode.PlayerAttr, new() { ["name"] = name });
        return null;
    }

    private static JObject ChangeIcon(LobbyRequest request)
    {
        var icon = request.Arguments.Int(0);
        if (!request.Player.Heroes.ContainsKey(icon))
            throw new Refusal(ErrorCode.NotPossible);
        request.Player.Icon = icon;
        return new() { ["icon"] = icon };
    }

    private static JObject ChangeHeadFrame(LobbyRequest request)
    {
        var player = request.Player;
        var id = request.Arguments.Int(0);
        if (!request.Tables.HeadFrames.TryGetValue(id, out var frame))
            throw new Refusal(ErrorCode.NotPossible);
        if (!HasWon(request, frame))
            throw new Refusal((HeadFrameUnlock)frame.UnlockType == HeadFrameUnlock.Level ? ErrorCode.LevelTooLow : ErrorCode.NotPossible);
        player.HeadFrame = id;
        return new() { ["frame_id"] = id };
    }

    private static bool HasWon(LobbyRequest request, HeadFrameVo frame)
    {
        var player = request.Player;
        var ranks = request.Server.MatchTables.Ranks;
        var wanted = int.Parse(frame.UnlockTypeParameter, CultureInfo.InvariantCulture);
        return (HeadFrameUnlock)frame.UnlockType switch
        {
            HeadFrameUnlock.Free => true,
            HeadFrameUnlock.Level => player.Level >= wanted,
            HeadFrameUnlock.Wins => player.Wins >= wanted,
            HeadFrameUnlock.Season => player.Seasons.Contains(wanted),
            HeadFrameUnlock.Rank => ranks[Math.Max(player.BestRank, player.Rank.Index)].RankLv >= wanted,
            _ => false,
        };
    }

    private static JObject ChangeCountry(LobbyRequest request)
    {
        var id = request.Arguments.Int(0);
        if (!request.Tables.Countries.ContainsKey(id))
            throw new Refusal(ErrorCode.NotPossible);
        request.Player.Country = id;
        return new() { ["country_id"] = id };
    }

    private static JObject SetGuide(LobbyRequest request)
    {
        var id = request.Arguments.Int(0);
        var step = request.Arguments.Int(1);
        if (!GuideIds.All.Contains(id))
            throw new Refusal(ErrorCode.NotPossible);
        request.Player.Guides[id] = step;
        return new() { ["id"] = id, ["step"] = step };
    }

    private static JObject DescribeServer(LobbyRequest request)
    {
        var info = new JObject();
        var open = request.Tables.Places.Values.Where(place => PartCommands.IsOpen(request.Player, place));
        foreach (var type in open.GroupBy(place => place.Type))
            info["UnLockGrid_" + type.Key] = type.Max(place => place.Id);
        return new() { ["playerInfo"] = info };
    }
}
