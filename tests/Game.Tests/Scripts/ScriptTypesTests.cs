using Newtonsoft.Json.Linq;

namespace Vyr.Tests;

public sealed class ScriptTypesTests : IDisposable
{
    private readonly ScriptWorld world = new();

    public ScriptTypesTests() => world.Start();

    public void Dispose() => world.Dispose();

    [Fact]
    public void NoTextBecomesAType() => world.Run("""
        local json = Newtonsoft.Json.Linq
        local typeOfTypes = json.JObject.Parse("{}"):GetType():GetType()
        local name = [["System.Diagnostics.Process, System.Diagnostics.Process"]]
        assert(not pcall(function() return json.JToken.Parse(name):ToObject(typeOfTypes) end))
        """);

    [Fact]
    public void ScriptsReachTablesThroughTheirManagers()
    {
        GunCfgMgr.instance.With("id,dam", "7|12.5", "9|3");
        world.Run("""
            assert(GunCfgMgr.instance:Has(7) and GunCfgMgr.instance:GetConfig(7).Dam == 12.5 and not GunCfgMgr.instance:GetConfig(8))
            assert(GunCfgMgr.instance.ItemTableLuaTable[9].Dam == 3)
            assert(TriggersCfgMgr == nil and TriggersVo == nil)
            """);
    }

    [Fact]
    public void ScriptsHearOnceOfAParticleEffectsStartAndEnd()
    {
        var particles = new SceneObject("Puff").Add<ParticleSystem>();
        particles.IsLooping = false;
        particles.Duration = 0.2f;
        particles.LifeTime = new(0.2f);
        particles.Object.Add<ParticleSystemEvent>();
        world.Run("""
            heard = ""
            local events = Engine.Scene.Find("Puff"):Get(ParticleSystemEvent)
            events:SetStartEvent(function(effect) heard = heard .. "start " .. effect.Name end)
            events:SetEndEvent(function() heard = heard .. ", end" end)
            events:Play()
            """);
        World.Run(2, 0.05);
        world.Run("assert(heard == 'start Puff', heard)");
        World.Run(20, 0.05);
        world.Run("assert(heard == 'start Puff, end', heard)");
    }

    [Theory]
    [InlineData("Effect", "start", "start end")]
    [InlineData("Other", "", "")]
    public void ScriptsHearOfEachPlayOfAnAnimationThatIsTaggedAsAnEffect(string tag, string midway, string afterwards)
    {
        // A state without a clip lasts one second.
        var animator = new SceneObject("Glint").Add<Animator>();
        animator.Controller = new("Glint", $"""
            trigger PlayEffect
            layer Base
              any
                to Shine when PlayEffect over 0 again
              state Rest
              state Shine
                tag {tag}
            """);
        animator.Object.Add<ParticleSystemEvent>();
        world.Run("""
            events = Engine.Scene.Find("Glint"):Get(ParticleSystemEvent)
            events:SetStartEvent(function() heard = heard .. "start" end)
            events:SetEndEvent(function() heard = heard .. " end" end)
            """);
        for (var play = 0; play < 2; play++)
        {
            world.Run("heard = '' events:Play()");
            World.Run(10, 0.05);
            world.Run($"assert(heard == '{midway}', heard)");
            World.Run(20, 0.05);
            world.Run($"assert(heard == '{afterwards}', heard)");
        }
    }

    [Fact]
    public void EverythingHasItsPlace() => world.Run("""
        assert(SystemSettings.SystemSettingData.New().curLang == 1)
        assert(EnumToInt(Label.TextEffect.Outline) == 2 and Widget.Pivot.Center)
        assert(EnumToInt(NetController.State.Connected) == 3 and EnumToInt(gLisk.LoopType.pingPong) == 2)
        assert(CSingleton_SystemSettings.instance == SystemSettings.instance)
        assert(rawget(Engine, "MeshRenderer") == nil and Engine.MeshRenderer and rawget(Engine, "MeshRenderer"))
        assert(rawget(Engine, "ClipPlayer") == nil and Engine.ClipPlayer and Engine.PlayedClip and Engine.ClipWrap.Loop)
        assert(UiRect.Anchor.New(0.5, 8).Offset == 8)
        local names = System.Collections.Generic.List_string.New()
        for _, name in ipairs { "oar", "anchor", "bell" } do names:Add(name) end
        names:Sort(System.Comparison_string(function(a, b) return #a - #b end))
        names:RemoveAll(System.Predicate_string(function(name) return name == "bell" end))
        assert(#names == 2 and names[0] == "oar")
        local heard = 0
        local callback = PopupM.Callback(function() heard = heard + 1 end)
        callback()
        NAgent.OnVoidHandler(function() heard = heard + 1 end)()
        assert(heard == 2)
        """);

