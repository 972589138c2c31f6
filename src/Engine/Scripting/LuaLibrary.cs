using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Finds the system's LuaJIT, so that a program can say in one line that it is missing before any script runs.</summary>
public static class LuaLibrary
{
    public const string MissingText = "LuaJIT is missing: install it (on Debian, libluajit-5.1-2), or put its library beside the program.";

    /// <summary>As Linux, macOS and Windows name it; plain Lua 5.1 comes last.</summary>
    private static readonly string[] FileNames =
        ["libluajit-5.1.so.2", "libluajit-5.1.so", "libluajit-5.1.2.dylib", "lua51.dll", "liblua5.1.so.0", "liblua-5.1.so"];

    /// <summary>The loader's own search, then where package managers and "make install" put what it doesn't find.</summary>
    private static readonly string[] Folders = ["", "/usr/local/lib", "/opt/homebrew/lib", "/opt/local/lib"];

    /// <summary>Zero if there is none.</summary>
    internal static nint Handle { get; } = Load();

    public static bool IsInstalled => Handle != 0;

    private static nint Load()
    {
        foreach (var fileName in FileNames)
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
