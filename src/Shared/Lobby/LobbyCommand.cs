namespace Vyr.Lobby;

/// <summary>Requests of the lobby's scripts that have no other home. Server and scripts take the names from here.</summary>
public static class LobbyCommand
{
    /// <summary>[hero id] → {hero_id}. The hero that plays from now on.</summary>
    public const string ChooseHero = "ChooseHero";

    /// <summary>[row of the shop, how many]. What was bought comes as "Hero", "Gun" or "Item", the price as "PlayerAttr".</summary>
    public const string BuyGoods = "BuyGoods";

    /// <summary>[] → {frames}. The head frames that the player has won.</summary>
    public const string GetHeadFrames = "GetHeadFrames";

    /// <summary>[name]. Takes a name card.</summary>
    public const string ChangeName = "ChangeName";

    /// <summary>[name] → {briefs}, like GetPlayerBriefs.</summary>
    public const string FindPlayer = "FindPlayer";

    // [player id]. The lists change with the pushes that follow, such as "NewFriend".
    public const string ApplyFriend = "ApplyFriend", ReplyApplyFriend = "ReplyApplyFriend", BreakOffFriend = "BreakOffFriend";
    public const string DeFriend = "DeFriend", UnDeFriend = "UnDeFriend";

    /// <summary>
    /// [player id, type of the relationship]. A friend is asked; "ReplyApplyRelation" [player id, agrees] answers, "BreakOffRelation"
    /// [player id] ends it.
    /// </summary>
    public const string ApplyRelation = "ApplyRelation";

    /// <summary>[hero id, page of gun parts].</summary>
    public const string ReqEnsurePage = "ReqEnsurePage";

    /// <summary>
    /// [row of the map table, row of the day's brawl or 0]. Looks for others who want to play the same; "LeaveRoom" cancels.
    /// </summary>
    public const string FindMatch = "FindMatch";

    /// <summary>[] → {maps}. By row of the map table, the row that a newcomer plays in its place.</summary>
    public const string GetNewcomerMaps = "GetNewcomerMaps";

    /// <summary>[] → {rank_index, stars}. The player's place on the ranked ladder.</summary>
    public const string GetRank = "GetRank";

    /// <summary>
    /// [] → the data of "RoomBattleEnd" for a battle whose result the player hasn't seen, or {}. From now on it counts as seen.
    /// </summary>
    public const string TakeResult = "TakeResult";

    /// <summary>[text, channel]. Comes back, to the sender too, as "RoomChanMsg".</summary>
    public const string RoomChat = "RoomChat";
}
