using Newtonsoft.Json.Linq;

namespace Vyr.Servers;

/// <summary>What a developer's menu sends to have things without earning them.</summary>
internal static class DeveloperCommands
{
    private const int HighestLevel = 60, Richest = 1_000_000_000;

    public static void Add(CommandList list)
    {
        list.Changes("GMAddMoney", request =>
        {
            var (kind, amount) = (request.Arguments.Int(0), request.Arguments.Int(1));
            if (kind is < Currency.Gold or > Currency.PartPoints) throw new Refusal(ErrorCode.NotPossible);
            ShopCommands.SetMoney(request, kind, (int)Math.Clamp((long)request.Player.Money.GetValueOrDefault(kind) + amount, 0, Richest));
            return null;
        });
        list.Changes(Opcode.GMAddItem, request => Grant(request, 102, request.Arguments.Int(0), Math.Clamp(request.Arguments.Int(1), 1, 9999)));
        list.Changes("GMAddHero", request => Grant(request, 103, request.Arguments.Int(0), 1));
        list.Changes("GMAddGun", request => Grant(request, 105, request.Arguments.Int(0), 1));
        list.Changes("GMSetPlayerLv", request =>
        {
            request.Player.Level = Math.Clamp(request.Arguments.Int(0), 1, HighestLevel);
            request.Push(request.Player, Opcode.PlayerAttr, new() { ["lv"] = request.Player.Level });
            return null;
        });
        list.Changes("GMResetAllGuide", request =>
        {
            foreach (var guide in GuideIds.All) request.Player.Guides[guide] = request.Arguments.Int(0);
            return null;
        });
    }

    private static JObject? Grant(LobbyRequest request, int kind, int id, int amount)
    {
        ShopCommands.Grant(request, kind, id, amount);
        return null;
    }
}
