// The game itself never runs this: see "Names that are fixed" in docs/architecture.md.
using System.Diagnostics;
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Vyr.DevTools;

public enum E_DiagnoseLevel
{
    Error,
    Warning,
    Message,
}

/// <summary>Logging and assertions for debugging code. They reach the engine's log whatever the game's trace level is.</summary>
public static class Diagnose
{
    public static void Log(E_DiagnoseLevel level, string message)
    {
        switch (level)
        {
            case E_DiagnoseLevel.Error: EngineLog.Error(message); break;
            case E_DiagnoseLevel.Warning: EngineLog.Warn(message); break;
            case E_DiagnoseLevel.Message: EngineLog.Info(message); break;
        }
    }

    public static void Log(E_DiagnoseLevel level, string format, params object?[] arguments) =>
        Log(level, string.Format(CultureInfo.InvariantCulture, format, arguments));

    public static void Logd(E_DiagnoseLevel level, string message) => Log(level, message);

    public static void Logd(E_DiagnoseLevel level, string format, params object?[] arguments) => Log(level, format, arguments);

    /// <summary>Logs the caller's stack, one error line a frame, and throws.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static void Assert(bool condition)
    {
        if (condition)
            return;
        foreach (var frame in new StackTrace(skipFrames: 1, fNeedFileInfo: true).GetFrames())
            EngineLog.Error($"File :{frame.GetFileName()}, {frame.GetMethod()} {frame.GetFileLineNumber()}");
        throw new InvalidOperationException("Assertion failed");
    }

    /// <summary>The names from the root down to the object.</summary>
    public static string GetFullName(SceneObject? thing, char separator)
    {
        if (!thing.IsAlive())
            return "";
        return thing.Parent == null ? thing.Name : GetFullName(thing.Parent, separator) + separator + thing.Name;
    }
}
