namespace Engine;

/// <summary>Finds the system's LPeg. The host loads it, because scripts may not load native code themselves.</summary>
internal static class LpegLibrary
{
    /// <summary>As Debian names it, then where LuaRocks and other systems put modules for Lua 5.1.</summary>
    private static readonly string[] FileNames =
        ["liblua5.1-lpeg.so.2", "lua/5.1/lpeg.so", "/usr/lib/lua/5.1/lpeg.so", "/usr/lib64/lua/5.1/lpeg.so", "lpeg.dll"];

    /// <summary>The module's luaopen function; zero if it is not installed.</summary>
    public static nint Open { get; } = LuaLibrary.FindModule(FileNames, "luaopen_lpeg");
}
