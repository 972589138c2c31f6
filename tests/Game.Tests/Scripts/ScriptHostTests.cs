namespace Vyr.Tests;

public sealed class ScriptHostTests : IDisposable
{
    private readonly ScriptWorld world = new();

    public void Dispose() => world.Dispose();

    private string Said => string.Join(' ', world.Log.Where(line => line.Length < 20));

    [Fact]
    public void TheStartScriptsRunInTheirOrder()
    {
        world.Write("misc/functions", "print(Loop and 'early loop' or 'functions', Model and 'classes')")
            .Write("misc/engine", "print 'engine'")
            .Write("System/Global", "print 'global'")
            .Start("print 'main' function Main(...) print('Main', ...) end function OnLevelWasLoaded(n) print('scene', n) end");
        Assert.Equal("early loop\tclasses engine global main Main", Said);
        world.Log.Clear();
        foreach (var scene in (string[])["Main", "Start", "Level_9"])
            Scene.Loaded.Raise(scene);
        Assert.Equal("scene\t2 scene\t0 scene\t-1", Said);
    }

    [Fact]
    public void FunctionsAreCalledByNameIfTheyExist()
    {
        GameUtil.CallMethod("Room.Enter");
        Assert.Null(GameUtil.CallMethodWithGC("Room.Enter", null));
        var host = world.Start("Room = {} function Room.Enter(...) print(select('#', ...), ...) return 'a', 2, nil, ... end");
        world.Log.Clear();
        GameUtil.CallMethod("Nobody.Enter");
        GameUtil.CallMethod("Room.Leave", 1);
        Assert.Empty(world.Log);

        GameUtil.CallMethod("Room.Enter");
        GameUtil.CallMethod("Room.Enter", "x", (string?)null, 3.5f, true);
        Assert.Equal("0 4\tx\tnil\t3.5\ttrue", Said);
        Assert.Equal(["a", 2.0, null], GameUtil.CallMethodWithGC("Room", "Enter", null));
        Assert.Equal(["a", 2.0, null, 7.0, null], GameUtil.CallMethodWithGC("Room.Enter", [7, null]));
        Assert.Equal(["a", 2.0, null, "text"], host.CallLuaFunctionWithGC("Room.Enter", "text"));
        Assert.Null(GameUtil.CallMethodWithGC("Room", "Leave", []));
    }

    [Fact]
    public void PlainCallsAllocateNothing()
    {
        world.Start("Page = {} local sum = 0 function Page.Update(item, x) sum = sum + x end");
        var item = ScriptWorld.Scripts.NewTable();
        for (var i = 0; i < 100; i++)
            GameUtil.CallMethod("Page.Update", item, i);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++)
            GameUtil.CallMethod("Page.Update", item, i);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    [Logs("no script 'PagesA'", "no script 'PagesB'")]
    public void ScriptListsNameModulesAndFolders()
    {
        world.Write("Pages/B", "print('b', ...)").Write("Pages/A", "print('a', ...)").Write("Pages/Inner/C", "print 'c'")
            .Write("Once", "print 'once'");
        File.WriteAllText(Util.LuaDir() + "Pages/notes.txt", "");
        File.WriteAllText(Util.LuaDir() + "Pages/A.lua.meta", "");
        world.Start("""
            LIST = { { "Once", false }, { "Pages/", true }, { "", true }, { "Once", false }, { "Pages.B", false } }
            JOINED = { { "Pages", true } }
            """);
        Util.LoadLuaFiles("LIST");
        Assert.Equal("once a\tPages/A b\tPages/B", Said);
        Util.LoadLuaFiles("JOINED"); // the folder lacks its "/"
        Assert.Contains("MISSING", Assert.Throws<ScriptException>(() => Util.LoadLuaFiles("MISSING")).Message);
    }

