using Vyr.Lobby;

namespace Vyr.DevTools;

/// <summary>Sends a mail with up to six attachments to some players, or to all.</summary>
public sealed class GDMail : GDCommandWindow
{
    private const int Rows = 6;
    private const int Attachment = 0, Expiry = 1;

    /// <summary>Type, id, count and expiry.</summary>
    private const int PartsOfAttachment = 4;

    public string playerListStr = "";
    public string playerType = "1";
    public string mailType = "1";
    public string title = "";
    public string sender = "";
    public string content = "";

    public GDMail() : base("创造邮件")
    {
        for (var row = 0; row < Rows; row++)
        {
            award[row, Attachment] = "";
            award[row, Expiry] = "0";
        }
    }

    public string[,] award { get; } = new string[Rows, 2];

    protected override void DrawForm()
    {
        Note("快速创造邮件！");
        Ask("请输入收件人的角色名或ID(多个的话 用','隔开):", "recipients, with commas between", ref playerListStr);
        Ask("请输入上行收件人的类型(1.角色名 2.用户名 3.角色ID 4.用户ID):", "1 name, 2 account name, 3 id, 4 account id", ref playerType);
        Ask("请输入邮件类型(1.系统邮件 2.好友邮件):", "1 system mail, 2 a friend's", ref mailType);
        Ask("请输入标题:", "title", ref title);
        Ask("请输入寄件人名:", "sender", ref sender);
        Ask("请输入内容:", "text", ref content);
        Note("添加附件(字符串型:XX_YY_ZZ)(没有参数填0,例:4_0_100)");
        Note("XX:物品类型,YY:物品ID(类型1~3的才有ID),ZZ:物品数量 || PS:请按顺序填写附件数据");
        if (Press("发送", "send"))
            SendMail(isAll: false);
        if (Press("全服发送", "send to all"))
        {
            playerListStr = "";
            playerType = "0";
            SendMail(isAll: true);
        }

        BeginRightColumn();
        for (var row = 0; row < Rows; row++)
        {
            Ask($"请输入附件{row + 1}:", "type_id_count; 1 item, 2 gun, 3 hero, 4 gold, 5 pearls", ref award[row, Attachment]);
            if (IsGun(award[row, Attachment]))
                Ask("过期时间(秒)(无限期枪械填0):", "expiry in seconds; 0 is never", ref award[row, Expiry]);
        }
    }

    private static bool IsGun(string attachment) => attachment == "2" || attachment.StartsWith("2_", StringComparison.Ordinal);

    private void SendMail(bool isAll)
    {
        var attachments = new List<string>();
        for (var row = 0; row < Rows && award[row, Attachment] != ""; row++)
            attachments.Add($"{award[row, Attachment]}_{(Int(award[row, Expiry]) == 0 ? "0" : award[row, Expiry])}");
        var strAwards = string.Join(',', attachments);
        if (strAwards != "" && strAwards.Split(',').Any(piece => piece.Split('_').Length != PartsOfAttachment))
            return;
        Send(GmCommand.SendMail, isAll, playerListStr, Int(playerType), Int(mailType), title, sender, content, strAwards);
    }
}
