using Vyr.Lobby;

namespace Vyr.DevTools;

/// <summary>Books a battle that was never fought.</summary>
public sealed class GDBattle() : GDCommandWindow("战斗结算数据")
{
    public string stringValue1 = "1";
    public string stringValue2 = "1";
    public string stringValue3 = "1";
    public string stringValue4 = "300000";
    public string stringValue5 = "1";

    protected override void DrawForm()
    {
        Ask("释放胜利（1胜利 0失败）：", "1 won, 0 lost", ref stringValue1);
        var isWin = IntOr(stringValue1, 0) != 0;
        Ask("区域（1对战区 2 排位赛 3 混战区)：", "1 match, 2 ranked, 3 free-for-all", ref stringValue2);
        var area = IntOr(stringValue2, 1);
        Ask("击杀数量：", "kills", ref stringValue3);
        var kills = IntOr(stringValue3, 1);
        Ask("英雄ID：", "hero", ref stringValue4);
        var hero = IntOr(stringValue4, 1);
        Ask("头衔(1胜方mvp 2 败方mvp 3 黄金ace 4白银ace 5近战大师 63杀 74杀 85杀 9助攻最多 10杀人最多)：", "titles", ref stringValue5);
        if (Press("确定", "book"))
            Send(GmCommand.BattleBalance, isWin, area, kills, hero, stringValue5);
    }

    private static int IntOr(string text, int whenEmpty) => text == "" ? whenEmpty : Int(text);
}
