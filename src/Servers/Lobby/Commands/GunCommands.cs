using Newtonsoft.Json.Linq;
using Vyr.Battle;
using Vyr.Lobby;

namespace Vyr.Servers;

/// <summary>Guns learn from manuals.</summary>
internal static class GunCommands
{
    public static void Add(CommandList list) => list.Changes(Opcode.UpdateGunData, request =>
    {
        var (player, tables, arguments) = (request.Player, request.Tables, request.Arguments);
        var (id, manual, amount) = (arguments.Int(0), arguments.Int(1), arguments.Int(2));
        if (!player.Guns.ContainsKey(id) || !tables.Items.TryGetValue(manual, out var item) || item.ItemType != (int)ItemType.WeaponExpCard)
            throw new Refusal(ErrorCode.NotPossible);
        var exp = player.GunExp.GetValueOrDefault(id);
        // Not one more than there is to learn.
        if (amount < 1 || exp + (amount - 1L) * item.Para >= tables.MostGunExp) throw new Refusal(ErrorCode.NotPossible);
        ShopCommands.TakeItem(request, manual, amount);
        player.GunExp[id] = Math.Min(exp + amount * item.Para, tables.MostGunExp);
        return Describe(request, id);
    });

    /// <summary>The login's list of guns has no levels. They follow once the client knows the list.</summary>
    public static void TellLevels(LobbyRequest request)
    {
        foreach (var id in request.Player.GunExp.Keys) TellLevel(request, id);
    }

    public static void TellLevel(LobbyRequest request, int id) => request.Push(request.Player, Opcode.UpdateGunData, Describe(request, id));

    private static JObject Describe(LobbyRequest request, int id)
    {
        // More than there is to learn may come from a time when there was more.
        var exp = Math.Min(request.Player.GunExp[id], request.Tables.MostGunExp);
        return new() { ["id"] = id, ["gun_exp"] = exp, ["gun_lv"] = 1 + exp / request.Tables.GunLevelExp };
    }
}
