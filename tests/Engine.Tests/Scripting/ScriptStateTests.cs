using System.Text;

namespace Engine.Tests.Scripting;

public sealed class ScriptStateTests : IDisposable
{
    private readonly ScriptState state = new();

    public ScriptStateTests()
    {
        state.Register("", typeof(Thing));
        state.Register("", typeof(Child));
        state.Register("", typeof(Turns));
        state.Register("Thing", typeof(Ease));
        state.Register("Thing", typeof(Judge));
        state.Register("Ui.Callbacks", typeof(Notice), "OnNotice");
        state.Register("", typeof(Bounds), lazy: true);
        state.SetGlobal("thing", new Thing("Ann"));
    }

    public void Dispose() => state.Dispose();

    private T? Eval<T>(string code)
    {
        state.Run("function Evaluate() " + code + " end", "test.lua");
        return state.FindFunction("Evaluate")!.CallFor<T>();
    }

    [Fact]
    public void AnErrorCarriesFileLineAndTraceback()
    {
        state.Run("\nfunction Fail() error('boom') end\nfunction Outer() Fail() end", "Panel/Open.lua");
        var error = Assert.Throws<ScriptException>(() => state.Call("Outer"));
        Assert.Equal("Panel/Open.lua:2: boom", error.Message);
        Assert.Contains("Panel/Open.lua:3", error.Traceback);
        Assert.StartsWith("Bad.lua:1:", Assert.Throws<ScriptException>(() => state.Run("x = = 1", "Bad.lua")).Message);
        Assert.Throws<ScriptException>(() => state.Run("\u001BLJ"u8, "compiled.lua"));
    }

    [Fact]
    public void AProgramErrorCrossesTheScriptAndKeepsItsCause()
    {
        state.Run("\nfunction Throws() thing:Throw() end function Catches() return pcall(Throws) end", "a.lua");
        var error = Assert.Throws<ScriptException>(() => state.Call("Throws"));
        Assert.Equal("a.lua:2: Thing.Throw: InvalidOperationException: not now", error.Message);
        Assert.IsType<InvalidOperationException>(error.InnerException);
        Assert.Equal([false, error.Message], state.FindFunction("Catches")!.CallForAll());
    }

    [Theory]
    [InlineData("Turns.Turn(thing, 1, 2)", "time")]
    [InlineData("Turns.Turn(thing, 1, 2, 3)", "delay")]
    [InlineData("Turns.Turn(thing, 1, 2, Thing.Ease.Linear)", "ease")]
    [InlineData("Turns.Turn(thing, 1, 2, 3, Thing.Ease.Linear)", "delay ease")]
    [InlineData("Turns.Move(thing, 'a', 'b')", "luaFun")]
    [InlineData("Turns.Move(thing, 'a', nil)", "luaFun")]
    [InlineData("Turns.Move(thing, 'a', 5)", "param")]
    [InlineData("Turns.Move(thing, 'a', function() end)", "function")]
    [InlineData("Turns.Go(Vector3(1, 2, 3))", "point 5")]
    [InlineData("Turns.Go({ Vector3(1, 2, 3), Vector3(1, 2, 3) }, 7)", "path 2")]
    [InlineData("Turns.Go(thing)", "thing")]
    [InlineData("Turns.Go(Child('x'))", "child")]
    [InlineData("Turns.All(1, 'a', nil, true, thing, Thing.Ease.Back, Vector2(1, 2))", "Double,String,null,Boolean,Thing,Ease,Vector2")]
    [InlineData("Turns.All()", "")]
    [InlineData("Turns.Map({ a = thing, [2] = thing }, { 1, 2 }, nil, { 4 })", "2,a7")]
    [InlineData("Turns.Kind(Thing.Ease.Back)", "Back")]
    [InlineData("Thing.Static(4)", "static 4")]
    [InlineData("Child.Static(5)", "static 5")]
    [InlineData("Child.New('kid'):Say('hello')", "child hello")]
    [InlineData("tostring(Child('kid'):Make(Bounds))", "Engine.Bounds")]
    [InlineData("tostring(Turns.TypeOf(Child))", "Engine.Tests.Scripting.Child")]
    public void CallsChooseTheMethodByTheirArguments(string call, string expected) =>
        Assert.Equal(expected, Eval<string>("return " + call));

