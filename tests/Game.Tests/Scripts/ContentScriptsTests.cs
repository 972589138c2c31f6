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
        foreach (var table in (IConfigManager[])[GunCfgMgr.instance, GunEffectCfgMgr.instance, PrefabShapeCfgMgr.instance, SkinCfgMgr.instance, HeroCfgMgr.instance])
            table.Init((TextAsset?)Find("Database/" + TableChecks.NameOf(((ITableRows)table).RowType), typeof(TextAsset)));
        root = UiRoot.Create().Object;
        ScriptWorld.StartContent();
        world.Log.Clear();
    }

    public void Dispose()
    {
        Asset.Source = null;
        world.Dispose();
    }

    private static EngineObject? Find(string path, Type type)
    {
        if (path == "First") return new Template(path, "object First\n  Panel\n  QuorPanel\n    luaScriptName First");
        var file = Path.Combine(SourceTree.Content, path);
        if (type == typeof(TextAsset) && File.Exists(file + ".csv")) return new TextAsset(path, File.ReadAllText(file + ".csv").ReplaceLineEndings("\r\n"));
        return type == typeof(Template) && File.Exists(file + ".template") ? new Template(path, File.ReadAllText(file + ".template")) : null;
    }

    private string Text(string path) => root.Find(path)!.Get<Label>()!.Text;

    private static void Tap(SceneObject widget) => UiEvents.Of(widget).Click.Raise(widget);

    [Fact]
    public void TheGunsPageShowsEveryGunAndTheChosenOne()
    {
        world.Run("GunsPage:open(113031)");
        World.Run(2);
        var rows = root.Find("Guns/List/View/Rows")!.Children;
        Assert.Equal(GunCfgMgr.instance.ItemTable.Count, rows.Count);
        Assert.Equal(("480", "45 m"), (Text("Guns/Detail/Damage/Value"), Text("Guns/Detail/Range/Value")));
        Tap(rows[0]);
        Assert.Equal("38", Text("Guns/Detail/Damage/Value"));
        Tap(root.Find("Guns/Back")!);
        Assert.False(root.Find("Guns")!.ActiveSelf);
        world.Run("GunsPage:open()");
        Assert.Equal((1, "38"), (root.Children.Count(child => child.Name == "Guns"), Text("Guns/Detail/Damage/Value")));
        Assert.DoesNotContain(world.Log, line => line.Contains("Exception"));
    }

    [Fact]
    public void TheBackButtonClosesTheUppermostPageButNotTheFirst()
    {
        world.Run("First = Page.new('First', 'First') First:open() GunsPage:open()");
        Assert.Equal((false, true), Open);
        GameUtil.CallMethod("close_order_ui");
        GameUtil.CallMethod("close_order_ui");
        Assert.Equal((true, false), Open);
    }

    private (bool First, bool Guns) Open => (root.Find("First")!.ActiveSelf, root.Find("Guns")!.ActiveSelf);

    [Fact]
    public void PagesHearTheLobbyAsLongAsTheyExist()
    {
        MsgM.Init();
        world.Run("""
            GunsPage.built = function(page)
              page:on("GetGuns", function(_, data) print(data.guns[2].id, data.none) end)
              page:on("GetGuns", function() nobody.home() end)
              page:on("GetGuns", function() print "still here" end)
            end
            GunsPage.shown = function() end
            GunsPage:open()
            """);
        world.Log.Clear();
        MsgM.Execute("GetGuns", JObject.Parse("""{"guns": [{"id": 1}, {"id": 2}], "none": null}"""), "");
        Assert.Equal(["2\tnil", "still here"], world.Log.Where(line => !line.Contains("nobody")));
        Assert.Equal(3, world.Log.Count);
        SceneObject.DestroyNow(root.Find("Guns"));
        MsgM.Execute("GetGuns", new JObject(), "");
        Assert.Equal(3, world.Log.Count);
    }

    [Fact]
    public void APageThatCannotBeBuiltLeavesNothingBehind()
    {
        world.Run("GunsPage.built = function(page) page:label('Titel') end GunsPage:open() GunsPage:open()");
        World.Run(1);
        Assert.Null(root.Find("Guns"));
        Assert.Equal(2, world.Log.Count(line => line.Contains("test:1: /UI Root/Guns(Clone) has no 'Titel'")));
    }

    [Theory]
    [InlineData("shown")]
    [InlineData("Update")]
    public void APageThatFailsGivesTheOneBelowBack(string function)
    {
        world.Run($"First = Page.new('First', 'First') First:open()\nfunction GunsPage.{function}() nobody.home() end GunsPage:open()");
        World.Run(2);
        Assert.Equal((true, false), Open);
        Assert.Single(world.Log, line => line.Contains("test:2:"));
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
    public void BadWordsBecomeStars() => world.Run("assert(Words.mask('I am ADMIN, you are not') == 'I am *****, you are not', Words.mask('I am ADMIN'))");
}
