/*
 * Declares the native Lua functions that ScriptState builds on, and steers their library name to
 * the handle that LuaLibrary found. AllowSubstitutes has to run before the first import is called,
 * because the runtime binds the library at first use. The calls share Lua's own stack: arguments
 * are pushed, results are left there, and the caller keeps it balanced.
 */
using System.Reflection;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The Lua 5.1 C API, limited to functions that cannot raise a Lua error or that catch it themselves: a longjmp must never cross C# frames.
/// Functions that cannot trigger the collector skip the GC transition, which makes them about as cheap as a managed call.
/// </summary>
internal static unsafe class Lua
{
    private const string Library = "libluajit-5.1.so.2";

    /// <summary>
    /// Pseudo-indices, not stack slots. The numbers belong to the Lua 5.1 ABI, so another Lua
    /// version would need others.
    /// </summary>
    public const int Registry = -10000, Globals = -10002;
    /// <summary>
    /// TNone, for an index beyond the top, sorts below TNil, so ScriptState.IsNil covers both with
    /// one comparison.
    /// </summary>
    public const int TNone = -1, TNil = 0, TBoolean = 1, TLightUserdata = 2, TNumber = 3, TString = 4,
        TTable = 5, TFunction = 6, TUserdata = 7, TThread = 8;

    /// <summary>Falls back to plain Lua 5.1, which has the same API, where LuaJIT is missing.</summary>
    public static void AllowSubstitutes()
    {
        try
        {
            NativeLibrary.SetDllImportResolver(typeof(Lua).Assembly, Resolve);
        }
        catch (InvalidOperationException)
        {
            // An assembly has only one resolver, and it is set already. The default search still finds LuaJIT.
        }
    }

    private static nint Resolve(string name, Assembly assembly, DllImportSearchPath? path)
    {
        // Zero hands the name back to the default search, which LuaLibrary's own import of libdl
        // needs, as it is in the same assembly.
        if (name != Library)
            return 0;
        // Throwing here puts the install advice in the error instead of the loader's general text.
        return LuaLibrary.IsInstalled ? LuaLibrary.Handle : throw new DllNotFoundException(LuaLibrary.MissingText);
    }

    /// <summary>
    /// Upvalue 1 is -10003, where ScriptState.Enter finds the key of its state and function.
    /// </summary>
    public static int Upvalue(int index) => Globals - index;

    [DllImport(Library, EntryPoint = "luaL_newstate")] public static extern nint NewState();
    [DllImport(Library, EntryPoint = "luaL_openlibs")] public static extern void OpenLibraries(nint lua);
    [DllImport(Library, EntryPoint = "lua_close")] public static extern void Close(nint lua);
    [DllImport(Library, EntryPoint = "lua_gc")] public static extern int Collect(nint lua, int what, int data);
    /// <summary>
    /// Expects the function below its arguments and pops both. A nonzero status leaves one error
    /// value instead of results; -1 results keeps them all, and handler is a stack index, or 0 for
    /// none. It needs the normal GC transition, because scripts can come back into C# through
    /// ScriptState.Enter.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_pcall")]
    public static extern int ProtectedCall(nint lua, int arguments, int results, int handler);
    /// <summary>
    /// Pushes the compiled chunk, or a message if the status is nonzero. The code has a length, but
    /// the name must end in a zero byte.
    /// </summary>
    [DllImport(Library, EntryPoint = "luaL_loadbuffer")] public static extern int Load(nint lua, byte* code, nuint length, byte* name);

    /// <summary>
    /// Lua copies the bytes, so the buffer need only stay pinned during the call.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_pushlstring")] public static extern void PushBytes(nint lua, byte* text, nuint length);
    /// <summary>
    /// Turns a number into a string in its stack slot, which would confuse Next if done to a key.
    /// The pointer is valid only while Lua still holds the string; it is null for other types.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_tolstring")] public static extern byte* ToBytes(nint lua, int index, out nuint length);
    [DllImport(Library, EntryPoint = "lua_createtable")] public static extern void NewTable(nint lua, int items, int fields);
    [DllImport(Library, EntryPoint = "lua_newuserdata")] public static extern void* NewUserdata(nint lua, nuint size);
    /// <summary>
    /// Pops the upvalues into the closure, so they must be pushed first.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_pushcclosure")]
    public static extern void PushClosure(nint lua, delegate* unmanaged[Cdecl]<nint, int> function, int upvalues);
    /// <summary>
    /// Pops the value and returns its key. Keys start at 1, which leaves 0 free to mean released in
    /// ScriptReference; nil gives -1.
    /// </summary>
    [DllImport(Library, EntryPoint = "luaL_ref")] public static extern int Reference(nint lua, int table);
    /// <summary>
    /// A freed key may be handed out again, so freeing it twice could drop another value.
    /// </summary>
    [DllImport(Library, EntryPoint = "luaL_unref")] public static extern void Unreference(nint lua, int table, int id);

