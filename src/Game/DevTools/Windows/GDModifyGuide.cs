using Vyr.Lobby;

namespace Vyr.DevTools;

/// <summary>Sets the progress of one guide, or of all.</summary>
public sealed class GDModifyGuide() : GDCommandWindow("修改引导数据")
{
    private const int Finished = -1;

    public string guideID = "1";
    public string step = "0";

    protected override TextStyle Style { get; } = new() { size = 20, color = new(0, 1, 1) };
    protected override float RowHeight => 30;
    protected override float ButtonWidth => 150;

    protected override void DrawForm()
    {
        Note("引导step ： -1 表示此引导完成");
        Ask("Guide ID：", $"guide: {string.Join(", ", GuideIds.All.ToArray())}", ref guideID);
        Ask("Step：", "step; -1 is finished", ref step);
        if (Press("重置", "set"))
            Send(Opcode.UPDATE_GUIDE, Int(guideID), Int(step));
        if (Press("重置所有引导", "restart all guides, at the next login"))
            Send(GmCommand.ResetAllGuide, 0);
        if (Press("结束所有引导", "finish all guides, at the next login"))
            Send(GmCommand.ResetAllGuide, Finished);
    }
}
