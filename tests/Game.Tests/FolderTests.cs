using System.Text.RegularExpressions;

namespace Vyr.Tests;

/// <summary>The map in src/Game/README.md: what a folder may not use.</summary>
public sealed class FolderTests
{
    /// <summary>From inside the namespace Vyr, "Ui.CUIPage" says the same as "Vyr.Ui.CUIPage".</summary>
    private const string UsesUi = @"\bVyr\.Ui\b|(?<![\w.""/])Ui\.[A-Z]";

    [Theory]
    [InlineData("Tables", UsesUi)]
    [InlineData("Battle", UsesUi)]
    [InlineData("Render", UsesUi)]
    [InlineData("Fx", UsesUi)]
    [InlineData("Core", @"^using Vyr\.")]
    public void NoFileUsesWhatLiesAbove(string folder, string forbidden)
    {
        var files = Directory.GetFiles(Path.Combine(SourceTree.Root, "src", "Game", folder), "*.cs", SearchOption.AllDirectories);
        Assert.NotEmpty(files);
        Assert.Empty(files.Where(file => Regex.IsMatch(File.ReadAllText(file), forbidden, RegexOptions.Multiline)).Select(Path.GetFileName));
    }
}
