using Vyr.Sdk;

namespace Vyr.App;

/// <summary>The systems a client can run on. The number is told to the server.</summary>
public enum DeviceSystem
{
    Android = 11,
    IOS = 12,
    TvOS = 13,
    Windows = 14,
    MacOS = 15,
    Linux = 16,
}

/// <summary>How the device reaches the servers.</summary>
public enum Reachability
{
    None,
    /// <summary>Over a network where the player may pay for every megabyte.</summary>
    Carrier,
    Local,
}

[Flags]
public enum ScreenOrientation
{
    Portrait = 1,
    PortraitUpsideDown = 2,
    LandscapeLeft = 4,
    LandscapeRight = 8,
    AnyLandscape = LandscapeLeft | LandscapeRight,
}

/// <summary>Memory in megabytes, frequency in megahertz.</summary>
public sealed record DeviceHardware(int GraphicsMemory, bool IsMultiThreaded, int ShaderLevel, int ProcessorFrequency, int ProcessorCount, int SystemMemory);

/// <summary>The device as the client sees it; the program that starts the client fills it in.</summary>
public static class Device
{
    public static DeviceSystem System { get; set; } = DeviceSystem.Android;

    public static string Identifier { get; set; } = "com.vyr.client";

    public static Reachability Reachability { get; set; } = Reachability.Local;

    /// <summary>The program's own folder.</summary>
    public static string DataPath { get; set; } = AppContext.BaseDirectory.TrimEnd('/', '\\');

    /// <summary>Where the client may write, and finds its files again at the next start.</summary>
    public static string PersistentDataPath { get; set; } = Path.Combine(Path.GetTempPath(), "vyr");

    /// <summary>Files that came with the program.</summary>
    public static string StreamingAssetsPath { get; set; } = Path.Combine(DataPath, "packaged");

    public static DeviceHardware Hardware { get; set; } = new(0, false, 30, 0, Environment.ProcessorCount, 0);

    /// <summary>The ways in which the game lets itself be held.</summary>
    public static ScreenOrientation Orientation { get; set; } = ScreenOrientation.Portrait | ScreenOrientation.AnyLandscape;

    /// <summary>Seconds without a touch until the screen goes dark; −1 never.</summary>
    public static int SleepTimeout { get; set; }

    /// <summary>Keeps the player's passwords.</summary>
    public static ISecretStore Secrets { get; set; } = new SecretFile(() => PersistentDataPath);

    /// <summary>Shows a page in the system's browser. False when there is none.</summary>
    public static Func<string, bool> Browser { get; set; } = _ => true;

    /// <summary>Addresses come from servers and scripts, so nothing but web pages is opened. False for everything else.</summary>
    public static bool OpenPage(string url)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out var page) && page.Scheme is "http" or "https") return Browser(page.AbsoluteUri);
        EngineLog.Warn($"'{url}' is no web page");
        return false;
    }
}
