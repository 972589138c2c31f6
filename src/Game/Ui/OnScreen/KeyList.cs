using Vyr.Controls;

namespace Vyr.Ui;

/// <summary>Lists every battle command with its key and its controller button.</summary>
internal sealed class KeyList : Component
{
    /// <summary>The pattern: a label "Name" and key caps.</summary>
    public SceneObject row = null!;

    public Grid grid = null!;

    protected override void WhenStarted()
    {
        foreach (var command in Enum.GetValues<BattleCommand>())
        {
            var line = GridTools.GetNewItemObj(null, grid.Object, row)!;
            line.Find("Name")!.Add<LocalizedLabel>().Key = $"Control_{command}";
            foreach (var cap in line.GetAllInChildren<KeyCap>())
                cap.command = command;
        }
        grid.Reposition();
    }
}
