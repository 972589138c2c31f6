using System.Text.RegularExpressions;

namespace Vyr.Tests;

/// <summary>The interface knows the battle, and never the other way round: the battle asks for a page through <see cref="IBattleScreen"/>.</summary>
public sealed partial class BattleBorderTests
{
    /// <summary>From inside the namespace Vyr, "Ui.CUIPage" says the same as "Vyr.Ui.CUIPage".</summary>
    [GeneratedRegex(@"\bVyr\.Ui\b|(?<![\w.""/])Ui\.[A-Z]")]
    private static partial Regex Interface { get; }

    [Fact]
    public void NoFileOfTheBattleUsesTheInterface()
    {
        var battle = Directory.GetFiles(Path.Combine(SourceTree.Root, "src", "Game", "Battle"), "*.cs", SearchOption.AllDirectories);
        Assert.NotEmpty(battle);
        Assert.Empty(battle.Where(file => Interface.IsMatch(File.ReadAllText(file))).Select(Path.GetFileName));
    }
}
