using Vyr.Lobby;

namespace Vyr.DevTools;

/// <summary>Resets what an account can have only so often.</summary>
public sealed class GDData() : GDCommandWindow("重置数据")
{
    public string item_num = "0";
    public string acc_num = "0";
    public string itemType = "1";
    public string itemCount = "";

    protected override void DrawForm()
    {
        Note("重置游戏相关数据");
        NoteUnsupported("such counters");
        if (Press("商城", "shop"))
            Send(GmCommand.ResetShop);
        if (Press("等级礼包", "level gifts"))
            Send(GmCommand.ResetLvBox);
        if (Press("本月签到", "this month's sign-ins"))
            Send(GmCommand.ResetDailySign);
        if (Press("今日在线奖励", "today's online rewards"))
            Send(GmCommand.ResetOnlineReward);

        BeginRightColumn();
        Ask("请输入重置成就领取的数量（0表示所有）：", "how many; 0 is all", ref item_num);
        if (Press("成就领取", "claimed achievements"))
            Send(GmCommand.ResetAchvDraw, Int(item_num));
        Ask("请输入重置累计成就的数量（0表示所有）：", "how many; 0 is all", ref acc_num);
        if (Press("累计成就", "accumulated achievements"))
            Send(GmCommand.ResetAchvAcc, Int(acc_num));
        Ask("请输入需要重置的玩家信息（1.serverinfo 2.daily 3.monthly）：", "kind of counter", ref itemType);
        Ask("请输入需要重置的玩家次数（不输入则全部清空）：", "counter; empty is all", ref itemCount);
        if (Press("玩家次数", "counters"))
            Send(GmCommand.ResetCacheInfo, Int(itemType), itemCount);
        Ask("请输入需要重置商城：", "shop", ref itemType);
        Ask("请输入需要重置的子商城：", "its department", ref itemCount);
        if (Press("系统商店", "system shop"))
            Send(GmCommand.ResetSystemShop, Int(itemType), Int(itemCount));
    }
}
