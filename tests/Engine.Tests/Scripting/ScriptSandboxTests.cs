/*
 * Tries to break out of the script engine from Lua and expects each attempt to fail. The tests
 * search everything reachable from the globals for forbidden names, feed compiled code to the
 * loaders, forge class tables, recurse without end, call back from another thread and send
 * messages to methods. Eval runs a piece of Lua and returns its result, and the nested Registry is
 * the program's side that scripts are given to work on. Many tests first do the permitted thing,
 * so that a later refusal cannot come from a broken setup.
 */
using System.Text;

namespace Engine.Tests.Scripting;

/// <summary>What a hostile script can reach. Scripts come with updates, so they may do less than the program.</summary>
public sealed unsafe class ScriptSandboxTests : IDisposable
{
    private readonly ScriptState state = new();

    public void Dispose() => state.Dispose();

    /// <summary>
    /// The code needs its own return. For a bare pcall the first result counts, so false means that
    /// the call was refused.
    /// </summary>
    private T? Eval<T>(string code)
    {
        state.Run("function Evaluate() " + code + " end", "test.lua");
        return state.FindFunction("Evaluate")!.CallFor<T>();
    }

    /// <summary>Walks all tables, metatables and environments that hang together with the globals.</summary>
    [Fact]
    public void NoWayLeadsToProgramsFilesNativeCodeOrOtherFunctionsVariables() => Assert.Equal("", Eval<string>("""
        local forbidden = {}
        for name in ([[popen execute exit getenv tmpfile tmpname rename lines loadlib loadfile dofile newproxy dump cdef
          getregistry getupvalue setupvalue upvalueid getlocal setlocal sethook getinfo attach funcbc funck __gc]]):gmatch("%S+") do
          forbidden[name] = true
        end
        local seen, found = {}, {}
        local function walk(value, path)
          if seen[value] or type(value) == "number" or type(value) == "boolean" then return end
          seen[value] = true
          local meta = getmetatable(value)
          if type(meta) == "table" then walk(meta, path .. "<meta>") end
          if type(value) == "function" then walk(getfenv(value), path .. "<env>") end
          if type(value) ~= "table" then return end
          for key, inner in next, value do
            local there = path .. "." .. tostring(key)
            if forbidden[key] then found[#found + 1] = there end
            walk(inner, there)
          end
        end
        walk(_G, "_G")
        walk("", "text")
        local hasLpeg, pattern = pcall(function() return require("lpeg").P("a") end)
        if hasLpeg then walk(pattern, "pattern") end
        return table.concat(found, " ")
        """));

    /// <summary>LuaJIT brings its foreign functions back for the first number of their kind.</summary>
    [Theory]
    [InlineData("io")]
    [InlineData("ffi")]
    [InlineData("jit.util")]
    [InlineData("jit.opt")]
    [InlineData("string.buffer")]
    public void NoModuleOpensMore(string name) => Assert.True(Eval<bool>($$"""
        loadstring("return 1LL")
        local ok, module = pcall(require, "{{name}}")
        if not ok then return true end
        for key in pairs(module) do if key ~= "write" then return false end end
        return true
        """));

    /// <summary>
    /// The rows with a function deliver the code in pieces, one of them a single character at a
    /// time, so the refusal must not depend on seeing the whole chunk at once.
    /// </summary>
    [Theory]
    [InlineData("loadstring(code)")]
    [InlineData("load(code)")]
    [InlineData("load(function() local all = code code = nil return all end)")]
    [InlineData("load(function() local first = code:sub(1, 1) code = code:sub(2) return first end)")]
    public void OnlyTextIsCompiled(string call)
    {
        state.SetGlobal("code", "return 42");
        // Text must work in each form, or the nil below would prove nothing. Some forms use up the
        // variable code, which is why it is set again afterwards.
        Assert.Equal(42, Eval<int>($"return {call}()"));
        // Each byte becomes an escape of three digits, such as \027 for 27; with fewer, a digit
        // that follows would be read as part of it.
        state.Run($"code = '{string.Concat(Compile("return 42").Select(value => $"\\{value:000}"))}'", "code");
        // The loaders report a refused chunk by returning nil, not by raising an error.
        Assert.True(Eval<bool>($"return {call} == nil"));
    }