    [Fact]
    public void ABrokenScriptNamesItsPlace()
    {
        world.Write("Bad", "\n\nnobody.home()").Write("Worse", "\nlocal = 1")
            .Start("function Fail()\n error 'no' end LIST = { { 'Bad', false } }");
        File.WriteAllText(Util.LuaDir() + "Plain.lua", "print 'not encrypted'");
        Assert.Contains("Bad.lua:3:", Assert.Throws<ScriptException>(() => Util.LoadLuaFiles("LIST")).Message);
        Assert.Contains("Worse.lua:2:", Assert.Throws<ScriptException>(() => ScriptWorld.Scripts.Require("Worse")).Message);
        Assert.Contains("Plain.lua", Assert.Throws<ScriptException>(() => ScriptWorld.Scripts.Require("Plain")).Message);
        Assert.Contains("Main.lua:2: no", Assert.Throws<ScriptException>(() => GameUtil.CallMethod("Fail")).Message);
    }

    [Fact]
    [Logs("stop")]
    public void AStartThatFailsHalfWayIsNoStart()
    {
        Util.LoadLuaFiles("LIST");
        world.Write("System/Global", "LIST = {}").Start("LIST = {} error 'stop'");
        Assert.Contains(world.Log, line => line.Contains("Main.lua:1: stop"));
        Assert.Throws<ScriptException>(() => Util.LoadLuaFiles("LIST"));
        GameUtil.CallMethod("Main");
    }

    [Fact]
    public void EachLoginHasNewScriptsAndNothingOfTheOld()
    {
        new GunCfgMgr().With("id", "1");
        GunCfgMgr.instance.With("id", "1", "2");
        for (var login = 0; login < 5; login++)
        {
            var host = world.Start("count = (count or 0) + 1 function Count() return count end Box = {}");
            var (count, box, guns) =
                (ScriptWorld.Scripts.FindFunction("Count")!, ScriptWorld.Scripts.FindTable("Box")!, GunCfgMgr.instance.ItemTableLuaTable!);
            Assert.Equal((1, 2), (count.CallFor<int>(), guns.ToPairs().Length));
            Assert.Same(guns, GunCfgMgr.instance.ItemTableLuaTable);

            EngineExtends.Destroy(host.Object);
            World.Run(1);
            Assert.False(count.IsAlive());
            Assert.False(box.IsAlive());
            Assert.False(guns.IsAlive());
            Assert.Equal((0, null), (count.CallFor<int>(), box["x"]));
            Assert.Null(LuaClient.GetMainState());
            GameUtil.CallMethod("Count");
        }
    }

    [Fact]
    public void LateLifeFunctionsAreFoundInTheirOrder()
    {
        world.Start("function Start() end function OnEnable() end function OnDestroy() end");
        var scripts = LuaScriptMgr.Instance!;
        Assert.NotNull(scripts.onDestroy);
        World.Run(3);
        Assert.Null(scripts.onDisable);
        world.Run("function OnDisable() end");
        World.Run(2);
        Assert.NotNull(scripts.onDisable);
    }

    [Fact]
    public void ModuleNamesLeadToFiles()
    {
        var folder = Util.LuaDir();
        Util.AddLuaPath(folder[..^1]);
        Util.AddLuaPath(folder);
        Assert.Equal(folder + "UI/Old/Page.lua", Util.LuaPath("UI.Old.Page.LUA"));
        Util.AddLuaPath("/nowhere");
        world.Write("UI/Page", "");
        Assert.Equal((folder + "UI/Page.lua", "/nowhere/X.lua"), (Util.LuaPath("UI/Page"), Util.LuaPath("X")));
        Util.RemoveLuaPath("/nowhere/");
        Util.RemoveLuaPath(folder);
        Assert.Equal("X.lua", Util.SearchLuaPath("X.lua"));
    }

    [Fact]
    public void TextsHaveSumsAndLoseTheirEmoji()
    {
        Assert.Equal(("900150983CD24FB0D6963F7D28E17F72", "90015098"),
            (GameUtil.GetStringMD5Value("abc", 0), GameUtil.GetStringMD5Value("abc", 8)));
        File.WriteAllText(Util.LuaDir() + "sum", "abc");
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", GameUtil.md5file(Util.LuaDir() + "sum"));
        Assert.StartsWith("md5file() fail, error:", Assert.Throws<IOException>(() => GameUtil.md5file("/nowhere")).Message);
        Assert.Equal("好 ☀ a", LuaHelper.MaskSystemEmoji("好😀 ☀ a\ud83d"));
    }
}