    /// <summary>
    /// Start with a nil key. Each step pops the key and pushes the next pair, or pushes nothing and
    /// returns 0 at the end; pop the value but keep the key between steps.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_next"), SuppressGCTransition] public static extern int Next(nint lua, int index);
    [DllImport(Library, EntryPoint = "lua_checkstack"), SuppressGCTransition] public static extern int CheckStack(nint lua, int extra);
    [DllImport(Library, EntryPoint = "lua_gettop"), SuppressGCTransition] public static extern int GetTop(nint lua);
    [DllImport(Library, EntryPoint = "lua_settop"), SuppressGCTransition] public static extern void SetTop(nint lua, int index);
    [DllImport(Library, EntryPoint = "lua_remove"), SuppressGCTransition] public static extern void Remove(nint lua, int index);
    [DllImport(Library, EntryPoint = "lua_insert"), SuppressGCTransition] public static extern void Insert(nint lua, int index);
    [DllImport(Library, EntryPoint = "lua_pushvalue"), SuppressGCTransition] public static extern void PushValue(nint lua, int index);
    [DllImport(Library, EntryPoint = "lua_type"), SuppressGCTransition] public static extern int Type(nint lua, int index);
    [DllImport(Library, EntryPoint = "lua_rawequal"), SuppressGCTransition]
    public static extern int RawEqual(nint lua, int first, int second);
    [DllImport(Library, EntryPoint = "lua_objlen"), SuppressGCTransition] public static extern nuint Length(nint lua, int index);
    /// <summary>
    /// Also converts numeric strings and gives 0 for what it can't convert, so check Type where
    /// that matters.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_tonumber"), SuppressGCTransition] public static extern double ToNumber(nint lua, int index);
    [DllImport(Library, EntryPoint = "lua_toboolean"), SuppressGCTransition] public static extern int ToBoolean(nint lua, int index);
    [DllImport(Library, EntryPoint = "lua_touserdata"), SuppressGCTransition] public static extern void* ToUserdata(nint lua, int index);
    [DllImport(Library, EntryPoint = "lua_pushnil"), SuppressGCTransition] public static extern void PushNil(nint lua);
    [DllImport(Library, EntryPoint = "lua_pushnumber"), SuppressGCTransition] public static extern void PushNumber(nint lua, double value);
    [DllImport(Library, EntryPoint = "lua_pushboolean"), SuppressGCTransition] public static extern void PushBoolean(nint lua, int value);
    [DllImport(Library, EntryPoint = "lua_pushlightuserdata"), SuppressGCTransition]
    public static extern void PushPointer(nint lua, nint value);
    [DllImport(Library, EntryPoint = "lua_rawget"), SuppressGCTransition] public static extern void RawGet(nint lua, int table);
    /// <summary>
    /// Pops key and value. A relative table index counts them too, hence -3 for a table right below
    /// the pair.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_rawset"), SuppressGCTransition] public static extern void RawSet(nint lua, int table);
    [DllImport(Library, EntryPoint = "lua_rawgeti"), SuppressGCTransition]
    public static extern void RawGetItem(nint lua, int table, int index);
    [DllImport(Library, EntryPoint = "lua_rawseti"), SuppressGCTransition]
    public static extern void RawSetItem(nint lua, int table, int index);
    /// <summary>
    /// Pushes nothing when it returns 0, so pop only after a nonzero result.
    /// </summary>
    [DllImport(Library, EntryPoint = "lua_getmetatable"), SuppressGCTransition] public static extern int GetMetatable(nint lua, int index);
    [DllImport(Library, EntryPoint = "lua_setmetatable"), SuppressGCTransition] public static extern int SetMetatable(nint lua, int index);

    /// <summary>
    /// A negative index names the new top: popping 1 sets it to -2, the slot below the old top.
    /// </summary>
    public static void Pop(nint lua, int count) => SetTop(lua, -count - 1);
}
