/*
 * Names commands by compile-time strings and holds no logic of its own. Being constants, they can
 * serve as case labels, and their texts are copied into each assembly that uses them, so a changed
 * text takes effect there only after a rebuild.
 */
namespace Vyr.Lobby;

/// <summary>The lobby commands of the GM menu and the console. Only a lobby that was started for development knows them.</summary>
public static class GmCommand
{
    public const string AddPlayerExp = "GMAddPlayerExp";
    public const string BattleBalance = "GMBattleBalance";
    /// <summary>
    /// Takes its text from Opcode, so the two can't drift apart; a change there changes this
    /// command too.
    /// </summary>
    public const string AddItem = Opcode.GMAddItem;
    public const string AddAllItem = "GMAddAllItem";
    public const string DeleteItem = "GMDeleteItem";
    public const string AddGun = "GMAddGun";
    public const string AddAllGun = "GMAddAllGun";
    public const string AddHero = "GMAddHero";
    public const string AddMoney = "GMAddMoney";
    public const string AddStone = "GMAddStone";
    public const string AddGold = "GMAddGold";
    public const string SetPlayerLv = "GMSetPlayerLv";
    public const string SetVipLv = "GMSetVipLv";
    public const string ChangeRankScore = "GMChangeRankScore";
    /// <summary>
    /// The text begins with "Gm", unlike the "GM" of the literals around it, so a case-sensitive
    /// match on "GM" misses it.
    /// </summary>
    public const string AddFightStar = "GmAddFightStar";
    public const string SetAgainstScore = "GMSetAgainstScore";
    public const string SendMail = "GMSendMail";
    public const string AddWeekActive = "GMAddWeekActive";
    public const string AddDailyActive = "GMAddDailyActive";
    public const string ResetAllGuide = "GMResetAllGuide";
    public const string ResetShop = "GMResetShop";
    public const string ResetLvBox = "GMResetLvBox";
    public const string ResetDailySign = "GMResetDailySign";
    public const string ResetOnlineReward = "GMResetOnlineReward";
    public const string ResetAchvDraw = "GMResetAchvDraw";
    public const string ResetAchvAcc = "GMResetAchvAcc";
    public const string ResetCacheInfo = "GMResetCacheInfo";
    public const string ResetSystemShop = "GMResetSystemShop";
}
