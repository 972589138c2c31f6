namespace Vyr.Lobby;

/// <summary>Constants of the script host, and the keys that obfuscate content files and lobby messages.</summary>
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

    /// <summary>The save files' key is derived from these two.</summary>
    public const string SAVE_MASTERKEY = "VyrSaveFilesOnThisDevice20260001";
    public const string SAVE_KEYCODE = "KeepsHonestPlayersHonestNoMore26";
}
