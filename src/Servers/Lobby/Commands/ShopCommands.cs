using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Lobby;
using Vyr.Tables;

namespace Vyr.Servers;

/// <summary>Items, money and what it buys.</summary>
internal static class ShopCommands
{
    private static readonly string[] MoneyNames = ["", "gold", "stone", "coupon", "honor_point", "part_point"];

    public static void Add(CommandList list)
    {
        list.Reads(Opcode.GetItems, request =>
        {
            GunCommands.TellLevels(request);
            var items = request.Player.Items.Select(item => new JProperty($"{item.Key}", new JObject { ["amount"] = item.Value }));
            return new() { ["items"] = new JObject(items) };
        });
        list.Changes(LobbyCommand.BuyGoods, Buy);
    }

    private static JObject Buy(LobbyRequest request)
    {
        var id = request.Arguments.Int(0);
        var amount = request.Arguments.Int(1);
        if (!request.Tables.Shop.TryGetValue(id, out var offer) || amount < Math.Max(offer.Min, 1) || amount > offer.Max)
            throw new Refusal(ErrorCode.NotPossible);
        if (request.Player.VipLevel < offer.NeedVipLv)
            throw new Refusal(ErrorCode.LevelTooLow);
        Grant(request, (GoodsType)offer.GoodsType, offer.GoodsId, amount);
        Pay(request, (GoodsType)offer.PriceType, (long)offer.Price * amount);
        return new() { ["id"] = id, ["amount"] = amount };
    }

    /// <summary>Adds goods to the account, and pushes the change to the client.</summary>
    public static void Grant(LobbyRequest request, GoodsType kind, int id, int amount)
    {
        var player = request.Player;
        var tables = request.Tables;
        switch (kind)
        {
            case GoodsType.Item when tables.Items.ContainsKey(id):
                SetItem(request, id, player.Items.GetValueOrDefault(id) + amount);
                break;
            case GoodsType.Hero when tables.Heroes.GetValueOrDefault(id) is { HeroType: (int)E_HeroType.Normal }:
                GrantHero(request, id);
                break;
            case GoodsType.Skin when tables.Skins.TryGetValue(id, out var skin):
                GrantSkin(request, skin);
                break;
            case GoodsType.Gun when tables.Guns.ContainsKey(id):
                if (player.Guns.ContainsValue(id))
                    throw new Refusal(ErrorCode.OwnedAlready);
                GrantGun(request, id);
                break;
            default: throw new Refusal(ErrorCode.NotPossible);
        }
    }

    private static void GrantHero(LobbyRequest request, int id)
    {
        var player = request.Player;
        if (player.Heroes.ContainsKey(id))
            throw new Refusal(ErrorCode.OwnedAlready);
        HeroCommands.Grant(request.Tables, player, id);
        var skin = player.Heroes[id].Skin;
        var hero = new JObject { ["hero_id"] = id, ["expire_time"] = 0, ["used_skin_id"] = skin };
        request.Push(player, Opcode.UpdateHero, new() { ["add_hero"] = hero, ["add_skin"] = DescribeSkin(id, skin) });
        TellGun(request, player.Guns.Keys.Max());
    }

    /// <summary>An outfit brings its gun.</summary>
    private static void GrantSkin(LobbyRequest request, SkinVo skin)
    {
        var player = request.Player;
        if (!player.Heroes.TryGetValue(skin.HeroId, out var wearer))
            throw new Refusal(ErrorCode.NotPossible);
        if (!wearer.Skins.Add(skin.Id))
            throw new Refusal(ErrorCode.OwnedAlready);
        request.Push(player, Opcode.UpdateHero, new() { ["add_skin"] = DescribeSkin(skin.HeroId, skin.Id) });
        var own = request.Tables.Guns.Values.FirstOrDefault(gun => gun.GunEffectId == skin.GunEffectId);
        if (own != null && !player.Guns.ContainsValue(own.Id))
            GrantGun(request, own.Id);
    }

    private static void GrantGun(LobbyRequest request, int gun) => TellGun(request, HeroCommands.GrantGun(request.Player, gun));

    private static JObject DescribeSkin(int hero, int skin) => new() { ["hero_id"] = hero, ["skin_id"] = skin, ["expire_time"] = 0 };

    private static void TellGun(LobbyRequest request, int id) =>
        request.Push(request.Player, Opcode.Gun, new() { ["gun"] = new JObject { ["id"] = id, ["gun_id"] = request.Player.Guns[id] } });

    public static void TakeItem(LobbyRequest request, int id, int amount)
    {
        var left = request.Player.Items.GetValueOrDefault(id) - amount;
        if (left < 0)
            throw new Refusal(ErrorCode.NotPossible);
        SetItem(request, id, left);
    }

    private static void SetItem(LobbyRequest request, int id, int amount)
    {
        if (amount == 0)
            request.Player.Items.Remove(id);
        else
            request.Player.Items[id] = amount;
        request.Push(request.Player, Opcode.Item, new() { ["item"] = new JObject { ["item_id"] = id, ["amount"] = amount } });
    }

    public static void Pay(LobbyRequest request, GoodsType money, long price)
    {
        if (price == 0)
            return;
        var left = request.Player.MoneyOf(money) - price;
        if (left < 0)
            throw new Refusal(money == GoodsType.Gold ? ErrorCode.NotEnoughGold : ErrorCode.NotEnoughPearls);
        SetMoney(request, money, (int)left);
    }

    public static void SetMoney(LobbyRequest request, GoodsType money, int amount)
    {
        request.Player.Money[(int)money] = amount;
        request.Push(request.Player, Opcode.PlayerAttr, new() { [MoneyNames[(int)money]] = amount });
    }

    /// <summary>Pays for goods that cost more each time, and gives their row.</summary>
    public static Goods2Vo PayRising(LobbyRequest request, RisingGoods type, int timesBought)
    {
        var rows = request.Tables.Goods.Values.Where(row => row.Type == (int)type).OrderBy(row => row.BuyCount).ToArray();
        var offer = rows.LastOrDefault(row => row.BuyCount <= timesBought) ?? throw new Refusal(ErrorCode.NotPossible);
        if (request.Player.VipLevel < offer.NeedVipLv)
            throw new Refusal(ErrorCode.LevelTooLow);
        Pay(request, (GoodsType)offer.PriceType, offer.Price);
        return offer;
    }
}
