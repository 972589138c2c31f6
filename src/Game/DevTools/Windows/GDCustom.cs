using Vyr.Content;
using Vyr.Lobby;

namespace Vyr.DevTools;

/// <summary>Sends any lobby command, with a JSON array for its parameters.</summary>
public sealed class GDCustom() : GDCommandWindow("自由调用GM")
{
    public string class_name = "";
    public string item_num = "";

    protected override void WhenCreated()
    {
        if (Asset.Load<TextAsset>("Config/GDCustom") is not { } defaults)
        {
            EngineLog.Warn("没有找到GDCustom.txt资源文件");
            return;
        }
        var pieces = defaults.Text.TrimEnd().Split('|');
        class_name = pieces[0];
        if (pieces.Length > 1)
            item_num = pieces[1];
        else
            EngineLog.Error("Config/GDCustom lacks the '|' between command and parameters");
    }

    protected override void DrawForm()
    {
        Note("请输入方法需要调用的GM命令方法以及参数");
        Ask("GM方法名字", "command", ref class_name);
        Ask("GM参数", "parameters, as a JSON array", ref item_num);
        if (Press("调用", "send"))
            NetController.SendGmPackage(class_name, item_num);
    }
}
