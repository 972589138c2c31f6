using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

public sealed class MsgMTests : IDisposable
{
    private readonly ScriptWorld world = new();
    private readonly List<string> heard = [];

    private readonly HeldTime time = new();

    public MsgMTests() => MsgM.Time = time;

    public void Dispose()
    {
        MsgM.Time = TimeProvider.System;
        world.Dispose();
    }

    private void Hear(string cmd, JObject? para) => heard.Add($"{cmd} {para?["n"]}");
    private void Fail(string cmd, JObject? para) => throw new InvalidDataException("bad reply");

    [Fact]
    [Logs("bad reply")]
    public void CodeHearsACommandBeforeTheScripts()
    {
        using var errors = new LoggedLines();
        world.Start("MsgM = {} function MsgM.CSDispatch(name, data, raw) print(name, data.n.AsInt, raw) end");
        MsgM.Init();
        MsgM.RegisterDoneHook("PlayerAttr", null, Hear);
        MsgM.RegisterDoneHook("PlayerAttr", null, Fail);
        MsgM.RegisterDoneHook("PlayerAttr", null, Hear);
        MsgM.Execute("PlayerAttr", new JObject { ["n"] = 5 }, "raw");
        Assert.Equal("PlayerAttr 5", Assert.Single(heard));
        Assert.Contains("bad reply", Assert.Single(errors));
        Assert.Contains("PlayerAttr\t5\traw", world.Log);

        MsgM.RemoveDoneHook("PlayerAttr", Fail);
        MsgM.RemoveDoneHook("PlayerAttr", Hear);
        MsgM.RemoveDoneHook("Other", Hear);
        MsgM.Execute("playerattr", new JObject { ["n"] = 6 }, null);
        MsgM.Execute("PlayerAttr", new JObject { ["n"] = 7 }, null);
        Assert.Equal(["PlayerAttr 5", "PlayerAttr 7"], heard);
        MsgM.RemoveDoneHook("PlayerAttr", Hear);
        MsgM.Execute("PlayerAttr", new JObject { ["n"] = 8 }, null);
        Assert.Equal(2, heard.Count);
    }

    [Fact]
    public void QueuedCommandsWaitForTheirFrames()
    {
        MsgM.Init();
        MsgM.Init();
        MsgM.RegisterDoneHook("Update_Lv", null, Hear);
        for (var i = 0; i < 120; i++)
            MsgM.AddMsg("Update_Lv", new JObject { ["n"] = i }, null, i == 3 ? name => heard.Add(name) : null);
        World.Run(1);
        Assert.Equal(51, heard.Count);
        Assert.Equal("update_lv", heard[4]);
        Assert.Equal("Update_Lv 49", heard[^1]);
        World.Run(1);
        Assert.Equal(101, heard.Count);
        World.Run(1);
        Assert.Equal((121, "Update_Lv 119"), (heard.Count, heard[^1]));
    }

    [Fact]
    public void ASlowCommandLeavesTheRestToTheNextFrame()
    {
        MsgM.Init();
        MsgM.RegisterDoneHook("Update_Lv", null, Hear);
        MsgM.RegisterDoneHook("Update_Lv", null, (_, _) => time.Passed += TimeSpan.FromMilliseconds(30));
        for (var i = 0; i < 4; i++)
            MsgM.AddMsg("Update_Lv", null, null, null);
        World.Run(1);
        Assert.Equal(2, heard.Count);
        World.Run(1);
        Assert.Equal(4, heard.Count);
    }

    /// <summary>Passes only when a test says so.</summary>
    private sealed class HeldTime : TimeProvider
    {
        public TimeSpan Passed { get; set; }
        public override long TimestampFrequency => TimeSpan.TicksPerSecond;
        public override long GetTimestamp() => Passed.Ticks;
    }

    [Fact]
    public void TheScriptsDispatcherMayComeLateAndGo()
    {
        var host = world.Start();
        MsgM.Init();
        World.Run(2);
        Assert.Null(MsgM.NoticeLuaFun);
        world.Run("MsgM = { CSDispatch = function(name) print(name) end }");
        World.Run(1);
        MsgM.NoticeLuaFun!.Call("update_gold");
        Assert.Equal("update_gold", world.Log[^1]);

        SceneObject.DestroyNow(host.Object);
        Assert.Null(MsgM.NoticeLuaFun);
        MsgM.Execute("PlayerAttr", null, null);
        world.Start("MsgM = { CSDispatch = function(name) print('new ' .. name) end }");
        MsgM.Init();
        MsgM.Execute("PlayerAttr", null, null);
        Assert.Equal("new PlayerAttr", world.Log[^1]);
    }

    [Fact]
    public void IdsFromScriptsStayWhole()
    {
        var node = new MessageNode { opcode = "Choose" };
        node.EncodeData(out var body, [300001.0, 0.5, "x"]);
        Assert.Equal("""{"func_name":"Choose","params":[300001,0.5,"x"]}""", System.Text.Encoding.UTF8.GetString(body));
    }
}
