/*
 * Replaces placeholders in a single pass, so one that appears inside an inserted value is not
 * expanded again.
 */
using System.Text.RegularExpressions;

namespace Vyr.App;

/// <summary>Expands the $(Name) placeholders in the URL settings.</summary>
public static partial class BMUtility
{
    public static string InterpretPath(string origPath, BuildPlatform platform) =>
        Variable().Replace(origPath, match => EnvVarToString(match.Groups[1].Value, platform));

    /// <summary>
    /// Names are case-sensitive and come without the $( ) around them.
    /// </summary>
    public static string EnvVarToString(string varString, BuildPlatform platform)
    {
        switch (varString)
        {
            case "DataPath": return Device.DataPath;
            case "PersistentDataPath": return Device.PersistentDataPath;
            case "StreamingAssetsPath": return Device.StreamingAssetsPath;
            case "Platform": return platform.ToString();
            // An unknown name is logged and dropped: "a/$(Foo)/b" becomes "a//b".
            default:
                Log.Write(LogLevel.ERROR, "Cannot solve enviroment var " + varString);
                return "";
        }
    }

    [GeneratedRegex(@"\$\((\w+)\)")]
    private static partial Regex Variable();
}
