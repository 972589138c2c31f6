using Vyr.Tutorial;

namespace Vyr.DevTools;

/// <summary>The GM menu: a small button in the lower left corner, which unfolds into the list of command windows.</summary>
public sealed class GDWindow : ToolWindow
{
    private const int Margin = 10;
    private const int ButtonWidth = 100, ButtonHeight = 40;

    /// <summary>The English legend repeats the buttons' layout this far to the right.</summary>
    private const int LegendOffset = 440;

    private static readonly TextStyle myButtonStyle = new() { size = 20, color = new(0, 1, 1) };
    private static readonly TextStyle legendStyle = new() { size = 14, color = UiTheme.QuietText };

    private static readonly Entry[] Entries =
    [
        new("获取物品", "Items", 10, 20, Open<GDClone>),
        new("获取资源", "Money", 10, 60, Open<GDStone>),
        new("一键造枪", "Guns", 10, 100, Open<GDGun>),
        new("排位积分", "Rank score", 10, 140, Open<GDRankScore>),
        new("战队经验", "Experience", 10, 180, Open<GDAddPlayerExp>),
        new("战队等级", "Level", 10, 220, Open<GDLv>),
        new("获取英雄", "Hero", 10, 260, Open<GDHero>),
        new("创造邮件", "Mail", 10, 300, Open<GDMail>),
        new("任务活跃", "Task activity", 10, 340, Open<GDTaskActive>),
        new("重置数据", "Resets", 110, 20, Open<GDData>),
        new("引导", "Guides", 210, 20, Open<GDModifyGuide>),
        new("VIP", "VIP level", 110, 60, Open<GDVipLv>),
        new("战斗结算", "Battle result", 210, 100, Open<GDBattle>),
        new("自由调用", "Free call", 210, 60, Open<GDCustom>),
        new("添加星星", "Stars", 110, 100, Open<GmAddFightStar>),
        new("对战积分", "Match score", 110, 140, Open<GmAgainstScore>),
        new("测试新手", "Tutorial 1", 310, 60, _ => NewbieUnitTest.Load(1), IsPlain: true),
        new("测试新手2", "Tutorial 2", 310, 120, _ => NewbieUnitTest.Load(2), IsPlain: true),
    ];

    private bool expand;

    /// <summary>Of all coordinates in the command windows.</summary>
    public static float scale => 1;

    /// <summary>The menu that was created last.</summary>
    public static GDWindow? instance { get => field.OrNull(); private set; }

    protected override void WhenCreated()
    {
        if (DeveloperTools.AreOn)
        {
            Object.SurvivesSceneLoads = true;
            SceneObject.Destroy(instance?.Object);
        }
        else
        {
            Object.SetActive(false);
        }
        instance = this;
    }

    protected override void Draw()
    {
        const int Folded = 50;
        if (expand)
            DrawMenu();
        else
            expand = Button(new(0, Screen.Height - Folded, Folded, Folded), "GD");
    }

    private static void Open<TWindow>(SceneObject menu) where TWindow : GDCommandWindow, new() => menu.GetOrAdd<TWindow>();

    private void DrawMenu()
    {
        var windowW = Screen.Width - 2 * Margin;
        var windowH = Screen.Height - 2 * Margin;
        Window(new(Margin, Margin, windowW, windowH), "调试窗口", TextAlign.Center);
        if (Button(new(windowW - 80, 10, 60, ButtonHeight), "关闭", myButtonStyle))
        {
            expand = false;
            return;
        }
        foreach (var entry in Entries)
        {
            var place = new Rect(entry.X, entry.Y, ButtonWidth, ButtonHeight);
            Label(place with { X = entry.X + LegendOffset, Y = entry.Y + Margin }, entry.Legend, legendStyle);
            if (!Button(place, entry.Caption, entry.IsPlain ? null : myButtonStyle))
                continue;
            expand = false;
            entry.Act(Object);
        }
    }

    private sealed record Entry(string Caption, string Legend, int X, int Y, Action<SceneObject> Act, bool IsPlain = false);
}
