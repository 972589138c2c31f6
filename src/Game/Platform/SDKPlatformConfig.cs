using Vyr.App;

namespace Vyr.Sdk;

/// <summary>The SDKs that this build ships.</summary>
public static class SDKPlatformConfig
{
    private const string sourcePath = "../ex_plugins/SDK/android/Configs/";

    private static string destPath => Device.DataPath + "/Editor/AndroidMod/Mods";

    /// <summary>By key; null where an SDK needs no client component.</summary>
    public static OrderedDictionary<string, Type?> GetSDKComponents() => new()
    {
        ["VoiceChat"] = typeof(VoiceChatStart),
        ["KelvoaSDK"] = null,
    };

    // For the tools that make a build.

    public static void ClearSDKConfig()
    {
        if (!Directory.Exists(destPath))
            return;
        foreach (var file in Directory.EnumerateFiles(destPath, "*.projmods", SearchOption.AllDirectories))
            File.Delete(file);
    }

    public static void CopySDKConfigFile()
    {
        ClearSDKConfig();
        Directory.CreateDirectory(destPath);
        foreach (var key in GetSDKComponents().Keys)
            File.Copy($"{sourcePath}{key}.projmods", $"{destPath}/{key}.projmods");
    }
}
