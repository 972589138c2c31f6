using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Finds the system's LuaJIT, so that a program can say in one line that it is missing before any script runs.</summary>
public static class LuaLibrary
{
    public const string MissingText = "LuaJIT is missing: install it (on Debian, libluajit-5.1-2), or put its library beside the program.";

    private const int RtldLazy = 0x1, RtldNoLoad = 0x4, RtldGlobal = 0x100;

    /// <summary>As Linux, macOS and Windows name it; plain Lua 5.1 comes last.</summary>
    private static readonly string[] FileNames =
        ["libluajit-5.1.so.2", "libluajit-5.1.so", "libluajit-5.1.2.dylib", "lua51.dll", "liblua5.1.so.0", "liblua-5.1.so"];

    /// <summary>The dynamic loader's search path, then the install folders that it does not cover.</summary>
    private static readonly string[] Folders = ["", "/usr/local/lib", "/opt/homebrew/lib", "/opt/local/lib"];

    /// <summary>Zero if there is none.</summary>
    internal static nint Handle { get; } = Load(FileNames);

    public static bool IsInstalled => Handle != 0;

    /// <summary>The entry point of a native Lua module, or zero if it is missing or could not run.</summary>
    internal static nint FindModule(string[] fileNames, string entryPoint)
    {
        if (!IsInstalled || !ShareSymbols())
            return 0;
        var module = Load(fileNames);
        return module != 0 && NativeLibrary.TryGetExport(module, entryPoint, out var address) ? address : 0;
    }

    /// <summary>
    /// On Linux a module resolves the Lua API from the global symbols, but .NET loads libraries with RTLD_LOCAL. An unresolved symbol would
    /// abort the process at the module's first call.
    /// </summary>
    private static bool ShareSymbols()
    {
        if (!OperatingSystem.IsLinux())
            return true;
        foreach (var fileName in FileNames)
            Reopen(fileName, RtldLazy | RtldNoLoad | RtldGlobal);
        return NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "lua_gettop", out _);
    }

    [DllImport("libdl.so.2", EntryPoint = "dlopen", BestFitMapping = false)]
    private static extern nint Reopen([MarshalAs(UnmanagedType.LPUTF8Str)] string fileName, int flags);

    private static nint Load(string[] fileNames)
    {
        foreach (var fileName in fileNames)
        {
            foreach (var folder in Folders)
            {
                if (NativeLibrary.TryLoad(Path.Combine(folder, fileName), typeof(LuaLibrary).Assembly, null, out var handle))
                    return handle;
            }
        }
        return 0;
    }
}
