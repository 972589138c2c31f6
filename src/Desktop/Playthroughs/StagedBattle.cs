using Vyr.Lobby;
using Vyr.Servers;
using Vyr.Tables;

namespace Vyr.Desktop;

/// <summary>A battle that a playthrough starts past the Play page, whatever the account may play or owns.</summary>
/// <param name="SkinId">The outfit, and with it the hero; 0 is the account's choice.</param>
/// <param name="BossId">0 is the week's boss.</param>
/// <param name="Camp">The player's; 0 is the first.</param>
internal sealed record StagedBattle(int MapRow, int SkinId, int BossId, int Camp)
{
    public void Start(LobbyServer? lobby)
    {
        if (lobby == null)
            throw new PlaythroughException("The step \"battle\" needs --own-servers");
        lobby.StartBattle([Model.instance().userId], MapRow, amend: order =>
        {
            if (SkinCfgMgr.instance.GetConfig(SkinId) is { } skin)
                order = order with { Seats = [order.Seats[0] with { HeroId = skin.HeroId, SkinId = SkinId }, .. order.Seats.Skip(1)] };
            if (Camp > 0)
                order = order with { Seats = [.. order.Seats.Select(seat => seat with { Camp = Swapped(seat.Camp, order.Seats[0].Camp) })] };
            return BossId > 0 ? order with { BossId = BossId } : order;
        });
    }

    private int Swapped(int camp, int own) => camp == own ? Camp : camp == Camp ? own : camp;
}
