using Vyr.Battle;
using Vyr.Lobby;

namespace Vyr.Servers;

// The lobby has no mailboxes: a GM mail hands its attachments over at once, and its text goes nowhere.
internal static partial class DeveloperCommands
{
    private const int ByName = 1, ByAccountName = 2, ById = 3, ByAccountId = 4;
    private const int ItemAttachment = 1, GunAttachment = 2, HeroAttachment = 3;

    /// <summary>The other kinds of money follow in their usual order.</summary>
    private const int GoldAttachment = 4;

    private static void SendMail(LobbyRequest request)
    {
        var attachments = request.Arguments.Text(7).Split(',').Select(text => text.Split('_').Select(Int).ToArray()).ToArray();
        foreach (var id in request.Server.WithAccounts(store => RecipientsOf(request, store)))
        {
            var recipient = request.For(request.Find(id));
            foreach (var attachment in attachments)
                HandOver(recipient, attachment);
        }
    }

    private static uint[] RecipientsOf(LobbyRequest request, AccountStore store)
    {
        if (request.Arguments.Flag(0))
            return store.AllPlayerIds();
        return [.. request.Arguments.Text(1).Split(',', StringSplitOptions.TrimEntries).Select(Find).Distinct()];

        uint Find(string who)
        {
            var player = Int(request, 2) switch
            {
                ByName => store.FindPlayer(who),
                ByAccountName => store.FindAccount(who) is { } account ? store.PlayerOf(account.Id) : null,
                ById => store.FindPlayer((uint)Int(who)),
                ByAccountId => store.PlayerOf((uint)Int(who)),
                _ => null,
            };
            return player?.Id ?? throw new Refusal(ErrorCode.NoSuchPlayer);
        }
    }

    private static void HandOver(LobbyRequest recipient, int[] attachment)
    {
        if (attachment is not [var type, var id, var count, _])
            throw new Refusal(ErrorCode.NotPossible);
        switch (type)
        {
            case ItemAttachment:
                AddItem(recipient, id, count);
                break;
            case GunAttachment:
                if (!recipient.Player.Guns.ContainsValue(id))
                    ShopCommands.Grant(recipient, GoodsType.Gun, id, 1);
                break;
            case HeroAttachment:
                if (!recipient.Player.Heroes.ContainsKey(id))
                    ShopCommands.Grant(recipient, GoodsType.Hero, id, 1);
                break;
            default:
                AddMoney(recipient, GoodsType.Gold + type - GoldAttachment, count);
                break;
        }
    }
}