    [Theory]
    [InlineData("thing.Say('x')", "Thing.Say: expected Thing, got string for its object (call it with ':')")]
    [InlineData("thing:Big('x')", "Thing.Big: expected number, got string for argument 1")]
    [InlineData("thing.Nothing = 1", "Thing has no member 'Nothing'")]
    [InlineData("local x = thing.Nothing", "Thing has no member 'Nothing'")]
    [InlineData("local x = thing.Children.Nothing", "List<Thing> has no member 'Nothing'")]
    [InlineData("thing.Marks[true] = 1", "Dictionary<String, Int32>.set_Item: expected String, got boolean for argument 1")]
    [InlineData("thing.Children[3] = thing",
        "List<Thing>.set_Item: ArgumentOutOfRangeException: Index was out of range. Must be non-negative and less than the size of "
        + "the collection. (Parameter 'index')")]
    [InlineData("thing.Children = nil", "Thing.Children can only be read")]
    [InlineData("Turns.Turn(thing, true)", "Turns.Turn: MissingMethodException: no form takes (Thing, boolean)")]
    [InlineData("local x = Turns.Make().Secret", "Thing has no member 'Secret'")]
    public void MistakesSayWhatIsWrong(string code, string message)
    {
        var error = Assert.Throws<ScriptException>(() => state.Run(code, "a.lua"));
        Assert.Equal("a.lua:1: " + message, error.Message);
    }

    [Theory]
    [InlineData("thing.Name = 'Bo' return thing.Name == 'Bo'")]
    [InlineData("thing.Score = thing.Score + 5 return thing.Score == 5")]
    [InlineData("Thing.Made = 3 return Thing.Made == 3")]
    [InlineData("return thing:Same() == thing and ({ [thing] = true })[thing:Same()]")]
    [InlineData("local ok, first, length = thing:TrySplit('ab cd') return ok and first == 'ab' and length == 5")]
    [InlineData("thing.Place = Vector3(1, 2, 3) * 2 + Vector3.New(1, 0, 0) return thing.Place == Vector3(3, 4, 6) and thing.Place.Y == 4")]
    [InlineData("return (Quaternion(0, 0.70710678, 0, 0.70710678) * Vector3(0, 0, 1) - Vector3(1, 0, 0)):Length() < 0.0001")]
    [InlineData("return Vector3.Distance(Vector3(), Vector3(3, 4, 0)) == 5 and Color(1, 0, 0).A == 1")]
    [InlineData("local box = thing.Box box.Center = Vector3(1, 1, 1) return box.Center.X == 1 and thing.Box.Center.X == 0")]
    [InlineData("return Bounds.New().Size == Vector3() and Bounds(Vector3(), Vector3(1, 1, 1)).Size.X == 2")]
    [InlineData("return rawget(_G, 'Bounds') == nil and Bounds.New ~= nil and rawget(_G, 'Bounds') ~= nil")]
    [InlineData("return Thing.Ease.Linear == Thing.Ease.FromInt(21) and Thing.Ease.Linear ~= 21 and EnumToInt(Thing.Ease.Back) == -3")]
    [InlineData("return tostring(Thing.Ease.Linear) == 'Linear' and Thing.Nonsense == nil and Nonsense == nil")]
    [InlineData("thing.Children:Add(Thing('a')) thing.Children:Add(thing) return #thing.Children == 2 and thing.Children[1] == thing")]
    [InlineData("thing.Children:Add(thing) local n = 0 for i, child in each(thing.Children) do n = n + i + 1 end return n == 1")]
    [InlineData(
        "thing.Marks['b'] = 2 local t = '' for k, v in each(thing.Marks) do t = t .. k .. v end "
        + "return t == 'a1b2' and thing.Marks.c == nil")]
    [InlineData("thing.Children:Add(Thing('b')) return thing.Children:Find(function(t) return t.Name == 'b' end).Name == 'b'")]
    [InlineData("local f = Thing.Judge(function(t) return t == thing end) return f(thing) and not f(Thing('x'))")]
    [InlineData(
        "local n = 0 local f = Ui.Callbacks.OnNotice(function(text, count) n = n + count end) thing:add_Noticed(f) thing:Raise('', 2) "
        + "thing:remove_Noticed(f) thing:Raise('', 2) return n == 2")]
    [InlineData(
        "local n = 0 local function f(text, count) n = n + count end thing:add_OnNotice(f) thing.OnNotice('', 3) "
        + "thing:remove_OnNotice(f) return n == 3 and thing.OnNotice == nil")]
    [InlineData(
        "local n = 0 local function f(by) n = n + by end thing.Changed:Add(f) thing.Changed:Raise(2) thing.Changed:Remove(f) "
        + "thing.Changed:Raise(2) return n == 2")]
    [InlineData("return thing:Count('four') == 4 and thing:Tell('a', 'b') == 'a b'")]
    [InlineData(
        "local a = thing:Big(int64('9007199254740993')) return tostring(a + 1) == '9007199254740994' and a + 1 > a and a == "
        + "thing:Big(a) and a - a == 0")]
    [InlineData(
        "local t = {} t[int64('9007199254740993')] = 1 return t[thing:Big(int64('9007199254740993'))] == 1 and thing:Big(2^53) == 2^53")]
    [InlineData(
        "local t = Thing('x') thing.Friend = t t:Release() return thing.Friend == nil and not IsAlive(t) and IsAlive(thing) and not "
        + "IsAlive(nil)")]
    public void ScriptsUseTheProgramsObjects(string code) => Assert.True(Eval<bool>(code));