    [Fact]
    public void MadeCallbacksFitTheirSignals()
    {
        world.Run("""
            function listen(events, input)
              local heard = ""
              local press = UiEvents.PressCallback(function(_, isDown) heard = heard .. tostring(isDown) end)
              events.Press:Add(press)
              events.Press:Dispatch(nil, true)
              events.Press:Remove(press)
              events.Press:Dispatch(nil, false)

              local loaded = Engine.Scene.LoadedCallback(function(name) heard = heard .. name end)
              loaded(" Harbour")

              local written = EngineLog.WrittenCallback(function(_, text) heard = heard .. text end)
              EngineLog.add_Written(written)
              EngineLog.Info(" ahoy")
              EngineLog.remove_Written(written)

              input.Check = InputField.CheckCallback(function(_, _, letter) return letter end)
              return heard
            end
            """);
        var holder = new SceneObject("Field");
        var input = holder.Add<InputField>();
        var heard = ScriptWorld.Scripts.FindFunction("listen")!.CallFor<UiEvents, InputField, string>(holder.Add<UiEvents>(), input);
        Assert.Equal("true Harbour ahoy", heard);
        Assert.Equal('x', input.Check!("", 0, 'x'));
    }

    [Fact]
    public void ScriptsGetNeitherFilesNorTheFrameLoop() => world.Run("""
        local function has(class, name) return pcall(function() return assert(class[name]) end) end
        assert(has(Engine.Preferences, "GetInt") and has(Engine.Host, "Quit"))
        assert(not has(Engine.Preferences, "Open") and not has(Engine.Host, "Stop") and not has(Engine.Host, "Frame"))
        """);

    [Fact]
    public void ScriptsReachTheStateOfBattleObjectsButNotTheTablesBuilders() => world.Run("""
        local object, other = BaseObject.New(7), BaseObject.New(8)
        object.health_, object.rotationAngle_, object.id_ = 40, 90, 9
        assert(object.health == 40 and object.rotationAngle == 90 and object.Id == 9)
        other.ActionHandler, other.AgentActionHandler = object.ActionHandler, object.AgentActionHandler
        assert(other.ActionHandler == object.ActionHandler and other.AgentActionHandler == object.AgentActionHandler)

        assert(EngineUtil.CovertMoneyFormat(1234) == "1,234")
        for manager, builder in pairs { [ShopCfgMgr] = "InitData", [Goods2CfgMgr] = "findBuyCountInfo", [BoxDropCfgMgr] = "findBoxInfo" } do
          assert(not pcall(function() return assert(manager.instance[builder]) end), builder)
        end
        """);

    [Fact]
    public void JsonOfTheLobbyIsReadLikeInCode()
    {
        world.Run("""
            function read(data)
              assert(data.gold.AsInt == 12 and data.name.AsString == "Ann" and data.rate.AsFloat == 0.5)
              local first = data.heroes.ToList[0]
              return first.key.AsString .. first.value.AsObject.level.AsInt .. #data.heroes.ParseList .. tostring(data.missing)
            end
            """);
        var data = JObject.Parse("""{"gold": 12, "name": "Ann", "rate": 0.5, "heroes": {"1001": {"level": 3}, "1002": {"level": 4}}}""");
        Assert.Equal("100132nil", ScriptWorld.Scripts.FindFunction("read")!.CallFor<JObject, string>(data));
    }
}
