using System.Security.Cryptography;
using System.Text;

namespace Vyr.App;

/// <summary>Calls script functions by name; a missing function is ignored.</summary>
public static class GameUtil
{
    public static void CallMethod(string func) => GameRoot.luaScriptMgr?.CallLuaFunction(func);
    public static void CallMethod<T>(string func, T arg) => GameRoot.luaScriptMgr?.CallLuaFunction(func, arg);
    public static void CallMethod<T1, T2>(string func, T1 arg1, T2 arg2) => GameRoot.luaScriptMgr?.CallLuaFunction(func, arg1, arg2);
    public static void CallMethod<T1, T2, T3>(string func, T1 arg1, T2 arg2, T3 arg3) =>
        GameRoot.luaScriptMgr?.CallLuaFunction(func, arg1, arg2, arg3);
    public static void CallMethod<T1, T2, T3, T4>(string func, T1 arg1, T2 arg2, T3 arg3, T4 arg4) =>
        GameRoot.luaScriptMgr?.CallLuaFunction(func, arg1, arg2, arg3, arg4);

    public static object?[]? CallMethodWithGC(string func, object?[]? args) => GameRoot.luaScriptMgr?.CallLuaFunctionWithGC(func, args);
    public static object?[]? CallMethodWithGC(string module, string func, object?[]? args) => CallMethodWithGC($"{module}.{func}", args);

    /// <summary>Loads an unencrypted bundle from the data folder.</summary>
    public static Bundle? LoadBundle(string path)
    {
        var file = GamePath.DataPath + path;
        EngineLog.Info(file);
        return Bundle.Load(path, File.ReadAllBytes(file));
    }

    public static string md5file(string file)
    {
        try
        {
            using var stream = File.OpenRead(file);
            return Convert.ToHexStringLower(MD5.HashData(stream));
        }
        catch (Exception error)
        {
            throw new IOException("md5file() fail, error:" + error.Message, error);
        }
    }

    /// <summary>Upper-case hex, truncated to the length if that is above 0.</summary>
    public static string GetStringMD5Value(string _str, int _md5Len)
    {
        var digits = Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(_str)));
        return _md5Len > 0 ? digits[.._md5Len] : digits;
    }
}
