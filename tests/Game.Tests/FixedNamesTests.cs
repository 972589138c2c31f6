namespace Vyr.Tests;

/// <summary>Scripts and data outside this repository know these types, so none may vanish or hide, even if nothing here uses it.</summary>
public sealed class FixedNamesTests
{
    [Fact]
    public void EveryFixedNameIsThere()
    {
        var names = File.ReadAllLines(Path.Combine(SourceTree.Root, "src", "Game", "FixedNames.txt"));
        var types = typeof(Model).Assembly.GetExportedTypes().Concat(typeof(BaseMessage).Assembly.GetExportedTypes());
        Assert.NotEmpty(names);
        Assert.Empty(names.Except(types.Select(type => type.Name.Split('`')[0])));
    }
}