    /// <summary>A file may begin with marks that are skipped; what follows them counts.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("\uFEFF")]
    [InlineData("\uFEFF\uFEFF")]
    [InlineData("#\n")]
    [InlineData("\uFEFF#\n")]
    public void OnlyFilesOfTextAreRun(string mark)
    {
        // Replaces the file reader, so whatever name is asked for, the content is the mark
        // followed by compiled code.
        state.Loader.Read = _ => [.. Encoding.UTF8.GetBytes(mark), .. Compile("isOpen = true")];
        // ThrowsAny also accepts types derived from ScriptException, which Throws would not.
        Assert.ThrowsAny<ScriptException>(() => state.RunFile("compiled"));
        // require is a second way to the same reader and has to refuse as well.
        Assert.False(Eval<bool>("return pcall(require, 'compiled')"));
        // The compiled code sets isOpen, so nil shows that it did not run on either way.
        Assert.True(Eval<bool>("return isOpen == nil"));
    }

    /// <summary>In a state without our rules.</summary>
    private static byte[] Compile(string code)
    {
        var lua = Lua.NewState();
        Lua.OpenLibraries(lua);
        // Lua gets a pointer and a length, so the length must be the byte count of exactly the
        // text that is pinned. The name is a C string and ends with a zero byte.
        fixed (byte* text = Encoding.UTF8.GetBytes($"return string.dump(function() {code} end)"), name = "code\0"u8)
            Assert.Equal(0, Lua.Load(lua, text, (nuint)Encoding.UTF8.GetByteCount($"return string.dump(function() {code} end)"), name));
        // No arguments and one result: the dumped function is left on top of the stack.
        Assert.Equal(0, Lua.ProtectedCall(lua, 0, 1, 0));
        // Copied before the state is closed, because the bytes belong to Lua and are freed with
        // it.
        var compiled = new ReadOnlySpan<byte>(Lua.ToBytes(lua, -1, out var length), (int)length).ToArray();
        Lua.Close(lua);
        return compiled;
    }

    /// <summary>A class is known by marks in its metatable, which any script can write.</summary>
    [Fact]
    public void AForgedClassOpensNoOtherType()
    {
        state.Register("", typeof(Registry));
        // The real class must work first; otherwise the loop below would find nothing merely
        // because NameOf fails.
        Assert.Equal("Registry", Eval<string>("return Registry.NameOf(Registry)"));
        // The first entry of the metatable is the mark, the second the number of the type. The
        // script keeps the true mark and tries the numbers from -1 to 5000. Types that scripts
        // already have as a global of the same name do not count as a find.
        Assert.Equal("", Eval<string>("""
            local mark, found = getmetatable(Registry)[1], {}
            for id = -1, 5000 do
              local ok, name = pcall(Registry.NameOf, setmetatable({}, { mark, id }))
              if ok and name ~= "Registry" and not rawget(_G, name) then found[#found + 1] = name end
            end
            return table.concat(found, " ")
            """));
    }

    /// <summary>Every object tells its type, and a type's own type would make any other from its name.</summary>
    [Fact]
    public void ATypeThatScriptsWereNotGivenIsNoArgument()
    {
        state.Register("", typeof(Registry));
        state.SetGlobal("registry", new Registry());
        state.SetGlobal("child", new Child());
        // Child was not registered by itself, but a script holds an object of it, so its type is
        // accepted.
        Assert.Equal("Registry Child", Eval<string>("return Registry.NameOf(registry:GetType()) .. ' ' .. Registry.NameOf(child:GetType())"));
        // The type of a type is the runtime's own class for types, and that one must be refused as
        // an argument.
        Assert.False(Eval<bool>("return pcall(Registry.NameOf, registry:GetType():GetType())"));
    }

    [Fact]
    public void AVectorsMembersStayThoseOfAVector()
    {
        state.Register("", typeof(Registry));
        // The vector is made first, then the global Vector3 is replaced by a forged class that
        // points to Registry. If members were looked up through that global, Registry's method
        // Hidden would be found on a vector.
        Assert.False(Eval<bool>("""
            local vector, class = Vector3(1, 2, 3), getmetatable(Registry)
            Vector3 = setmetatable({}, { class[1], class[2] })
            return pcall(function() return vector.Hidden end)
            """));
    }

