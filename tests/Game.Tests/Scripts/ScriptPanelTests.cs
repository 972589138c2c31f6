namespace Vyr.Tests;

public sealed class ScriptPanelTests : IDisposable
{
    private const string Talker = """
        Panel = setmetatable({}, { __index = function(_, event) return function(...) say(event, ...) end end })
        function say(event, ...)
          local words = { event }
          for i = 1, select("#", ...) do
            local value = select(i, ...)
            words[#words + 1] = type(value) == "userdata" and (tostring(value):match("List") and #value or value.Name) or tostring(value)
          end
          print(table.concat(words, " "))
        end
        """;

    private readonly ScriptWorld world = new();

    public void Dispose() => world.Dispose();

    private string Said
    {
        get
        {
            var said = string.Join(", ", world.Log);
            world.Log.Clear();
            return said;
        }
    }

    private SceneObject Make(string component, string script = "Panel", string more = "") =>
        new Template("Shop", $"object Shop\n  {component}\n    luaScriptName {script}\n    objects [Shelf]\n{more}  object Shelf")
            .Instantiate();

    [Fact]
    public void APanelsLifeIsToldToItsScript()
    {
        world.Start(Talker);
        world.Log.Clear();
        var shop = Make("QuorPanel");
        Assert.Equal("Awake Shop(Clone) nil, OnEnable Shop(Clone) nil", Said);
        World.Run(1);
        Assert.Equal("Start Shop(Clone) nil 1, Update nil", Said);

        var panel = shop.Get<QuorPanel>()!;
        panel.SetItem(ScriptWorld.Scripts.FindTable("Panel"));
        panel.SetLuaScriptName("Other");
        Assert.Equal("Shop(Clone)对象调用LUA脚本更改为：Other", Said);
        ScriptWorld.Scripts.Run("local old = tostring function tostring(x) return x == Panel and 'item' or old(x) end", "test");
        shop.Send("OnClick");
        shop.Broadcast<object?>("OnLocalize", null);
        panel.CallMethod("OnShow", 7);
        panel.CallMethod("Nothing");
        panel.ClosePanel();
        Assert.Equal("OnClick Shop(Clone) item, OnLocalize Shop(Clone) item, OnShow 7, OnDisable Shop(Clone) item", Said);
        SceneObject.DestroyNow(shop);
        Assert.Equal("OnDestroy Shop(Clone) item", Said);
    }

    [Fact]
    public void UnitsTellTheGlobalFunctions()
    {
        world.Start(Talker + "\n" + """
            function Start(object, name, id, objects) say("start", object, name, objects) unit = id end
            function OnEnable(id, name) say("enable", id == unit, name) end
            function OnDisable(id, name) say("disable", id == unit, name) end
            function OnDestroy(id, name) say("destroy", id == unit, name) end
            """);
        world.Log.Clear();
        var shop = Make("LuaUnit");
        World.Run(1);
        Assert.Equal("Awake Shop(Clone) nil, OnEnable Shop(Clone) nil, start Shop(Clone) Panel 1", Said);
        shop.Get<LuaUnit>()!.SetItem(ScriptWorld.Scripts.NewTable());
        shop.SetActive(false);
        shop.SetActive(true);
        SceneObject.DestroyNow(shop);
        Assert.Equal("disable true Panel, enable true Panel, disable true Panel, destroy true Panel", Said);
    }

    [Theory]
    [InlineData("Awake")]
    [InlineData("OnEnable")]
    [InlineData("Start")]
    [InlineData("Update")]
    [Logs("attempt to index global")]
    public void AFailingPanelIsClosedAndTheGameGoesOn(string function)
    {
        world.Start($"Panel = {{}}\nfunction Panel.{function}()\n  nobody.home() end");
        var shop = Make("QuorPanel");
        World.Run(3);
        Assert.False(shop.ActiveSelf);
        Assert.Contains("Main.lua:3:", Assert.Single(world.Log, line => line.Contains("Panel on '/Shop(Clone)'")));
    }

    [Fact]
    public void WidgetsAnswerToTheLastFunctionOfEachKind()
    {
        world.Start(Talker);
        var panel = Make("QuorBehaviour").Get<QuorBehaviour>()!;
        var shelf = panel.Object.Find("Shelf")!;
        var toggle = shelf.Add<Toggle>();
        ScriptWorld.Scripts.SetGlobal("panel", panel);
        ScriptWorld.Scripts.SetGlobal("shelf", shelf);
        ScriptWorld.Scripts.SetGlobal("toggle", toggle);
        world.Run("""
            local function hear(event) return function(...) say(event, ...) end end
            panel:AddClick(shelf, hear "old")
            panel:AddClick(shelf, hear "click")
            panel:AddClick(nil, hear "never")
            panel:AddPress(shelf, hear "press")
            panel:AddDrag(shelf, function(delta) say("drag", delta.X, delta.Y) end)
            panel:AddDragEnd(shelf, hear "end")
            panel:AddOnChange(shelf, toggle.Changed, hear "one")
            panel:AddOnChange(shelf, toggle.Changed, hear "two")
            """);
        world.Log.Clear();
        shelf.Send("OnPress", true);
        shelf.Send("OnDrag", new Vector2(3, 4));
        shelf.Send("OnDragEnd");
        shelf.Send("OnPress", false);
        UiEvents.Of(shelf).Click.Raise(shelf);
        toggle.Changed.Raise(true);
        Assert.Equal("press Shelf nil true, drag 3 4, end, press Shelf nil false, click Shelf nil, one Shelf nil, two Shelf nil", Said);

        // The functions outlive their panel until the next one comes.
        shelf.Parent = null;
        SceneObject.DestroyNow(panel.Object);
        UiEvents.Of(shelf).Click.Raise(shelf);
        Assert.EndsWith("click Shelf nil", Said);
        Make("QuorBehaviour");
        world.Log.Clear();
        UiEvents.Of(shelf).Click.Raise(shelf);
        Assert.Empty(Said);
    }

    [Fact]
    public void TweensTellThePanelByEvent()
    {
        world.Start(Talker);
        var shop = Make("QuorBehaviour", more: "  QuorFramegLisk\n");
        World.Run(1);
        world.Log.Clear();
        shop.Send("AlphaCallback", new Dictionary<string, object?> { ["luaFun"] = "OnShow", ["params"] = 5 });
        shop.Send("EndCallback", new Dictionary<string, object?> { ["luaFun"] = null, ["params"] = 5 });
        shop.Send("AlphaCallback", 0.5f);
        Assert.Equal("OnShow 5 nil", Said);
    }

    [Theory]
    [InlineData("ab12", 4)]
    [InlineData("a b", 4)]
    [InlineData("海港", 4)]
    [InlineData("é_", 4)]
    public void NamesAreMeasuredByWidth(string name, int width)
    {
        var panel = new SceneObject().Add<QuorBehaviour>();
        Assert.Equal(width, panel.GetChznLength(name));
        Assert.Equal(("anch...", "anchors"), (panel.ClampString("anchors", 4), panel.ClampString("anchors", 7)));
    }
}
