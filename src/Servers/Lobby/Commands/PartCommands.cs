using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Servers;

/// <summary>Pages of gun parts.</summary>
internal static class PartCommands
{
    public static void Add(CommandList list)
    {
        list.Reads(Opcode.GetPageInfo, Describe);
        list.Reads(Opcode.GetUsedPart, request => new() { ["used_part"] = Used(request.Player) });
        list.Changes(Opcode.MountTransformPart, Mount);
        list.Changes(Opcode.UnMountTransformPart, Unmount);
        list.Changes(Opcode.UnMountTransformPartAll, UnmountAll);
        list.Changes(Opcode.ChangePageName, Rename);
        list.Changes(Opcode.CreaterTransformPage, BuyPage);
        list.Changes(Opcode.UnLockTransformGrid, BuyPlace);
    }

    public static bool IsOpen(PlayerRecord player, RemouldVo place) =>
        place.Price == 0 && player.Level >= place.UnlockLv || player.Places.Contains(place.Id);

    private static JObject Describe(LobbyRequest request) => new()
    {
        ["info"] = new JObject(request.Player.Pages.Select(page => new JProperty($"{page.Key}", new JObject
        {
            ["page_name"] = page.Value.Name,
            ["itemids"] = JsonConvert.SerializeObject(page.Value.Parts),
        }))),
    };

    /// <summary>How many of each part are mounted, over all pages.</summary>
    private static JObject Used(PlayerRecord player) => new(player.Pages.Values.SelectMany(page => page.Parts.Values).CountBy(part => part)
        .Select(part => new JProperty($"{part.Key}", part.Value)));

    private static PlayerRecord.PartPage Own(LobbyRequest request, out int id) =>
        request.Player.Pages.GetValueOrDefault(id = request.Arguments.Int(0)) ?? throw new Refusal(ErrorCode.NotPossible);

    private static JObject Mount(LobbyRequest request)
    {
        var player = request.Player;
        var tables = request.Tables;
        var page = Own(request, out var id);
        var place = request.Arguments.Int(1);
        var part = request.Arguments.Int(2);
        if (!tables.Places.TryGetValue(place, out var row) || !IsOpen(player, row))
            throw new Refusal(ErrorCode.NotPossible);
        if (!tables.Items.TryGetValue(part, out var item) || item.ItemType != (int)ItemType.WeaponComponent || item.ItemSubType != row.Type)
            throw new Refusal(ErrorCode.NotPossible);
        var result = new JObject { ["PageId"] = id, ["GridId"] = place, ["ItemId"] = part };
        if (page.Parts.Remove(place, out var old))
            result["OldItemId"] = old;
        if (player.Pages.Values.Sum(other => other.Parts.Values.Count(mounted => mounted == part)) >= player.Items.GetValueOrDefault(part))
            throw new Refusal(ErrorCode.NotPossible);
        page.Parts[place] = part;
        result["used_part"] = Used(player);
        return result;
    }

    private static JObject Unmount(LobbyRequest request)
    {
        var page = Own(request, out var id);
        var place = request.Arguments.Int(1);
        if (!page.Parts.Remove(place, out var part))
            throw new Refusal(ErrorCode.NotPossible);
        return new() { ["PageId"] = id, ["GridId"] = place, ["ItemId"] = part, ["used_part"] = Used(request.Player) };
    }

    private static JObject UnmountAll(LobbyRequest request)
    {
        Own(request, out var id).Parts.Clear();
        return new() { ["PageId"] = id, ["used_part"] = Used(request.Player) };
    }

    private static JObject Rename(LobbyRequest request)
    {
        var name = request.Arguments.Text(1);
        PlayerCommands.CheckName(request, name);
        Own(request, out var id).Name = name;
        return new() { ["PageId"] = id, ["NewName"] = name };
    }

    private static JObject BuyPage(LobbyRequest request)
    {
        var pages = request.Player.Pages;
        // A page has the id of the goods that it was bought as.
        var offer = ShopCommands.PayRising(request, RisingGoods.PartPage, pages.Count);
        if (!pages.TryAdd(offer.Id, new()))
            throw new Refusal(ErrorCode.NotPossible);
        return new() { ["PageId"] = offer.Id };
    }

    private static JObject BuyPlace(LobbyRequest request)
    {
        var player = request.Player;
        var places = request.Tables.Places;
        var id = request.Arguments.Int(0);
        if (!places.TryGetValue(id, out var place) || IsOpen(player, place))
            throw new Refusal(ErrorCode.NotPossible);
        if (player.Level < place.UnlockLv)
            throw new Refusal(ErrorCode.LevelTooLow);
        if (places.Values.Any(before => before.Type == place.Type && before.Id < id && !IsOpen(player, before)))
            throw new Refusal(ErrorCode.NotPossible);
        ShopCommands.Pay(request, (GoodsType)place.PriceType, place.Price);
        player.Places.Add(id);
        return new() { ["GridId"] = id };
    }
}