    /// <summary>
    /// Each way into the program needs room on the script's stack, which is nearly full when an endless recursion comes by. Callbacks of
    /// Lua's own libraries and coroutines use up the thread's.
    /// </summary>
    [Theory]
    [InlineData("Registry.Each({ 1, 2 }, function() end) f()")]
    [InlineData("Registry.Each({ 1, 2 }, f)")]
    [InlineData("Registry.Keep(function() end) f()")]
    [InlineData("Registry.NameOf(Registry) f()")]
    [InlineData("require('cjson').encode({ { { { { 1 } } } } }) f()")]
    [InlineData("('a'):gsub('a', f)")]
    [InlineData("coroutine.wrap(f)()")]
    [InlineData("assert(coroutine.resume(coroutine.create(f)))")]
    [InlineData("coroutine.wrap(function() table.sort({ 1, 2 }, f) end)()")]
    [InlineData("local lpeg = require('lpeg') lpeg.match(lpeg.P('a') / f, 'a')")]
    public void AnEndlessRecursionIsAnErrorOfTheScript(string body)
    {
        state.Register("", typeof(Registry));
        // Each body leads back to f, so the way in is used again at each depth until one call
        // meets a nearly full stack. The brackets around pcall keep its first result only. An
        // overflow of the thread's own stack would end the whole test process, not just fail this
        // case.
        Assert.False(Eval<bool>($$"""
            local f
            function f() {{body}} return 1 end
            return (pcall(f))
            """));
        // The state must still be usable after the error.
        Assert.Equal(4, Eval<int>("return 2 + 2"));
    }

    /// <summary>Any thread logs, but Lua's memory belongs to one.</summary>
    [Fact]
    public void ACallFromAnotherThreadWaitsForTheScriptsOwn()
    {
        state.Register("", typeof(Registry));
        state.Run("heard = '' Registry.Keep(function() heard = heard .. 'a' end)", "test.lua");
        // The second Keep replaces the static callback, so the first is held here.
        var first = Registry.Kept!;
        state.Run("Registry.Keep(function() heard = heard .. 'b' end)", "test.lua");
        var thread = new Thread(() =>
        {
            first();
            Registry.Kept!();
        });
        thread.Start();
        // This thread owns the state and is blocked until the other one ends. Both calls must
        // therefore return without waiting for their callbacks to run, or the test would hang.
        thread.Join();
        // Using the state on its own thread lets the waiting calls run first, in the order in
        // which they were made.
        Assert.Equal("ab", Eval<string>("return heard"));
    }

    [Fact]
    public void AMessageReachesNoPrivateMethod()
    {
        state.Register("", typeof(SceneObject));
        var o = new SceneObject("safe");
        var safe = o.Add<Safe>();
        state.SetGlobal("object", o);
        // All four go out in one run, so a message that reaches no method must pass quietly: an
        // error at Erase would keep OnClick from being sent.
        state.Run("object:Send('Open') object:Send('Erase') object:Send('OnClick') object:Send('Unlock')", "test.lua");
        Assert.Equal(["Open", "OnClick"], safe.Called);
        SceneObject.DestroyNow(o);
    }

    /// <summary>
    /// Open is public and Erase private. OnClick and Unlock are both internal, yet only OnClick is
    /// reached, so being internal neither admits nor bars a method.
    /// </summary>
    private sealed class Safe : Component
    {
        public readonly List<string> Called = [];
        public void Open() => Called.Add("Open");
        internal void OnClick() => Called.Add("OnClick");
        internal void Unlock() => Called.Add("Unlock");
        private void Erase() => Called.Add("Erase");
    }

    public class Registry
    {
        /// <summary>
        /// Static, so it is shared by the tests of this class and outlives the state its callback
        /// came from. Each test that reads it must set it first.
        /// </summary>
        public static Action? Kept;
        public static void Keep(Action callback) => Kept = callback;

        /// <summary>
        /// Calls back while the script is still inside its own call, so script and program frames
        /// alternate on the stack.
        /// </summary>
        public static void Each(List<int> items, Action<int> callback)
        {
            foreach (var item in items)
                callback(item);
        }

        /// <summary>
        /// Takes a Type, so its argument is the point where class tables and type objects from
        /// scripts are checked; the name returned tells which type came through.
        /// </summary>
        public static string NameOf(Type type) => type.Name;
        public string Hidden() => "";
    }

    /// <summary>
    /// Inside this class the name means this type and not the Child in the namespace, which derives
    /// from Thing.
    /// </summary>
    private sealed class Child : Registry;
}
