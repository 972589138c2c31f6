namespace Vyr.App;

/// <summary>Each value's name is also a folder of the content, and a key of the URL settings.</summary>
public enum BuildPlatform
{
    WebPlayer,
    Windows,
    OSX,
    tvOS,
    IOS,
    Android,
    WP8,
}

/// <summary>The URL settings that are built into the program: a JSON object with these members.</summary>
public sealed class BMUrls
{
    public Dictionary<string, string> downloadUrls = PerPlatform();
    public Dictionary<string, string> downloadPersistentUrls = PerPlatform();
    public Dictionary<string, string> outputs = PerPlatform();
    public BuildPlatform bundleTarget;
    public bool useEditorTarget;
    public bool downloadFromOutput;
    public bool offlineCache;
    public bool serverListSwitch;
    public bool showLoginUI;
    public bool isOpenCreateRoom;
    public string[] serverList = [];
    public string defaultURL = "";
    public string staticURL = "";
    public string errorLogPath = "";
    public string logUploadURL = "";
    public int baseVersion;
    public int channel;
    public int build;
    public KitSettings kits = new();

    public string GetInterpretedDownloadUrl(BuildPlatform platform) => Interpret(downloadUrls, platform);
    public string GetInterpretedDownloadPersistentUrl(BuildPlatform platform) => Interpret(downloadPersistentUrls, platform);
    public string GetInterpretedOutputPath(BuildPlatform platform) => Interpret(outputs, platform);

    private static string Interpret(Dictionary<string, string> paths, BuildPlatform platform) =>
        BMUtility.InterpretPath(paths[platform.ToString()], platform);

    private static Dictionary<string, string> PerPlatform() => Enum.GetNames<BuildPlatform>().ToDictionary(name => name, _ => "");
}
