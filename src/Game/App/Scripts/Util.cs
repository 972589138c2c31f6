namespace Vyr;

/// <summary>Services around the scripts: their folders, and the big clean-up between scenes.</summary>
public static class Util
{
    public static void LoadLuaFiles(string luaTableName) { }

    public static void ClearMemory() => GC.Collect();
}
