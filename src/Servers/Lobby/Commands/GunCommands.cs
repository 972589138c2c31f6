using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>Gun experience, which manuals give.</summary>
internal static class GunCommands
{
    public static void Add(CommandList list) => list.Changes(Opcode.UpdateGunData, request =>
    {
        var player = request.Player;
        var tables = request.Tables;
        var arguments = request.Arguments;
        var id = arguments.Int(0);
        var manual = arguments.Int(1);
        var amount = arguments.Int(2);
        if (!player.Guns.ContainsKey(id) || !tables.Items.TryGetValue(manual, out var item) || item.ItemType != (int)ItemType.WeaponExpCard)
            throw new Refusal(ErrorCode.NotPossible);
        var exp = player.GunExp.GetValueOrDefault(id);
        // No manual may be spent beyond the highest level.
        if (amount < 1 || exp + (amount - 1L) * item.Para >= tables.MostGunExp)
            throw new Refusal(ErrorCode.NotPossible);
        ShopCommands.TakeItem(request, manual, amount);
        player.GunExp[id] = Math.Min(exp + amount * item.Para, tables.MostGunExp);
        return Describe(request, id);
    });

    /// <summary>The login's list of guns has no levels. They follow once the client knows the list.</summary>
    public static void TellLevels(LobbyRequest request)
    {
        foreach (var id in request.Player.GunExp.Keys)
            TellLevel(request, id);
    }

    public static void TellLevel(LobbyRequest request, int id) => request.Push(request.Player, Opcode.UpdateGunData, Describe(request, id));

    private static JObject Describe(LobbyRequest request, int id)
    {
        // Saved experience may exceed a level cap that has since been lowered.
        var exp = Math.Min(request.Player.GunExp[id], request.Tables.MostGunExp);
        return new() { ["id"] = id, ["gun_exp"] = exp, ["gun_lv"] = 1 + exp / request.Tables.GunLevelExp };
    }
}
