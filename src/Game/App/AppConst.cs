namespace Vyr.App;

/// <summary>Constants of the script host, and the keys that keep content and messages from being read in passing.</summary>
public static class AppConst
{
    public const bool UseCJson = true;
    public const bool AutoWrapMode = true;
    public const bool LuaEncode = true;
    public const bool openLuaSocket = false;
    public const bool openZbsDebugger = false;

    /// <summary>Key of the content files.</summary>
    public const string ENCRYPTKEY = "vyr-content-2026";

    /// <summary>Key of the lobby's messages.</summary>
    public static readonly byte[] WEBMSG_ENCRYPTBYTES = "vyr-lobby-msg-26"u8.ToArray();

    /// <summary>The key of the save files is worked out from these two.</summary>
    public const string SAVE_MASTERKEY = "VyrSaveFilesOnThisDevice20260001";
    public const string SAVE_KEYCODE = "KeepsHonestPlayersHonestNoMore26";

    /// <summary>Where downloaded scripts lie.</summary>
    public static string QuorPath => $"{Platform.GetDownloadPersistentDataPath("")}{GamePath.GameName}/";
}
