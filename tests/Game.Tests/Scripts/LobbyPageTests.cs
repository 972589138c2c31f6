using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

public sealed class LobbyPageTests
{
    [Fact]
    public void ThePlayerFindsAccountAndHeroInTheLobby()
    {
        using var world = new LobbyWorld();
        var root = UiRoot.Create().Object;
        root.SurvivesSceneLoads = true;
        ScriptWorld.StartContent();
        MsgM.Init();
        world.LogIn();
        Assert.True(world.RunUntil(() => root.ChildCount > 1), string.Join('\n', world.Errors));
        var page = root.Children[1];
        string Text(string path) => page.Find(path)!.Get<Label>()!.Text;
        Assert.Equal(("mira", "Level 1", "2,000", "Nova"), (Text("Player/Name"), Text("Player/Level"), Text("Purse/Gold"), Text("Hero/Name")));

        var next = page.Find("Hero/Next")!;
        UiEvents.Of(next).Click.Raise(next);
        world.Run(1);
        Assert.Equal(("Rook", 300001u), (Text("Hero/Name"), LobbyWorld.Account.player!.selectedHero!.Id));
        MsgM.Execute("PlayerAttr", new JObject { ["gold"] = 1234567 }, null);
        Assert.Equal("1,234,567", Text("Purse/Gold"));

        // Another page takes its place until it is closed; the first one stays.
        var guns = page.Find("Menu/Entries")!.Children[0];
        UiEvents.Of(guns).Click.Raise(guns);
        Assert.Equal((false, true), (page.ActiveSelf, root.Children[2].ActiveSelf));
        GameUtil.CallMethod("close_order_ui");
        GameUtil.CallMethod("close_order_ui");
        Assert.Equal((true, false), (page.ActiveSelf, root.Children[2].ActiveSelf));
        Assert.All(world.Errors, error => Assert.StartsWith("There is no ", error));
    }
}
