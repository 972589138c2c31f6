namespace Vyr.Tests;

public sealed class ScriptedTweenTests : IDisposable
{
    private readonly ScriptWorld world = new();

    public void Dispose() => world.Dispose();

    [Fact]
    public void APanelsScriptHearsItsPopup()
    {
        world.Start("""
            Shop = setmetatable({ values = {} }, { __index = function() end })
            function Shop.OnLocalize(value) Shop.values[#Shop.values + 1] = value end
            function Shop.OnShow(value, item) Shop.shown = #Shop.values end
            """);
        var shop =
            new Template("Shop", "object Shop\n  QuorBehaviour\n    luaScriptName Shop\n  QuorFramegLisk\n  object Body").Instantiate();
        World.Run(1);
        ScriptWorld.Scripts.SetGlobal("shop", shop);
        world.Run("""
            local body = shop:Find("Body")
            GliskUtils.PopupFrame(shop, body, "AlphaCallback", "EndCallback", "OnLocalize", "OnShow")
            assert(GliskUtils.Has(body))
            """);
        World.Run(15, 0.02);
        world.Run("""
            local values = Shop.values
            assert(#values > 5 and values[1] == 0 and values[#values] == 1)
            assert(Shop.shown == #values)
            assert(shop:Find("Body").LocalScale.X == 1)
            """);
    }

    /// <summary>Four frames of a tenth of a second after the call.</summary>
    [Theory]
    [InlineData("GliskUtils.Turn(box, 0.25, 0.2)", "turn 90")]
    [InlineData("GliskUtils.Turn(box, 0.25, 0.2, 0.5)", "")]
    [InlineData("GliskUtils.Turn(box, 0.25, 0.2, gLisk.EaseType.easeOutBack)", "turn 90")]
    [InlineData("GliskUtils.Turn(box, 0.25, 0.2, 0.5, gLisk.EaseType.easeOutBack)", "")]
    [InlineData("GliskUtils.Rotate(box, Vector3(0, 0.25, 0), 0.2)", "turn 90")]
    [InlineData("GliskUtils.RotateTo(box, Vector3(0, 90, 0), 0.2)", "turn 90")]
    [InlineData("GliskUtils.MoveTo(box, Vector3(5, 0, 0), gLisk.EaseType.linear, 0.2)", "at 5")]
    [InlineData("GliskUtils.MoveTo(box, Vector3(5, 0, 0), gLisk.EaseType.linear, 0.2, 'OnEnd')", "at 5, end")]
    [InlineData("GliskUtils.MoveTo(box, Vector3(5, 0, 0), gLisk.EaseType.linear, 0.2, 'OnEnd', 'Shop.F')", "at 5, end Shop.F()")]
    [InlineData("GliskUtils.MoveTo(box, Vector3(5, 0, 0), gLisk.EaseType.linear, 0.2, 'OnEnd', 7)", "at 5, end 7")]
    [InlineData("GliskUtils.MoveTo(box, Vector3(5, 0, 0), gLisk.EaseType.linear, 0.2, box, 'OnEnd')", "at 5, end")]
    [InlineData("GliskUtils.MoveTo(box, Vector3(5, 0, 0), false, gLisk.EaseType.linear, 0.2, 0.1)", "at 5")]
    [InlineData("GliskUtils.MoveTo(box, { Vector3(0, 0, 0), Vector3(5, 0, 0) }, true, gLisk.EaseType.linear, 0.2, 'OnEnd')", "at 5, end")]
    [InlineData("GliskUtils.MoveToSpeed(box, Vector3(5, 0, 0), gLisk.EaseType.linear, 25)", "at 5")]
    [InlineData("GliskUtils.MoveToSpeedImmediately(box, { Vector3(3, 0, 0), Vector3(5, 0, 0) }, false, gLisk.EaseType.linear, 100)",
        "at 5")]
    [InlineData("GliskUtils.CallBackLater(box, 0.1, 'OnEnd')", "end")]
    [InlineData("GliskUtils.CallBackLater(box, 0.1, 'OnEnd', 'Shop.F')", "end Shop.F()")]
    [InlineData("GliskUtils.CallBackLater(box, 0.1, box, 'OnEnd', true)", "end True")]
    [InlineData("GliskUtils.ValueTo(box, 0, 1, 0.1, 'OnValue', 'OnEnd')", "end, value 1")]
    [InlineData("GliskUtils.ValueTo(box, 0, 1, gLisk.EaseType.linear, 0.1, 'OnValue')", "value 1")]
    [InlineData("GliskUtils.ValueTo(box, 0, 1, 0.1, 9, 'OnValue')", "")]
    [InlineData("GliskUtils.ValueTo(box, 0, 1, 0.1, box, 'OnValue')", "value 1")]
    [InlineData("GliskUtils.ValueToZero(box, 0.1, 'OnValue', 'Shop.F')", "value Shop.F(0)")]
    public void ScriptsChooseAFormByTheirArguments(string call, string result)
    {
        world.Start();
        var box = new SceneObject("Box");
        var heard = box.Add<Listener>();
        ScriptWorld.Scripts.SetGlobal("box", box);
        world.Run(call);
        World.Run(4);
        List<string> seen = [];
        if (box.Position.X != 0)
            seen.Add($"at {box.Position.X}");
        if (box.Euler != Vector3.Zero)
            seen.Add($"turn {MathF.Round(box.Euler.Y)}");
        seen.AddRange(heard.Ends.Select(value => $"end {value}".TrimEnd()));
        if (heard.Updates.Count > 0)
            seen.Add($"value {heard.Updates[^1]}");
        Assert.Equal(result, string.Join(", ", seen));
    }

    [Fact]
    public void MarkerObjectsAreNotForScripts()
    {
        world.Start();
        world.Run("assert(GliskUtils.CreatePath and not GliskUtils.CreateEmpty)");
    }
}
