using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

/// <summary>The scripts that players get, with the real templates and tables.</summary>
public sealed class ContentScriptsTests : IDisposable
{
    private readonly ScriptWorld world = new();
    private readonly SceneObject root;

    public ContentScriptsTests()
    {
        Asset.Source = Find;
        root = UiRoot.Create().Object;
        ScriptWorld.StartContent();
        world.Run("First, Second = Page.new('First', 'First'), Page.new('Second', 'Second')");
        world.Log.Clear();
    }

    public void Dispose()
    {
        Asset.Source = null;
        world.Dispose();
    }

    private static EngineObject? Find(string path, Type type)
    {
        if (path is "First" or "Second")
            return new Template(path, $"object {path}\n  Panel\n  QuorPanel\n    luaScriptName {path}");
        var file = Path.Combine(SourceTree.Content, path);
        if (type == typeof(TextAsset) && File.Exists(file + ".csv"))
            return new TextAsset(path, File.ReadAllText(file + ".csv").ReplaceLineEndings("\r\n"));
        return type == typeof(Template) && File.Exists(file + ".template")
            ? new Template(path, File.ReadAllText(file + ".template"))
            : null;
    }

    private string Text(string path) => root.Find(path)!.Get<Label>()!.Text;

    [Fact]
    public void TheBackButtonClosesTheUppermostPageUnlessThatHasItsOwnWayBack()
    {
        world.Run("function First:goBack() end First:open() Second:open()");
        Assert.Equal((false, true), Open);
        GameUtil.CallMethod("close_order_ui");
        GameUtil.CallMethod("close_order_ui");
        Assert.Equal((true, false), Open);
    }

    private (bool First, bool Second) Open => (root.Find("First")!.ActiveSelf, root.Find("Second")!.ActiveSelf);

    [Fact]
    [Logs("attempt to index global")]
    public void PagesHearTheLobbyAsLongAsTheyExist()
    {
        MsgM.Init();
        world.Run("""
            Second.built = function(page)
              page:on("GetGuns", function(_, data) print(data.guns[2].id, data.none) end)
              page:on("GetGuns", function() nobody.home() end)
              page:on("GetGuns", function() print "still here" end)
            end
            Second:open()
            """);
        world.Log.Clear();
        MsgM.Execute("GetGuns", JObject.Parse("""{"guns": [{"id": 1}, {"id": 2}], "none": null}"""), "");
        Assert.Equal(["2\tnil", "still here"], world.Log.Where(line => !line.Contains("nobody")));
        Assert.Equal(3, world.Log.Count);
        SceneObject.DestroyNow(root.Find("Second"));
        MsgM.Execute("GetGuns", new JObject(), "");
        Assert.Equal(3, world.Log.Count);
    }

    [Fact]
    [Logs("test:1: /UI Root/Second(Clone) has no")]
    public void APageThatCannotBeBuiltLeavesNothingBehind()
    {
        world.Run("Second.built = function(page) page:label('Titel') end Second:open() Second:open()");
        World.Run(1);
        Assert.Null(root.Find("Second"));
        Assert.Equal(2, world.Log.Count(line => line.Contains("test:1: /UI Root/Second(Clone) has no 'Titel'")));
    }

    [Fact]
    [Logs("Third: there is no template UIs/Thrid")]
    public void APageWithoutATemplateIsNamed()
    {
        world.Run("Page.new('Third', 'UIs/Thrid'):open()");
        Assert.Contains("Third: there is no template UIs/Thrid", world.Log);
    }

    [Theory]
    [InlineData("shown")]
    [InlineData("Update")]
    [Logs("attempt to index global")]
    public void APageThatFailsGivesTheOneBelowBack(string function)
    {
        world.Run($"First:open()\nfunction Second.{function}() nobody.home() end Second:open()");
        World.Run(2);
        Assert.Equal((true, false), Open);
        Assert.Single(world.Log, line => line.Contains("test:2:"));
        Assert.Equal(Language.GetValue("Page_Failed"), Text("PromptBox/Message/Text"));
    }

    [Fact]
    public void AShortMessageGoesByItself()
    {
        GameUtil.CallMethod("PromptBox.ShowMessage", "The lobby is silent");
        Assert.Equal("The lobby is silent", Text("PromptBox/Message/Text"));
        World.Run(20);
        GameUtil.CallMethod("PromptBox.ShowMessage", "It is back");
        World.Run(20);
        Assert.True(root.Find("PromptBox")!.ActiveSelf);
        World.Run(15);
        Assert.False(root.Find("PromptBox")!.ActiveSelf);
    }

    [Fact]
    public void BadWordsBecomeStars() =>
        world.Run("assert(Words.mask('I am ADMIN, you are not') == 'I am *****, you are not', Words.mask('I am ADMIN'))");
}
