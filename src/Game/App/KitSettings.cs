namespace Vyr.App;

/// <summary>The game's ids and keys for third-party SDKs. Each publisher has its own, so they are settings, not code.</summary>
public sealed class KitSettings
{
    public string voiceAppId = "";
    public string voiceAppKey = "";
    public string voiceServer = "";
    public string attributionKey = "";
    public string crashAppId = "";
    public string adAppId = "";

    /// <summary>The base URL of the chat translation service; empty for none.</summary>
    public string translator = "";
}
