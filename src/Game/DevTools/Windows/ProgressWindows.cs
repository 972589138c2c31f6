using Vyr.Lobby;

namespace Vyr.DevTools;

/// <summary>Adds account experience.</summary>
public sealed class GDAddPlayerExp() : GDCommandWindow("增加战队经验")
{
    public string class_name = "1";

    protected override void DrawForm()
    {
        Note("需要多少经验直接说！");
        Ask("输入经验值：", "experience", ref class_name);
        if (Press("增加", "add"))
            Send(GmCommand.AddPlayerExp, Int(class_name));
    }
}

/// <summary>Sets the account level.</summary>
public sealed class GDLv() : GDCommandWindow("设置战队等级")
{
    public string class_name = "1";

    protected override void DrawForm()
    {
        Note("战队多少级直接填，任性！！！！");
        Ask("输入等级：", "level", ref class_name);
        if (!Press("升级", "set"))
            return;
        if (Int(class_name) < 1)
            EngineLog.Info("大人！等级至少是1级吧！！！");
        else
            Send(GmCommand.SetPlayerLv, Int(class_name));
    }
}

/// <summary>Sets the VIP level.</summary>
public sealed class GDVipLv() : GDCommandWindow("快速提升你的VIP等级")
{
    public string item_num = "1";

    protected override void DrawForm()
    {
        Note("飞升VIP等级");
        Ask("请输入VIP等级：", "VIP level", ref item_num);
        if (!Press("确定", "set"))
            return;
        if (Int(item_num) < 0)
            EngineLog.Info("VIP没有负数啊！！！");
        else
            Send(GmCommand.SetVipLv, Int(item_num));
    }
}

/// <summary>Moves the account up or down the ranked ladder.</summary>
public sealed class GDRankScore() : GDCommandWindow("设置排位积分")
{
    public string class_name = "1";

    protected override void DrawForm()
    {
        Note("输入正数提升积分，输入负数减少积分");
        Ask("输入排位积分：", "points to add; negative takes them", ref class_name);
        if (Press("升级", "change"))
            Send(GmCommand.ChangeRankScore, Int(class_name));
    }
}

/// <summary>Adds ranked stars.</summary>
public sealed class GmAddFightStar() : GDCommandWindow("增加星星数量")
{
    public string class_name = "1";

    protected override void DrawForm()
    {
        Note("需要多少星星直接说！");
        Ask("输入星星数量：", "stars", ref class_name);
        if (Press("增加", "add"))
            Send(GmCommand.AddFightStar, Int(class_name));
    }
}

/// <summary>Sets the score of unranked matches.</summary>
public sealed class GmAgainstScore() : GDCommandWindow("增加对战积分")
{
    public string class_name = "1";

    protected override void DrawForm()
    {
        Note("需要多少对战积分直接说！");
        NoteUnsupported("match score");
        Ask("输入对战积分：", "match score", ref class_name);
        if (Press("增加", "set"))
            Send(GmCommand.SetAgainstScore, Int(class_name));
    }
}

/// <summary>Adds activity points of the task page.</summary>
public sealed class GDTaskActive() : GDCommandWindow("调整任务活跃度")
{
    public string active1 = "0";
    public string active2 = "0";

    protected override void DrawForm()
    {
        Note("调整任务活跃度,发送后重新打开任务界面即可:");
        NoteUnsupported("tasks");
        Ask("请输入所需要的活跃度值(仅增加周活跃度)：", "weekly activity", ref active1);
        if (Press("确定", "add"))
            Send(GmCommand.AddWeekActive, Int(active1));
        Ask("请输入所需要的活跃度值(同时增加日活跃与周活跃)：", "daily and weekly activity", ref active2);
        if (Press("确定", "add"))
            Send(GmCommand.AddDailyActive, Int(active2));
    }
}
