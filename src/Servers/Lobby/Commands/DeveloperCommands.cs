using System.Globalization;
using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Lobby;
using Vyr.Servers.Battle;

namespace Vyr.Servers;

/// <summary>
/// What the GM menu and the console send to have things without earning them. Their commands for tasks, achievements, sign-ins and shop
/// limits are missing here because the lobby keeps none of those, and are refused like any unknown command.
/// </summary>
internal static partial class DeveloperCommands
{
    private const int Richest = 1_000_000_000, MostItems = 9999, MostStars = 9999;

    public static void Add(CommandList list)
    {
        Add(GmCommand.AddMoney, request => AddMoney(request, (GoodsType)Int(request, 0), Int(request, 1)));
        Add(GmCommand.AddGold, request => AddMoney(request, GoodsType.Gold, Int(request, 0)));
        Add(GmCommand.AddStone, request => AddMoney(request, GoodsType.Pearls, Int(request, 0)));
        Add(GmCommand.AddItem, request => AddItem(request, Int(request, 0), Int(request, 1)));
        Add(GmCommand.AddAllItem, AddAllItems);
        Add(GmCommand.DeleteItem, DeleteItem);
        Add(GmCommand.AddHero, request => ShopCommands.Grant(request, GoodsType.Hero, Int(request, 0), 1));
        Add(GmCommand.AddGun, request => AddGun(request, Int(request, 0), request.Arguments.Count > 1 ? Int(request, 1) : 1));
        Add(GmCommand.AddAllGun, AddAllGuns);
        Add(GmCommand.SetPlayerLv, SetLevel);
        Add(GmCommand.AddPlayerExp, AddExp);
        Add(GmCommand.SetVipLv, SetVipLevel);
        // Stars are the ladder's only score.
        Add(GmCommand.AddFightStar, AddStars);
        Add(GmCommand.ChangeRankScore, AddStars);
        Add(GmCommand.BattleBalance, BookBattle);
        Add(GmCommand.SendMail, SendMail);
        Add(GmCommand.ResetAllGuide, SetAllGuides);

        void Add(string name, Action<LobbyRequest> run) => list.Changes(name, request =>
        {
            run(request);
            return null;
        });
    }

    /// <summary>The console sends its numbers as texts.</summary>
    private static int Int(LobbyRequest request, int index) =>
        request.Arguments.Any(index) is { Type: JTokenType.String } ? Int(request.Arguments.Text(index)) : request.Arguments.Int(index);

    private static int Int(string text) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : throw new Refusal(ErrorCode.NotPossible);

    private static void AddMoney(LobbyRequest request, GoodsType kind, int amount)
    {
        if (kind is < GoodsType.Gold or > GoodsType.PartPoints)
            throw new Refusal(ErrorCode.NotPossible);
        ShopCommands.SetMoney(request, kind, (int)Math.Clamp((long)request.Player.MoneyOf(kind) + amount, 0, Richest));
    }

    private static void AddItem(LobbyRequest request, int id, int amount) =>
        ShopCommands.Grant(request, GoodsType.Item, id, Math.Clamp(amount, 1, MostItems));

    private static void AddAllItems(LobbyRequest request)
    {
        foreach (var id in request.Tables.Items.Keys)
            AddItem(request, id, Int(request, 0));
    }

    private static void DeleteItem(LobbyRequest request)
    {
        var id = Int(request, 0);
        if (!request.Player.Items.TryGetValue(id, out var owned))
            throw new Refusal(ErrorCode.NotPossible);
        ShopCommands.TakeItem(request, id, Math.Clamp(Int(request, 1), 1, owned));
    }

    /// <summary>A gun is owned once and for good, and its parts are items: of all that the menu sends, only the level counts.</summary>
    private static void AddGun(LobbyRequest request, int row, int level)
    {
        var player = request.Player;
        if (!player.Guns.ContainsValue(row))
            ShopCommands.Grant(request, GoodsType.Gun, row, 1);
        var id = player.Guns.First(gun => gun.Value == row).Key;
        player.GunExp[id] = (int)Math.Clamp((level - 1L) * request.Tables.GunLevelExp, 0, request.Tables.MostGunExp);
        GunCommands.TellLevel(request, id);
    }

    private static void AddAllGuns(LobbyRequest request)
    {
        foreach (var row in request.Tables.Guns.Keys)
            AddGun(request, row, Int(request, 0));
    }

    private static void SetLevel(LobbyRequest request)
    {
        request.Player.Level = Math.Clamp(Int(request, 0), 1, request.Server.MatchTables.Levels.Keys.Max());
        request.Player.Exp = 0;
        TellLevel(request);
    }

    private static void AddExp(LobbyRequest request)
    {
        Progress.AddExp(request.Server.MatchTables, request.Player, Math.Clamp(Int(request, 0), 0, Richest));
        TellLevel(request);
    }

    private static void TellLevel(LobbyRequest request) =>
        request.Push(request.Player, Opcode.PlayerAttr, new() { ["lv"] = request.Player.Level, ["exp"] = request.Player.Exp });

    private static void SetVipLevel(LobbyRequest request)
    {
        request.Player.VipLevel = Math.Max(Int(request, 0), 0);
        request.Push(request.Player, Opcode.PlayerAttr, new() { ["vip_lv"] = request.Player.VipLevel });
    }

    private static void AddStars(LobbyRequest request) =>
        Progress.AddStars(request.Server.MatchTables, request.Player, Math.Clamp(Int(request, 0), -MostStars, MostStars));

    /// <summary>Step 0 leaves no entry at all, since any entry keeps the first tutorial from starting at the login.</summary>
    private static void SetAllGuides(LobbyRequest request)
    {
        request.Player.Guides.Clear();
        if (Int(request, 0) == 0)
            return;
        foreach (var guide in GuideIds.All)
            request.Player.Guides[guide] = Int(request, 0);
    }

    /// <summary>Pays as the first map of that fight type does. No reward depends on the hero or the titles.</summary>
    private static void BookBattle(LobbyRequest request)
    {
        const int OwnCamp = 1, OtherCamp = 2;
        var tables = request.Server.MatchTables;
        var isWin = request.Arguments.Flag(0);
        var map = tables.Maps.Values.FirstOrDefault(row => row.FightType == Int(request, 1)) ?? throw new Refusal(ErrorCode.NotPossible);
        var player = Seating.Person(request.Tables, request.Player, OwnCamp);
        var result = new PlayerResult(player.Seat) { Kills = Int(request, 2), Rank = isWin ? 1 : map.LimitUsers };
        var ended = new BattleEnded(RoomId: 0, isWin ? OwnCamp : OtherCamp, DurationMs: 0, Scores: [], [result]);
        var match = new Match(id: 0, map, brawlId: 0, request.Server.Options.Now(), startsAt: default);
        var payout = Payout.Book(tables, new(match, ended), player, request.Player);
        request.Push(request.Player, Opcode.PlayerAttr, payout.DescribeAccount());
    }
}
