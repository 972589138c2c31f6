namespace Vyr.App;

/// <summary>What the kits of other makers know this game by. Each publisher has its own, so they are settings, not code.</summary>
public sealed class KitSettings
{
    public string voiceAppId = "";
    public string voiceAppKey = "";
    public string voiceServer = "";
    public string attributionKey = "";
    public string crashAppId = "";
    public string adAppId = "";
}