    [Fact]
    public void ValuesComeBackAsTheyWere()
    {
        object?[] values = [null, true, 2.5, "ä中😀", new Thing("x"), Ease.Linear,
            long.MaxValue, ulong.MaxValue, new Vector4(1, 2, 3, 4), Color.Red, new Bounds(default, Vector3.One)];
        state.Run("function Echo(...) return ... end", "a.lua");
        Assert.Equal(values, state.FindFunction("Echo")!.CallForAll(values));
        Assert.Equal(5000, state.FindFunction("Echo")!.CallForAll(Enumerable.Repeat<object?>(Vector3.One, 5000).ToArray()).Length);
        Assert.Equal("expected number, got string",
            Assert.ThrowsAny<ScriptException>(() => state.FindFunction("Echo")!.CallFor<string, int>("x")).Message);
        Assert.Equal(new string('x', 5000), state.FindFunction("Echo")!.CallFor<string, string>(new string('x', 5000)));
    }

    [Fact]
    public void TablesAreReadWrittenAndWalked()
    {
        var table = state.NewTable();
        table.Set(7u, new Thing("seven"));
        table["name"] = "list";
        table[1] = 1.5;
        state.SetGlobal("shared", table);
        Assert.True(Eval<bool>("return shared[7].Name == 'seven' and shared.name == 'list'"));
        Assert.Equal(1.5f, table.Get<float>(1));
        Assert.Equal(["name", 1.0, 7.0], table.ToPairs().Select(pair => pair.Key).OrderBy(key => key is double d ? d : 0));
        Assert.Same(table, state.FindTable("shared"));
        Assert.Null(table["nothing"]);
        Assert.Throws<ArgumentException>(() => table.Set(double.NaN, 1));
    }

    [Fact]
    public void FunctionsAreFoundByPathAndMissingOnesDoNothing()
    {
        state.Run("Panel = { Open = function(a, b) last = a .. b end, Inner = { F = print } }", "a.lua");
        state.Call("Panel.Open", "x", 1);
        Assert.Equal("x1", state.Find<string>("last"));
        Assert.NotNull(state.FindFunction("Panel.Inner.F"));
        foreach (var path in (string[])["Panel.Close", "Panel.Open.More", "Nowhere.At.All", "last", ""])
        {
            Assert.Null(state.FindFunction(path));
            state.Call(path, 1);
        }
    }

    [Fact]
    public void AClosedStateLeavesDeadReferencesBehind()
    {
        var state = new ScriptState();
        state.Run("t = { 1 } function F() return 5 end", "a.lua");
        ScriptFunction function = state.FindFunction("F")!, closer = null!;
        var table = state.FindTable("t")!;
        state.SetGlobal("close", new Action(() =>
        {
            state.Dispose();
            Assert.False(closer.IsAlive());
        }));
        state.Run("function Close() close() after = tostring(t) return 7 end", "a.lua");
        closer = state.FindFunction("Close")!;
        // Closed from inside a script, which still runs to its end.
        Assert.Equal(7, closer.CallFor<int>());

        Assert.False(function.IsAlive() || table.IsAlive());
        Assert.Equal(0, function.CallFor<int>());
        function.Call(1);
        Assert.Null(table[1]);
        Assert.Null(state.FindFunction("F"));
        table.Dispose();
        state.Dispose();
        this.state.SetGlobal("dead", function);
        Assert.True(Eval<bool>("return dead == nil"));
    }

    [Fact]
    public void ReferencesAndObjectsGoWhenNobodyHoldsThem()
    {
        var (thing, function) = Abandon();
        for (var i = 0; i < 5 && (thing.IsAlive || !Eval<bool>("return next(weak) == nil")); i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            state.CollectGarbage();
        }
        Assert.False(thing.IsAlive || function.IsAlive);
        Assert.True(Eval<bool>("return next(weak) == nil"));

        (WeakReference, WeakReference) Abandon()
        {
            state.Run(
                "weak = setmetatable({}, { __mode = 'k' }) function Take(t) local f = function() return t end weak[f] = true return f end",
                "a.lua");
            var made = new Thing("x");
            var got = state.FindFunction("Take")!.CallFor<Thing, ScriptFunction>(made);
            return (new WeakReference(made), new WeakReference(got));
        }
    }

    [Fact]
    public void ModulesComeThroughTheLoaderOnce()
    {
        var files = new Dictionary<string, string>
        {
            ["lua/System/Global.lua"] = "count = (count or 0) + 1 return { 'module' }",
            ["lua/Broken.lua"] = "\nlocal x = nil + 1",
        };
        state.Loader.Patterns.Add("other/?.lua");
        state.Loader.Patterns.Add("lua/?.lua");
        state.Loader.Read = path => files.TryGetValue(path, out var text) ? Encoding.UTF8.GetBytes(text) : null;
        state.Require("System/Global");
        Assert.True(Eval<bool>("return require('System.Global')[1] == 'module' and count == 1"));
        state.RunFile("System/Global");
        state.RunFile("System/Global.lua");
        Assert.Equal(3, state.Find<int>("count"));
        Assert.Contains("Broken.lua:2:", Assert.Throws<ScriptException>(() => state.Require("Broken")).Message);
        Assert.Contains("no script 'Missing'", Assert.Throws<ScriptException>(() => state.Require("Missing")).Message);
    }

    [Fact]
    public void CoroutinesMayCallTheProgramAndTheProgramMayCallBack()
    {
        state.SetGlobal("twice", new Func<ScriptFunction, double, double>((f, n) => f.CallFor<double, double>(n) * 2));
        Assert.Equal(42, Eval<int>("""
            local routine = coroutine.wrap(function(n)
              while true do n = coroutine.yield(twice(function(x) return x + 1 end, n)) end
            end)
            routine(1)
            return routine(20)
            """));
    }

    [Fact]
    public void EndlessCallsBetweenBothSidesAreAnError()
    {
        state.SetGlobal("again", new Action(() => state.Call("Again")));
        state.Run("function Again() again() end", "a.lua");
        Assert.Contains("stack overflow", Assert.Throws<ScriptException>(() => state.Call("Again")).Message);
        Assert.Equal(1, Eval<int>("return 1"));
    }

    [Fact]
    public void CallsAllocateNothing()
    {
        state.Run(
            "function Take(a, b, c, d) kept = b return a end function Work(thing) thing.Score = thing.Score + thing.Marks.a + "
            + "thing.Marks['b'] thing.Place = thing.Place + Vector3(1, 0, 0) thing:Say2('same') end", "a.lua");
        state.SetGlobal("plain", new Thing("x"));
        var take = state.FindFunction("Take")!;
        var table = state.NewTable();
        var thing = new Quiet();
        state.Register("", typeof(Quiet));
        void Round()
        {
            take.Call(1, "text", thing, table);
            take.Call(2.5f, true, Ease.Linear, Vector3.One);
            state.Call("Work", thing);
            state.Call("No.Such", thing);
            take.CallFor<string, int, string>("again", 1);
            state.Loop.FrameUpdate(0.1f, 0.1f);
            state.Loop.Routines(1);
        }
        for (var i = 0; i < 200; i++)
            Round();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 200; i++)
            Round();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    public sealed class Quiet
    {
        public Dictionary<string, int> Marks { get; } = new() { ["a"] = 1, ["b"] = 2 };
        public int Score { get; set; }
        public Vector3 Place { get; set; }
        public void Say2(string text) => Score += text.Length;
    }
}
